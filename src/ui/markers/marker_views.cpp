/*
 * Ties the views of markers to their entities and makes new ones on request. CreateMarker picks a
 * collection by the marker's type and returns an unlinked view; linking it then calls Listen,
 * which subscribes the view to the entity's components. From there the entity drives the view
 * through the On... methods, and a tap goes the other way, as a pressed flag on the entity.
 */
#include "ui/markers/marker_views.h"

#include <string>

#include "core/db/presentation/marker.h"
#include "presentation/generated/distance_component.h"
#include "presentation/generated/sprite_component.h"
#include "ui/markers/registration.h"
#include "windows/binding.h"

namespace Game::Marker::Views {

// Gives the entity this view's rect transform as well as subscribing to it. A derived view calls
// this first and then adds its own listeners.
void AMarkerLinkableUiView::Listen(MarkerEntity* entity) {
  entity->ReplaceRectTransform(object().Get<engine::RectTransform>());
  entity->AddMarkerPositionListener(this);
  entity->AddDirectionListener(this);
  entity->AddVisibleListener(this);
  entity->AddVisibleRemovedListener(this);
  entity->AddActiveListener(this);
  entity->AddActiveRemovedListener(this);
  // The listeners serve later changes; the state that the entity already has is read here.
  root->SetActive(entity->isVisible());
  SetActive(entity->isActive());
  taps_.Set(engine::EventsOf<engine::PointerClickTrigger>(*touchImage)
                .Subscribe([this](const engine::PointerEvent&) {
                  // Unlisten is not called when the entity is destroyed, so the tap subscription
                  // may outlive the link. LinkedEntity is null by then and the tap does nothing.
                  if (MarkerEntity* marker = LinkedEntity()) marker->isPressed(true);
                }));
}

void AMarkerLinkableUiView::Unlisten(MarkerEntity* /*entity*/) { taps_.Clear(); }

void AMarkerLinkableUiView::OnDirection(MarkerEntity* /*entity*/, types::Vector2 direction) {
  engine::SceneObject& pointer = pointerRectTransform->object();
  // Only z is replaced, so a tilt about the other axes is kept.
  types::Vector3 degrees = pointer.localRotation().ToEuler();
  // Measured from straight down, the pointer's rest position: a direction of (0, -1) gives 0
  // degrees and (0, 1) a half turn.
  degrees.z = types::SignedAngle(types::Vector2{0, -1}, direction);
  pointer.localRotation(types::Quaternion::FromEuler(degrees));
}

// Works on the canvas group and leaves root alone, so a marker is seen only while it is both
// active and visible. An inactive one also lets touches through to what lies behind it.
void AMarkerLinkableUiView::SetActive(bool active) {
  canvasGroup->alpha(active ? 1 : 0);
  canvasGroup->blocksRaycasts(active);
}

void CircleLinkableItemMarkerView::Listen(MarkerEntity* entity) {
  AMarkerLinkableUiView::Listen(entity);
  entity->AddSpriteListener(this);
  // A marker may have no sprite yet; the image then stays as it is until OnSprite is called.
  if (entity->hasSprite()) OnSprite(entity, entity->sprite().Value);
}

void CircleLinkableItemMarkerView::OnSprite(MarkerEntity* /*entity*/,
                                            std::shared_ptr<engine::Sprite> sprite) {
  itemImage->sprite(std::move(sprite));
}

void DistanceLinkableItemMarkerView::Listen(MarkerEntity* entity) {
  AMarkerLinkableUiView::Listen(entity);
  entity->AddDistanceListener(this);
  entity->AddSpriteListener(this);
  if (entity->hasDistance()) OnDistance(entity, entity->distance().Value);
}

void DistanceLinkableItemMarkerView::Unlisten(MarkerEntity* entity) {
  AMarkerLinkableUiView::Unlisten(entity);
  // Linked again, the view must not start with the sprite of its former marker.
  itemImage->sprite(defaultSprite_);
}

void DistanceLinkableItemMarkerView::OnDistance(MarkerEntity* /*entity*/, float metres) {
  // Rounded to whole metres: 12.4 is shown as "12 m".
  distanceText->text(std::to_string(types::RoundToInt(metres)).append(" m"));
}

void DistanceLinkableItemMarkerView::OnSprite(MarkerEntity* /*entity*/,
                                              std::shared_ptr<engine::Sprite> sprite) {
  // A null sprite brings back the template's own.
  itemImage->sprite(sprite ? std::move(sprite) : defaultSprite_);
}

}  // namespace Game::Marker::Views

namespace Game::Marker::Impls {

::Ecs::Views::Linkable::ILinkable& MarkerViewController::CreateMarker(const ::Db::Marker::MarkerInfo& info) {
  using enum ::Db::Marker::EMarkerType;
  // Each call adds a view to the collection of its type; none is reused.
  switch (info.Type) {
    case Circle:
      return View().CircleMarkerCollection->Create();
    case Distance:
      return View().DistanceMarkerCollection->Create();
    case Exclamation:
      return View().ExclamationMarkerCollection->Create();
  }
  // Reached only by a value outside the cases above.
  throw types::ArgumentOutOfRangeError("Type", std::to_string(static_cast<int>(info.Type)),
                                       "[MarkerViewController] There is no view for this type of marker");
}

}  // namespace Game::Marker::Impls

void Modules::Ui::Markers::RegisterViews() {
  using namespace Game::Marker;
  engine::RegisterComponent<Views::CircleLinkableItemMarkerView>();
  engine::RegisterComponent<Views::DistanceLinkableItemMarkerView>();
  engine::RegisterComponent<Views::ExclamationLinkableItemMarkerView>();
  engine::RegisterComponent<CircleMarkerUiCollection>();
  engine::RegisterComponent<DistanceMarkerUiCollection>();
  engine::RegisterComponent<ExclamationMarkerUiCollection>();
  SimpleUi::RegisterView<Impls::MarkerViewController, Impls::MarkerView>();
}
