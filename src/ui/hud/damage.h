#pragma once

#include "engine/canvas/widgets.h"
#include "tween/tween.h"
#include "types/curves.h"
#include "ui/damage_overlay.h"
#include "windows/collections/lists.h"
#include "windows/controller.h"

// How the player sees that he is hurt, and from where.
namespace Game::Ui {

// Points to where one hit came from, for a moment.
class DamageDirectionView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> image;
  // Seconds that it stays, and that it then takes to fade.
  float hideDelayTime = 0;
  float hideTime = 0;
  bool IsVisible = false;

  // In degrees, counter-clockwise from ahead.
  void Invoke(float angle);

  RECORD(DamageDirectionView, (image), (hideDelayTime), (hideTime))
};

class DamageDirectionCollection final : public SimpleUi::UiListCollection<DamageDirectionView> {};

class DamageView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> fullScreenDamage;
  // From the share of health that is left to the tint's alpha.
  types::Curve fullScreenAlpha;
  // A pulse adds so much alpha in the first time, and takes it back in the second.
  float fullScreenPulseAlpha = 0;
  float fullScreenPulseTime = 0;
  float fullScreenRollbackTime = 0;
  engine::Handle<DamageDirectionCollection> damageDirectionCollection;

  void SetHealth(float share);
  void AddTakeDamage(float angle);

  RECORD(DamageView, (fullScreenDamage), (fullScreenAlpha), (fullScreenPulseAlpha), (fullScreenPulseTime),
         (fullScreenRollbackTime), (damageDirectionCollection))

 private:
  tween::Tween sequence_;
};

// Where a blow came from: in degrees, counter-clockwise from ahead. The second is the direction in which it
// travelled.
float BearingOfBlow(const types::Vector3& lookDirection, const types::Vector3& damageDirection);

class DamageViewController final : public Extends<SimpleUi::UiController<DamageView>, IDamageOverlay> {
 public:
  void SetHealth(float share) override { View().SetHealth(share); }
  void AddTakeDamage(const types::Vector3& lookDirection, const types::Vector3& damageDirection);
};

}  // namespace Game::Ui
