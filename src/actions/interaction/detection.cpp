// What the player's camera looks at: an object to interact with, or else a target for his weapon.

#include <algorithm>
#include <array>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "actions/interaction/detect_services.h"
#include "actions/interaction/registration.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/db/items/weapons.h"
#include "core/find_entities.h"
#include "core/loop/hooks.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "engine/debug/gizmos.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/weapon_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "presentation/camera_holders.h"
#include "presentation/generated/marker_context.h"
#include "presentation/linked_entity_repository.h"

namespace {

using Ecs::Utils::ILinkedEntityRepository;
using Ecs::Utils::IsInMode;
using engine::RaycastHit;
using engine::SceneObject;
using engine::Triggers;
using Game::Models::GameMode;
using Game::Models::Camera::IPlayerCameraHolder;
using Game::Services::Detect::IDetectInteractableService;
using Game::Services::Detect::IDetectTargetService;
using Game::Utils::Raycast::IRayCastProvider;
using types::Ray;
using types::Vector3;
namespace LayerMasks = Utils::LayerMasks;

// In metres from the camera.
constexpr float InteractDistance = 3.5f;
constexpr float MeleeFocusDistance = 5;

class ADetectService {
 protected:
  ADetectService(GameContext& game, ILinkedEntityRepository& entityRepository,
                 IRayCastProvider& rayCastProvider)
      : game_(game), rayCastProvider_(rayCastProvider), entityRepository_(entityRepository) {}

  bool IsLookingAbout() const {
    return IsInMode(game_, GameMode::Game) || IsInMode(game_, GameMode::PreEditPlacement);
  }

  // The first object of those layers that the look touches; null when there is none, or when it is hidden.
  SceneObject* FindInSight(const Ray& look, float distance, int layerMask, Triggers triggers) const {
    const auto hit = FirstAhead(look, distance, layerMask, triggers);
    return hit && !HasObstacles(look.origin, hit->point, distance, hit->object()) ? &hit->object() : nullptr;
  }

  // A collider stands on the root of its view or directly below it.
  GameEntity* GetEntityByTransform(const SceneObject& transform) const {
    if (GameEntity* entity = entityRepository_.TryGet(transform.InstanceId())) return entity;
    return transform.parent() ? entityRepository_.TryGet(transform.parent()->InstanceId()) : nullptr;
  }

  // The enemy in the very middle of the picture, if nothing stands before him.
  SceneObject* FindAimedAtEnemy(const Ray& look, float distance) const {
    const auto hit =
        rayCastProvider_.Raycast(look, distance, LayerMasks::AllWithoutPlayer(), Triggers::Ignored);
    return hit && hit->object().layer() == Utils::Layers::AiLayer() ? &hit->object() : nullptr;
  }

  GameContext& game_;

 private:
  // In metres.
  static constexpr float LookRadius = 0.3f;
  // What is this close to the point in sight, as the ground is that an object stands on, does not hide it.
  static constexpr float ContactMargin = 0.01f;

  // What touches the sphere already at the eye, such as the ground under a player who looks up, stands beside
  // or behind the look. It is only seen where the look itself meets it.
  std::optional<RaycastHit> FirstAhead(const Ray& look, float distance, int layerMask,
                                       Triggers triggers) const {
    const auto nearest = rayCastProvider_.SphereCast(look, LookRadius, distance, layerMask, triggers);
    if (!nearest || nearest->distance > 0) return nearest;
    std::array<RaycastHit, 16> all;
    const int count =
        rayCastProvider_.SphereCastNonAlloc(look, LookRadius, all, distance, layerMask, triggers);
    const auto hits = std::span(all).first(count);
    const auto ahead = std::ranges::find_if(hits, [](const RaycastHit& hit) { return hit.distance > 0; });
    const auto straight = rayCastProvider_.Raycast(look, distance, layerMask, triggers);
    if (ahead == hits.end() || (straight && straight->distance < ahead->distance)) return straight;
    return *ahead;
  }

  // The ray ends at the object: it passes through a trigger, and what lies behind that hides nothing.
  bool HasObstacles(const Vector3& origin, const Vector3& point, float distance,
                    const SceneObject& object) const {
    const Vector3 way = point - origin;
    const float length = std::min(distance, way.Length() - ContactMargin);
    if (length <= 0) return false;
    const auto hit =
        rayCastProvider_.Raycast({origin, way.Normalized()}, length, LayerMasks::AllWithoutPlayer(),
                                 Triggers::Ignored);
    return hit && &hit->object() != &object;
  }

