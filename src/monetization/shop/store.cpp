#include "core/signals/iap.h"
#include "core/signals/signal_types.h"
#include "inject/context.h"
#include "inject/signal_bus.h"
#include "monetization/shop/bindings.h"
#include "monetization/shop/purchase_signals.h"

namespace Purchase::Services {
namespace {

class PurchaseInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using namespace Game::Signals::Iap;
    container.signals().Declare<SignalInAppPurchase, SignalIapPurchase, SignalIapSuccessPurchase>();
  }
};

}  // namespace
}  // namespace Purchase::Services

void Modules::Shop::RegisterClasses() {
  engine::RegisterComponent<Purchase::Services::PurchaseInstaller>();
  Game::Signals::RegisterMarkedSignals<Purchase::Services::SignalInAppPurchase>();
}
