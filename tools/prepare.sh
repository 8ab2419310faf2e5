# Sourced by ./start and ./test: brings what a fresh machine lacks. Takes 0.2 s when nothing is missing.
# Usage: prepare [display]    "display" also asks for the virtual display that windows need where there is no real one.

stop() {
  echo "$1" >&2
  exit 1
}

prepare() {
  require_node
  install_system_packages "${1:-}"
  install_node_packages
}

require_node() {
  command -v node >/dev/null || stop 'Node is missing. Install Node 20.19 or newer, then try again.'
  local version major minor
  version=$(node -v)
  IFS=. read -r major minor _ <<<"${version#v}"
  ((major > 20 || (major == 20 && minor >= 19))) ||
    stop "Node $version is too old. Install Node 20.19 or newer, then try again."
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
  [ ${#missing[@]} -eq 0 ] && return

  local as_root=()
  [ "$(id -u)" -eq 0 ] || as_root=(sudo -n)
  local command="apt-get install -y --no-install-recommends ${missing[*]}"
  command -v apt-get >/dev/null || stop "These programs are missing: ${missing[*]}. Install them, then try again."
  "${as_root[@]}" true 2>/dev/null || stop "Some programs are missing. Run this first: sudo $command"

  echo "Installing ${missing[*]} ..."
  local log
  log=$(mktemp)
  export DEBIAN_FRONTEND=noninteractive
  # shellcheck disable=SC2086
  if ! { "${as_root[@]}" apt-get update && "${as_root[@]}" $command; } >"$log" 2>&1; then
    grep -qi 'no space left' "$log" && stop 'The disk is full. Free some space, then try again.'
    stop "${missing[*]} could not be installed: $(grep -m 1 '^E:' "$log"). Check the network, then try again. Log: $log"
  fi
  rm -f "$log"
}

# The lock file's copy in node_modules tells whether the packages are up to date.
install_node_packages() {
  cmp -s package-lock.json node_modules/.installed-lock.json && return
  (
    flock 9
    cmp -s package-lock.json node_modules/.installed-lock.json && exit
    # "npm ci" would delete the packages under tests that are running.
    how=install
    [ -d node_modules ] || how=ci
    echo 'Installing packages ...'
    log=$(mktemp)
    if ! npm "$how" --no-audit --no-fund >"$log" 2>&1; then
      grep -q ENOSPC "$log" && stop 'The disk is full. Free some space, then try again.'
      grep -qE 'ENOTFOUND|ETIMEDOUT|ECONN|EAI_AGAIN' "$log" &&
        stop 'The packages could not be fetched. Check the network, then try again.'
      stop "The packages could not be installed. Log: $log"
    fi
    cp package-lock.json node_modules/.installed-lock.json
    rm -f "$log"
  ) 9>.packages.lock || exit 1
}
