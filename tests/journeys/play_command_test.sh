#!/usr/bin/env bash
# play_command_test.sh CHECKOUT PROGRAM: what ./play says and ends with, around a build that is only pretended.
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cd "$folder"

mkdir -p tools build/play/bin
cp -r "$1/play" "$1/content" .
ln -s "$2" build/play/bin/play
printf '#!/bin/sh\n' >tools/setup
printf '#!/bin/sh\necho "${BUILD_SAYS:-}"; exit "${BUILD_STATUS:-0}"\n' >tools/cmake
chmod +x tools/*
PATH=$folder/tools:$PATH

# expect STATUS PATTERN OPTION...
expect() {
  local said status=0
  said=$(timeout 60 ./play "${@:3}" 2>&1) || status=$?
  [[ $status == "$1" && $said == $2 ]] && return
  echo "./play ${*:3} should end with $1 and say '$2', but ended with $status and said: $said"
  exit 1
}

BUILD_SAYS='[0/2] Re-checking' expect 0 'Usage*' --help
BUILD_SAYS='[1/2] Compiling' expect 0 'Building the game*Usage*' --help
BUILD_SAYS='no compiler' BUILD_STATUS=3 expect 1 'no compiler' --help
exec 9<build/play
flock 9
(sleep 3 && flock -u 9) &
expect 0 'Waiting for another build*Usage*' --help
expect 2 'There is no content folder nowhere' --content nowhere
expect 0 '*ShowAdsPlayableTest.ShowAds_Fail*' --list-scenarios
expect 0 '*Button pressed*passed ShowAdsPlayableTest.ShowAds_Fail (* s)?1 passed, 0 failed' --scenario ShowAds_Fail
expect 0 '*1 passed, 0 failed' --scenario LootPlayableTest.Collect_Loot  # others begin with that name
expect 2 'There is no case whose name contains "nothing"' --scenario nothing
expect 2 'There is no scene Nowhere; there are *, Menu, Splash*' --scene Nowhere
expect 0 '*Texts: Test One*' --scene DevelopNotifications --script - <<<$'wait 1\nscreen'
expect 2 'The script nowhere cannot be read' --script nowhere
expect 2 '*The script cannot be read to its end' --script - <.
(flock 9 && expect 2 'Another game*uses the folder saves*' --seconds 1) 9<saves
(ulimit -f 1 && expect 1 '*File too large*' --seconds 6)
expect 2 '*Line 3 of the script: There is no command jump*' --script - <<<$'wait 0.1\n\njump\nscreen'

# By hand, all lines are carried out before the end of the input ends the game, and the shooting range too.
expect 0 '*Texts: *' --scene Menu <<<$'wait 1\nscreen'
expect 0 '*Texts: *1 passed, 0 failed' --scenario Shooting_Range <<<$'wait 2\nscreen'

# The piece of play in the README, word for word.
block() { sed -n "/^\`\`\`$1\$/,/^\`\`\`\$/{//!p}" "$readme"; }
readme=$1/README.md
played=$(TMPDIR=$folder bash -c "$(block sh)")
while IFS= read -r line; do
  [[ $played == *"$line"* ]] || { echo "The README promises '$line', but the game said: $played"; exit 1; }
done <<<"$(block text | grep . || echo 'a screen')"

echo '{"objects": []}' >content/scenes/Splash.scene.json
mkfifo keyboard
expect 1 '*The game never began*' <>keyboard  # on which nobody types
expect 1 'FAILED ShowAdsPlayableTest.*: Operation timed out: *SplashView*0 passed, 2 failed' --scenario ShowAdsPlayable
echo '{"objects": [{"name": "Idle", "components": [{"class": "SceneContext", "runsByItself": true}]}]}' \
  >content/scenes/Splash.scene.json
expect 1 '*The game never began*' --seconds 2
