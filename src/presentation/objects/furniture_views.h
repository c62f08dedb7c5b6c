#pragma once

#include <memory>
#include <vector>

#include "engine/audio/audio_source.h"
#include "engine/rendering/renderers.h"
#include "game_model/generated/emits_noise_listener.h"
#include "game_model/generated/emits_noise_removed_listener.h"
#include "game_model/generated/game_destroyed_listener.h"
#include "game_model/generated/game_editing_placement_listener.h"
#include "game_model/generated/game_editing_placement_removed_listener.h"
#include "game_model/generated/hidden_listener.h"
#include "game_model/generated/hidden_removed_listener.h"
#include "game_model/generated/interacted_listener.h"
#include "game_model/generated/interacting_listener.h"
#include "game_model/generated/interacting_removed_listener.h"
#include "game_model/generated/place_listener.h"
#include "presentation/effects/fx_helper.h"
#include "presentation/linking/object_view.h"
#include "presentation/objects/building_trigger_view.h"
#include "tween/tween.h"
#include "types/field_limits.h"
#include "world/backlight_service.h"

class ActionContext;

namespace Db::Constructions {
struct IConstructionsBase;
}
namespace Game::Services::Particles {
struct IConstructionDestroyEffectViewPool;
}

namespace Ecs::Views::Linkable::Impl {

// What the player has built: stands in a cell of its building's grid. Whenever it comes, goes or moves, it
// asks for the navigation meshes around it to be baked again.
class FurnitureView : public ObjectView,
                      public IPlaceListener,
                      public IHiddenListener,
                      public IHiddenRemovedListener,
                      public IGameEditingPlacementListener,
                      public IGameEditingPlacementRemovedListener,
                      public IInteractedListener,
                      public IGameDestroyedListener {
 public:
  void Inject(inject::Container& container) override;
  void OnCreated() override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnPlace(GameEntity* entity, ::Db::Constructions::ConstructionPlace place) override;
  // Keeps its cell.
  void OnParentTransform(GameEntity* entity, engine::Handle<engine::SceneObject> parent) override;
  void OnHidden(GameEntity* /*entity*/) override { Show(false); }
  void OnHiddenRemoved(GameEntity* /*entity*/) override { Show(true); }
  void OnEditingPlacement(GameEntity* entity) override;
  void OnEditingPlacementRemoved(GameEntity* entity) override;
  void OnInteracted(GameEntity* entity) override;
  // A piece that has lost its support crumbles.
  void OnDestroyed(GameEntity* entity) override;
  using ObjectView::OnDestroyed;

  RECORD(FurnitureView, (renderer_), (buildingTrigger_, types::MayBeEmpty{}),
         (objCollider_, types::MayBeEmpty{}), (pivot_, types::MayBeEmpty{}))

 protected:
  engine::MeshRenderer& renderer() const { return *renderer_; }

 private:
  void Show(bool shown);

  // On an object of its own, which shakes.
  engine::Handle<engine::MeshRenderer> renderer_;
  // These three may be left out.
  engine::Handle<BuildingTriggerView> buildingTrigger_;
  engine::Handle<engine::Collider> objCollider_;
  engine::Handle<engine::SceneObject> pivot_;

  std::shared_ptr<engine::Material> initialMaterial_;
  tween::Tween shake_;
  const ::Db::Constructions::IConstructionsBase* constructionsBase_ = nullptr;
  ::Game::Services::Particles::IConstructionDestroyEffectViewPool* destroyEffectViewPool_ = nullptr;
  ActionContext* action_ = nullptr;
};

// White while the player looks at it.
class InteractableFurnitureView : public FurnitureView,
                                  public IInteractingListener,
                                  public IInteractingRemovedListener {
 public:
  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  void DestroyObject() override;

  void OnInteracting(GameEntity* entity) override;
  void OnInteractingRemoved(GameEntity* entity) override;

 private:
  ::Game::Services::IBacklightService* backlightService_ = nullptr;
};

class StationView final : public InteractableFurnitureView {
 public:
  // Plays all its particles and sounds and shows its processFxObjects, or ends that.
  void SetInProcess(bool on);

  void Inject(inject::Container& container) override;
  void OnStart() override;

  RECORD_EXTENDS(StationView, FurnitureView, (processFxObjects_))

 private:
  std::vector<engine::Handle<engine::SceneObject>> processFxObjects_;
  // May be null.
  std::shared_ptr<::Game::Utils::Fx::IFxHelper> fxHelper_;
};

// A radio, say: sounds while its entity emits noise.
class NoiseSourceView final : public InteractableFurnitureView,
                              public IEmitsNoiseListener,
                              public IEmitsNoiseRemovedListener {
 public:
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnEmitsNoise(GameEntity* /*entity*/) override { audioSource_->Play(); }
  void OnEmitsNoiseRemoved(GameEntity* /*entity*/) override { audioSource_->Stop(); }

  RECORD_EXTENDS(NoiseSourceView, FurnitureView, (audioSource_))

 private:
  engine::Handle<engine::AudioSource> audioSource_;
};

}  // namespace Ecs::Views::Linkable::Impl
