#pragma once

#include <optional>
#include <string>
#include <vector>

#include "actions/generated/action_context.h"
#include "actions/interact_parameters.h"
#include "engine/objects/layers.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_context.h"
#include "rules_test.h"

using namespace Ecs::Utils;
using Db::EObjectType;
using Db::Icons::InteractType;
using engine::SceneObject;
using Game::Models::GameMode;
using testing::ElementsAre;
using testing::IsEmpty;
using types::Vector3;

// Looking, interacting, attacking and noise over the real physics and inventory, among hand-made objects. The
// camera stands at the origin and looks along +z; nothing animates, so tests give the commands themselves.
class InteractionTest : public RulesTest {
 protected:
  InteractionTest();
  void SetUp() override { Begin(); }
  void Begin();

  // --- arranging

  // A cube of side 1.
  static SceneObject& Cube(const Vector3& center, const char* layer, SceneObject* parent = nullptr);
  // The entity of that view.
  GameEntity& EntityOf(SceneObject& view);
  // With a cube on "Interactable" for its view.
  GameEntity& Thing(EObjectType type, const Vector3& center = {0, 0, 2});
  static SceneObject& ViewOf(const GameEntity& entity);
  // The new stack, in the inventory.
  ContainerItemEntity& Give(EObjectType type);
  // The Game entity of a new item in the player's hands.
  GameEntity& Hold(EObjectType type);

  // --- acting; each takes a frame

  void LookAway();
  void LookAhead();
  void Interact();

  // --- looking

  GameContext& game() { return contexts().game(); }
  ActionEntity& Command() { return *contexts().action().CreateEntity(); }
  const std::optional<InteractInfo>& Offer();
  InteractType OfferedType() { return Offer() ? Offer()->Type : InteractType::None; }
  int Carried(EObjectType type);
  static Uid UidOf(const auto& entity) { return entity.uid().Value; }
  // Requests that no system here takes stay in their contexts.
  template <class Entity>
  static std::vector<Entity*> All(ecs::Context<Entity>& context, const ecs::Matcher<Entity>& matcher) {
    std::vector<Entity*> found;
    context.GetGroup(matcher).entities().CopyTo(found);
    return found;
  }

  engine::Handle<SceneObject> camera_;
  // "hit" and "shoot", in their order.
  std::vector<std::string> crosshair_;
};
