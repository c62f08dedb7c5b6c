/*
 * Shows the player's coins and counts gains up step by step. InitializeUi() links the view to the
 * player, Listen() registers for changes and sets the first balance, and later changes come in
 * through SetCoins(). The count is only for show: coins_ holds the new balance from the start, and
 * StopCounting() writes it out when a count ends or is cut short.
 */
#include "ui/status/coins.h"

#include <algorithm>

#include "core/require_player.h"
#include "game_model/generated/coins_component.h"
#include "survival/generated/attribute_context.h"
#include "tween/object_tweens.h"
#include "tween/text_tweens.h"
#include "ui/generated/signal_context.h"
#include "ui/status/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void CoinsView::Listen(AttributeEntity* entity) {
  entity->AddAttributeCoinsListener(this);
  SetCoins(entity->coins().Value);
}

void CoinsView::SetCoins(int coins) {
  // The new balance must be stored before StopCounting() writes it out. A loss is therefore shown
  // at once.
  const int former = std::exchange(coins_, coins);
  StopCounting();
  if (!Instant && coins > former) CountUpFrom(former);
}

void CoinsView::StopCounting() {
  sequence_.Kill();
  ImageCoins->object().localScale(types::Vector3::One);
  TextCoins->text(std::to_string(coins_));
}

void CoinsView::CountUpFrom(int former) {
  constexpr float BounceScale = 1.2f;
  engine::SceneObject& coin = ImageCoins->object();
  TextCoins->text(std::to_string(former));

  tween::Sequence count;
  // From 50 to 53 types +50, +51 and +52; from 50 to 500 stops at +59 after ten steps, and
  // OnComplete then writes 500.
  for (int step = 0; step < std::min(coins_ - former, MaxAnimationCoins); ++step) {
    // Step 0 types at 0 s, swells at 0.1 s and shrinks at 0.2 s, while step 1 begins at 0.1 s, so
    // the steps overlap.
    const auto at = [step](int phase) { return static_cast<float>(step + phase) * AnimationDelayInterval; };
    count.Insert(at(0), tween::Type(*TextCoins, "+" + std::to_string(former + step), AnimationDelayInterval))
        .Insert(at(1), tween::Scale(coin, types::Vector3::One * BounceScale, AnimationDelayInterval))
        .InsertCall(at(2), [&coin] { coin.localScale(types::Vector3::One); });
  }
  sequence_ = count.OnComplete([this] { StopCounting(); });
}

void CoinsViewController::InitializeUi() {
  View().Link(&RequirePlayer(attribute_), attribute_);
  OnClick(*View().ButtonAddCoins, [this] {
    signal_.CreateEntity()->AddSignalFrictionPurchase({::Db::Reward::ERewardType::Coins, 0}, nullptr,
                                                      Signals::Iap::EIapSourceType::CoinsHudButton);
  });
}

}  // namespace Game::Ui

void Modules::Ui::Status::RegisterCoinsView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<CoinsViewController, CoinsView>();
}
