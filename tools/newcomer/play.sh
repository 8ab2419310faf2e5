#!/usr/bin/env bash
# Plays a newcomer's first minutes with the committed client on small fresh Debian systems, each case on one of its own.
# Usage: tools/newcomer/play.sh [WORD]    plays the cases whose name contains the word. Needs root, debootstrap and 10 GB.
set -euo pipefail
cd "$(dirname "$(readlink -f "$0")")/../.."
place=${NEWCOMER_FOLDER:-/tmp/newcomer}
suite=${NEWCOMER_SUITE:-bookworm}
base=$place/$suite
word=${1:-}

# A minimal Debian with this machine's Node, its ways to the packages, and three users with different rights.
lay_base() {
  debootstrap --variant=minbase --include=ca-certificates,git,sudo "$suite" "$base" \
    "$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' | head -n 1)"
  cp /etc/apt/apt.conf.d/* "$base/etc/apt/apt.conf.d/"
  cp -L /etc/ssl/certs/ca-certificates.crt "$base/etc/ssl/certs/"
  cp "$(command -v node)" "$base/usr/local/bin/"
  npm install --global --prefix "$base/usr/local" npm@10
  mkdir -p "$base/usr/local/etc"
  printf '%s\n' "registry=$(npm config get registry)" cafile=/etc/ssl/certs/ca-certificates.crt >"$base/usr/local/etc/npmrc"
  echo "127.0.0.1 localhost $(hostname)" >"$base/etc/hosts"
  git config --file "$base/etc/gitconfig" safe.directory '*'
  for user in free asked barred; do chroot "$base" useradd --create-home --shell /bin/bash "$user"; done
  echo 'asked:secret' | chroot "$base" chpasswd
  printf '%s\n' 'free ALL=(ALL) NOPASSWD: ALL' 'asked ALL=(ALL) ALL' >"$base/etc/sudoers.d/users"
  touch "$base/laid"
}

# play NAME USER [LAYER] <SCRIPT    Runs the script as the user on a system that begins as the case LAYER left its own.
play() {
  local name=$1 user=$2 lower=$base own=$place/$suite-cases/$1 began=$SECONDS
  [ -z "${3:-}" ] || lower=$place/$suite-cases/$3/changes:$base
  if [[ $name != *"$word"* ]] && { [ "$name" != ready ] || [ -f "$own/ok" ]; }; then return; fi
  rm -rf "$own"
  mkdir -p "$own"/{changes,work,root}
  { echo 'source /hands' && cat; } >"$own/script"
  # shellcheck disable=SC2016
  if timeout --foreground --signal KILL 600 unshare --mount --pid --ipc --uts --fork --kill-child sh -euc '
    mount -t overlay -o "lowerdir=$1,upperdir=$2/changes,workdir=$2/work" overlay "$2/root"
    cp tools/newcomer/hands.sh "$2/root/hands"
    cp "$2/script" "$2/root/"
    cd "$2/root"
    mkdir -p srv/client.git
    mount --bind "$4" srv/client.git
    mount -t proc proc proc
    mount --rbind /dev dev
    mount -t devpts -o newinstance,ptmxmode=666,mode=620,gid=5 devpts dev/pts
    mount --bind dev/pts/ptmx dev/ptmx
    mount -t tmpfs -o mode=1777 tmpfs dev/shm
    mount -t tmpfs -o mode=1777 tmpfs tmp
    pivot_root . mnt
    umount -l /mnt
    su -l "$3" -c "bash -eux /script" || exit 1
  ' sh "$lower" "$own" "$user" "$place/client.git" >"$own/log" 2>&1 </dev/null; then
    touch "$own/ok"
    echo "ok      $name ($((SECONDS - began)) s)"
  else
    echo "FAILED  $name ($((SECONDS - began)) s): $own/log"
    sed -n 's/^Error: /        /p' "$own/log"
    failed=1
  fi
  [ "$name" = ready ] || rm -rf "$own"/{changes,work,root}
}

failed=0
mkdir -p "$place"
rm -rf "$place/client.git"
git clone -q --bare . "$place/client.git"
[ -f "$base/laid" ] || { rm -rf "$base" && lay_base >"$place/base.log" 2>&1; }

source tools/newcomer/cases.sh
exit $failed
