// What a player is given when a regular game starts: rewards once a day, and more room once.

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/binding/system_registry.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "inventory/container_extensions.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/shop/bonus_service.h"
#include "monetization/shop/registration.h"
#include "monetization/shop/reward_service.h"
#include "types/log.h"

namespace Game::Services::Bonus {
namespace {

using MvUtils::DateTimeService::IDateTimeService;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;

class ABonusService final : public Implements<IBonusService> {
 public:
  INJECT(ABonusService(IPlayerPrefsManager& prefs, IDateTimeService& clock, ::Db::Bonus::IBonusBase& table))
      : prefs_(prefs), clock_(clock), table_(table) {}

  const ::Db::Bonus::BonusSettings& Settings() const override { return table_.Settings(); }

  bool PlayerWasRewardedToday() const override {
    const std::string stored = prefs_.GetValue(kRewardTimeKey, std::string());
    if (stored.empty()) return false;
    try {
      return (clock_.UtcNow() - types::DateTime::Parse(stored)).ticks < types::TimeSpan::TicksPerDay;
    } catch (const types::FormatError& error) {
      types::Log::Warning(types::Format("[ABonusService] {0} is damaged: {1}", kRewardTimeKey, error.what()));
      return false;
    }
  }
  void SetPlayerRewardTime() override { Store(kRewardTimeKey, clock_.UtcNow().ToString()); }

  bool PlayerReceivedOneTimeBonuses() const override { return prefs_.HasKey(kOneTimeKey); }
  void SetOneTimeBonusesReceived() override { Store(kOneTimeKey, true); }

 private:
  static constexpr const char* kRewardTimeKey = "LastDateTimeRewarded";
  static constexpr const char* kOneTimeKey = "OneTimeBonuses";

  void Store(const char* key, const auto& value) {
    prefs_.SetValue(key, value);
    prefs_.Save();
  }

  IPlayerPrefsManager& prefs_;
  IDateTimeService& clock_;
  ::Db::Bonus::IBonusBase& table_;
};

class AddSubscriptionRewardsSystem final : public RegularModeOnly<ARequestSystem<ActionEntity>> {
 public:
  INJECT(AddSubscriptionRewardsSystem(ActionContext& action, IBonusService& bonuses))
      : Extends(action, ActionMatcher::AddSubscriptionRewards()), action_(action), bonuses_(bonuses) {}

 private:
  void CarryOut(ActionEntity&) override {
    if (bonuses_.PlayerWasRewardedToday()) return;
    Reward::ClaimRewards(action_, bonuses_.Settings().DailyRewards, "Subscription");
    bonuses_.SetPlayerRewardTime();
  }

  ActionContext& action_;
  IBonusService& bonuses_;
};

class AddOneTimeSubscriptionBonusesSystem final : public RegularModeOnly<ARequestSystem<ActionEntity>> {
 public:
  INJECT(AddOneTimeSubscriptionBonusesSystem(ActionContext& action, IBonusService& bonuses,
                                             ContainerContext& container,
                                             Models::Container::IContainerService& containerService))
      : Extends(action, ActionMatcher::AddOneTimeSubscriptionBonuses()),
        bonuses_(bonuses),
        container_(container),
        containerService_(containerService) {}

 private:
  void CarryOut(ActionEntity&) override {
    if (bonuses_.PlayerReceivedOneTimeBonuses()) return;
    containerService_.AddNewSlots(GetInventoryUid(container_), bonuses_.Settings().ExtraInventorySlots);
    bonuses_.SetOneTimeBonusesReceived();
  }

  IBonusService& bonuses_;
  ContainerContext& container_;
  Models::Container::IContainerService& containerService_;
};

}  // namespace
}  // namespace Game::Services::Bonus

using namespace Game::Services::Bonus;

void Modules::Shop::RegisterBonusSystems(SystemRegistry& registry) {
  registry.Add<AddSubscriptionRewardsSystem, AddOneTimeSubscriptionBonusesSystem>();
}

void Modules::Shop::BindBonuses(inject::Container& container) {
  container.BindInterfaces<ABonusService>().Single();
}
