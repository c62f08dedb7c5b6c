/*
 * Declares three controllers that keep the Uid from an opening signal and use it when their window
 * is shown. The complex container and its compartment listen to one signal and take different Uids
 * from it. The compartment's controller also hears of its lock's removal and of the ad's outcome.
 */
#pragma once

#include "inventory/generated/container_locked_removed_listener.h"
#include "ui/containers/controllers.h"

class ActionContext;

// The panels of what the player searches. Each is told its container by a signal, just before its window
// opens.
namespace Game::Ui::Container::DropContainer {

using TakeAllHandler = Handlers::Items::TakeAllItemsContainerHandler<DropContainerView>;
using ComplexTakeAllHandler = Handlers::Items::ComplexTakeAllItemsContainerHandler<InnerDropContainerView>;

// Pauses the game from OnShow() to OnHide(), so the two must stay paired.
class DropContainerViewController final
    : public Extends<
          ATakeableViewController<ALinkableContainerViewController<DropContainerView>, TakeAllHandler>,
          inject::IInitializable> {
 public:
  INJECT(DropContainerViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;

  inject::SignalBus& signalBus_;
  // The callback captures this, so the subscription is held by the controller itself.
  rx::SerialSubscription openings_;
  // Kept after the panel is hidden; the next signal overwrites it.
  Uid dropContainerUid_ = Uid::Empty;
};

class ComplexDropContainerViewController final
    : public Extends<ATakeableViewController<ALinkableContainerViewController<ComplexDropContainerView>,
                                             ComplexTakeAllHandler>,
                     inject::IInitializable> {
 public:
  INJECT(ComplexDropContainerViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;

  inject::SignalBus& signalBus_;
  rx::SerialSubscription openings_;
  // Empty until the first signal arrives.
  Uid mainContainerUid_ = Uid::Empty;
};

// The compartment, which an ad unlocks.
class InnerDropContainerViewController final
    : public Extends<
          ATakeableViewController<ALockableViewController<InnerDropContainerView>, ComplexTakeAllHandler>,
          inject::IInitializable>,
      public IContainerLockedRemovedListener,
      public Libs::AdWrapper::ARewardedAdListener {
 public:
  INJECT(InnerDropContainerViewController(ActionContext& actions, inject::SignalBus& signalBus,
                                          IRewardVideoService& ads))
      : actions_(actions), signalBus_(signalBus), ads_(ads) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;
  // Runs the same steps as showing the panel, so the unlock button goes and the grid is opened
  // again without its lock.
  void OnLockedRemoved(ContainerEntity* compartment) override { Update(*compartment); }
  void OnAdRewarded() override;
  // Declining creates no action, so the lock and the button remain as they were.
  void OnAdDeclined() override {}

  // Null once it has gone.
  ContainerEntity* Compartment() const;
  // Expects innerContainerUid_ to be the Uid of the compartment passed in, as the grid and the
  // button are set from that field.
  void Update(const ContainerEntity& compartment);
  void OfferUnlock();

  ActionContext& actions_;
  inject::SignalBus& signalBus_;
  IRewardVideoService& ads_;
  rx::SerialSubscription openings_;
  // Also names the compartment to unlock when the ad is rewarded.
  Uid innerContainerUid_ = Uid::Empty;
};

}  // namespace Game::Ui::Container::DropContainer
