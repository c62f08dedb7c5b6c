// What a player is given when a regular game starts: rewards once a day, and more room once.

#include <cstdlib>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/binding/system_registry.h"
#include "core/signals/game.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/shop/bonus_service.h"
#include "monetization/shop/registration.h"
#include "monetization/shop/reward_service.h"
#include "persistence/general_state_dao.h"
#include "types/log.h"

namespace Game::Services::Bonus {
namespace {

using Models::Persistence::IGeneralStateDao;
using MvUtils::DateTimeService::IDateTimeService;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;

// Keeps both marks in the prefs: the reward time as text that DateTime can parse again, the
// one-time bonuses as a bare key. It sits in an unnamed namespace, so other files can reach it
// only through IBonusService.
class ABonusService final : public Implements<IBonusService> {
 public:
  INJECT(ABonusService(IPlayerPrefsManager& prefs, IDateTimeService& clock, ::Db::Bonus::IBonusBase& table))
      : prefs_(prefs), clock_(clock), table_(table) {}

  const ::Db::Bonus::BonusSettings& Settings() const override { return table_.Settings(); }

  // A missing or unreadable time counts as not rewarded, so a new player gets the daily rewards at
  // the first request.
  bool PlayerWasRewardedToday() const override {
    const std::string stored = prefs_.GetValue(RewardTimeKey, std::string());
    if (stored.empty()) return false;
    try {
      // Both times are UTC, so a change of time zone does not matter. Rewarded at 23:00 and asked
      // at 01:00, two hours have passed and the answer is true; at exactly 24 hours it is false. A
      // clock set back three hours gives minus three, still true; one set back two days gives 48
      // hours without the sign, hence false, and the player need not wait for the old date to come
      // round again.
      const types::TimeSpan passed = clock_.UtcNow() - types::DateTime::Parse(stored);
      // Below zero after the phone's clock was set back, be it by a second or by years.
      return std::abs(passed.ticks) < types::TimeSpan::TicksPerDay;
    } catch (const types::FormatError& error) {
      // The damaged text is left in place; the next SetPlayerRewardTime overwrites it.
      types::Log::Warning(types::Format("[ABonusService] {0} is damaged: {1}", RewardTimeKey, error.what()));
      return false;
    }
  }
  void SetPlayerRewardTime() override { Store(RewardTimeKey, clock_.UtcNow().ToString()); }

  // Only the presence of the key counts; the stored value is not read.
  bool PlayerReceivedOneTimeBonuses() const override { return prefs_.HasKey(OneTimeKey); }
  void SetOneTimeBonusesReceived() override { Store(OneTimeKey, true); }

 private:
  static constexpr const char* RewardTimeKey = "LastDateTimeRewarded";
  static constexpr const char* OneTimeKey = "OneTimeBonuses";

  // Saves after each write, so that a mark does not wait for some later change of the prefs.
  void Store(const char* key, const auto& value) {
    prefs_.SetValue(key, value);
    prefs_.Save();
  }

  IPlayerPrefsManager& prefs_;
  IDateTimeService& clock_;
  ::Db::Bonus::IBonusBase& table_;
};

// Gives a bonus when a game starts, unless the player has had it. It counts as received once a saved game
// holds it: who leaves before that gets it at the next start.
class ABonusSystem : public ARequestSystem<ActionEntity> {
 protected:
  // The matcher picks the request entities that the derived system answers.
  ABonusSystem(ActionContext& action, const ecs::Matcher<ActionEntity>& request, inject::SignalBus& signalBus,
               IGeneralStateDao* saves)
      : ARequestSystem(action, request), signalBus_(signalBus), saves_(saves) {}

  // CarryOut asks WasReceived before Give. SetReceived follows at once when there are no saves,
  // otherwise from the callback in OnSaveBegun.
  virtual bool WasReceived() const = 0;
  virtual void Give() = 0;
  virtual void SetReceived() = 0;
  // Whether a save that begins now holds what was given.
  virtual bool HasArrived() const { return true; }

