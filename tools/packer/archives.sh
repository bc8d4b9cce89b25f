#!/usr/bin/env bash
# archives.sh PACK SERVER: what the local server hands out: its pages, and archives of what the game downloads. Those are made anew when one
# of their files has changed.
set -euo pipefail
shopt -s nullglob
mkdir -p "$2"
cp -r "$(dirname "$0")"/../gameserver/pages/. "$2"

folder=$2/iosadditionaldl
mkdir -p "$folder"
folder=$(realpath "$folder")
for feature in "$1"/data/content/features/*/; do
    archive=$folder/$(basename "$feature").7z
    [[ -f $archive && -z $(find "$feature" -newer "$archive" -print -quit) ]] && continue
    (cd "$feature" && cmake -E tar cf "$archive.unfinished" --format=7zip -- *)
    mv "$archive.unfinished" "$archive"
done
