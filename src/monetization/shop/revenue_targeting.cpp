// Sorts the player into those who pay and those who don't, and shows him the parts of views meant for his
// kind.

#include <algorithm>

#include "core/binding/resource_substitute.h"
#include "core/signals/location.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/signal_bus.h"
#include "monetization/purchase_signals.h"
#include "monetization/revenue_targeting_visibility.h"
#include "monetization/shop/registration.h"
#include "ui/visibility.h"

namespace Game::Models::RevenueTargeting {
namespace {

using MvUtils::PlayerPrefs::IPlayerPrefsManager;

// Keeps the type in memory and in the preferences. Type() reads only memory and answers None until
// Initialize has loaded the stored value.
class RevenueTargetingHolder final : public Implements<IRevenueTargetingHolder, inject::IInitializable> {
 public:
  INJECT(RevenueTargetingHolder(IPlayerPrefsManager& prefs)) : prefs_(prefs) {}

  // A player with nothing stored reads as 0. The enum is stored as its number, so reordering
  // ERevenueTargetingType would change the meaning of what players already have on their devices.
  void Initialize() override { type_ = static_cast<ERevenueTargetingType>(prefs_.GetValue(Key, 0)); }

  ERevenueTargetingType Type() const override { return type_; }
  void SetPlayerType(ERevenueTargetingType type) override {
    prefs_.SetValue(Key, static_cast<int>(type));
    // Written out at once, so the type does not depend on a later save by someone else.
    prefs_.Save();
    type_ = type;
  }

 private:
  static constexpr const char* Key = "RevenueTargetingPlayerType";

  IPlayerPrefsManager& prefs_;
  ERevenueTargetingType type_ = ERevenueTargetingType::None;
};

// In the project, since the store also completes purchases while no game runs.
class PayingPlayerService final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(PayingPlayerService(inject::SignalBus& signalBus, IRevenueTargetingHolder& holder))
      : signalBus_(signalBus), holder_(holder) {}

  void Initialize() override {
    using Purchase::Services::SignalInAppPurchase;
    // Only a completed purchase counts. It overrides any earlier type, so a player marked
    // NonPaying becomes Paying with his first purchase.
    purchases_.Set(signalBus_.Subscribe<SignalInAppPurchase>([this](const SignalInAppPurchase& signal) {
      if (signal.State == Purchase::Services::EPurchaseState::Complete)
        holder_.SetPlayerType(ERevenueTargetingType::Paying);
    }));
  }
  // The subscription's function captures this object, so it must end before the object does.
  void Dispose() override { purchases_.Dispose(); }

 private:
  inject::SignalBus& signalBus_;
  IRevenueTargetingHolder& holder_;
  rx::SerialSubscription purchases_;
};

// Who leaves his first location without a purchase counts as one who does not pay.
class RevenueTargetingService final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(RevenueTargetingService(inject::SignalBus& signalBus, IRevenueTargetingHolder& holder))
      : signalBus_(signalBus), holder_(holder) {}

  void Initialize() override {
    using Signals::Location::SignalLocationDespawned;
    despawns_.Set(
        signalBus_.Subscribe<SignalLocationDespawned>([this](const SignalLocationDespawned& signal) {
          // Only None is replaced, so Paying is not taken back. A player who buys during his first
          // location is Paying when Counter 1 arrives and stays so; one who has not bought goes
          // from None to NonPaying. Later locations, with Counter 2 and up, change nothing.
          if (signal.Counter == 1 && holder_.Type() == ERevenueTargetingType::None)
            holder_.SetPlayerType(ERevenueTargetingType::NonPaying);
        }));
  }
  void Dispose() override { despawns_.Dispose(); }

 private:
  inject::SignalBus& signalBus_;
  IRevenueTargetingHolder& holder_;
  rx::SerialSubscription despawns_;
};

// Sets the marked parts once, at Initialize. If the type changes later, the parts stay as they are
// until a new manager is initialized.
class RevenueTargetingVisibilityUiManager final : public Implements<inject::IInitializable> {
 public:
  INJECT(RevenueTargetingVisibilityUiManager(std::vector<IRevenueTargetingUiVisibility*> views,
                                             IRevenueTargetingHolder& holder))
      : views_(std::move(views)), holder_(holder) {}

  void Initialize() override {
    using Attribute = InvisibleByRevenueTargetingAttribute;
    for (IRevenueTargetingUiVisibility* view : views_) {
      // Despite the attribute's name, its list holds the types that do see the part. A part
      // listing only Paying is active for Paying and hidden for None and NonPaying; an empty list
      // hides it from everyone.
      for (const auto& [attribute, part] : ::Core::Utils::Ui::Visibility::MarkedParts<Attribute>(*view))
        part->SetActive(std::ranges::count(attribute->RevenueTargetingTypes, holder_.Type()) > 0);
    }
  }

 private:
  std::vector<IRevenueTargetingUiVisibility*> views_;
  IRevenueTargetingHolder& holder_;
};

}  // namespace
}  // namespace Game::Models::RevenueTargeting

using namespace Game::Models::RevenueTargeting;

void Modules::Monetization::Shop::BindPlayerType(inject::Container& container) {
  // One holder for the whole project, shared by the store listener below and by the services of
  // each game scene. It is created without being asked for, so the stored type gets loaded.
  DiUtil::Test::Extensions::ResourceSubstitute::BindFromSubstitute<IRevenueTargetingHolder,
                                                                   RevenueTargetingHolder>(container)
      .InitializeOrder(10)
      .Single()
      .NonLazy();
  container.BindInterfaces<PayingPlayerService>().Single();
}

void Modules::Monetization::Shop::BindRevenueTargeting(inject::Container& container) {
  // Both need the holder that BindPlayerType has bound in the project.
  container.BindSelfAndInterfaces<RevenueTargetingVisibilityUiManager>().Single().NonLazy();
  container.BindInterfaces<RevenueTargetingService>().Single().NonLazy();
}
