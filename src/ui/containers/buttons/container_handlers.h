#pragma once

#include <concepts>

#include "core/uid.h"
#include "inject/service.h"
#include "monetization/rewarded_ad_listener.h"
#include "ui/containers/buttons/button_views.h"
#include "ui/signals/container_listeners.h"
#include "ui/utils/buttons.h"

class ContainerActionContext;
class ContainerContext;
class ContainerItemContext;
struct IRewardVideoService;

namespace Db::Objects {
struct IObjectsSettingBase;
}
namespace Game::Ui::Shop {
class FrictionlessIapPurchaseViewController;
}
namespace inject {
class SignalBus;
}
namespace Survival {
class CoinPurse;
}

// The buttons that act on a whole container: the one that they were configured with last. Each rule is a
// class; the template of its name takes the buttons from a view.
namespace Game::Ui::Container::Handlers {

// The rules then ask the player to pay for it.
void RequestOneMoreSlot(ContainerActionContext& requests, Uid containerUid);

class AContainerHandler : public Implements<inject::IInitializable>, public virtual inject::Injected {
 public:
  // Overriders call this one first.
  void Inject(inject::Container& container) override;

 protected:
  void OnClick(engine::Button& button, std::function<void()> action) {
    clicks_.Add(button.clicked().Subscribe(std::move(action)));
  }
  bool HasItems(Uid containerUid) const;

  ContainerContext* containers_ = nullptr;
  ContainerItemContext* items_ = nullptr;
  ContainerActionContext* requests_ = nullptr;

 private:
  rx::SubscriptionGroup clicks_;
};

// For a view with a button of its own for that. The game's screens have the slot with the plus instead.
class AExpandHandler : public Extends<AContainerHandler, IExpandContainerHandler> {
 public:
  void Initialize() override;
  void Configure(Uid containerUid);
  Uid ContainerUid() const override { return containerUid_; }
  void InitExpandButtons() override;

 protected:
  explicit AExpandHandler(engine::Button& button) : button_(&button) {}

 private:
  engine::Handle<engine::Button> button_;
  Uid containerUid_ = Uid::Empty;
};

template <std::derived_from<IExpandView> T>
class ExpandContainerHandler final : public AExpandHandler {
 public:
  INJECT(ExpandContainerHandler(T& view)) : AExpandHandler(view.GetExpandButton()) {}
};

// That of screens without such a button.
class EmptyExpandContainerHandler final : public Implements<IExpandContainerHandler> {
 public:
  Uid ContainerUid() const override { return Uid::Empty; }
  void InitExpandButtons() override {}
};

namespace Items {

template <class T>
concept TakeAllView = std::derived_from<T, ITakeAllItemsView> && std::derived_from<T, ITakeAllSwitchableView>;

// Its button is switched off while there is nothing to take.
class ATakeAllHandler : public AContainerHandler {
 public:
  void Initialize() override {
    OnClick(*button_, [this] { TakeAllItems(); });
  }
  virtual void TakeAllItems() = 0;
  void InitButtonActiveState() { switcher_->SetEnabled(CanTake()); }

 protected:
  explicit ATakeAllHandler(const TakeAllView auto& view)
      : button_(&view.GetTakeAllItemsButton()), switcher_(&view.GetTakeAllSwitcher()) {}

  void TakeAllFrom(Uid containerUid);

 private:
  virtual bool CanTake() const = 0;

  engine::Handle<engine::Button> button_;
  engine::Handle<Interact::ButtonSwitcher> switcher_;
};

template <TakeAllView T>
class TakeAllItemsContainerHandler final : public ATakeAllHandler {
 public:
  INJECT(TakeAllItemsContainerHandler(T& view)) : ATakeAllHandler(view) {}

  void Configure(Uid containerUid) {
    containerUid_ = containerUid;
    InitButtonActiveState();
  }
  void TakeAllItems() override { TakeAllFrom(containerUid_); }

 private:
  bool CanTake() const override { return HasItems(containerUid_); }

  Uid containerUid_ = Uid::Empty;
};

// Empties a container and its compartment.
class AComplexTakeAllHandler : public ATakeAllHandler {
 public:
  void ConfigureMain(Uid containerUid);
  void ConfigureInner(Uid containerUid);
  void TakeAllItems() override;
  // It is there, open and not empty.
  bool ShowButtonFor(Uid containerUid) const;

 protected:
  using ATakeAllHandler::ATakeAllHandler;

 private:
  bool CanTake() const override { return ShowButtonFor(mainUid_) || ShowButtonFor(innerUid_); }

  Uid mainUid_ = Uid::Empty;
  Uid innerUid_ = Uid::Empty;
};

template <TakeAllView T>
class ComplexTakeAllItemsContainerHandler final : public AComplexTakeAllHandler {
 public:
  INJECT(ComplexTakeAllItemsContainerHandler(T& view)) : AComplexTakeAllHandler(view) {}
};

// Takes twice a drop container's items, for an ad or for coins that are bought on the spot. None of the
// game's screens has these buttons.
class ATakeDoubleHandler : public AContainerHandler, public Libs::AdWrapper::ARewardedAdListener {
 public:
  // Also names the source of the coins that are spent.
  static constexpr const char* AD_PLACE = "DoubleItemsDropContainer";

  void Inject(inject::Container& container) override;
  void Initialize() override;
  void Configure(Uid containerUid);
  void InitButtonActiveState();
  void TakeDoubleItemsForAd();
  void TakeDoubleItemsForCoins();

 protected:
  explicit ATakeDoubleHandler(const ITakeDoubleItemsView& view)
      : adButton_(&view.GetTakeDoubleItemsForAdButton()),
        coinsButton_(&view.GetTakeDoubleItemsForCoinsButton()) {}

 private:
  void OnAdRewarded() override { Grant(); }
  void OnAdDeclined() override {}
  void Grant();
  int Price() const;

  engine::Handle<engine::Button> adButton_;
  engine::Handle<engine::Button> coinsButton_;
  Survival::CoinPurse* purse_ = nullptr;
  IRewardVideoService* ads_ = nullptr;
  ::Db::Objects::IObjectsSettingBase* objects_ = nullptr;
  Shop::FrictionlessIapPurchaseViewController* purchase_ = nullptr;
  inject::SignalBus* signalBus_ = nullptr;
  Uid containerUid_ = Uid::Empty;
};

template <std::derived_from<ITakeDoubleItemsView> T>
class TakeDoubleItemsContainerHandler final : public ATakeDoubleHandler {
 public:
  INJECT(TakeDoubleItemsContainerHandler(T& view)) : ATakeDoubleHandler(view) {}
};

}  // namespace Items
}  // namespace Game::Ui::Container::Handlers
