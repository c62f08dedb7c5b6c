/*
 * Answers two requests of the shop: one for something the player lacks, one to show a product. The
 * first opens a purchase window and gives its controller a callback; after the purchase, the
 * callback asks for a coins pack through the shared SignalContext. That new request is of the kind
 * the second system takes, which fires it on the bus and opens the product window. So one purchase
 * can lead to the next offer without the two systems knowing each other.
 */
#include "ui/signals/shop_signal_systems.h"

#include "core/binding/system_registry.h"
#include "core/systems/mode_only.h"
#include "monetization/shop/product_windows.h"
#include "ui/generated/signal_friction_purchase_component.h"
#include "ui/generated/signal_open_iap_component.h"
#include "ui/signals/registration.h"

namespace Ecs::Signal::Systems {
namespace {

using namespace ::Game::Ui::Shop;
using ::Game::Signals::Iap::EIapSourceType;

// Offers what the player lacks, and after that purchase the large pack of coins.
class SignalFrictionPurchaseSystem final : public RegularModeOnly<ASignalSystem> {
 public:
  INJECT(SignalFrictionPurchaseSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                      FrictionlessIapPurchaseViewController& controller,
                                      ::Purchase::Db::IInAppDatabase& database))
      : Extends(signal, SignalMatcher::SignalFrictionPurchase(), signalBus),
        signal_(signal),
        controller_(controller),
        database_(database) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& wanted = request.signalFrictionPurchase();
    // Called after the request has been handled, so it keeps the action and the source by value.
    // The system itself must still exist by then.
    const auto whenBought = [this, action = wanted.SuccessAction, source = wanted.IapSourceType](int amount) {
      // May be empty: the coins button of the HUD passes nullptr.
      if (action) action(amount);
      if (const auto* pack = database_.GetProduct(EProductName::CoinsPack2))
        signal_.CreateEntity()->AddSignalOpenIap({pack->ProductName, {source, EIapSourceType::AfterIap}});
    };
    OpenOnce<FrictionlessIapPurchaseWindow>(controller_);
    controller_.Open(whenBought, wanted.RewardVo, {wanted.IapSourceType});
  }

  SignalContext& signal_;
  FrictionlessIapPurchaseViewController& controller_;
  ::Purchase::Db::IInAppDatabase& database_;
};

class SignalOpenIapSystem final : public RegularModeOnly<ASignalSystem> {
 public:
  INJECT(SignalOpenIapSystem(SignalContext& signal, inject::SignalBus& signalBus,
                             IapPurchaseViewController& controller))
      : Extends(signal, SignalMatcher::SignalOpenIap(), signalBus), controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    // The same order as in FireAndOpen, but with OpenOnce in place of Open.
    Fire(request.signalOpenIap().Value);
    OpenOnce<IapPurchaseWindow>(controller_);
  }

  IapPurchaseViewController& controller_;
};

}  // namespace
}  // namespace Ecs::Signal::Systems

void Modules::Ui::Signals::RegisterShopSystems(SystemRegistry& registry) {
  using namespace Ecs::Signal::Systems;
  registry.Add<SignalFrictionPurchaseSystem, SignalOpenIapSystem>();
}
