#!/usr/bin/env bash
# broken_content_test.sh CHECKOUT PROGRAM: one mistake in a file of each kind is told in words, and the program ends.
set -euo pipefail
content=$1/content program=$2
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cd "$folder"
cp -r "$content" .
failed=0

# breaks FILE EDIT PATTERN [OPTION...]: sed makes the edit.
breaks() {
  local said status=0
  sed -Ei "$2" "content/$1"
  said=$(timeout 100 "$program" --saves "$(mktemp -dp .)" --seed 1 --seconds 35 "${@:4}" 2>&1) || status=$?
  cp "$content/$1" "content/$1"
  # The sanitizers end a program with 1 too.
  if grep -E 'Sanitizer|runtime error' <<<"$said"; then status="a sanitizer's report"; fi
  said=$(grep -E 'Error' <<<"$said" | head -20) || true
  [[ $status == 1 && $said == *$3 ]] && return
  echo "$2 in $1 should end with 1 and say '$3', but ended with $status and said: $said"
  failed=1
}

tables=Settings/Game
# Before the first frame.
breaks scenes/FirstLocation.scene.json 's/"index": 1, "door/"index": 0, "door/' \
  "FirstLocation.scene.json:*: LocationView needs another 'index' for each of 'doorPlaces'"
breaks scenes/FirstLocation.scene.json 's/"position": \[3.5,/"position": ["NaN",/' \
  'FirstLocation.scene.json:*: This needs a number from -1000000 to 1000000'
breaks ui/hud/BuffsView.template.json 's/, "Buffs": "Row"//' "BuffsView.template.json:2:*: BuffsView needs 'Buffs'"
breaks ui/input/MoveView.template.json 's/"touchRadius": 120/"touchRadius": 0/' "MoveView.template.json:* as 'touchRadius'"
breaks 'scenery/Village Scenery.template.json' 's/("sliceDepth": )4/\11/' "Village Scenery.template.json:* as 'sliceDepth'"
breaks templates/loot.assets.json 's/"Loot": \{/&"template": "Apple", /' 'loot.assets.json:* contains itself'
breaks $tables/Player/DefaultItemsBase.asset.json 's/"Apple", 2/&00000/' \
  "DefaultItemsBase.asset.json:*: ItemVo needs a number from -10000 to 10000 as 'Count'"
breaks $tables/Containers/GlobalContainerSettingsBase.asset.json 's/"containerCapacity": 10, //' \
  "GlobalContainerSettingsBase needs a number from 1 to 100 as 'containerCapacity'"
breaks scenes/Game.scene.json 's/"Tracks": \[[^]]*/"Tracks": [/' "AudioInstaller needs something in 'Tracks'"
breaks $tables/Equipment/Buffs/Pants.json 's/Slots": 1/&00000/' "Pants:2:* as 'additionalSlots'"
breaks localization/de.json '3,$d' 'de:*unexpected end of input*'
breaks trees/Roam.xml '/<.sequence>/d' 'XML line*'
breaks missions/Firewood.asset.json 's/"input": "Bandages 1"/&, "output": "Firewood"/' 'Firewood.asset.json:*circle*'
breaks templates/ZombieAnimator.asset.json 's/"length": 1.2, "loops/"length": 1e-9, "loops/' \
  'ZombieAnimator.asset.json:*: A loop lasts 0.01 seconds at least'

# While the game starts: behind the splash screen, behind the loading window, and among its systems.
breaks ProjectContext.template.json '/"ProjectInstaller"/d' 'Nothing is bound to ISceneLoadingManager*never began*'
breaks $tables/NicknamesList.json '3,$d' 'NicknamesList:3:1:*' --seconds 1
breaks $tables/Containers/SimpleDropContainersBase.asset.json 's/(chanceToFind": )[0-9.]+/\10/' \
  "The Simple container '*' (*) needs a 'chanceToFind' above 0*" --seconds 4
breaks templates/player/PlayerAnimator.asset.json 's/Grounded/Landed/g' "has no Bool parameter 'Grounded'*" --seconds 4
breaks ui/hud/BuffsView.template.json 's/, \{"class": "BuffsView"[^}]*\}//' \
  'The template BuffsView has no BuffsView*The game cannot go on: it shows nothing to touch*'
breaks $tables/Objects/ObjectBase.asset.json '/"type": "Axe"/d' 'No object in base: Axe*The game never began*'

# In every frame.
breaks $tables/Environment/TemperatureBase.asset.json '2,$d; 1s/.*/{"class": "TemperatureBase"}/' \
  'No temperature for degrees*… and * more of: *' --seconds 4

# No mistake: only counts are held to 10,000.
sed -Ei 's/("(ProcessTimeS|Price)": )[0-9]+/\120000/g' content/$tables/Crafting/ReceiptsBase.asset.json
"$program" --saves "$(mktemp -dp .)" --seconds 1 >said || { failed=1; cat said; }
exit $failed
