// From a product that was paid for to claims, and from any claim to coins and items.

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/claim_reward_component.h"
#include "actions/generated/complete_purchase_product_component.h"
#include "core/binding/system_registry.h"
#include "core/models/match_mode.h"
#include "core/signals/game.h"
#include "core/systems/request_system.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "monetization/shop/purchase_service.h"
#include "monetization/shop/registration.h"
#include "monetization/shop/reward_service.h"
#include "persistence/general_state_dao.h"
#include "survival/coin_purse.h"

namespace Game::Services::Reward {

// Grants nothing yet: each reward becomes a command of its own, which ClaimRewardSystem carries
// out later. Three rewards make three commands with the same source, and an empty list makes none.
void ClaimRewards(ActionContext& action, const std::vector<::Db::Reward::RewardVo>& rewards,
                  const std::string& source) {
  for (const auto& reward : rewards) action.CreateEntity()->AddClaimReward(reward, source);
}

namespace {

using ::Core::Models::MatchMode::EMatchMode;
using ::Core::Models::MatchMode::IMatchModeService;
using ::Db::Reward::ERewardType;
using ::Db::Reward::RewardVo;
using Models::Persistence::IGeneralStateDao;
using Purchase::Services::EProductName;
using Purchase::Services::PurchaseService;

// Handles one kind of reward. A resolver that answers false must have changed nothing, because the
// next one is then asked about the same reward.
struct IRewardResolver {
  virtual ~IRewardResolver() = default;
  // False for a reward of another kind.
  virtual bool Resolve(const RewardVo& reward, const std::string& source) = 0;
};

class CoinsRewardResolver final : public Implements<IRewardResolver> {
 public:
  INJECT(CoinsRewardResolver(Survival::CoinPurse& purse)) : purse_(purse) {}

  bool Resolve(const RewardVo& reward, const std::string& source) override {
    if (reward.RewardType != ERewardType::Coins) return false;
    // The purse gets the source along with the amount, so it stays known where the coins came
    // from.
    purse_.Credit(reward.Amount, {source, {}});
    return true;
  }

 private:
  Survival::CoinPurse& purse_;
};

class ObjectRewardResolver final : public Implements<IRewardResolver> {
 public:
  INJECT(ObjectRewardResolver(ContainerContext& container, ContainerActionContext& containerAction))
      : container_(container), containerAction_(containerAction) {}

  // Requests the items instead of placing them. The source text is not used: the request is marked
  // Iap whether the claim came from a purchase or a video.
  bool Resolve(const RewardVo& reward, const std::string& /*source*/) override {
    if (reward.RewardType != ERewardType::Object) return false;
    Models::Container::AddItemToContainerData items;
    items.ObjectType = reward.ObjectType;
    items.Count = reward.Amount;
    items.ContainerUid = GetInboxUid(container_);
    items.Source = Models::Container::ItemToContainerSource::Iap;
    CreateAddItemInContainer(containerAction_, std::move(items));
    return true;
  }

 private:
  ContainerContext& container_;
  ContainerActionContext& containerAction_;
};

// The game has no tank to fill: such a reward is accepted and gives nothing.
class GasolineRewardResolver final : public Implements<IRewardResolver> {
 public:
  // Answering true is what keeps Collect from throwing on this kind.
  bool Resolve(const RewardVo& reward, const std::string& /*source*/) override {
    return reward.RewardType == ERewardType::Gasoline;
  }
};

// Asks the resolvers in turn and stops at the first that accepts. Each of them checks for a
// different kind, so their order does not matter. A kind that nobody accepts ends in an exception,
// which passes through ClaimRewardSystem.
class RewardService final : public Implements<IRewardService> {
 public:
  INJECT(RewardService(std::vector<IRewardResolver*> resolvers)) : resolvers_(std::move(resolvers)) {}

  void Collect(const RewardVo& reward, const std::string& source) override {
    for (IRewardResolver* resolver : resolvers_) {
      if (resolver->Resolve(reward, source)) return;
    }
    throw types::NotSupportedError("[RewardService] Cannot find resolver for reward: " + reward.ToString());
  }

