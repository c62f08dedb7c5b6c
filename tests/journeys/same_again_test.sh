#!/usr/bin/env bash
# same_again_test.sh CHECKOUT PROGRAM: the same seed and script give the same log and files. It takes two processes
# to show an order that hangs on addresses.
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cd "$folder"

# A script cannot look for enemies, so a single slow one begins before the player.
cp -r "$1/content" .
sed -i -E '/"name": "Zombie [0-9]+"/s/"template".*\]/"template": "ZombieSimple Place", "position": [0.3, 0, 1.5]/' \
  content/scenes/FirstLocation.scene.json
sed -i -E 's/"startEnemyCount": [0-9]+/"startEnemyCount": 1/' content/Settings/Game/Spawn/OasisSpawnEnemyBase.asset.json

cat >script <<'END'
tap "Inventory"
tap "BaseballBat"
tap "PutOn"
tap "Button - Close"
wait 0.3
tap "Interact"
wait 0.5
screen
wait 0.5
tap "Interact"
wait 0.5
screen
drag "Touchpad" 225 0
drag "Stick" 0 200 2
tap "Interact"
wait 1
tap "Button - Craft"
tap "Plank"
tap "ButtonStart"
tap "Button - Close"
wait 3
screen
END

for run in first second; do
  mkdir $run
  "$2" --seed 1 --saves $run/saves --script script >$run/log
  "$2" --seed 1 --saves $run/saves --seconds 6 >$run/log-after-load
done

for deed in '^Texts: Wanderer .* HP' 'source=Harvest' 'craft_item'; do
  grep -q "$deed" first/log || { cat first/log; echo "The log lacks $deed"; exit 1; }
done
test -s first/saves/generalState
diff -r first second
