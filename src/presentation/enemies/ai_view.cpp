/*
 * Ties an enemy's entity to its nav mesh agent, collider, sounds and model. Link subscribes the
 * view to the entity and applies the values that are already there; after that the listeners steer
 * the agent and change the model, while OnLateUpdate carries the resulting pose back to the
 * entity. TakeBack removes from the entity what belongs to the view, and DestroyObject readies the
 * view for its pool. Many steps branch on whether the enemy is dead, because a dead one is moved
 * without its agent.
 */
#include "presentation/enemies/ai_view.h"

#include "core/db/presentation/sounds.h"
#include "core/values/vectors.h"
#include "engine/animation/animator.h"
#include "engine/rendering/renderers.h"
#include "game_model/generated/b_tree_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/local_position_component.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/speed_component.h"
#include "inject/container.h"

namespace Ecs::Views::Linkable::Impl::Ai {
namespace {

using ::Game::Services::EBacklightColor;
using ::Game::Utils::SoundFx::FootstepHandler;
using types::Vector3;

// With no more than this to go, in metres, it stands.
constexpr float ArrivedWithin = 0.001f;

}  // namespace

void AAiView::Inject(inject::Container& container) {
  container.Fill(backlightService_, footstepSoundBase_, soundFxHelper_);
}

void AAiView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  own->AddSpeedListener(this);
  own->AddAiDesiredPositionListener(this);
  own->AddAiDesiredPositionRemovedListener(this);
  own->AddAiAttackListener(this);
  own->AddNavMeshAreaMaskListener(this);
  own->AddGameBTreeListener(this);
  own->AddDeadListener(this);
  own->AddInteractingListener(this);
  own->AddInteractingRemovedListener(this);
  own->isNavMesh(true);
  own->AddNavMeshAgent(meshAgent_);
  own->AddNearDeathListener(this);
  own->AddNearDeathRemovedListener(this);
  own->AddInteractedListener(this);
  own->AddModelViewListener(this);

  // Values set before the view subscribed are applied by hand here. Speed is read without a check,
  // the others only where the entity has them.
  OnSpeed(own, own->speed().Value);
  if (own->hasBTree()) OnBTree(own, own->bTree().Value);
  if (own->isDead()) OnDead(own);
  if (own->hasModelView()) OnModelView(own, own->modelView().Value);
  soundFxHelper_->SetAudioSource(audioSource_.Get());
}

void AAiView::TakeBack(GameEntity& entity) {
  ObjectView::TakeBack(entity);
  // The agent and the model will serve others.
  entity.isNavMesh(false);
  if (entity.hasNavMeshAgent()) entity.RemoveNavMeshAgent();
  // Relies on model_, which ReturnModel clears: once the model has gone back, the entity's
  // component is left alone.
  if (model_ && entity.hasModelView()) entity.RemoveModelView();
}

void AAiView::DestroyObject() {
  ReturnModel();
  soundFxHelper_->SetAudioSource(nullptr);
  collider_->enabled(true);
  meshAgent_->areaMask(engine::NavMeshAreas::All);
  behaviorTree_.reset();
  // Comes last, because from here on the pool may give the view to another enemy.
  if (despawn_) despawn_(*this);
}

// Kept as a weak reference, so the view does not keep the tree alive and behaviorTree() gives null
// once its owners have let it go.
void AAiView::OnBTree(GameEntity* /*entity*/, std::shared_ptr<behaviour::Tree> tree) { behaviorTree_ = tree; }

// --- walking

void AAiView::OnLateUpdate() {
  GameEntity* const entity = LinkedEntity();
  if (!entity) return;
  // The values are written in place and not through a Replace call. Were OnPosition to answer this
  // write, it would warp the agent to where it already stands.
  if (entity->hasRotation()) entity->rotation().Value = object().rotation();
  if (entity->hasLookDirection()) entity->lookDirection().Value = object().forward();
  if (entity->hasPosition()) entity->position().Value = object().position();
  if (entity->hasLocalPosition()) entity->localPosition().Value = object().localPosition();
}

void AAiView::OnPosition(GameEntity* entity, Vector3 position) {
  if (entity->isDead()) return object().position(position);
  meshAgent_->Warp(position);
  // An enemy with nowhere to go gets the spot itself as its destination, so that it does not walk
  // off to an earlier one.
  if (!entity->hasAiDesiredPosition()) meshAgent_->SetDestination(position);
}

