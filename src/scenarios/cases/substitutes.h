#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/db/items/objects.h"
#include "core/db/items/receipts.h"
#include "core/db/player/progression.h"
#include "core/utils/storage/player_prefs.h"

// What the set-ups of many classes register and load.
namespace Tests::Playable {

// Empty ones, in memory.
std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> SubstitutePrefs();
// A rewarded ad takes two seconds to load, and plays to its end.
void SubstituteAdsThatComplete();
// Paid steps take coins as well as an ad.
void SubstituteAdOrCoins();

// Level 2 begins at 20 experience.
std::shared_ptr<Db::Player::IExperienceLevelBase> SubstituteLevels();
// Eating gives 8 experience, and a craft 10.
void SubstituteExperienceByAction();

// The row of that kind in the case's own copy of the game's table of objects, which the first call registers.
Db::Objects::Vo::ObjectSettingVo& EditObject(Db::EObjectType type);

// What the table at that path holds.
std::vector<Db::Receipts::ItemVo> ItemsAt(std::string_view path);
std::vector<Db::Receipts::ReceiptVo> ReceiptsAt(std::string_view path);

}  // namespace Tests::Playable
