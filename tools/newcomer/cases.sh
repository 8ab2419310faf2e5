# Each case: its name, the user who plays it, and the case whose system it goes on from.

play ready free <<'CASE'
git clone -q /srv/client.git client
opens client/start
[ -z "$(git -C client status --porcelain)" ]
CASE

play root root <<'CASE'
git clone -q /srv/client.git client
opens client/start
CASE

play 'sudo asks for a password' asked <<'CASE'
git clone -q /srv/client.git client
terminal 'client/start --pictures ~/pictures'
until_screen_says 'password for asked'
type 'secret\n'
until [ -s ~/pictures/mix-window-login.png ]; do kill -0 $terminal; sleep 0.5; done
type "$ctrl_c"
ends_within 10
CASE

play 'no rights' root <<'CASE'
as_barred() { su -l barred -c "source /hands; $*"; }
as_barred git clone -q /srv/client.git client
as_barred 'stops "Run this as root first: apt-get update && apt-get install" client/start'
eval "$(sed -n 's/.*Run this as root first: //p' /home/barred/output)"
as_barred opens client/start
CASE

play 'Ctrl+C while programs are fetched' free <<'CASE'
git clone -q /srv/client.git client
terminal client/start
until_screen_says 'Installing chromium'
until sudo sh -c 'ls /var/cache/apt/archives/partial/*.deb'; do sleep 0.2; done
type "$ctrl_c"
ends_within 3
opens client/start
CASE

play 'Ctrl+C while programs are installed' free <<'CASE'
git clone -q /srv/client.git client
terminal client/start
until [ -e /usr/bin/chromium ]; do sleep 0.1; done
type "$ctrl_c"
ends_within 3
opens client/start
CASE

play 'killed while programs are installed' free <<'CASE'
git clone -q /srv/client.git client
client/start &
until [ -e /usr/bin/chromium ]; do sleep 0.1; done
sudo sh -c 'for comm in /proc/[0-9]*/comm; do
  case $(cat $comm) in dpkg | apt-get) kill -KILL $(basename $(dirname $comm)) ;; esac
done' || true
wait $! || true
opens client/start
CASE

play 'others install something' free <<'CASE'
git clone -q /srv/client.git client
for lock in /var/lib/apt/lists/lock /var/cache/apt/archives/lock; do
  sudo perl -MFcntl -e 'open my $file, ">>", $ARGV[0]; my $lock = pack "s s x4 q q l", F_WRLCK, 0, 0, 0, 0; fcntl $file, F_SETLK, $lock or die; sleep 20' $lock &
done
opens client/start >output
grep 'Waiting for another program' output
CASE

play 'packages without build tools' free ready <<'CASE'
# Links become files, as on their way over a stick or another computer.
cp -rL client copy || true
touch copy/src/shared/settings.ts
opens copy/start
rm -rf client/node_modules client/build
NODE_ENV=production opens client/start
CASE

play 'packages cut off' free ready <<'CASE'
for cut in 'type $ctrl_c' 'type $ctrl_c; sleep 1; type $ctrl_c' 'kill -KILL $terminal' 'kill -KILL $start'; do
  rm -rf client/node_modules
  terminal 'echo $$ >~/start; exec client/start'
  until [ -d client/node_modules/react-dom/cjs ]; do sleep 0.1; done
  start=$(cat ~/start)
  eval "$cut"
  ends_within 3
  opens client/start
done
CASE

play 'Ctrl+C during the build' free ready <<'CASE'
for seconds in 0.5 2 4; do
  rm -rf client/build
  terminal client/start
  until_screen_says Building
  sleep $seconds
  type "$ctrl_c"
  ends_within 3
  if grep 'could not be built' ~/screen; then exit 1; fi
  opens client/start
done
CASE

