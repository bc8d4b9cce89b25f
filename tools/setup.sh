# What ./play and ./check share: installing missing packages and building. Read by both with `source`, in the project's folder.

log=build/setup.log  # what the steps say; shown when one fails

# Some launchers give no standard streams: a first file that is opened would become one.
[[ -e /dev/fd/1 ]] || exec >/dev/null
[[ -e /dev/fd/2 ]] || exec 2>/dev/null

say() { printf '\n== %s\n' "$*"; }
fail() { printf '\nError: %s\n' "$*" >&2; exit 1; }

# The build breaks at these signs, with messages that lead elsewhere.
refuse_signs() {
    [[ $PWD != *['"#$;<>[\]|'$'\n']* ]] ||
        fail "This can't be built in $PWD: rename the folder so that its path has no line break and none of \" # \$ ; < > [ \\ ] |"
}

# What root makes here would stop every later start by the user, and two users would stop each other.
refuse_others() {
    local foreign owner
    [[ $EUID == 0 && -n ${SUDO_USER:-} ]] &&
        fail "Start this without sudo. It asks for the password where it needs it, and the game's saves belong to $SUDO_USER, not to root."
    mkdir -p build 2>/dev/null || fail "This folder can't be written to: $PWD"
    foreign=$(find build ! -writable -print -quit)
    [[ -z $foreign ]] && return
    owner=$(stat --format %U "$foreign")
    case $owner in
        root) fail "$foreign can't be written to; it was made with sudo. Take it back: sudo chown -R $(id -un): ${PWD@Q}/build" ;;
        "$(id -un)") fail "$foreign can't be written to, though it is yours: chmod -R u+w ${PWD@Q}/build" ;;
        *) fail "$foreign belongs to $owner, who plays from this folder. Make one of your own, and start it there:
cp -r ${PWD@Q} ~/thistlegrove && rm -r ~/thistlegrove/build" ;;
    esac
}

# Runs a command that speaks into the log alone; the second one fails with the end of what it said.
quietly() { "$@" >>"$log" 2>&1; }
fail_with_log() {
    tail -n 15 "$log" >&2
    fail "$* (All of it: $log)"
}

# Prints the packages of packages.txt that are not installed, each on a line.
missing_packages() {
    local package word command installed
    installed=" $(dpkg-query --show --showformat '${db:Status-Status}:${Package} ' 2>/dev/null)"
    while read -r package word command _; do
        case $package in '' | '#'*) continue ;; esac
        [[ $installed == *" installed:$package "* ]] && continue
        [[ $word == unless ]] && command -v "$command" >/dev/null && continue
        echo "$package"
    done <packages.txt
}

install_packages() {
    local missing as_root=()
    command -v apt-get >/dev/null || fail "This needs Debian 12, 13 or a system like them: packages.txt lists what to install by hand."
    mapfile -t missing < <(missing_packages)
    [[ ${#missing[@]} == 0 ]] && return

    say "Installing what is missing, a few minutes: ${missing[*]}"
    if [[ $EUID != 0 ]]; then
        command -v sudo >/dev/null || fail "Installing needs root. Run as root: apt-get install --no-install-recommends ${missing[*]}"
        echo "sudo may ask for your password."
        sudo --validate || fail "Without the password nothing can be installed."
        as_root=(sudo)
    fi
    local apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -q -o Dpkg::Use-Pty=0 -o Acquire::Retries=3 -o DPkg::Lock::Timeout=600)
    : >"$log"
    quietly "${apt[@]}" update && quietly "${apt[@]}" install -y --no-install-recommends "${missing[@]}" </dev/null ||
        fail_with_log "The packages could not be installed; the reason is above. Mend that, then run this again."
}

# How many jobs may run side by side when each takes up to $1 MiB: no more than there are cores.
jobs_of() {
    local cores free
    cores=$(nproc)
    free=$(awk '/^MemAvailable/ { print int($2 / 1024) }' /proc/meminfo)
    local jobs=$((free / $1))
    echo $((jobs < 1 ? 1 : jobs < cores ? jobs : cores))
}

# build PRESET MIB_A_JOB [TARGET...]
build() {
    local preset=$1 jobs fresh=()
    jobs=$(jobs_of "$2")
    shift 2
    # A folder that was moved, or copied with its build, still has the description of the former one.
    grep -sqxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$preset/CMakeCache.txt" || fresh=(--fresh)
    say "Building (preset $preset, $jobs jobs)"
    cmake --preset "$preset" "${fresh[@]}" >/dev/null && cmake --build --preset "$preset" --parallel "$jobs" ${1:+--target "$@"} ||
        fail "The build failed; the first error above says where."
}
