#pragma once

#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "survival/generated/attribute_coins_listener.h"
#include "survival/generated/attribute_entity.h"
#include "tween/tween.h"
#include "ui/linkable_view.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class AttributeContext;
class SignalContext;

namespace Game::Ui {

// The player's balance, which it follows also while it is hidden. Gains are counted up.
class CoinsView final
    : public Extends<::Core::Utils::AttributeLinkableUiView, Libs::Analytics::IAnalyticable>,
      public IAttributeCoinsListener {
 public:
  // In seconds, from one step of the count to the next.
  static constexpr float AnimationDelayInterval = 0.1f;
  static constexpr int MaxAnimationCoins = 10;
  // For scenarios: nothing is counted up.
  static inline bool Instant = false;

  engine::Handle<engine::Text> TextCoins;
  engine::Handle<engine::Image> ImageCoins;
  engine::Handle<engine::Button> ButtonAddCoins;

  void Listen(AttributeEntity* entity) override;
  void Reset() override { StopCounting(); }

  void OnCoins(AttributeEntity* /*entity*/, int value) override { SetCoins(value); }
  void SetCoins(int coins);

  // For trying a template out.
  void RunSetCoinsAnimationInEditor() { SetCoins(300); }

  RECORD(CoinsView, (TextCoins), (ImageCoins),
         (ButtonAddCoins, Libs::Analytics::UiEventAttribute{"store_buy_coins"}))

 private:
  void CountUpFrom(int former);
  // Leaves the balance standing.
  void StopCounting();

  int coins_ = 0;
  tween::Tween sequence_;
};

class CoinsViewController final
    : public Extends<SimpleUi::UiController<CoinsView>, MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(CoinsViewController(AttributeContext& attribute, SignalContext& signal))
      : attribute_(attribute), signal_(signal) {}

  void InitializeUi() override;

 private:
  AttributeContext& attribute_;
  SignalContext& signal_;
};

}  // namespace Game::Ui
