# Sourced by ./start, ./test and npm's scripts: brings what a fresh machine lacks. Takes 0.2 s when nothing is missing.
# Usage: prepare [display]    "display" also asks for the virtual display that windows need where there is no real one.

# The lock file's copy tells which packages are there.
installed=node_modules/.installed-lock.json

# After a change of the user TMPDIR may name a folder that is gone or belongs to the other one. Chromium would not start,
# and no test could write a file.
[ -d "${TMPDIR:-/tmp}" ] && [ -w "${TMPDIR:-/tmp}" ] || unset TMPDIR

stop() {
  echo "$1" >&2
  exit 1
}

# stop_if_full LOG...    Of programs that failed. One without a word had no room for it.
stop_if_full() {
  local log
  for log; do
    if [ ! -s "$log" ] || grep -qiE 'ENOSPC|no space left|enough free space' "$log"; then
      stop 'The disk is full. Free some space, then try again.'
    fi
  done
}

prepare() {
  require_node
  has_node_packages || need_write node_modules
  install_system_packages "${1:-}"
  has_node_packages || install_node_packages
}

# need_write FOLDER    Stops when something in it, or the folder where it is to be, can't be changed.
need_write() {
  local blocked owner
  if [ -e "$1" ]; then
    blocked=$(find "$1" ! -type l ! -writable -print -quit)
  else
    blocked=$(find . -maxdepth 0 ! -writable)
  fi
  [ -n "$blocked" ] || return 0
  owner=$(stat -c %U "$blocked")
  stop "$(realpath "$blocked") has to change but belongs to $owner. Let $owner run this once, or make it yours: sudo chown -R $(id -un) '$PWD'"
}

require_node() {
  command -v node >/dev/null || stop 'Node is missing. Install Node 20.19 or newer (https://nodejs.org), then try again.'
  local version major minor
  version=$(node -v)
  IFS=. read -r major minor _ <<<"${version#v}"
  ((major > 20 || (major == 20 && minor >= 19))) ||
    stop "Node $version is too old. Install Node 20.19 or newer (https://nodejs.org), then try again."
  command -v npm >/dev/null || stop 'npm is missing. Install it (Debian: apt-get install npm), then try again.'
}

install_system_packages() {
  local missing=()
  command -v chromium >/dev/null || missing+=(chromium)
  compgen -G '/usr/lib/chromium/locales/zh-CN.pak*' >/dev/null || missing+=(chromium-l10n)
  compgen -G '/usr/share/fonts/opentype/noto/NotoSansCJK*' >/dev/null || missing+=(fonts-noto-cjk)
  # Courseware is written in Arial and Times; these have the same widths.
  compgen -G '/usr/share/fonts/truetype/liberation*' >/dev/null || missing+=(fonts-liberation)
  if [ "$1" = display ]; then
    command -v Xvfb >/dev/null || missing+=(xvfb)
    command -v openbox >/dev/null || missing+=(openbox)
  fi
  # A program's file is there before its installation has ended; that may be under way or was cut off.
  [ ${#missing[@]} -gt 0 ] || mapfile -t missing < <(unfinished_packages)
  [ ${#missing[@]} -eq 0 ] && return

  command -v apt-get >/dev/null || stop "These programs are missing: ${missing[*]}. Install them, then try again."
  local install=(apt-get install -y --no-install-recommends "${missing[@]}") as_root=()
  if [ "$(id -u)" -ne 0 ]; then
    as_root=(sudo)
    may_become_root || stop "Some programs are missing. Run this as root first: apt-get update && ${install[*]}"
  fi

  echo "Installing ${missing[*]} ..."
  local log code=0
  log=$(mktemp)
  export DEBIAN_FRONTEND=noninteractive
  install+=(--fix-broken -o DPkg::Lock::Timeout=600)
  "${as_root[@]}" dpkg --configure -a >/dev/null 2>&1 || true
  {
    in_turn "${as_root[@]}" apt-get update &&
      in_turn "${as_root[@]}" "${install[@]}" --download-only &&
      in_turn install_undisturbed
  } || code=$?
  ((code < 128)) || exit $code
  if ((code)); then
    stop_if_full "$log"
    local advice='Check the network, then try again.'
    grep -qE 'Unable to locate|no installation candidate' "$log" && advice='The client runs on Debian 12 and 13.'
    grep -q '^E: Could not get lock' "$log" && advice='Try again once that has ended.'
    stop "${missing[*]} could not be installed: $(grep -m 1 '^E:' "$log"). $advice Log: $log"
  fi
  rm -f "$log"
}

# in_turn COMMAND...    Waits up to ten minutes for others that use Debian's packages. apt-get by itself waits only for
# installations, not for those who read the lists or fetch packages. Keeps what the command says in $log, in English.
in_turn() {
  local code tries
  for ((tries = 0; tries < 300; tries++)); do
    code=0
    LC_ALL=C "$@" >"$log" 2>&1 || code=$?
    ((code)) && grep -q '^E: Could not get lock' "$log" || break
    ((tries)) || echo 'Waiting for another program that installs something ...'
    sleep 2
  done
  return $code
}

unfinished_packages() {
  dpkg-query -W -f '${db:Status-Status} ${Package}\n' chromium chromium-l10n xvfb openbox 2>/dev/null |
    sed -nE 's/^(half-.*|unpacked|triggers-.*) //p'
}

may_become_root() {
  command -v sudo >/dev/null || return 1
  sudo -n true 2>/dev/null && return
  [ -t 0 ] && echo 'Some programs are missing. They are installed with sudo.' && sudo -v
}

# Ctrl+C ends the client's start but not this, as half-installed programs would stay behind.
install_undisturbed() {
  "${as_root[@]}" setsid --wait "${install[@]}" &
  wait $!
}

# take_turns FILE    Keeps the file open as 9, to be locked. Only we can read it: others could lock it for good.
take_turns() {
  mkdir -p "$(dirname "$1")"
  (umask 077 && touch "$1")
  exec 9<"$1"
}

install_node_packages() {
  (
    take_turns build/.installing
    flock -n 9 || { echo 'Waiting for another installation of the packages ...' && flock 9; }
    has_node_packages && exit
    # "npm ci" would delete the packages under tests that are running. Only it mends those that were cut off, though.
    how=(install --no-save)
    { [ -f "$installed" ] && has_build_tools; } || how=(ci)
    rm -f "$installed"
    echo 'Installing packages ...'
    log=$(mktemp)
    # Without a network npm would else try for more than a minute.
    setsid npm "${how[@]}" --include=dev --no-audit --no-fund --fetch-retry-maxtimeout 10000 >"$log" 2>&1 &
    job=$!
    # npm by itself would first tidy up for a minute.
    trap 'kill -KILL -- -$job; exit 130' INT TERM HUP
    if ! wait $job; then
      stop_if_full "$log"
      stop "The packages could not be installed: $(grep -m 1 -i '^npm err' "$log"). Check the network, then try again. Log: $log"
    fi
    cp package-lock.json "$installed"
    rm -f "$log"
  ) || exit
}

has_node_packages() {
  cmp -s package-lock.json "$installed" && has_build_tools
}

# They are links, which some ways to copy a folder turn into files that find nothing beside them.
has_build_tools() {
  [ -L node_modules/.bin/vite ] && [ -x node_modules/.bin/vite ]
}
