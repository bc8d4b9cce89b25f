#!/usr/bin/env bash
# archives.sh PACK SERVER: archives of what the game downloads, for the content server. Made anew when one of their files has changed.
set -euo pipefail
shopt -s nullglob

folder=$2/iosadditionaldl
mkdir -p "$folder"
folder=$(realpath "$folder")
for feature in "$1"/data/content/features/*/; do
    archive=$folder/$(basename "$feature").7z
    [[ -f $archive && -z $(find "$feature" -newer "$archive" -print -quit) ]] && continue
    (cd "$feature" && cmake -E tar cf "$archive.unfinished" --format=7zip -- *)
    mv "$archive.unfinished" "$archive"
done
