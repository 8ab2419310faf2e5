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

[ ! -d ~/client ] || git -C ~/client pull -q
