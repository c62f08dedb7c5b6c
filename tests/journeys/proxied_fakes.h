#pragma once

#include <memory>

#include "crafting/craft_service.h"
#include "crafting/placement_service.h"
#include "inject/signal_bus.h"

// Stand-ins for crafting and placing behind the game's proxies, which tell that bus of every call. Whatever
// is not None is crafted twice in slot 1 of a smithy, or placed at (1, 2, 3).
class ProxiedFakes {
 public:
  explicit ProxiedFakes(inject::SignalBus& signals);
  ~ProxiedFakes();

  Game::Models::Craft::ICraftService& craft();
  Game::Models::Placement::IPlacementService& placement();

 private:
  struct State;

  std::unique_ptr<State> state_;
};
