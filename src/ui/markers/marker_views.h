/*
 * Declares the marker views, a collection for each kind, and the HUD view and controller that hold
 * them. The shared base class handles position, direction, visibility, activity and taps; the
 * kinds add a sprite or a distance where they have one. Two switches work side by side: visibility
 * turns root on and off, activity sets the canvas group. A new kind needs a view, a collection, a
 * handle in MarkerView, a case in CreateMarker and its registrations.
 */
#pragma once

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "presentation/generated/active_listener.h"
#include "presentation/generated/active_removed_listener.h"
#include "presentation/generated/direction_listener.h"
#include "presentation/generated/distance_listener.h"
#include "presentation/generated/marker_entity.h"
#include "presentation/generated/marker_position_listener.h"
#include "presentation/generated/sprite_listener.h"
#include "presentation/generated/visible_listener.h"
#include "presentation/generated/visible_removed_listener.h"
#include "ui/linkable_view.h"
#include "ui/marker_view_controller.h"
#include "windows/collections/lists.h"
#include "windows/controller.h"

namespace Game::Marker::Views {

// An icon with a pointer, which stands where its marker says. A tap presses the marker.
class AMarkerLinkableUiView : public ::Core::Utils::LinkableUiView<MarkerEntity>,
                              public IMarkerPositionListener,
                              public IDirectionListener,
                              public IActiveListener,
                              public IActiveRemovedListener,
                              public IVisibleListener,
                              public IVisibleRemovedListener {
 public:
  using Requires = engine::RectTransform;

  // Switched by the entity's visible flag alone.
  engine::Handle<engine::SceneObject> root;
  // Points down while it is not turned.
  engine::Handle<engine::RectTransform> pointerRectTransform;
  // The only part whose clicks are listened to.
  engine::Handle<engine::Image> touchImage;
  // Switched by the entity's active flag, and by Reset.
  engine::Handle<engine::CanvasGroup> canvasGroup;

  // An override must call this one, or the view follows neither position nor state and ignores
  // taps.
  void Listen(MarkerEntity* entity) override;
  // Ends the tap subscription, which does not belong to the entity and so does not end with the
  // others.
  void Unlisten(MarkerEntity* entity) override;
  // Runs when the view is unlinked and when its entity is destroyed. It hides by the canvas group
  // only; root keeps its state until the next Listen sets it.
  void Reset() override { SetActive(false); }

  // Moves the whole view, not just root, so the position stays current while root is off.
  void OnPosition(MarkerEntity* /*entity*/, types::Vector3 position) override { object().position(position); }
  void OnDirection(MarkerEntity* entity, types::Vector2 direction) override;
  void OnActive(MarkerEntity* /*entity*/) override { SetActive(true); }
  void OnActiveRemoved(MarkerEntity* /*entity*/) override { SetActive(false); }
  void OnVisible(MarkerEntity* /*entity*/) override { root->SetActive(true); }
  void OnVisibleRemoved(MarkerEntity* /*entity*/) override { root->SetActive(false); }

  RECORD(AMarkerLinkableUiView, (root), (pointerRectTransform), (touchImage), (canvasGroup))

 private:
  void SetActive(bool active);

  // Holds one subscription at a time: linking the view again replaces the former one, so a tap is
  // not handled twice.
  rx::SerialSubscription taps_;
};

// Shows the sprite of its marker, with no fallback: a null sprite is passed on to the image as it
// is.
class CircleLinkableItemMarkerView final : public AMarkerLinkableUiView, public ISpriteListener {
 public:
  engine::Handle<engine::Image> itemImage;

  void Listen(MarkerEntity* entity) override;
  void OnSprite(MarkerEntity* entity, std::shared_ptr<engine::Sprite> sprite) override;

  RECORD_EXTENDS(CircleLinkableItemMarkerView, AMarkerLinkableUiView, (itemImage))
};

// Without a sprite of its marker's it shows that of its template.
class DistanceLinkableItemMarkerView final : public AMarkerLinkableUiView,
                                             public IDistanceListener,
                                             public ISpriteListener {
 public:
  engine::Handle<engine::Text> distanceText;
  engine::Handle<engine::Image> itemImage;

  // Must run before the view is linked, while the image still has the template's sprite; Unlisten
  // and OnSprite fall back on what is kept here.
  void OnCreated() override { defaultSprite_ = itemImage->sprite(); }
  void Listen(MarkerEntity* entity) override;
  void Unlisten(MarkerEntity* entity) override;
  void OnDistance(MarkerEntity* entity, float metres) override;
  void OnSprite(MarkerEntity* entity, std::shared_ptr<engine::Sprite> sprite) override;

  RECORD_EXTENDS(DistanceLinkableItemMarkerView, AMarkerLinkableUiView, (distanceText), (itemImage))

 private:
  // Shared with the image, so it stays alive while another sprite is shown.
  std::shared_ptr<engine::Sprite> defaultSprite_;
};

// Adds nothing to the base, but a type of its own lets it have its own collection and be
// registered separately.
class ExclamationLinkableItemMarkerView final : public AMarkerLinkableUiView {};

}  // namespace Game::Marker::Views

namespace Game::Marker {

// A named class for each kind, rather than the bare template, gives the component registration and
// the handles in MarkerView a distinct type.
class CircleMarkerUiCollection final
    : public SimpleUi::UiListCollection<Views::CircleLinkableItemMarkerView> {};
class DistanceMarkerUiCollection final
    : public SimpleUi::UiListCollection<Views::DistanceLinkableItemMarkerView> {};
class ExclamationMarkerUiCollection final
    : public SimpleUi::UiListCollection<Views::ExclamationLinkableItemMarkerView> {};

// Offers the circle collection only; the controller reaches the others through the fields of
// MarkerView.
struct IMarkerView {
  virtual ~IMarkerView() = default;
  virtual CircleMarkerUiCollection& GetCircleMarkerCollection() const = 0;
};

}  // namespace Game::Marker

namespace Game::Marker::Impls {

// The view of a marker that has gone stays in its collection, unseen, until the scene ends.
class MarkerView final : public Extends<SimpleUi::UiView, IMarkerView> {
 public:
  // CreateMarker uses these without a check, so the scene must set each one whose type of marker
  // occurs.
  engine::Handle<CircleMarkerUiCollection> CircleMarkerCollection;
  engine::Handle<DistanceMarkerUiCollection> DistanceMarkerCollection;
  engine::Handle<ExclamationMarkerUiCollection> ExclamationMarkerCollection;

  CircleMarkerUiCollection& GetCircleMarkerCollection() const override { return *CircleMarkerCollection; }

  RECORD(MarkerView, (CircleMarkerCollection), (DistanceMarkerCollection), (ExclamationMarkerCollection))
};

// Keeps no record of what it makes: the collection holds the view, and the caller gets a reference
// to link to an entity.
class MarkerViewController final : public Extends<SimpleUi::UiController<MarkerView>, IMarkerViewController> {
 public:
  ::Ecs::Views::Linkable::ILinkable& CreateMarker(const ::Db::Marker::MarkerInfo& info) override;
};

}  // namespace Game::Marker::Impls
