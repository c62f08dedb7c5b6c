// Connects the catalogue with the phone's store, for the whole project.

#include "kits/store.h"

#include <algorithm>

#include "core/binding/resource_substitute.h"
#include "core/signals/iap.h"
#include "inject/context.h"
#include "inject/signal_bus.h"
#include "monetization/purchase_signals.h"
#include "monetization/shop/purchase_service.h"
#include "monetization/shop/purchase_status.h"
#include "monetization/shop/registration.h"
#include "rx/scheduler.h"

namespace Purchase::Services {
namespace {

// One purchase runs at a time.
class StorePurchase final : public Implements<IPurchase>, public inject::IDisposable, kits::IStoreListener {
 public:
  // Both references are kept for the object's whole life, so the store and the bus must outlive
  // it.
  INJECT(StorePurchase(kits::IStore& store, inject::SignalBus& signalBus))
      : store_(store), signalBus_(signalBus) {}

  void Initialize(const std::vector<const Db::InAppProduct*>& products) override {
    // Names and ids are added in pairs, so a product has one index in both lists. They are filled
    // before Connect, which hands ids_ to the store.
    for (const Db::InAppProduct* product : products) {
      names_.push_back(product->ProductName);
      ids_.push_back(product->ProductId);
    }
    Connect();
  }
  void Dispose() override {
    // The timer goes first: its callback uses this object and could otherwise connect again after
    // the store has released the listener.
    nextTry_.Clear();
    store_.Release(*this);
  }

  const rx::Stream<Services::PurchaseResult>& PurchaseResult() const override { return results_; }

  // Takes the position in names_ over to ids_: a name found at index 2 asks the store for ids_[2].
  // Null means that the name is not in the catalogue or that the store finds no product for its
  // id.
  const kits::StoreProduct* GetProductByName(EProductName name) const override {
    const auto found = std::ranges::find(names_, name);
    return found == names_.end() ? nullptr : store_.Find(ids_[found - names_.begin()]);
  }

  void PurchaseProduct(EProductName name) override {
    if (const auto refusal = RefusalOf(name); refusal != InAppPurchaseErrorCode::None)
      return signalBus_.Fire(SignalInAppPurchase::Fail(name, refusal));
    // The dereference relies on RefusalOf, which has turned away names without a product.
    const kits::StoreProduct& product = *GetProductByName(name);
    // Set before the store is called, so a result that arrives during the call still finds its id
    // here and Finish can clear it.
    running_ = product.id;
    store_.InitiatePurchase(product.id);
    signalBus_.Fire(SignalInAppPurchase::Build(name, product, EPurchaseState::InProcess));
  }

 private:
  static constexpr double RetrySeconds = 10;

  // The phone may come online long after the app has started.
  void Connect() {
    store_.Initialize(ids_, *this);
    // Each attempt plans one check 10 seconds ahead. If the store is still not initialized by
    // then, Connect runs again and plans the next check; otherwise the chain ends.
    nextTry_.Set(engine::Device::Current().scheduler().After(RetrySeconds, [this] {
      if (!store_.IsInitialized()) Connect();
    }));
  }

  // The order decides which reason is reported: while a purchase runs, even an unknown name gets
  // WaitConfirmation.
  InAppPurchaseErrorCode RefusalOf(EProductName name) const {
    if (!store_.IsInitialized()) return InAppPurchaseErrorCode::NotInitialized;
    if (running_) return InAppPurchaseErrorCode::WaitConfirmation;
    if (!std::ranges::count(names_, name)) return InAppPurchaseErrorCode::ProductNotFound;
    if (!GetProductByName(name)) return InAppPurchaseErrorCode::ProductNotAvailable;
    return InAppPurchaseErrorCode::None;
  }

  void OnPurchased(const kits::StoreProduct& product) override {
    // Finish comes before the signal, so a handler that starts the next purchase is not refused
    // because of this one.
    Finish({product.id, true});
    signalBus_.Fire(SignalInAppPurchase::Build(NameOf(product.id), product, EPurchaseState::Complete));
  }

  void OnPurchaseFailed(const kits::PurchaseFailureDescription& failure) override {
    Finish({failure.productId, false});
    signalBus_.Fire(SignalInAppPurchase::Fail(NameOf(failure.productId),
                                              InAppPurchaseErrorCode::PurchaseFailed, failure));
  }

  void Finish(const Services::PurchaseResult& result) {
    // Only a result for the running id ends the wait. With "a" running, a result for "b" leaves
    // running_ alone but still goes out on results_.
    if (running_ == result.ProductId) running_.reset();
    results_.Next(result);
  }

  EProductName NameOf(const std::string& id) const {
    const auto found = std::ranges::find(ids_, id);
    // An id outside the catalogue gives None, so the signal still goes out, without a real name.
    return found == ids_.end() ? EProductName::None : names_[found - ids_.begin()];
  }

  kits::IStore& store_;
  inject::SignalBus& signalBus_;
  // The catalogue's products, in one order.
  std::vector<EProductName> names_;
  std::vector<std::string> ids_;
  std::optional<std::string> running_;
  rx::Subject<Services::PurchaseResult> results_;
  rx::SerialSubscription nextTry_;
};

kits::IStore& StoreOf(engine::Device& device) {
  switch (device.settings().platform) {
    case engine::Platform::Android:
    case engine::Platform::IPhonePlayer:
    case engine::Platform::MacEditor:
    case engine::Platform::WindowsEditor:
      return device.Part<kits::FakeStore>();
  }
  // An unlisted platform ends InstallBindings here, before IPurchase is bound.
  throw types::NotSupportedError("[PaymentInstaller] Can't find payment type for this platform");
}

class PurchaseInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using namespace Game::Signals::Iap;
    using DiUtil::Test::Extensions::ResourceSubstitute;
    container.signals().Declare<SignalInAppPurchase, SignalIapPurchase, SignalIapSuccessPurchase>();
    container.BindSelfAndInterfaces<PurchaseService, Game::Ui::Shop::IapPurchaseStatusWindow>().Single();
    container.Bind<kits::IStore>().FromInstance(StoreOf(engine::Device::Current()));
    ResourceSubstitute::BindFromSubstitute<IPurchase, StorePurchase>(container).Single();
  }
};

}  // namespace
}  // namespace Purchase::Services

void Modules::Monetization::Shop::RegisterStore() {
  engine::RegisterComponent<Purchase::Services::PurchaseInstaller>();
}
