# What ./play and ./check share: installing missing packages and building. Read by both with `source`, in the project's folder.

say() { printf '\n== %s\n' "$*"; }
fail() { printf '\nError: %s\n' "$*" >&2; exit 1; }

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
    command -v apt-get >/dev/null || fail "This needs Debian 12 or a system like it: packages.txt lists what to install by hand."
    mapfile -t missing < <(missing_packages)
    [[ ${#missing[@]} == 0 ]] && return

    say "Installing ${#missing[@]} Debian packages: ${missing[*]}"
    if [[ $EUID != 0 ]]; then
        command -v sudo >/dev/null || fail "Installing needs root. Run as root: apt-get install ${missing[*]}"
        echo "sudo may ask for your password."
        as_root=(sudo)
    fi
    local apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -q -o Dpkg::Use-Pty=0 -o Acquire::Retries=3 -o DPkg::Lock::Timeout=600)
    "${apt[@]}" update && "${apt[@]}" install -y --no-install-recommends "${missing[@]}" </dev/null ||
        fail "The packages could not be installed; the reason stands above. Mend that, then run this again."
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
    local preset=$1 jobs
    jobs=$(jobs_of "$2")
    shift 2
    say "Building (preset $preset, $jobs jobs)"
    cmake --preset "$preset" >/dev/null && cmake --build --preset "$preset" --parallel "$jobs" ${1:+--target "$@"} ||
        fail "The build failed; the first error above says where."
}
