/*
 * Builds the small world in which the interaction tests run: the systems and services under test,
 * a camera with a muzzle, and helpers that make cubes, entities and items. The constructor
 * registers everything, then Begin starts the game and places the camera. A physics hit leads to
 * an entity through the link and the repository entry made in EntityOf, which the other helpers
 * for objects build on. Items live twice, as a stack in the inventory and as a game entity in the
 * hands, joined by one uid.
 */
#include "interaction_test.h"

#include "actions/attack/registration.h"
#include "actions/interaction/registration.h"
#include "core/db/items/weapons.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "core/utils/scene/layers.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/interact_info_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/weapon_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "presentation/effects/registration.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/object_view.h"
#include "presentation/linking/registration.h"
#include "ray_casts.h"
#include "ui/weapon_crosshair_handler.h"
#include "world/objects/registration.h"

using Game::Models::Container::IContainerService;

// Registration belongs here because Begin starts the game later, from SetUp. The fake crosshair
// writes its calls into the fixture's own list, so tests can read the order of shots and hits.
InteractionTest::InteractionTest() {
  struct Crosshair final : Game::Ui::Interact::IWeaponCrosshairHandler {
    explicit Crosshair(std::vector<std::string>& calls) : calls(calls) {}
    void Initialize(Game::Ui::Interact::InteractView&) override {}
    void OnShoot() override { calls.push_back("shoot"); }
    void OnHit() override { calls.push_back("hit"); }
    std::vector<std::string>& calls;
  };

  using namespace Modules;
  UseInventory();
  Use(Actions::Interaction::RegisterDetectionSystems, Actions::Interaction::RegisterInteractingFilters,
      Actions::Interaction::RegisterInteractedSystems, Actions::Interaction::RegisterUsableSystems,
      Actions::Attack::RegisterSystems, World::Objects::RegisterNoiseSystems);
  Use(Actions::Interaction::BindDetectors, Actions::Attack::BindServices, Actions::Attack::BindStrategies,
      World::Objects::BindNoiseService, Presentation::Linking::BindSpawning, Presentation::Effects::BindPools,
      BindRayCasts);
  Fake<Game::Ui::Interact::IWeaponCrosshairHandler>(std::make_shared<Crosshair>(crosshair_));
}

// The mode has to be set, as detection finds nothing in several others. The muzzle is a child of
// the camera, 1 to its right, and so turns with it.
void InteractionTest::Begin() {
  Start();
  game().ReplaceGameMode(GameMode::Game);
  camera_ = SceneObject::Create("Camera");
  auto& holder = Get<Game::Models::Camera::Impl::PlayerCameraHolder>();
  holder.SetCamera(&camera_->Add<engine::Camera>());
  const auto muzzle = SceneObject::Create("Muzzle", camera_.Get());
  muzzle->localPosition({1, 0, 0});
  holder.SetProjectilePlace(muzzle.Get());
}

// The position is set after the parent and in world space, so the centre means the same with or
// without one.
SceneObject& InteractionTest::Cube(const Vector3& center, const char* layer, SceneObject* parent) {
  SceneObject& cube = *SceneObject::Create("Cube", parent);
  cube.position(center);
  cube.layer(engine::Layers::Index(layer));
  cube.Add<engine::BoxCollider>().size({1, 1, 1});
  return cube;
}

// The repository is keyed by the instance id of the view. Without that entry a collider that is
// hit could not be traced back to its entity.
GameEntity& InteractionTest::EntityOf(SceneObject& view) {
  GameEntity* entity = game().CreateEntity();
  entity->AddUid(UidGenerator::Next());
  view.Add<Ecs::Views::Linkable::Impl::ObjectView>().Link(entity, game());
  Get<ILinkedEntityRepository>().Add(view.InstanceId(), entity);
  return *entity;
}

GameEntity& InteractionTest::Thing(EObjectType type, const Vector3& center) {
  GameEntity& thing = EntityOf(Cube(center, Utils::Layers::Interactable));
  thing.AddObjectType(type);
  return thing;
}

// Works only for entities that have a transform, such as those linked to a view.
SceneObject& InteractionTest::ViewOf(const GameEntity& entity) { return *entity.transform().Value; }

// Needs room in the inventory, because the stack is looked up by the uid the service reports for
// the added item.
ContainerItemEntity& InteractionTest::Give(EObjectType type) {
  const auto added =
      Get<IContainerService>().AddItem(type, 1, 1, GetInventoryUid(contexts().container()), {});
  return *GetEntityWithUid(contexts().containerItem(), added.CreateOrUpdateItemUid);
}

// The entity takes over the uid of the stack, which is how the two are recognised as one item. The
// present durability also becomes the maximum, so the item starts with a full share. Holding a
// second item replaces the first in the hands, but the first one's entity remains.
GameEntity& InteractionTest::Hold(EObjectType type) {
  const ContainerItemEntity& stack = Give(type);
  GameEntity& item = *game().CreateEntity();
  item.AddUid(UidOf(stack));
  item.AddObjectType(type);
  item.AddOwner(PlayerUid());
  item.isTool(stack.isTool());
  if (stack.hasWeapon()) item.AddWeapon(stack.weapon().Value);
  if (stack.hasDurability()) {
    item.AddDurability(stack.durability().Value);
    item.AddMaxDurability(stack.durability().Value);
  }
  Player().ReplaceItemInHands(UidOf(stack));
  return item;
}

void InteractionTest::LookAway() {
  camera_->forward(Vector3::Back);
  Step();
}

void InteractionTest::LookAhead() {
  camera_->forward(Vector3::Forward);
  Step();
}

// The command names no object, so the target must have been marked in an earlier frame.
void InteractionTest::Interact() {
  Command().isInteractedWithItem(true);
  Step();
}

const std::optional<InteractInfo>& InteractionTest::Offer() { return game().interactInfo().Value; }

int InteractionTest::Carried(EObjectType type) {
  return Get<IContainerService>().GetCurrentItemCountInContainerByType(
      type, GetInventoryUid(contexts().container()));
}