 private:
  // Between Give and the finished save, WasReceived still says false; isUnsaved_ is what keeps a
  // second request in that time from giving the bonus twice.
  void CarryOut(ActionEntity&) final {
    if (isUnsaved_ || WasReceived()) return;
    Give();
    // Without a saved game there is nothing to wait for, so the bonus is marked as soon as it is
    // given.
    if (!saves_) return SetReceived();
    isUnsaved_ = true;
    savesBegun_.Set(signalBus_.Subscribe<Signals::SignalGameStored>([this] { OnSaveBegun(); }));
  }

  // A save that begins too early is passed over and the subscription stays, so the next
  // SignalGameStored tries again. After the mark is set, isUnsaved_ is false and further saves do
  // nothing here.
  void OnSaveBegun() {
    if (!isUnsaved_ || !HasArrived()) return;
    // The mark waits for the end of the save, not its start. Set earlier, it would cost the player
    // the bonus if the app ended in between.
    saves_->WhenSaved([this] {
      isUnsaved_ = false;
      SetReceived();
    });
  }

  inject::SignalBus& signalBus_;
  // Null in a scene that saves nothing.
  IGeneralStateDao* saves_;
  rx::SerialSubscription savesBegun_;
  // Lives in memory only: in a new run it is false again, and WasReceived alone decides.
  bool isUnsaved_ = false;
};

// Gives the daily rewards by way of claims, which is why it must check that they have arrived
// before it trusts a save.
class AddSubscriptionRewardsSystem final : public RegularModeOnly<ABonusSystem> {
 public:
  INJECT(AddSubscriptionRewardsSystem(ActionContext& action, IBonusService& bonuses,
                                      inject::SignalBus& signalBus, IGeneralStateDao* saves))
      : Extends(action, ActionMatcher::AddSubscriptionRewards(), signalBus, saves),
        action_(action),
        claims_(action.GetGroup(ActionMatcher::ClaimReward().NoneOf(ActionMatcher::Destroyed()))),
        bonuses_(bonuses) {}

 private:
  bool WasReceived() const override { return bonuses_.PlayerWasRewardedToday(); }
  void Give() override { Reward::ClaimRewards(action_, bonuses_.Settings().DailyRewards, "Subscription"); }
  void SetReceived() override { bonuses_.SetPlayerRewardTime(); }
  // Claims are carried out a frame later.
  bool HasArrived() const override { return claims_.empty(); }

  ActionContext& action_;
  const ecs::Group<ActionEntity>& claims_;
  IBonusService& bonuses_;
};

// Adds the slots directly in Give and keeps the default HasArrived, so the first save that begins
// afterwards counts.
class AddOneTimeSubscriptionBonusesSystem final : public RegularModeOnly<ABonusSystem> {
 public:
  INJECT(AddOneTimeSubscriptionBonusesSystem(ActionContext& action, IBonusService& bonuses,
                                             ContainerContext& container,
                                             Models::Container::IContainerService& containerService,
                                             inject::SignalBus& signalBus, IGeneralStateDao* saves))
      : Extends(action, ActionMatcher::AddOneTimeSubscriptionBonuses(), signalBus, saves),
        bonuses_(bonuses),
        container_(container),
        containerService_(containerService) {}

 private:
  bool WasReceived() const override { return bonuses_.PlayerReceivedOneTimeBonuses(); }
  void Give() override {
    containerService_.AddNewSlots(GetInventoryUid(container_), bonuses_.Settings().ExtraInventorySlots);
  }
  void SetReceived() override { bonuses_.SetOneTimeBonusesReceived(); }

  IBonusService& bonuses_;
  ContainerContext& container_;
  Models::Container::IContainerService& containerService_;
};

}  // namespace
}  // namespace Game::Services::Bonus

using namespace Game::Services::Bonus;

void Modules::Monetization::Shop::RegisterBonusSystems(SystemRegistry& registry) {
  registry.Add<AddSubscriptionRewardsSystem, AddOneTimeSubscriptionBonusesSystem>();
}

void Modules::Monetization::Shop::BindBonuses(inject::Container& container) {
  // One instance serves both systems, which ask for it as IBonusService.
  container.BindInterfaces<ABonusService>().Single();
}