  IRayCastProvider& rayCastProvider_;
  const ILinkedEntityRepository& entityRepository_;
};

class DetectInteractableService final : public Implements<IDetectInteractableService>, ADetectService {
 public:
  INJECT(DetectInteractableService(float rayCastDistance, GameContext& game, ActionContext& actions,
                                   ContainerContext& containers, ContainerItemContext& items,
                                   ILinkedEntityRepository& entityRepository,
                                   IRayCastProvider& rayCastProvider))
      : ADetectService(game, entityRepository, rayCastProvider),
        actions_(actions),
        containers_(containers),
        items_(items),
        rayCastDistance_(rayCastDistance) {}

  float RayCastDistance() const override { return rayCastDistance_; }
  void RayCastDistance(float distance) override { rayCastDistance_ = distance; }

  bool Detect(const Vector3& position, const Vector3& lookDirection) override {
    const Ray look{position, lookDirection};
    if (LookAtInteractable(look)) return true;
    if (!LookAtFloor(look)) RemoveInteracting();
    return false;
  }

 private:
  bool LookAtInteractable(const Ray& look) {
    return IsLookingAbout() && LookAt(look, LayerMasks::Interactable(), Triggers::Included);
  }

  // Floors are of interest only to be moved.
  bool LookAtFloor(const Ray& look) {
    return IsInMode(game_, GameMode::PreEditPlacement) &&
           LookAt(look, LayerMasks::Floor(), Triggers::Ignored);
  }

  bool LookAt(const Ray& look, int layerMask, Triggers triggers) {
    SceneObject* seen = FindInSight(look, rayCastDistance_, layerMask, triggers);
    if (!seen || IsAimedAtEnemy(look)) return false;
    AddInteracting(*seen);
    return true;
  }

  // Whoever aims at one near by wants to strike him, and not to open the crate beside him, which the sphere
  // touches. The weapon may be away, as a tree beside the enemy puts the axe into his hands.
  bool IsAimedAtEnemy(const Ray& look) const {
    const auto* weapon = FindEquippedItem(containers_, items_, Db::Objects::EEquipmentType::Weapon);
    if (!weapon || !weapon->hasWeapon()) return false;
    const float reach = std::min(weapon->weapon().Value->MaxAttackDistance, MeleeFocusDistance);
    return FindAimedAtEnemy(look, reach) != nullptr;
  }

  // Anew in every frame, so that the filters always describe the object as it is.
  void AddInteracting(SceneObject& transform) {
    if (&transform != lastTransform_.Get()) RemoveInteracting();
    if (game_.hasInteractInfo()) game_.ReplaceInteractInfo(std::nullopt);
    lastTransform_ = &transform;
    const GameEntity* entity = GetEntityByTransform(transform);
    if (entity && !entity->isIgnoreInteracting()) {
      actions_.CreateEntity()->AddInteractingWithItem(entity->uid().Value);
    }
  }

  void RemoveInteracting() {
    const GameEntity* entity = lastTransform_ ? GetEntityByTransform(*lastTransform_) : nullptr;
    if (!entity) return;
    Ecs::Action::CreateRemoveInteracting(actions_, entity->uid().Value);
    lastTransform_ = nullptr;
  }

  ActionContext& actions_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  float rayCastDistance_;
  engine::Handle<SceneObject> lastTransform_;
};

class DetectTargetService final : public Implements<IDetectTargetService>, ADetectService {
 public:
  INJECT(DetectTargetService(float meleeDistance, GameContext& game, ContainerItemContext& items,
                             ILinkedEntityRepository& entityRepository, IRayCastProvider& rayCastProvider))
      : ADetectService(game, entityRepository, rayCastProvider),
        items_(items),
        meleeDistance_(meleeDistance) {}

  bool Detect(const Vector3& position, const Vector3& lookDirection) override {
    const Db::Weapons::WeaponVo* weapon = HeldWeapon();
    if (!weapon) return false;
    const bool ranged = weapon->AttackType == Db::Weapons::EWeaponAttackType::Range;
    if (LookAtTarget({position, lookDirection}, ranged ? weapon->MaxAttackDistance : meleeDistance_))
      return true;
    RemoveFocusing();
    return false;
  }

  // Also when the view that was in focus has been destroyed meanwhile.
  void RemoveFocusing() override {
    if (lastTransform_ == nullptr) return;
    lastTransform_ = nullptr;
    GameEntity* player = game_.playerEntity();
    if (player && player->hasTarget()) player->RemoveTarget();
  }

 private:
  const Db::Weapons::WeaponVo* HeldWeapon() const {
    const GameEntity* player = game_.playerEntity();
    if (!player || !player->hasItemInHands()) return nullptr;
    const ContainerItemEntity* stack = GetEntityWithUid(items_, player->itemInHands().ItemUid);
    return stack && stack->hasWeapon() ? stack->weapon().Value : nullptr;
  }

  bool LookAtTarget(const Ray& look, float distance) {
    if (!IsLookingAbout()) return false;
    // The sphere may touch a crate beside him first.
    SceneObject* seen = FindAimedAtEnemy(look, distance);
    if (!seen) seen = FindInSight(look, distance, LayerMasks::InteractableAndAi(), Triggers::Ignored);
    if (seen) AddFocusing(*seen);
    return seen != nullptr;
  }

