#pragma once

#include <string>
#include <vector>

#include "core/values/objects.h"
#include "held_ad.h"
#include "kits/store.h"
#include "rules_test.h"
#include "windows/window_signals.h"

// The shop and the paid actions on their real templates, over an empty HUD, for a player with his attributes,
// an inventory and an inbox.
class ShopFixture : public RulesTest {
 protected:
  using Names = std::vector<std::string>;

  ShopFixture();

  void Begin(int coins = 0);
  // With a finger, on the one active button of that name.
  void Press(const std::string& name);
  void PressBesideTheWindow();
  // The top one first, without the HUD and the project's empty one.
  Names Windows(SimpleUi::EWindowLayer layer = SimpleUi::EWindowLayer::Local);
  int Coins();
  int InInbox(Db::EObjectType type);
  static kits::FakeStore& Store() { return engine::Device::Current().Part<kits::FakeStore>(); }

  HeldAd ad_;
};
