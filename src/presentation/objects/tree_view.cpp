/*
 * Plays the life of a choppable tree: a shake and a sound for each blow, then one long tween
 * sequence once it is felled. ResourceDestroying on the entity spans that sequence, and while it
 * is set the nearby-player events are ignored. Whatever cuts the fall short has to clear the flag
 * too, which is the work of StopFalling.
 */
#include "presentation/objects/tree_view.h"

#include "core/db/presentation/sounds.h"
#include "core/utils/random/random.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"
#include "tween/object_tweens.h"

namespace Ecs::Views::Linkable::Impl {
namespace {

using types::Quaternion;
using types::Vector3;

struct Shake {
  float seconds;
  float degrees;
};
constexpr Shake UnderABlow{0.4f, 1.3f};
constexpr Shake OnHittingTheGround{0.6f, 1.5f};
constexpr int SwayVibrato = 10;
constexpr float SwayRandomness = 90;

// A whole fall takes 2.5 + 0.6 + 2 + 15 = 20.1 seconds, the shake on the ground included.
constexpr float FallSeconds = 2.5f;
constexpr float LieSeconds = 2;
constexpr float SinkSeconds = 15;
constexpr float SinkDepth = 3;

}  // namespace

void TreeView::Inject(inject::Container& container) {
  InteractableView::Inject(container);
  container.Fill(randomProvider_, mvAudio_, interactSoundBase_);
}

tween::Tween TreeView::DoShake(float duration, float strength) {
  return tween::ShakeRotation(*shakeTarget_, duration, strength, SwayVibrato, SwayRandomness);
}

void TreeView::TakeBack(GameEntity& entity) {
  InteractableView::TakeBack(entity);
  // Otherwise the entity would stay ResourceDestroying after its view has gone.
  StopFalling(entity);
}

void TreeView::DestroyObject() {
  // The sequence moves this object and its callback holds this, so it has to end first.
  fall_.Kill();
  InteractableView::DestroyObject();
}

void TreeView::OnInteracted(GameEntity* entity) {
  InteractableView::OnInteracted(entity);
  // A shake that began in the middle of another would leave the tree leaning.
  shake_.Complete();
  shake_ = DoShake(UnderABlow.seconds, UnderABlow.degrees);
  mvAudio_->PlayFx(interactSoundBase_->GetRandomClip(::Db::Sound::ESoundFxType::TreeChop), 1);
}

void TreeView::OnNearbyPlayer(GameEntity* entity) {
  if (!entity->isResourceDestroying()) InteractableView::OnNearbyPlayer(entity);
}

void TreeView::OnNearbyPlayerRemoved(GameEntity* entity) {
  if (!entity->isResourceDestroying()) InteractableView::OnNearbyPlayerRemoved(entity);
}

void TreeView::OnInvisible(GameEntity* entity) {
  // A tree that is loaded as felled hears of it twice: when it is linked, and with that frame's events.
  if (fall_) return;
  Block(*collider_, false);
  entity->isResourceDestroying(true);
  // Calls the base directly: the override in this class does nothing once ResourceDestroying is
  // set, as it was just above.
  InteractableView::OnNearbyPlayerRemoved(entity);

  // With y at 0 the axis is horizontal, so the tree tips over in a random direction instead of
  // spinning.
  const Vector3 axis = Vector3{randomProvider_->Value(), 0, randomProvider_->Value()}.Normalized();
  // Keeps only the turn about the vertical, so that a lean does not carry over into the lying
  // pose.
  const Quaternion upright = Quaternion::FromEuler({0, object().rotation().ToEuler().y, 0});
  const Quaternion lying = upright * Quaternion::AngleAxis(90, axis);
  const Vector3 sunken = object().position() - Vector3::Up * SinkDepth;

  tween::Sequence fall;
  fall.Append(tween::Rotate(object(), lying, FallSeconds).SetEase(tween::InQuint))
      .Append(DoShake(OnHittingTheGround.seconds, OnHittingTheGround.degrees))
      .AppendInterval(LieSeconds)
      .Append(tween::Move(object(), sunken, SinkSeconds))
      .OnComplete([this] {
        // The view may have been unlinked during the fall.
        if (GameEntity* const own = LinkedEntity()) own->isResourceDestroying(false);
        EnableRenderers(false);
      });
  fall_ = fall;
}

void TreeView::OnInvisibleRemoved(GameEntity* entity) {
  // Comes first, so that ResourceDestroying is cleared before the tree is shown again.
  StopFalling(*entity);
  Block(*collider_, true);
  EnableRenderers(true);
  // Nearby events were ignored during the fall, so the present state is replayed here.
  if (entity->isNearbyPlayer())
    InteractableView::OnNearbyPlayer(entity);
  else
    InteractableView::OnNearbyPlayerRemoved(entity);
}

void TreeView::StopFalling(GameEntity& entity) {
  if (!fall_) return;
  fall_.Kill();
  // The callback that would have cleared this went with the fall.
  entity.isResourceDestroying(false);
}

}  // namespace Ecs::Views::Linkable::Impl