 private:
  std::vector<IRewardResolver*> resolvers_;
};

// Has what is bought granted by this game, for as long as it runs. The sandbox, where nothing can be paid
// for, leaves it to the next regular game.
class SetPurchaseActionInitializer final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(SetPurchaseActionInitializer(PurchaseService& purchases, ActionContext& action,
                                      const IMatchModeService& matchMode, inject::SignalBus& signalBus,
                                      IGeneralStateDao* saves))
      : purchases_(purchases), action_(action), matchMode_(matchMode), signalBus_(signalBus), saves_(saves) {}

  void Initialize() override {
    // Outside a regular game neither the purchase action nor the watch on saves is set up.
    if (matchMode_.CurrentMode() != EMatchMode::Regular) return;
    // The store's callback only leaves a command; the rewards are worked out and given by the
    // systems.
    purchases_.SetSuccessAction(
        [this](EProductName name) { action_.CreateEntity()->AddCompletePurchaseProduct(name); });
    if (saves_) snapshots_.Set(signalBus_.Subscribe<Signals::SignalGameStored>([this] { OnSaveBegun(); }));
  }
  // Both functions capture this object, and the purchase service can outlive it, so they are
  // withdrawn here. A purchase completed afterwards must not reach this game's context.
  void Dispose() override {
    snapshots_.Dispose();
    purchases_.SetSuccessAction(nullptr);
  }

 private:
  // It holds all that was bought so far: the systems from the command to coins and stacks stand before the
  // one that saves.
  void OnSaveBegun() {
    // The count is taken when the save begins, since purchases made during the writing are not in
    // it. With 2 unsaved purchases at the start and a third made meanwhile, ForgetSaved gets 2 and
    // the third waits for the next save. The function captures the service and not this object, so
    // it does not depend on this object still existing when the save ends. With nothing held, no
    // callback is added.
    if (const std::size_t held = purchases_.Unsaved().size())
      saves_->WhenSaved([&purchases = purchases_, held] { purchases.ForgetSaved(held); });
  }

  PurchaseService& purchases_;
  ActionContext& action_;
  const IMatchModeService& matchMode_;
  inject::SignalBus& signalBus_;
  // Null in a scene that saves nothing.
  IGeneralStateDao* saves_;
  rx::SerialSubscription snapshots_;
};

// Turns a paid product into one claim per reward. The rewards are looked up when the command is
// carried out, and a product the database does not know gives nothing.
class CompletePurchaseProductSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(CompletePurchaseProductSystem(ActionContext& action, Purchase::Db::IInAppDatabase& database))
      : ARequestSystem(action, ActionMatcher::CompletePurchaseProduct()),
        action_(action),
        database_(database) {}

 private:
  void CarryOut(ActionEntity& command) override {
    if (const auto* product = database_.GetProduct(command.completePurchaseProduct().ProductName))
      ClaimRewards(action_, product->Rewards, "InAppPurchase");
  }

  ActionContext& action_;
  Purchase::Db::IInAppDatabase& database_;
};

// Purchases and watched videos both end here, so coins and items are granted in one way whatever
// their origin.
class ClaimRewardSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(ClaimRewardSystem(ActionContext& action, IRewardService& rewards))
      : ARequestSystem(action, ActionMatcher::ClaimReward()), rewards_(rewards) {}

 private:
  void CarryOut(ActionEntity& command) override {
    rewards_.Collect(command.claimReward().Reward, command.claimReward().Source);
  }

  IRewardService& rewards_;
};

}  // namespace
}  // namespace Game::Services::Reward

using namespace Game::Services::Reward;

void Modules::Monetization::Shop::RegisterRewardSystems(SystemRegistry& registry) {
  // The order follows the data: the first system creates the claims that the second carries out.
  registry.Add<CompletePurchaseProductSystem, ClaimRewardSystem>();
}

void Modules::Monetization::Shop::BindRewards(inject::Container& container) {
  // RewardService receives these as its list of resolvers. A new kind of reward needs its resolver
  // bound here, or collecting it throws.
  container.BindInterfaces<CoinsRewardResolver, ObjectRewardResolver, GasolineRewardResolver>().Cached();
  container.BindInterfaces<RewardService>().Single();
  container.BindInterfaces<SetPurchaseActionInitializer>().Single().NonLazy();
}