  void AddFocusing(SceneObject& transform) {
    if (&transform != lastTransform_.Get()) RemoveFocusing();
    lastTransform_ = &transform;
    const GameEntity* entity = GetEntityByTransform(transform);
    if (entity && !entity->isIgnoreInteracting() && (entity->hasHealth() || entity->isAi())) {
      game_.playerEntity()->ReplaceTarget(entity->uid().Value);
    }
  }

  const ContainerItemContext& items_;
  float meleeDistance_;
  engine::Handle<SceneObject> lastTransform_;
};

class DetectInteractableObjectSystem final
    : public Implements<ecs::IExecuteSystem, Ecs::Interfaces::IGizmoSystem> {
 public:
  INJECT(DetectInteractableObjectSystem(IPlayerCameraHolder& cameraHolder,
                                        IDetectInteractableService& interactables,
                                        IDetectTargetService& targets))
      : cameraHolder_(cameraHolder), interactables_(interactables), targets_(targets) {}

  void Execute() override {
    const engine::Camera* camera = cameraHolder_.GetCamera();
    if (!camera) return;
    const Vector3 position = camera->object().position();
    const Vector3 forward = camera->object().forward();
    if (interactables_.Detect(position, forward)) {
      targets_.RemoveFocusing();
    } else {
      targets_.Detect(position, forward);
    }
  }

  // Shows how far the look reaches.
  void Gizmo() override {
    const engine::Camera* camera = cameraHolder_.GetCamera();
    if (!camera) return;
    const SceneObject& eye = camera->object();
    auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
    gizmos.color(types::Color::Blue);
    gizmos.DrawLine(eye.position(), eye.position() + eye.forward() * interactables_.RayCastDistance());
    gizmos.color(types::Color::White);
  }

 private:
  const IPlayerCameraHolder& cameraHolder_;
  IDetectInteractableService& interactables_;
  IDetectTargetService& targets_;
};

// Whatever takes the game out of placing, such as a fall into the water, ends building.
class DetectPlacementModeEndSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(DetectPlacementModeEndSystem(GameContext& game, InputContext& input))
      : AAddedSystem(game, GameMatcher::GameMode()), game_(game), input_(input) {}

 private:
  void OnAdded(GameEntity& /*mode*/) override {
    if (!Ecs::Utils::IsPlacing(game_) && input_.hasPlacementMode()) input_.RemovePlacementMode();
  }

  const GameContext& game_;
  InputContext& input_;
};

// --- an object's marker hides while the player could interact with it

class AMarkerOfInteractingSystem : public ecs::AReactiveSystemWithPool<GameEntity> {
 protected:
  AMarkerOfInteractingSystem(GameContext& game, MarkerContext& markers, bool visible)
      : AReactiveSystemWithPool(
            game, visible ? GameMatcher::Interacting().Removed() : GameMatcher::Interacting().Added()),
        markers_(markers),
        visible_(visible) {}

 private:
  bool Filter(GameEntity* object) final {
    return object->isInteracting() != visible_ && object->hasUid() && !object->isDestroyed();
  }
  void Execute(const std::vector<GameEntity*>& objects) final {
    for (const GameEntity* object : objects) {
      markers_.CreateEntity()->AddSetMarkerVisible(object->uid().Value, visible_);
    }
  }

  MarkerContext& markers_;
  bool visible_;
};

class AddSpriteFromMarkerForInteractingObjectSystem final : public AMarkerOfInteractingSystem {
 public:
  INJECT(AddSpriteFromMarkerForInteractingObjectSystem(GameContext& game, MarkerContext& markers))
      : AMarkerOfInteractingSystem(game, markers, true) {}
};

class RemoveSpriteFromMarkerForInteractingObjectSystem final : public AMarkerOfInteractingSystem {
 public:
  INJECT(RemoveSpriteFromMarkerForInteractingObjectSystem(GameContext& game, MarkerContext& markers))
      : AMarkerOfInteractingSystem(game, markers, false) {}
};

}  // namespace

void Modules::Actions::Interaction::BindDetectors(inject::Container& container) {
  container.BindSelfAndInterfaces<DetectInteractableService>().WithArguments(InteractDistance).Single();
  container.BindSelfAndInterfaces<DetectTargetService>().WithArguments(MeleeFocusDistance).Single();
}

void Modules::Actions::Interaction::RegisterDetectionSystems(SystemRegistry& registry) {
  registry
      .Add<DetectInteractableObjectSystem, DetectPlacementModeEndSystem,
           AddSpriteFromMarkerForInteractingObjectSystem, RemoveSpriteFromMarkerForInteractingObjectSystem>();
}