play updates free ready <<'CASE'
git clone -q /srv/client.git author
git clone -q --bare author origin.git
git -C client remote set-url origin ~/origin.git
publish() { git -C author -c user.name=a -c user.email=a@example.com commit -qam "$1" && git -C author push -q ~/origin.git HEAD:master HEAD:main; }
for package in svg2ttf wawoff2; do
  npm --prefix author uninstall --package-lock-only $package
  publish "Drop $package"
  git -C client pull -q ~/origin.git main
  opens client/start
  [ -z "$(git -C client status --porcelain)" ]
done
[ ! -e client/node_modules/svg2ttf ]
CASE

play "somebody else's folder" free ready <<'CASE'
sudo cp -r client /srv/prepared
sudo chown -R root: /srv/prepared
cd /tmp
opens /srv/prepared/start
stops 'belongs to root.' /srv/prepared/test settings
sudo touch /srv/prepared/src/shared/settings.ts
stops 'belongs to root. Let root run this once, or make it yours' /srv/prepared/start
sudo git clone -q /srv/client.git /srv/unprepared
stops 'belongs to root. Let root run this once, or make it yours' /srv/unprepared/start
stops 'belongs to root. Let root run this once, or make it yours' /srv/unprepared/test settings

# One start with sudo in one's own folder.
cd
touch client/src/shared/settings.ts
sudo bash -c 'source /hands; opens client/start'
touch client/src/shared/settings.ts
stops 'belongs to root. Let root run this once, or make it yours' client/start
eval "$(sed -n 's/.*make it yours: //p' ~/output)"
opens client/start
CASE

play 'strange places' free ready <<'CASE'
mkdir -p '我的 课堂' '张 老师'
mv client '我的 课堂/客户端 1'
rm -rf '我的 课堂/客户端 1/.git'
export HOME=$HOME/张\ 老师
opens "/home/free/我的 课堂/客户端 1/start"
CASE

play 'pictures in every start' free ready <<'CASE'
for try in 1 2 3 4 5 6 7 8 9 10 11 12; do opens client/start; done
mkdir here && cd here
timeout 15 ../client/start --pictures pictures || true
[ -s pictures/mix-window-login.png ]
stops 'Name a folder for the pictures' ../client/start --pictures
CASE

play sentences free ready <<'CASE'
DISPLAY=:77 stops 'There is no display :77.' client/start
echo '{"production": {"servers": {"gatwey": "https://gateway.example"}}}' >settings.json
lines=3 CLIENT_SETTINGS=settings.json stops 'There is no setting "gatwey"' client/start
sudo mv /usr/local/bin/npm /usr/local/bin/npm.away
stops 'npm is missing.' client/start
sudo mv /usr/local/bin/node /usr/local/bin/node.away
stops 'Node is missing.' client/start
sudo apt-get update
sudo apt-get install -y --no-install-recommends nodejs
stops 'is too old. Install Node 20.19 or newer' client/start
CASE

play 'no network' free ready <<'CASE'
rm -rf client/node_modules ~/.npm
sudo unshare --net su -l free -c 'source /hands; stops "Check the network" client/start'
opens client/start
CASE

play 'full disk' free ready <<'CASE'
mkdir small
sudo mount -t tmpfs -o size=300m,uid=$(id -u) tmpfs small
git clone -q /srv/client.git small/client
stops 'The disk is full.' small/client/start
sudo mount -o remount,size=3g small
opens small/client/start
CASE

play 'two users' root ready <<'CASE'
cp -r /home/free/client /home/asked/ && chown -R asked: /home/asked/client
for user in free asked; do su -l $user -c 'source /hands; opens client/start' & users+=($!); done
for user in "${users[@]}"; do wait $user; done
CASE

play 'tests without a locale' free ready <<'CASE'
client/test src/shell/window/filePaths
[ -z "$(git -C client status --porcelain)" ]
CASE

play workbench free ready <<'CASE'
rm -rf client/node_modules
cd client
terminal 'npm run workbench -- --port 0'
until_screen_says 'http://localhost'
type "$ctrl_c"
ends_within 3
CASE

play 'GNOME under Wayland' free ready <<'CASE'
cd client
in_gnome sh -c 'node_modules/.bin/tsx tools/newcomer/writeOnBlackboard.ts "$screen"'
CASE
