/*
 * Stores tutorial progress by type, as JSON in the player's prefs or in a map in memory. Saves to
 * the prefs are numbered when they begin and written later by a callback, while loads read the
 * prefs directly.
 */
#include "quests/tutorial/progress_stores.h"

#include "core/utils/storage/player_prefs.h"
#include "io/json.h"

namespace Libs::MvTutorial::Impl {
namespace {

std::string KeyOf(const std::string& type) { return "Tut - " + type; }

}  // namespace

void TutorialPersistenceManager::SaveTutorialInfo(const TutorialInfo& info) {
  const auto write = [prefs = prefs_, written = written_, key = KeyOf(info.Type),
                      number = ++savesBegun_](const std::string& json) {
    int& held = (*written)[key];
    // If save 2 is written first, save 1 finds 2 held and is dropped. A new key starts at 0, below
    // any number.
    if (held > number) return;
    held = number;
    prefs->SetValue(key, json);
    prefs->Save();
  };
  executor_.Execute([info] { return io::ToJson(info); }, write);
}

std::optional<TutorialInfo> TutorialPersistenceManager::LoadTutorialInfoByType(const std::string& type) {
  if (!prefs_->HasKey(KeyOf(type))) return std::nullopt;
  return io::FromJson<TutorialInfo>(prefs_->GetValue<std::string>(KeyOf(type)));
}

std::optional<TutorialInfo> InMemoryTutorialPersistenceManager::LoadTutorialInfoByType(
    const std::string& type) {
  const auto found = infos_.find(type);
  if (found == infos_.end()) return std::nullopt;
  return found->second;
}

}  // namespace Libs::MvTutorial::Impl
