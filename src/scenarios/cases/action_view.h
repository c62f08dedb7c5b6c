#pragma once

#include "scenarios/harness/case.h"
#include "ui/paid_actions/views.h"

namespace Tests::Playable::Gameplay {

// The action view on the screen, which must take that way of paying.
template <class TPayment>
TPayment& ShownActionView() {
  auto& view = Find<Game::Ui::Actions::AActionView>();
  auto* const payment = dynamic_cast<TPayment*>(&view);
  Assert::IsNotNull(payment, "The action view takes this way of paying");
  Assert::IsTrue(view.IsShow(), "The action view is shown");
  return *payment;
}

}  // namespace Tests::Playable::Gameplay
