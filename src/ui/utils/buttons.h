#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/widgets.h"
#include "types/field_limits.h"
#include "windows/view.h"

// How buttons show that they are pressed, and whether they can be.
namespace Core::Utils::Ui {

// Changes the scale of its target while a finger is on it, unless the target is a button that is locked.
class AButtonOffset : public engine::Component,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler {
 public:
  // Its own object when none is given.
  engine::Handle<engine::SceneObject> Target;

  void OnCreated() override;
  void OnStart() override;
  void OnDestroyed() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  RECORD(AButtonOffset, (Target, types::MayBeEmpty{}))

 protected:
  AButtonOffset(float scaleOffset, float seconds)
      : offsetScale_{scaleOffset, scaleOffset, 0}, offsetDuration_(seconds) {}

 private:
  types::Vector3 offsetScale_;
  float offsetDuration_;
  types::Vector3 startLocalScale_{1, 1, 1};
  bool hasPressed_ = false;
  engine::Handle<engine::Button> button_;
};

// Grows.
class FlatUiButtonOffset : public AButtonOffset {
 public:
  static constexpr float OffsetDuration = 0.1f;

  FlatUiButtonOffset() : AButtonOffset(0.05f, OffsetDuration) {}
};

// Shrinks.
class MenuButtonOffset final : public AButtonOffset {
 public:
  static constexpr float OffsetDuration = 0.2f;

  MenuButtonOffset() : AButtonOffset(-0.05f, OffsetDuration) {}
};

}  // namespace Core::Utils::Ui

namespace Game::Ui::Interact {

// Switches a button between usable and locked; its object stays active.
class ButtonSwitcher final : public SimpleUi::UiView {
 public:
  void SetEnabled(bool enable);

  RECORD(ButtonSwitcher, (lockedColor_), (controlledComponents_), (colorTargets_))

 private:
  types::Color lockedColor_{190 / 255.0f, 190 / 255.0f, 190 / 255.0f, 1};
  std::vector<engine::Handle<engine::Component>> controlledComponents_;
  std::vector<engine::Handle<engine::Graphic>> colorTargets_;
};

}  // namespace Game::Ui::Interact

namespace Game::Ui::Buttons {

// Locks or frees a button and gives it the look that goes with that.
class AButtonAvailableOrNot : public ::Core::Utils::Ui::FlatUiButtonOffset {
 public:
  engine::Handle<engine::Button> Value;

  void SetAvailable(bool available);
  bool IsAvailable() const { return Value->interactable(); }

  RECORD_EXTENDS(AButtonAvailableOrNot, ::Core::Utils::Ui::AButtonOffset, (Value))

 protected:
  virtual void InternalSetAvailable(bool available) = 0;
};

class ButtonBodyColorAvailableOrNot : public AButtonAvailableOrNot {
 public:
  types::Color availableBodyColor;
  types::Color notAvailableBodyColor;
  engine::Handle<engine::Image> ImageBody;

  RECORD_EXTENDS(ButtonBodyColorAvailableOrNot, AButtonAvailableOrNot, (availableBodyColor),
                 (notAvailableBodyColor), (ImageBody))

 protected:
  void InternalSetAvailable(bool available) override;
};

class ButtonColorAvailableOrNot final : public ButtonBodyColorAvailableOrNot {
 public:
  types::Color availableOutlineColor;
  types::Color notAvailableOutlineColor;
  engine::Handle<engine::Image> ImageOutline;

  RECORD_EXTENDS(ButtonColorAvailableOrNot, ButtonBodyColorAvailableOrNot, (availableOutlineColor),
                 (notAvailableOutlineColor), (ImageOutline))

 protected:
  void InternalSetAvailable(bool available) override;
};

class ButtonSpriteAvailableOrNot final : public AButtonAvailableOrNot {
 public:
  std::shared_ptr<engine::Sprite> availableSprite;
  std::shared_ptr<engine::Sprite> notAvailableSprite;
  engine::Handle<engine::Image> ImageButton;

  RECORD_EXTENDS(ButtonSpriteAvailableOrNot, AButtonAvailableOrNot, (availableSprite), (notAvailableSprite),
                 (ImageButton))

 protected:
  void InternalSetAvailable(bool available) override;
};

}  // namespace Game::Ui::Buttons
