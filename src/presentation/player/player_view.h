#pragma once

#include <memory>

#include "engine/audio/audio_source.h"
#include "engine/physics/character_controller.h"
#include "presentation/characters/model_views.h"
#include "presentation/linking/object_view.h"
#include "presentation/player/item_handlers.h"
#include "presentation/player/model_behaviours.h"
#include "presentation/player/rigging.h"

namespace behaviour {
class Tree;
}
namespace Db::Sound {
struct IFootstepSoundBase;
}

namespace Ecs::Views::Linkable::Impl::Player {

// The player's body. The rules say how far he would go in each physics step; it goes as far as the world lets
// him, and writes back where he is and what he touches.
class PlayerView final : public ObjectView {
 public:
  engine::Handle<engine::CharacterController> characterController;
  engine::Handle<EquipItem::ItemsContainer> itemsContainer;
  engine::Handle<ModelJumpBehaviour> jumpBehaviour;
  engine::Handle<ModelSwimBehavior> modelSwimBehavior;
  engine::Handle<ModelSneakBehaviour> modelSneakBehaviour;
  engine::Handle<ModelAttackBehaviour> modelAttackBehaviour;
  engine::Handle<ModelToolBehaviour> modelToolBehaviour;
  engine::Handle<ModelDeathBehaviour> modelDeathBehaviour;
  engine::Handle<Rigging::ModelRigBehaviour> modelRigBehaviour;
  engine::Handle<Characters::PlayerModelView> modelView;
  // What the cameras follow and look at.
  engine::Handle<engine::SceneObject> followTarget;
  engine::Handle<SurfaceReceiver> surfaceReceiver;
  engine::Handle<::Game::Utils::SoundFx::FootstepHandler> footstepHandler;
  engine::Handle<engine::AudioSource> audioSource;

  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  // Kept for those who inspect the player, while the quest has it.
  void SetRunningQuestBehaviourTree(const std::shared_ptr<behaviour::Tree>& tree) {
    runningQuestBehaviourTree_ = tree;
  }

  // Puts him there, whatever is in the way.
  void OnPosition(GameEntity* entity, types::Vector3 position) override;
  void OnRotation(GameEntity* entity, types::Quaternion rotation) override;
  void OnVelocity(GameEntity* entity, types::Vector3 displacement) override;

  RECORD(PlayerView, (characterController), (itemsContainer), (jumpBehaviour), (modelSwimBehavior),
         (modelSneakBehaviour), (modelAttackBehaviour), (modelToolBehaviour), (modelDeathBehaviour),
         (modelRigBehaviour), (modelView), (followTarget), (surfaceReceiver), (footstepHandler),
         (audioSource))

 private:
  void LinkBehaviours(GameEntity& player);
  void LinkSounds(GameEntity& player);

  EquipItem::IItemHandler* itemHandler_ = nullptr;
  EquipItem::IItemInHandHandler* itemInHandHandler_ = nullptr;
  ::Db::Sound::IFootstepSoundBase* footstepSoundBase_ = nullptr;
  std::shared_ptr<ISoundFxHelper> soundFxHelper_;
  std::weak_ptr<behaviour::Tree> runningQuestBehaviourTree_;
};

}  // namespace Ecs::Views::Linkable::Impl::Player
