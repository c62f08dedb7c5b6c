#pragma once

#include "engine/physics/colliders.h"
#include "game_model/generated/being_inspected_listener.h"
#include "presentation/audio/mv_audio.h"
#include "presentation/objects/interactable_view.h"

class GameContext;

namespace Db::Sound {
struct IInteractSoundBase;
}

namespace Ecs::Views::Linkable::Impl {

// A crate, a cupboard, or what a dead enemy carries. An invisible one is in nobody's way.
class DropContainerView final : public InteractableView, public IBeingInspectedListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  void DestroyObject() override;

  void OnInteracted(GameEntity* entity) override;
  void OnBeingInspected(GameEntity* entity) override;
  void OnInvisible(GameEntity* entity) override;
  void OnInvisibleRemoved(GameEntity* entity) override;

  RECORD_EXTENDS(DropContainerView, InteractableView, (collider_))

 private:
  void StopListening(GameEntity& entity) override;
  void Play(::Db::Sound::ESoundFxType sound, const GameEntity& entity);

  engine::Handle<engine::Collider> collider_;
  GameContext* game_ = nullptr;
  MvUtils::MvAudio::IMvAudio* mvAudio_ = nullptr;
  ::Db::Sound::IInteractSoundBase* interactSoundBase_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl
