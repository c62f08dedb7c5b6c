/*
 * Makes an element of the screen stand out and undoes it again, by a green frame, a change of
 * colour or an animated finger. The finger takes the longest path: Highlight waits a frame,
 * creates and turns the finger, then hands it a trigger, which the finger's view passes to its
 * animator when it starts. Frame and finger keep a handle to what they created, so that a second
 * call does not create another.
 */
#include "quests/tutorial/highlights.h"

#include "engine/canvas/canvas.h"
#include "engine/objects/required_component.h"
#include "quests/tutorial/finger_template.h"
#include "quests/tutorial/registration.h"
#include "rx/scheduler.h"

namespace Game::Ui::Tutorial::Highlight {

std::string AElementHighlight::Name() const { return object().name(); }

void ContainerCellHighlight::Highlight() { throw types::NotImplementedError("A cell has no highlight"); }
void ContainerCellHighlight::Reset() { throw types::NotImplementedError("A cell has no highlight"); }

void FrameElementHighlight::Highlight() {
  if (imageSelect_) return;
  const auto children = object().children();
  // Children without an image and no children at all lead to the same error.
  const auto* const frame = children.empty() ? nullptr : children.front()->Get<engine::Image>();
  if (!frame) throw types::NullReferenceError("The first child of " + Name() + " has no image");
  imageSelect_ = &engine::Instantiate(*frame, {.parent = &object()});
  imageSelect_->color(types::Color::Green);
  imageSelect_->object().SetActive(true);
}

void FrameElementHighlight::Reset() {
  // Without a highlight there is nothing to undo, and the component stays for later use.
  if (!imageSelect_) return;
  engine::Destroy(imageSelect_->object());
  engine::Destroy(*this);
}

void ImageColorHighlight::OnCreated() {
  image_ = object().Get<engine::Image>();
  // Read before any highlight, since Reset goes back to this colour.
  initialColor_ = image_->color();
}

namespace Finger {
namespace {

// What the finger's animation needs to the right of its tip and below it.
constexpr types::Vector2 AnimationArea{100, 100};

void SetOrientation(engine::SceneObject& finger, const engine::CanvasScaler& scaler,
                    const engine::Camera& camera) {
  const types::Vector3 tip = camera.WorldToScreenPoint(finger.position());
  const auto width = static_cast<float>(camera.PixelWidth());
  // The width is scaled from the canvas to the screen: with a reference width of 1000 on a screen
  // of 2000 pixels, 100 becomes 200, so a tip at 1800 or beyond is at the edge.
  const bool isAtRightEdge = tip.x + AnimationArea.x / (scaler.referenceResolution().x / width) >= width;
  const bool isLow = tip.y <= AnimationArea.y;
  if (!isAtRightEdge && !isLow) return;
  // Right edge only gives -90, both edges -180, the lower edge only -270.
  const float degrees = !isLow ? -90.0f : isAtRightEdge ? -180.0f : -270.0f;
  finger.localRotation(types::Quaternion::FromEuler({0, 0, degrees}));
}

}  // namespace

void FingerTutorialView::OnStart() {
  FingerAnimator->SetTrigger(trigger_);
  object().SetAsLastSibling();
}

void AFingerElementHighlight::Highlight() {
  timer_.Set(engine::Device::Current().scheduler().NextFrame([this] {
    engine::SceneObject& finger = GetFinger();
    finger.SetActive(true);
    engine::RequiredComponent<FingerTutorialView>(finger).SetTrigger(GetTrigger());
  }));
}

void AFingerElementHighlight::Reset() {
  // Cancels a highlight still waiting for its frame, which would otherwise create a finger after
  // the reset.
  timer_.Clear();
  engine::Destroy(*this);
  if (finger_) engine::Destroy(*finger_);
}

engine::SceneObject& AFingerElementHighlight::GetFinger() {
  if (finger_) return *finger_;
  engine::SceneObject& root = object().Root();
  const auto* const scaler = root.Get<engine::CanvasScaler>();
  const auto* const camera = root.GetInChildren<engine::Camera>();
  // Checked before the finger is created, so a failure leaves none behind.
  if (!scaler || !camera) {
    throw types::NullReferenceError(
        "[FingerElementHighlight] SetOrientation CanvasScaler or cameraUI not found");
  }
  finger_ = &Models::Tutorial::InstantiateFinger("FingerTutorialView", object());
  finger_->SetParent(&root);
  SetOrientation(*finger_, *scaler, *camera);
  return *finger_;
}

}  // namespace Finger
}  // namespace Game::Ui::Tutorial::Highlight

void Modules::Quests::Tutorial::RegisterHighlights() {
  using namespace Game::Ui::Tutorial::Highlight;
  engine::RegisterComponent<ContainerCellHighlight>();
  engine::RegisterComponent<FrameElementHighlight>();
  engine::RegisterComponent<ImageColorHighlight>();
  engine::RegisterComponent<Finger::FingerTutorialView>();
  engine::RegisterComponent<Finger::FingerElementHighlight>();
  engine::RegisterComponent<Finger::FingerUpElementHighlight>();
  engine::RegisterComponent<Finger::MoveFingerHighlight>();
}
