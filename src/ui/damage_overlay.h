#pragma once

// The red tint over the screen of a wounded player: the controller of the damage view.
struct IDamageOverlay {
  virtual ~IDamageOverlay() = default;
  // The share of his permanent maximum that is left.
  virtual void SetHealth(float share) = 0;
};
