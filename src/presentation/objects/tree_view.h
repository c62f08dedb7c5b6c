#pragma once

#include "engine/physics/colliders.h"
#include "presentation/mv_audio.h"
#include "presentation/objects/interactable_view.h"
#include "tween/tween.h"

namespace Db::Sound {
struct IInteractSoundBase;
}
namespace MvUtils::RandomProvider {
struct IRandomProvider;
}

namespace Ecs::Views::Linkable::Impl {

// Shakes under each blow. Once felled it falls and sinks, and its entity is ResourceDestroying until it is
// out of sight. Whoever lets it grow again gives it back its pose.
class TreeView final : public InteractableView {
 public:
  // Seconds and degrees.
  tween::Tween DoShake(float duration, float strength);

  void Inject(inject::Container& container) override;
  void DestroyObject() override;

  void OnInteracted(GameEntity* entity) override;
  void OnNearbyPlayer(GameEntity* entity) override;
  void OnNearbyPlayerRemoved(GameEntity* entity) override;
  void OnInvisible(GameEntity* entity) override;
  void OnInvisibleRemoved(GameEntity* entity) override;

  RECORD_EXTENDS(TreeView, InteractableView, (collider_), (shakeTarget_))

 private:
  void TakeBack(GameEntity& entity) override;
  void StopFalling(GameEntity& entity);

  engine::Handle<engine::Collider> collider_;
  engine::Handle<engine::SceneObject> shakeTarget_;
  tween::Tween shake_;
  tween::Tween fall_;
  MvUtils::RandomProvider::IRandomProvider* randomProvider_ = nullptr;
  MvUtils::MvAudio::IMvAudio* mvAudio_ = nullptr;
  ::Db::Sound::IInteractSoundBase* interactSoundBase_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl
