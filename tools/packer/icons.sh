#!/usr/bin/env bash
# Brings the icon set that drawings use: tools/packer/icons.sh FOLDER writes one NAME.svg an icon into FOLDER.
# It installs the npm package named in package.json and splits its one large file; the build calls it, and it does nothing when
# FOLDER already holds that version. Needs npm, and the npm registry the first time.
set -euo pipefail
tools=$(cd "$(dirname "$0")" && pwd)
icons=${1:?"usage: icons.sh FOLDER"}
mkdir -p "$icons"
icons=$(cd "$icons" && pwd)
[[ -z $(ls -A "$icons") || -f $icons/.lock ]] || { echo "icons.sh: $icons has files of others" >&2; exit 1; }

exec 9> "$icons/.lock"
flock 9 || true  # some network drives know no locks
cmp -s "$tools/package-lock.json" "$icons/.version" && exit 0

package=$(mktemp -d)
trap 'rm -rf "$package"' EXIT
cp "$tools/package.json" "$tools/package-lock.json" "$package"
npm ci --prefix "$package" --no-audit --no-fund --loglevel=error
rm -f "$icons"/*.svg
node - "$package/node_modules/@iconify-json/fluent-emoji/icons.json" "$icons" <<'SPLIT'
const fs = require('fs');
const [file, folder] = process.argv.slice(2);
const set = JSON.parse(fs.readFileSync(file));
for (const [name, icon] of Object.entries(set.icons)) {
    const box = [icon.left || 0, icon.top || 0, icon.width || set.width, icon.height || set.height].join(' ');
    fs.writeFileSync(`${folder}/${name}.svg`,
        `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="${box}">${icon.body}</svg>`);
}
SPLIT
cp "$tools/package-lock.json" "$icons/.version"
