/*
 * Highlights, hides and releases a thing that the player can interact with, following the events
 * of its entity. Link registers the listeners and applies the present visibility at once. The
 * events of looking and nearness lead to Show, where white wins over yellow, and those of
 * visibility lead to Appear, which switches the renderers and, for a resource, the collider.
 * Derived views can override these events and must then call the base if they want its part too.
 */
#include "presentation/objects/interactable_view.h"

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/interacted_info_component.h"
#include "inject/container.h"
#include "presentation/effects/fx_view.h"

namespace Ecs::Views::Linkable::Impl {

using ::Game::Services::EBacklightColor;

void InteractableView::Inject(inject::Container& container) {
  container.Fill(backlightService_, fxRepository_, action_);
}

void InteractableView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  own->AddInteractingListener(this);
  own->AddInteractingRemovedListener(this);
  own->AddNearbyPlayerListener(this);
  own->AddNearbyPlayerRemovedListener(this);
  own->AddInteractedListener(this);
  own->AddInvisibleListener(this);
  own->AddInvisibleRemovedListener(this);

  // Both cases are applied, because a view from the pool may still have its renderers off from its
  // last entity. The calls are virtual, so a derived view sets its own parts as well.
  if (own->isInvisible())
    OnInvisible(own);
  else
    OnInvisibleRemoved(own);
}

void InteractableView::DestroyObject() {
  // Loot goes while it is looked at, and the next to be shown by this view may lie far from the player.
  Show(std::nullopt);
  if (despawn_) despawn_(*this);
}

void InteractableView::OnParentTransform(GameEntity* /*entity*/, engine::Handle<engine::SceneObject> parent) {
  using KeepPose = engine::SceneObject::KeepPose;
  object().SetParent(parent.Get(), IsPooled() ? KeepPose::Local : KeepPose::World);
}

void InteractableView::OnInteracting(GameEntity* /*entity*/) { Show(EBacklightColor::White); }

void InteractableView::OnInteractingRemoved(GameEntity* entity) {
  // When the player looks away but stays near, white turns to yellow instead of going out.
  Show(entity->isNearbyPlayer() ? Highlight(EBacklightColor::Yellow) : std::nullopt);
}

void InteractableView::OnNearbyPlayer(GameEntity* entity) {
  // Coming near while already being looked at must not replace the white.
  if (!entity->isInteracting()) Show(EBacklightColor::Yellow);
}

void InteractableView::OnNearbyPlayerRemoved(GameEntity* entity) {
  Show(entity->isInteracting() ? Highlight(EBacklightColor::White) : std::nullopt);
}

void InteractableView::OnInteracted(GameEntity* entity) {
  // Without an effect type the repository is not asked for anything.
  if (fxHitType_ == ::Db::Fx::Impl::FxType::None) return;
  engine::SceneObject& effect = fxRepository_->GetItem(fxHitType_)->object();
  if (!entity->hasInteractedInfo()) return;
  for (const Utils::InteractedInfo& hit : entity->interactedInfo().Info) {
    // A point at exactly zero counts as no point.
    if (hit.HitPoint == types::Vector3::Zero) continue;
    // One effect object serves all hits, so the last usable one decides. For hits at (1, 0, 0),
    // zero and (4, 0, 2) it ends at (4, 0, 2).
    effect.position(hit.HitPoint);
    effect.forward(hit.HitNormal);
  }
}

void InteractableView::OnInvisible(GameEntity* entity) { Appear(*entity, false); }

void InteractableView::OnInvisibleRemoved(GameEntity* entity) { Appear(*entity, true); }

// Only a resource goes altogether: remains are searched while their own looks are hidden.
void InteractableView::Appear(const GameEntity& entity, bool appears) {
  EnableRenderers(appears);
  auto* const collider = object().Get<engine::Collider>();
  // An object without a collider, or one that is no resource, changes only its looks and needs no
  // new bake.
  if (collider && entity.isResource()) Block(*collider, appears);
}

void InteractableView::Block(engine::Collider& collider, bool blocks) {
  collider.enabled(blocks);
  // Requested after the switch, so that the collider already has the state that the bake should
  // find.
  Action::RebakeAllSurfaces(*action_, object().position());
}

void InteractableView::Show(Highlight highlight) {
  // Stores the new state and tests the old one. Nothing happens if there was no highlight and none
  // is wanted; a change from white to yellow still goes on, as the flag does not hold the colour.
  if (!std::exchange(isHighlighted_, highlight.has_value()) && !highlight) return;
  for (const auto& renderer : renderers_) {
    if (highlight)
      backlightService_->Backlight(*renderer, *highlight);
    else
      backlightService_->RemoveBacklight(*renderer);
  }
}

void InteractableView::EnableRenderers(bool enabled) {
  for (const auto& renderer : renderers_) renderer->enabled(enabled);
}

}  // namespace Ecs::Views::Linkable::Impl
