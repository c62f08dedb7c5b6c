#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/scenes/scene_loading_manager.h"
#include "monetization/ads/ad_emulator_settings.h"
#include "monetization/revenue_targeting_holder.h"
#include "monetization/start_offers_service.h"
#include "quests/tutorial/steps.h"
#include "types/interfaces.h"

// What scenarios put in the place of the game's services and tables. The game gets the very object, so it
// sees what a case changes later; what it reads only at its start is set before Load.
namespace Tests::Helpers::Mock {

class GameSceneNameProvider final : public Implements<IGameSceneNameProvider> {
 public:
  std::string SceneName() const override { return "TestLocation"; }
};

// Shows none.
class StartOffersService final : public Implements<Game::Services::StartOffers::IStartOffersService> {
 public:
  void Display() override {}
};

// Every tutorial reads as completed, whatever is saved.
class CompletedTutorialPersistenceManager final
    : public Implements<Libs::MvTutorial::ITutorialPersistenceManager> {
 public:
  using TutorialInfo = Libs::MvTutorial::TutorialInfo;

  void SaveTutorialInfo(const TutorialInfo&) override {}
  std::optional<TutorialInfo> LoadTutorialInfoByType(const std::string& type) override {
    return TutorialInfo{.Type = type, .Completed = true};
  }
};

class RevenueTargetingHolder final
    : public Implements<Game::Models::RevenueTargeting::IRevenueTargetingHolder> {
 public:
  using ERevenueTargetingType = Game::Models::RevenueTargeting::ERevenueTargetingType;

  explicit RevenueTargetingHolder(ERevenueTargetingType type) : type_(type) {}

  ERevenueTargetingType Type() const override { return type_; }
  void SetPlayerType(ERevenueTargetingType type) override { type_ = type; }

 private:
  ERevenueTargetingType type_;
};

// Of the rewarded videos; interstitials keep their own.
class AdEmulatorSettings final : public Implements<Libs::AdWrapper::IAdEmulatorSettings> {
 public:
  using EAdState = Libs::AdWrapper::EAdState;
  using EAdType = Libs::AdWrapper::EAdType;

  EAdState adState = EAdState::None;
  EAdType adType = EAdType::Banner;
  float delayTimeS = 2;
  int loadFailsInRow = 0;
  bool preloadAutomatically;

  explicit AdEmulatorSettings(bool preloads) : preloadAutomatically(preloads) {}

  AdEmulatorSettings& SetAdType(EAdType type) {
    adType = type;
    return *this;
  }
  AdEmulatorSettings& SetAdEmulatorState(EAdState state) {
    adState = state;
    return *this;
  }
  AdEmulatorSettings& SetDelay(float seconds) {
    delayTimeS = seconds;
    return *this;
  }

  EAdState AdState() const override { return adState; }
  EAdType AdType() const override { return adType; }
  float DelayTimeS() const override { return delayTimeS; }
  int LoadFailsInRow() const override { return loadFailsInRow; }
  bool PreloadAutomatically() const override { return preloadAutomatically; }
};

}  // namespace Tests::Helpers::Mock
