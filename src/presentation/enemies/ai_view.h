#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/audio/audio_source.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "game_model/generated/ai_attack_listener.h"
#include "game_model/generated/ai_desired_position_listener.h"
#include "game_model/generated/ai_desired_position_removed_listener.h"
#include "game_model/generated/dead_listener.h"
#include "game_model/generated/game_b_tree_listener.h"
#include "game_model/generated/interacted_listener.h"
#include "game_model/generated/interacting_listener.h"
#include "game_model/generated/interacting_removed_listener.h"
#include "game_model/generated/model_view_listener.h"
#include "game_model/generated/nav_mesh_area_mask_listener.h"
#include "game_model/generated/near_death_listener.h"
#include "game_model/generated/near_death_removed_listener.h"
#include "game_model/generated/speed_listener.h"
#include "presentation/audio/footsteps.h"
#include "presentation/linking/object_view.h"
#include "presentation/model_view.h"
#include "world/backlight_service.h"

namespace Db::Sound {
struct IFootstepSoundBase;
}

namespace Ecs::Views::Linkable::Impl::Ai {

// Walks an enemy to where it wants to go, and writes its pose back late in each frame. It comes from the pool
// of its type, and so does the model that it wears.
class AAiView : public ObjectView,
                public ISpeedListener,
                public IAiDesiredPositionListener,
                public IAiDesiredPositionRemovedListener,
                public IAiAttackListener,
                public INavMeshAreaMaskListener,
                public IGameBTreeListener,
                public IInteractingListener,
                public IInteractingRemovedListener,
                public IDeadListener,
                public IInteractedListener,
                public IModelViewListener,
                public INearDeathListener,
                public INearDeathRemovedListener {
 public:
  engine::NavMeshAgent& NavMeshAgent() const { return *meshAgent_; }
  // The enemy's, for inspection.
  std::shared_ptr<behaviour::Tree> behaviorTree() const { return behaviorTree_.lock(); }

  // Called by its pool each time that it is handed out.
  void SetDespawn(std::function<void(AAiView&)> despawn) { despawn_ = std::move(despawn); }

  void Inject(inject::Container& container) override;
  // The entity must have a Speed.
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  // Returns its model and itself to their pools, as fit for the next enemy as when they were new.
  void DestroyObject() override;
  void OnLateUpdate() override;

  void OnPosition(GameEntity* entity, types::Vector3 position) override;
  void OnVelocity(GameEntity* entity, types::Vector3 displacement) override;
  void OnSpeed(GameEntity* entity, float speed) override;
  // Where its agent cannot go yet, it has the entity ask again in the next frame.
  void OnAiDesiredPosition(GameEntity* entity, types::Vector3 position) override;
  void OnAiDesiredPositionRemoved(GameEntity* entity) override;
  void OnNavMeshAreaMask(GameEntity* entity, int areaIndex) override;
  void OnBTree(GameEntity* entity, std::shared_ptr<behaviour::Tree> tree) override;
  void OnInteracting(GameEntity* entity) override;
  void OnInteractingRemoved(GameEntity* entity) override;
  void OnModelView(GameEntity* entity, engine::Handle<AModelView> model) final;

  RECORD(AAiView, (meshAgent_), (collider_), (surfaceReceiver_), (audioSource_))

 protected:
  void TakeBack(GameEntity& entity) override;
  // Once for each model, which then hangs below the view; overriders call their base.
  virtual void PutOn(GameEntity& entity, AModelView& model);
  virtual void TakeOff(AModelView& model);

  // Whether it stands in the way and can walk.
  void SetUpright(bool upright);
  // Null while it wears no model.
  engine::Animator* animator() const { return model_ ? model_->Animator().Get() : nullptr; }
  ::Game::Utils::SoundFx::ISoundFxHelper& SoundFxHelper() const { return *soundFxHelper_; }

 private:
  void Highlight(::Game::Services::EBacklightColor color);
  void RemoveHighlight();
  void ReturnModel();

  engine::Handle<engine::NavMeshAgent> meshAgent_;
  engine::Handle<engine::Collider> collider_;
  engine::Handle<::Game::Utils::SoundFx::SurfaceReceiver> surfaceReceiver_;
  engine::Handle<engine::AudioSource> audioSource_;

  ::Game::Services::IBacklightService* backlightService_ = nullptr;
  ::Db::Sound::IFootstepSoundBase* footstepSoundBase_ = nullptr;
  std::shared_ptr<::Game::Utils::SoundFx::ISoundFxHelper> soundFxHelper_;

  std::weak_ptr<behaviour::Tree> behaviorTree_;
  engine::Handle<AModelView> model_;
  std::function<void(AAiView&)> despawn_;
};

}  // namespace Ecs::Views::Linkable::Impl::Ai
