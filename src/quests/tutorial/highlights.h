#pragma once

// The game itself does not use this.

#include <string>

#include "engine/animation/animator.h"
#include "engine/canvas/widgets.h"
#include "rx/subscription.h"
#include "windows/elements.h"

// Components that point the player at the element of a screen on which they stand.
namespace Game::Ui::Tutorial::Highlight {

class AElementHighlight : public SimpleUi::UiElementView {
 public:
  std::string Name() const final;
};

// Cells cannot be highlighted: both are a NotImplementedError.
class ContainerCellHighlight final : public AElementHighlight {
 public:
  void Highlight() override;
  void Reset() override;
};

// Shows a green copy of the image on the element's first child. Reset removes the component with it.
class FrameElementHighlight final : public AElementHighlight {
 public:
  void Highlight() override;
  void Reset() override;

 private:
  engine::Handle<engine::Image> imageSelect_;
};

// Turns the element's own image green.
class ImageColorHighlight final : public AElementHighlight {
 public:
  using Requires = engine::Image;

  void OnCreated() override;
  void Highlight() override { image_->color(types::Color::Green); }
  void Reset() override { image_->color(initialColor_); }

 private:
  engine::Handle<engine::Image> image_;
  types::Color initialColor_;
};

namespace Finger {

class FingerTutorialView final : public engine::Component {
 public:
  engine::Handle<engine::Animator> FingerAnimator;

  // Before it starts.
  void SetTrigger(int trigger) { trigger_ = trigger; }
  void OnStart() override;

  RECORD(FingerTutorialView, (FingerAnimator))

 private:
  int trigger_ = 0;
};

// A frame later, shows a finger on the element, turned so that it stays on the screen. Reset removes the
// component with it: an element is highlighted once.
class AFingerElementHighlight : public AElementHighlight {
 public:
  void Highlight() final;
  void Reset() final;
  void OnDestroyed() override { timer_.Dispose(); }

  void HighlightAnimationInEditor() { Highlight(); }
  void ResetAnimationInEditor() { Reset(); }

 private:
  // Of the finger's animator.
  virtual int GetTrigger() const = 0;
  engine::SceneObject& GetFinger();

  engine::Handle<engine::SceneObject> finger_;
  rx::SerialSubscription timer_;
};

class FingerElementHighlight final : public AFingerElementHighlight {
  int GetTrigger() const override { return engine::Animator::Hash("MoveCenter"); }
};

class FingerUpElementHighlight final : public AFingerElementHighlight {
  int GetTrigger() const override { return engine::Animator::Hash("MoveUp"); }
};

// Shows nothing; the finger that swipes is an action of the tutorial's graph.
class MoveFingerHighlight final : public engine::Component {
 public:
  void Execute(const types::Vector2& /*screenStart*/, const types::Vector2& /*screenEnd*/) {}
  void StopExecute() {}
};

}  // namespace Finger
}  // namespace Game::Ui::Tutorial::Highlight
