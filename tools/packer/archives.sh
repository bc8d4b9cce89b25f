#!/usr/bin/env bash
# archives.sh PACK SERVER: what the local server hands out: its pages with their pictures, and archives of what the game downloads. Those are
# made anew when one of their files has changed.
set -euo pipefail
shopt -s nullglob
mkdir -p "$2"
cp -r "$(dirname "$0")"/../gameserver/pages/. "$1/web" "$2"

# archive NAME FOLDER: the folder's files, as the server's NAME.7z
archive() {
    local archive
    archive=$(realpath -m "$server/$1.7z")
    [[ -f $archive && -z $(find "$2" -newer "$archive" -print -quit) ]] && return
    mkdir -p "$(dirname "$archive")"
    (cd "$2" && cmake -E tar cf "$archive.unfinished" --format=7zip -- *)
    mv "$archive.unfinished" "$archive"
}

# setVersion FOLDER NAME: whoever has downloaded it gets it anew once its number has risen. It is the day and hour of its last change.
setVersion() {
    local version=$1/version changed sums=$server/cases/$2.sums
    changed=$(cd "$1" && find . -type f ! -name version -print0 | sort -z | xargs -0 sha1sum)
    [[ -f $version && -f $sums && $(<"$sums") == "$changed" ]] && return
    local former=0 now
    [[ -f $version ]] && former=$(<"$version")
    now=$(date +%Y%m%d%H)
    echo $((now > former ? now : former + 1)) > "$version"
    mkdir -p "$server/cases"
    echo "$changed" > "$sums"
}

# release NAME FOLDER: an archive with its version.
release() {
    local name=${1##*/}
    setVersion "$2" "$name"
    archive "$1" "$2"
    versions+=("\"${name#case_}\": $(<"$2/version")")
}

content=$1/downloads/data/content server=$2 versions=()
for feature in "$content"/features/*/; do release "iosadditionaldl/$(basename "$feature")" "$feature"; done
for city in "$content"/city_*/common/; do archive "cities/$(basename "$(dirname "$city")")" "$city"; done
for case in "$content"/city_*/case_*/; do release "cases/$(basename "$case")" "$case"; done
ln -sfnr "$content" "$server/content"  # single files, for those who have an older city
ln -sfnr "$content/features/stickers/collection" "$server/stickers"  # and for those who have an older album
mkdir -p "$server/ioscasesupdate" "$server/parameters"
(IFS=,; echo "{${versions[*]}}") > "$server/ioscasesupdate/cases_version.json"
cp "$1"/data/content/{flashvars.json,fuzd.hul} "$server/parameters"
