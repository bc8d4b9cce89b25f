#!/usr/bin/env bash
# archives.sh PACK SERVER: what the local server hands out: its pages, and archives of what the game downloads. Those are made anew when one
# of their files has changed.
set -euo pipefail
shopt -s nullglob
mkdir -p "$2"
cp -r "$(dirname "$0")"/../gameserver/pages/. "$2"

# archive NAME FOLDER: the folder's files, as the server's NAME.7z
archive() {
    local archive
    archive=$(realpath -m "$server/$1.7z")
    [[ -f $archive && -z $(find "$2" -newer "$archive" -print -quit) ]] && return
    mkdir -p "$(dirname "$archive")"
    (cd "$2" && cmake -E tar cf "$archive.unfinished" --format=7zip -- *)
    mv "$archive.unfinished" "$archive"
}

content=$1/downloads/data/content server=$2 versions=$(dirname "$0")/cases_version.json
for feature in "$content"/features/*/; do archive "iosadditionaldl/$(basename "$feature")" "$feature"; done
for city in "$content"/city_*/common/; do archive "cities/$(basename "$(dirname "$city")")" "$city"; done
for case in "$content"/city_*/case_*/; do
    name=$(basename "$case")
    version=$(sed -n "s/.*\"${name#case_}\": \([0-9]*\).*/\1/p" "$versions")
    [[ $version ]] || { echo "$versions: $name has no version" >&2; exit 1; }
    [[ -f $case/version && $(<"$case/version") == "$version" ]] || echo "$version" > "$case/version"
    archive "cases/$name" "$case"
done
mkdir -p "$server/ioscasesupdate" "$server/parameters"
cp "$1"/data/content/{flashvars.json,fuzd.hul} "$server/parameters"
cp "$versions" "$server/ioscasesupdate"
