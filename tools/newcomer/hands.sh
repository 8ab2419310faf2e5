# What the cases do, on the fresh system.

# opens COMMAND...    The client starts and draws its sign-in window; then it is quit.
opens() {
  rm -rf ~/pictures
  "$@" --pictures ~/pictures &
  local start=$!
  until [ -s ~/pictures/mix-window-login.png ]; do kill -0 $start || return 1; sleep 0.5; done
  kill $start
  wait $start || true
}

# stops SENTENCE COMMAND...    The command fails and says so in one line, which contains the sentence.
stops() {
  local sentence=$1
  shift
  if "$@" >~/output 2>&1 </dev/null; then return 1; fi
  cat ~/output
  grep -vE '^(Building|Installing|There is no display here)' ~/output >~/complaint
  grep -qF -- "$sentence" ~/complaint && [ "$(wc -l <~/complaint)" -le "${lines:-1}" ]
}

# terminal COMMAND    Runs it in a terminal of its own, with "type" for the keyboard.
terminal() {
  rm -f ~/keys ~/screen
  mkfifo ~/keys
  exec 3<>~/keys
  touch ~/screen
  # Background commands of a script are deaf to Ctrl+C, and so would be all that they start.
  env --default-signal=INT script -qfec "$1" ~/screen <&3 >/dev/null 2>&1 &
  terminal=$!
}
type() { printf "$1" >&3; }
until_screen_says() { until grep -q "$1" ~/screen; do kill -0 $terminal || return 1; sleep 0.1; done; }
ctrl_c='\003'

# ends_within SECONDS    The command in the terminal ends that soon.
ends_within() {
  local before=$SECONDS
  wait $terminal || true
  cat ~/screen
  echo "ended after $((SECONDS - before)) s"
  ((SECONDS - before <= $1))
}

# in_gnome COMMAND...    Runs it in GNOME under Wayland, as Debian installs it. $screen is the display that shows GNOME.
in_gnome() {
  sudo apt-get update
  sudo apt-get install -y --no-install-recommends gnome-shell xwayland libgl1-mesa-dri
  # GNOME looks for what systemd prepares, and does without it only where there is no trace of it.
  sudo rm -rf /run/systemd/seats
  sudo mount -t sysfs sysfs /sys
  sudo mount -t cgroup2 cgroup2 /sys/fs/cgroup
  sudo mkdir -p /run/dbus
  sudo dbus-daemon --system --fork

  mkfifo ~/number
  Xvfb -displayfd 3 -screen 0 1600x900x24 -nolisten tcp 3>~/number &
  export screen=:$(cat ~/number) XDG_RUNTIME_DIR=~/run XDG_SESSION_TYPE=wayland XDG_CURRENT_DESKTOP=GNOME
  mkdir -m 700 ~/run
  DISPLAY=$screen MUTTER_DEBUG_DUMMY_MODE_SPECS=1600x900 dbus-run-session gnome-shell --nested --wayland >~/gnome 2>&1 &
  until grep 'GNOME Shell started' ~/gnome; do kill -0 $! || { cat ~/gnome && return 1; }; sleep 0.5; done
  XAUTHORITY=$(ls ~/run/.mutter-Xwaylandauth.*) DISPLAY=$(sed -n 's/.*public X11 display \(:[0-9]*\).*/\1/p' ~/gnome) "$@"
}

[ ! -d ~/client ] || git -C ~/client pull -q
