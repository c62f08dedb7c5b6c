#pragma once

#include "monetization/shop/product_windows.h"
#include "scenarios/harness/case.h"
#include "ui/paid_actions/views.h"

// What the player is offered to pay for.
namespace Tests::Playable::Gameplay {

// The offer on the screen, which must take that way of paying.
template <class TPayment>
TPayment& ShownOffer() {
  auto& view = Find<Game::Ui::Actions::AActionView>();
  auto* const offer = dynamic_cast<TPayment*>(&view);
  if (!offer) throw types::InvalidCastError(view.object().name() + " is no " + types::TypeName<TPayment>());
  Assert::IsTrue(view.IsShow(), "The offer is shown");
  return *offer;
}

// AssertUiViewInactive would look at the first kind of offer alone.
inline Routine NoOfferIsOpen() {
  return UiTest::WaitFor(ObjectDisappeared<Game::Ui::Actions::AActionView>(),
                         Plugins::UITest::DefaultTimeout);
}

// The coins that a pack promises.
inline int RewardOf(const Game::Ui::Shop::IapPurchaseView& pack) {
  return GameplayUtils::NumberIn(*pack.RewardAmount);
}

}  // namespace Tests::Playable::Gameplay
