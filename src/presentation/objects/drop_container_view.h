#pragma once

#include "engine/physics/colliders.h"
#include "game_model/generated/being_inspected_listener.h"
#include "presentation/mv_audio.h"
#include "presentation/objects/interactable_view.h"

class GameContext;

namespace Db::Sound {
struct IInteractSoundBase;
}

namespace Ecs::Views::Linkable::Impl {

// Sounds when it is opened and when it is searched.
class ASearchableView : public InteractableView, public IBeingInspectedListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  void OnInteracted(GameEntity* entity) override;
  void OnBeingInspected(GameEntity* entity) override;

 private:
  virtual bool IsSilent(const GameEntity& /*entity*/) const { return false; }
  void Play(::Db::Sound::ESoundFxType sound, const GameEntity& entity);

  MvUtils::MvAudio::IMvAudio* mvAudio_ = nullptr;
  ::Db::Sound::IInteractSoundBase* interactSoundBase_ = nullptr;
};

// A crate, a cupboard, or what a dead enemy carries. An invisible one is in nobody's way.
class DropContainerView final : public ASearchableView {
 public:
  void Inject(inject::Container& container) override;
  void DestroyObject() override;
  void OnInvisible(GameEntity* entity) override;
  void OnInvisibleRemoved(GameEntity* entity) override;

  RECORD_EXTENDS(DropContainerView, InteractableView, (collider_))

 private:
  // An enemy's pockets have no lid.
  bool IsSilent(const GameEntity& entity) const override;

  engine::Handle<engine::Collider> collider_;
  GameContext* game_ = nullptr;
};

// A container that belongs to the scene, such as a barrel or a wreck. It never hides.
class SimpleDropContainerView final : public ASearchableView {
 public:
  void OnInvisible(GameEntity* /*entity*/) override {}
  void OnInvisibleRemoved(GameEntity* /*entity*/) override {}

  RECORD_EXTENDS(SimpleDropContainerView, InteractableView, (renderersRoot_))

 private:
  engine::Handle<engine::SceneObject> renderersRoot_;
};

}  // namespace Ecs::Views::Linkable::Impl