// The displacement is a distance to add, not a speed. With 0.5 metres of path left, more than
// ArrivedWithin, the agent is moved by it; with 0.0005 left it counts as standing and is warped to
// its position plus the displacement.
void AAiView::OnVelocity(GameEntity* entity, Vector3 displacement) {
  if (entity->isDead())
    object().position(object().position() + displacement);
  else if (meshAgent_->remainingDistance() > ArrivedWithin)
    meshAgent_->Move(displacement);
  else
    meshAgent_->Warp(object().position() + displacement);
}

void AAiView::OnSpeed(GameEntity* /*entity*/, float speed) { meshAgent_->speed = speed; }

void AAiView::OnAiDesiredPosition(GameEntity* entity, Vector3 position) {
  if (entity->isDead() || meshAgent_->SetDestination(position)) return;
  // It may hang above the ground. A disabled agent is on no mesh wherever it stands.
  if (meshAgent_->enabled()) object().position(::Game::Utils::NoY(object().position()));
  // The same position is set again so that this listener is called once more. The request repeats
  // until the agent accepts it, the enemy dies or the wish is removed.
  entity->ReplaceAiDesiredPosition(position);
}

void AAiView::OnAiDesiredPositionRemoved(GameEntity* /*entity*/) {
  // Its own place as destination makes the agent stop while it stays enabled.
  meshAgent_->SetDestination(object().position());
}

void AAiView::OnNavMeshAreaMask(GameEntity* /*entity*/, int areaIndex) {
  // The component holds an area's index and the agent takes a mask. DestroyObject allows all areas
  // again.
  meshAgent_->areaMask(engine::NavMeshAreas::Mask(areaIndex));
}

// While the agent is off, OnAiDesiredPosition leaves the object's height alone and only keeps
// asking.
void AAiView::SetUpright(bool upright) {
  collider_->enabled(upright);
  meshAgent_->enabled(upright);
}

// --- the model

void AAiView::OnModelView(GameEntity* entity, engine::Handle<AModelView> model) {
  // The events of the frame in which it is linked may tell it once more.
  if (model == model_) return;
  // The old model must go first: removing its highlight works through model_, which the next line
  // overwrites. If the new model is null, the view is left bare.
  ReturnModel();
  model_ = std::move(model);
  if (model_) PutOn(*entity, *model_);
}

void AAiView::PutOn(GameEntity& entity, AModelView& model) {
  // Checked before anything is attached, since TakeOff and the footsteps use the animator without
  // asking again.
  if (!model.Animator()) throw types::Error(model.object().name() + " has no Animator");
  // A pooled model may still carry the handler from an earlier use, so it is reused and given the
  // new entity. The callback captures the sound base alone, not the view.
  model.Animator()->object().GetOrAdd<FootstepHandler>().Init(
      &entity, soundFxHelper_, surfaceReceiver_,
      [steps = footstepSoundBase_](auto surface) { return steps->GetRandomZombieStepClip(surface); });
  engine::SceneObject& body = model.object();
  body.SetParent(&object(), engine::SceneObject::KeepPose::Local);
  // Zeroing the local pose puts the model exactly on the view, whatever pose it had in its pool.
  // Its scale is not touched.
  body.localPosition({});
  body.localRotation({});
}

void AAiView::TakeOff(AModelView& model) {
  // Needs model_ to be set still, which is why ReturnModel clears it only after TakeOff and
  // Dispose.
  RemoveHighlight();
  model.Animator()->Reset();
  // The handler stays on the model, but must not keep the entity or the sounds of the enemy that
  // wore it.
  model.Animator()->object().Get<FootstepHandler>()->Init(nullptr, nullptr, nullptr, nullptr);
  model.object().SetParent(nullptr, engine::SceneObject::KeepPose::Local);
}

void AAiView::ReturnModel() {
  if (model_) {
    TakeOff(*model_);
    model_->Dispose();
  }
  model_ = nullptr;
}

void AAiView::OnInteracting(GameEntity* /*entity*/) { Highlight(EBacklightColor::White); }

void AAiView::OnInteractingRemoved(GameEntity* entity) {
  // When the interaction ends with the player still near, the white highlight falls back to
  // yellow; otherwise it goes out.
  if (entity->isNearbyPlayer())
    Highlight(EBacklightColor::Yellow);
  else
    RemoveHighlight();
}

void AAiView::Highlight(EBacklightColor color) {
  if (!model_) return;
  for (const auto& renderer : model_->Renderers()) backlightService_->Backlight(*renderer, color);
}

void AAiView::RemoveHighlight() {
  if (!model_) return;
  for (const auto& renderer : model_->Renderers()) backlightService_->RemoveBacklight(*renderer);
}

}  // namespace Ecs::Views::Linkable::Impl::Ai
