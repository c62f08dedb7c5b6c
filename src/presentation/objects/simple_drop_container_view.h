#pragma once

#include "game_model/generated/being_inspected_listener.h"
#include "presentation/audio/mv_audio.h"
#include "presentation/objects/interactable_view.h"

namespace Db::Sound {
struct IInteractSoundBase;
}

namespace Ecs::Views::Linkable::Impl {

// A container that belongs to the scene, such as a barrel or a wreck. It never hides.
class SimpleDropContainerView final : public InteractableView, public IBeingInspectedListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnInteracted(GameEntity* entity) override;
  void OnBeingInspected(GameEntity* entity) override;
  void OnInvisible(GameEntity* /*entity*/) override {}
  void OnInvisibleRemoved(GameEntity* /*entity*/) override {}

  RECORD_EXTENDS(SimpleDropContainerView, InteractableView, (renderersRoot_))

 private:
  void StopListening(GameEntity& entity) override;

  engine::Handle<engine::SceneObject> renderersRoot_;
  MvUtils::MvAudio::IMvAudio* mvAudio_ = nullptr;
  ::Db::Sound::IInteractSoundBase* interactSoundBase_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl
