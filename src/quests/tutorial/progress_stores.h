#pragma once

// The game itself does not use this.

#include <map>
#include <memory>
#include <string>

#include "core/utils/flow/background_work.h"
#include "inject/service.h"
#include "quests/tutorial/steps.h"

namespace MvUtils::PlayerPrefs {
struct IPlayerPrefsManager;
}

namespace Libs::MvTutorial::Impl {

// Keeps progress in the player's prefs. A save reaches them some frames later, also when the store has gone
// by then, and never takes the place of one that was begun after it.
class TutorialPersistenceManager final : public Implements<ITutorialPersistenceManager> {
 public:
  INJECT(TutorialPersistenceManager(::Utils::ISeparateThreadExecutor<std::string>& executor,
                                    std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> prefs))
      : executor_(executor), prefs_(std::move(prefs)) {}

  void SaveTutorialInfo(const TutorialInfo& info) override;
  std::optional<TutorialInfo> LoadTutorialInfoByType(const std::string& type) override;

 private:
  ::Utils::ISeparateThreadExecutor<std::string>& executor_;
  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> prefs_;
  int savesBegun_ = 0;
  // For each key, the number of the save that the prefs hold.
  std::shared_ptr<std::map<std::string, int>> written_ = std::make_shared<std::map<std::string, int>>();
};

class InMemoryTutorialPersistenceManager final : public Implements<ITutorialPersistenceManager> {
 public:
  void SaveTutorialInfo(const TutorialInfo& info) override { infos_[info.Type] = info; }
  std::optional<TutorialInfo> LoadTutorialInfoByType(const std::string& type) override;

 private:
  std::map<std::string, TutorialInfo> infos_;
};

}  // namespace Libs::MvTutorial::Impl
