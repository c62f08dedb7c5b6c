/*
 * Shows built furniture and keeps its grid cell, visibility, material and effects in line with its
 * entity. FurnitureView does the common work; the derived classes call its Inject and Link first
 * and then add a highlight, the effects of a station or a noise. Changes that affect navigation
 * end in a request to bake the surfaces again at the position of the piece, so they have to be
 * complete before that request.
 */
#include "presentation/objects/furniture_views.h"

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "core/db/items/constructions.h"
#include "crafting/building_grid.h"
#include "engine/objects/required_component.h"
#include "engine/physics/triggers.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/place_component.h"
#include "inject/container.h"
#include "presentation/effects/construction_destroy_effect.h"
#include "tween/object_tweens.h"

namespace Ecs::Views::Linkable::Impl {
namespace {

using ::Db::Constructions::ConstructionPlace;

// Under a blow.
constexpr float ShakeSeconds = 0.6f;
constexpr float ShakeDistance = 0.05f;
constexpr int ShakeVibrato = 100;
constexpr float ShakeRandomness = 179;

}  // namespace

bool BuildingTriggerView::HasCollisions() const {
  // Until the trigger is armed it reports no collisions, whatever overlaps it.
  return isArmed_ && !engine::TriggerOverlaps(*buildingTrigger).empty();
}

void FurnitureView::Inject(inject::Container& container) {
  container.Fill(constructionsBase_, destroyEffectViewPool_, action_);
}

// Remembered before any preview can replace it, so that the end of editing has a material to
// restore.
void FurnitureView::OnCreated() { initialMaterial_ = renderer_->sharedMaterial(); }

void FurnitureView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  // A piece without a pivot of its own offers its root object instead.
  own->AddPivot(pivot_ ? pivot_.Get() : &object());
  own->AddPlaceListener(this);
  own->AddHiddenListener(this);
  own->AddHiddenRemovedListener(this);
  own->AddGameEditingPlacementListener(this);
  own->AddGameEditingPlacementRemovedListener(this);
  own->AddInteractedListener(this);
  own->AddGameDestroyedListener(this);
  // A piece whose entity already has a place moves into its cell during Link, without waiting for
  // an event.
  if (own->hasPlace()) OnPlace(own, own->place().Value);
}

void FurnitureView::OnPlace(GameEntity* /*entity*/, ConstructionPlace place) {
  // The place counts from the parent, so this sets the local position and not the one in the
  // world.
  object().localPosition(ToVector3(place));
}

void FurnitureView::OnParentTransform(GameEntity* entity, engine::Handle<engine::SceneObject> parent) {
  // Keeping the local pose keeps the cell. A piece at (2, 0, 1) whose new parent stands at (10, 0,
  // 0), neither turned nor scaled, ends up at (12, 0, 1) in the world.
  object().SetParent(parent.Get(), engine::SceneObject::KeepPose::Local);
  // The position in the world has changed with the parent, so the entity is told the new one
  // before the bake is requested there.
  entity->ReplacePosition(object().position());
  Action::RebakeAllSurfaces(*action_, object().position());
}

// Picture, building trigger and collider switch together, so a hidden piece neither blocks the way
// nor counts for its own placement trigger. The bake is requested last, when the collider is in
// its new state.
void FurnitureView::Show(bool shown) {
  renderer_->enabled(shown);
  if (buildingTrigger_) buildingTrigger_->buildingTrigger->enabled(shown);
  if (objCollider_) objCollider_->enabled(shown);
  Action::RebakeAllSurfaces(*action_, object().position());
}

void FurnitureView::OnEditingPlacement(GameEntity* /*entity*/) {
  renderer_->material(constructionsBase_->PreviewSuccess());
}

void FurnitureView::OnEditingPlacementRemoved(GameEntity* /*entity*/) {
  renderer_->material(initialMaterial_);
}

void FurnitureView::OnInteracted(GameEntity* /*entity*/) {
  // A shake that began in the middle of another would leave the piece out of place.
  shake_.Complete();
  // Moves the object of the renderer and not the root, whose local position stands for the cell.
  shake_ =
      tween::ShakePosition(renderer_->object(), ShakeSeconds, ShakeDistance, ShakeVibrato, ShakeRandomness);
}

void FurnitureView::OnDestroyed(GameEntity* entity) {
  // Its object goes only after the bake that its end asks for.
  if (objCollider_) objCollider_->enabled(false);
  // A piece that is removed for another reason goes without an effect, though its collider is
  // already off.
  if (!entity->isNoSupport()) return;
  const engine::SceneObject& model = renderer_->object();
  // The effect gets the mesh and the object of the model, so it can break up the shape that was
  // seen, in its place.
  destroyEffectViewPool_->Spawn()->Play(engine::RequiredComponent<engine::MeshFilter>(model).mesh(), model);
}

void InteractableFurnitureView::Inject(inject::Container& container) {
  FurnitureView::Inject(container);
  container.Fill(backlightService_);
}

void InteractableFurnitureView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  FurnitureView::Link(entity, context);
  LinkedEntity()->AddInteractingListener(this);
  LinkedEntity()->AddInteractingRemovedListener(this);
}

void InteractableFurnitureView::DestroyObject() {
  // Gives back the material that it may have borrowed.
  backlightService_->RemoveBacklight(renderer());
  FurnitureView::DestroyObject();
}

void InteractableFurnitureView::OnInteracting(GameEntity* /*entity*/) {
  backlightService_->Backlight(renderer(), ::Game::Services::EBacklightColor::White);
}

void InteractableFurnitureView::OnInteractingRemoved(GameEntity* /*entity*/) {
  backlightService_->RemoveBacklight(renderer());
}

void StationView::Inject(inject::Container& container) {
  InteractableFurnitureView::Inject(container);
  // The effects are optional. Where no helper is bound the pointer stays null, and OnStart and
  // SetInProcess do nothing.
  if (container.IsBound<::Game::Utils::Fx::IFxHelper>()) container.Fill(fxHelper_);
}

void StationView::OnStart() {
  if (!fxHelper_) return;
  fxHelper_->Init(object().GetAllInChildren<engine::ParticleSystem>(), processFxObjects_,
                  object().GetAllInChildren<engine::AudioSource>());
  // A station starts idle. A call of SetInProcess(true) made before OnStart would be undone here.
  fxHelper_->SetInProcess(false);
}

void StationView::SetInProcess(bool on) {
  if (fxHelper_) fxHelper_->SetInProcess(on);
}

void NoiseSourceView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  InteractableFurnitureView::Link(entity, context);
  LinkedEntity()->AddEmitsNoiseListener(this);
  LinkedEntity()->AddEmitsNoiseRemovedListener(this);
}

}  // namespace Ecs::Views::Linkable::Impl
