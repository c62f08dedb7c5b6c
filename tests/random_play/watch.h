#pragma once

#include <map>

#include "core/values/objects.h"
#include "hands.h"
#include "types/log.h"

namespace SimpleUi {
inline namespace Interfaces {
struct IUiController;
}
}  // namespace SimpleUi

namespace random_play {

// Looks after every frame whether all is well, and counts what happens.
class Watch {
 public:
  explicit Watch(Stage& stage);

  void Look(const Hands& hands);
  // The first thing that went wrong, or nothing.
  const std::string& fault() const { return fault_; }
  // Of all that was logged.
  std::size_t logHash() const { return logHash_; }
  bool IsSaving() const { return isSaving_; }

 private:
  void Hear(const types::LogEntry& entry);
  void MeetProject();
  void MeetGame();
  void CheckWindows();
  void CheckGame();
  void CheckCells();
  void CheckBelongings();
  void CheckSave();
  void Require(bool holds, std::string_view otherwise);
  // For what may be amiss for a while.
  void RequireWithin(double seconds, bool holds, std::string_view otherwise);

  Stage& stage_;
  std::string fault_;
  std::size_t logHash_ = 0;
  types::Log::Listening listening_;
  // By their texts.
  std::map<std::string_view, double> amissSince_;

  std::weak_ptr<inject::Container> project_, game_, menu_;
  std::optional<bool> wasSandbox_;
  bool isPaused_ = false;
  bool isSaving_ = false;
  // How many of each kind he had in the last frame, and how many have gone without a reason.
  std::map<Db::EObjectType, int> belongings_, missing_;
  // Those that the HUD had when it was first shown.
  std::vector<const SimpleUi::IUiController*> hudControllers_;
};

}  // namespace random_play
