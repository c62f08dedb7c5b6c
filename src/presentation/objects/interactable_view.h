#pragma once

#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "engine/rendering/renderers.h"
#include "game_model/generated/interacted_listener.h"
#include "game_model/generated/interacting_listener.h"
#include "game_model/generated/interacting_removed_listener.h"
#include "game_model/generated/invisible_listener.h"
#include "game_model/generated/invisible_removed_listener.h"
#include "game_model/generated/nearby_player_listener.h"
#include "game_model/generated/nearby_player_removed_listener.h"
#include "presentation/effects/fx_repository.h"
#include "presentation/linking/object_view.h"
#include "world/backlight_service.h"

class ActionContext;

namespace engine {
class Collider;
}

namespace Ecs::Views::Linkable::Impl {

// Shows loot, a resource or another thing that the player can interact with: white while he looks at it,
// yellow while he is only near.
class InteractableView : public ObjectView,
                         public IInteractingListener,
                         public IInteractingRemovedListener,
                         public INearbyPlayerListener,
                         public INearbyPlayerRemovedListener,
                         public IInteractedListener,
                         public IInvisibleListener,
                         public IInvisibleRemovedListener {
 public:
  // Called by its pool each time that it is handed out.
  void SetDespawn(std::function<void(InteractableView&)> despawn) { despawn_ = std::move(despawn); }

  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  // Returns to its pool. One that was placed in the scene stays there.
  void DestroyObject() override;
  // One from a pool keeps its local pose; one that was placed in the scene stays where it stands.
  void OnParentTransform(GameEntity* entity, engine::Handle<engine::SceneObject> parent) override;

  void OnInteracting(GameEntity* entity) override;
  void OnInteractingRemoved(GameEntity* entity) override;
  void OnNearbyPlayer(GameEntity* entity) override;
  void OnNearbyPlayerRemoved(GameEntity* entity) override;
  // Shows the hit effect where it was struck last.
  void OnInteracted(GameEntity* entity) override;
  void OnInvisible(GameEntity* entity) override;
  void OnInvisibleRemoved(GameEntity* entity) override;

  RECORD(InteractableView, (fxHitType_), (renderers_))

 protected:
  using Highlight = std::optional<::Game::Services::EBacklightColor>;

  virtual void Show(Highlight highlight);
  void EnableRenderers(bool enabled);
  // Whether it is in the way, also of enemies.
  void Block(engine::Collider& collider, bool blocks);
  bool IsPooled() const { return despawn_ != nullptr; }

 private:
  void Appear(const GameEntity& entity, bool appears);

  ::Db::Fx::Impl::FxType fxHitType_ = ::Db::Fx::Impl::FxType::None;
  std::vector<engine::Handle<engine::MeshRenderer>> renderers_;
  ::Game::Services::IBacklightService* backlightService_ = nullptr;
  ::Game::Utils::Pools::IFxRepository* fxRepository_ = nullptr;
  ActionContext* action_ = nullptr;
  bool isHighlighted_ = false;
  std::function<void(InteractableView&)> despawn_;
};

}  // namespace Ecs::Views::Linkable::Impl
