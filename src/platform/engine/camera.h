#pragma once

#include "engine/component.h"

namespace engine {

// Looks from its object's position along the object's forward axis.
class Camera final : public Component {
 public:
  // The first enabled camera whose object is tagged "MainCamera", in the order in which they were enabled;
  // null when there is none.
  static Camera* Main();

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
