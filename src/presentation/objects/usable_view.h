#pragma once

// The game itself does not use this.

#include <memory>

#include "engine/rendering/renderers.h"
#include "game_model/generated/interacting_listener.h"
#include "game_model/generated/interacting_removed_listener.h"
#include "game_model/generated/used_listener.h"
#include "game_model/generated/used_removed_listener.h"
#include "presentation/effects/fx_helper.h"
#include "presentation/linking/linkable_view.h"
#include "types/field_limits.h"
#include "world/backlight_service.h"

namespace Ecs::Views::Linkable::Impl {

// A thing in the scene that can be switched on: its particles and sounds play while it is used.
class UsableView final : public LinkableView,
                         public IUsedListener,
                         public IUsedRemovedListener,
                         public IInteractingListener,
                         public IInteractingRemovedListener {
 public:
  void Inject(inject::Container& container) override;
  void OnStart() override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;
  // It belongs to the scene.
  void DestroyObject() override {}

  void OnUsed(GameEntity* entity) override;
  void OnUsedRemoved(GameEntity* entity) override;
  void OnInteracting(GameEntity* entity) override;
  void OnInteractingRemoved(GameEntity* entity) override;

  RECORD(UsableView, (renderer_), (fxRoot_, types::MayBeEmpty{}))

 private:
  engine::Handle<engine::Renderer> renderer_;
  // Its effects lie below this; without it, below the view.
  engine::Handle<engine::SceneObject> fxRoot_;
  ::Game::Services::IBacklightService* backlightService_ = nullptr;
  std::shared_ptr<::Game::Utils::Fx::IFxHelper> fxHelper_;
};

}  // namespace Ecs::Views::Linkable::Impl
