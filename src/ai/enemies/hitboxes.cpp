// The colliders on an enemy's bones, whose layers tell a shot what it has hit.

#include <array>

#include "ai/enemies/registration.h"
#include "ai/enemies/system_bases.h"
#include "ai/generated/ai_hitboxes_component.h"
#include "ai/generated/attach_hitboxes_component.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_action_matcher.h"
#include "ai/generated/body_parts_context.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "engine/animation/animator.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/uid_component.h"
#include "presentation/model_view.h"
#include "types/text.h"

namespace Ecs::Ai {
namespace {

using Db::Ai::EEnemyType;
using Db::Ai::IAiHitboxSettingsBase;
using engine::HumanBone;
using engine::SceneObject;
using enum engine::HumanBone;

// The 14 bones that get a collider. Each needs a case in LayerOf and a bone in the model's
// Animator, or attaching throws. Head takes its measures from GetHeadData, the other 13 from
// GetBodyData.
constexpr std::array Bones{Head,         Spine,         RightUpperArm, RightLowerArm, RightHand,
                           LeftUpperArm, LeftLowerArm,  LeftHand,      LeftUpperLeg,  LeftLowerLeg,
                           LeftFoot,     RightUpperLeg, RightLowerLeg, RightFoot};

// Sorts the bones into four layers: head, torso, hand and leg. Since the layer is what a shot goes
// by, moving a bone to another group here changes what a hit on it means.
int LayerOf(HumanBone bone) {
  using namespace ::Utils::Layers;
  switch (bone) {
    case Head:
      return ZombieHeadLayer();
    case Spine:
      return ZombieTorsoLayer();
    case LeftUpperArm:
    case RightUpperArm:
    case LeftLowerArm:
    case RightLowerArm:
    case LeftHand:
    case RightHand:
    // Only a shot below the knee harms the legs.
    case LeftUpperLeg:
    case RightUpperLeg:
      // Both thighs end up here along with the arms, so a hit on LeftUpperLeg is told apart from
      // one on LeftLowerLeg but not from one on LeftHand.
      return ZombieHandLayer();
    case LeftLowerLeg:
    case RightLowerLeg:
    case LeftFoot:
    case RightFoot:
      return ZombieLegLayer();
  }
  // Reached by a bone that none of the cases names. One added to Bones but forgotten above shows
  // itself here, as soon as an enemy is fitted with hitboxes.
  throw types::Error(types::Format("No layer for bone type {0}", bone));
}

class AttachHitboxSystemSystem final : public ARequestSystem<BodyPartsActionEntity> {
 public:
  INJECT(AttachHitboxSystemSystem(BodyPartsActionContext& requests, GameContext& game,
                                  BodyPartsContext& bodyParts, const IAiHitboxSettingsBase& settings))
      : ARequestSystem(requests, BodyPartsActionMatcher::AttachHitboxes()),
        game_(game),
        bodyParts_(bodyParts),
        settings_(settings) {}

 private:
  // Answers the request that AiInitializeSystem makes for a new enemy. The enemy and its body are
  // two entities under one Uid: the first gives the model and the type, the second keeps the list
  // of colliders.
  void CarryOut(BodyPartsActionEntity& request) override {
    const Uid uid = request.attachHitboxes().Target;
    const GameEntity* const enemy = GetEntityWithUid(game_, uid);
    BodyPartsEntity* const body = GetEntityWithUid(bodyParts_, uid);
    // Without a model there are no bones to fit. The body then has no AiHitboxes, and
    // AiHitboxesSetStateSystem passes it over.
    if (!enemy || !enemy->hasModelView() || !body) return;

    const auto& model = enemy->modelView().Value;
    if (!model->Animator()) throw types::Error(types::Format("{0} has no Animator", model->object().name()));
    const engine::Animator& animator = *model->Animator();
    std::vector<engine::Handle<engine::Collider>> hitboxes;
    for (const HumanBone bone : Bones) {
      SceneObject* const object = animator.GetBone(bone);
      if (!object) throw types::Error(types::Format("{0} has no bone {1}", animator.object().name(), bone));
      engine::Collider& hitbox = Fit(*object, bone, enemy->enemyType().Value);
      // A model that is used again may come with its colliders off, because
      // AiHitboxesSetStateSystem turned them off when its last enemy died.
      hitbox.enabled(true);
      // The layer is set on the bone's object and not on the collider, and is written anew for
      // each enemy that the model serves.
      object->layer(LayerOf(bone));
      hitboxes.emplace_back(&hitbox);
    }
    // Handed over after the whole loop, so that the body never holds a list with some of its bones
    // left out.
    body->AddAiHitboxes(std::move(hitboxes));
  }

  // A model from the pool still has the colliders of the last enemy that it served.
  engine::Collider& Fit(SceneObject& object, HumanBone bone, EEnemyType type) const {
    if (bone == Head) {
      const auto& data = settings_.GetHeadData(type);
      // GetOrAdd takes the collider that is already there, so a bone does not gather a second one
      // with each new enemy. Centre and size are still written each time, as the last enemy may
      // have been of another type.
      auto& sphere = object.GetOrAdd<engine::SphereCollider>();
      sphere.center(data.center);
      sphere.radius(data.radius);
      return sphere;
    }
    const auto& data = settings_.GetBodyData(type, bone);
    auto& box = object.GetOrAdd<engine::BoxCollider>();
    box.center(data.center);
    box.size(data.size);
    return box;
  }

  const GameContext& game_;
  const BodyPartsContext& bodyParts_;
  const IAiHitboxSettingsBase& settings_;
};

// An enemy that lies cannot be hit.
class AiHitboxesSetStateSystem final : public AEnemyChangedSystem {
 public:
  // Listens for both flags, coming and going, since either one alone is enough to turn the
  // colliders off.
  INJECT(AiHitboxesSetStateSystem(GameContext& game, BodyPartsContext& bodyParts))
      : AEnemyChangedSystem(game, GameMatcher::Dead().AddedOrRemoved(),
                            GameMatcher::FakeDead().AddedOrRemoved()),
        bodyParts_(bodyParts) {}

 private:
  void OnChanged(GameEntity& enemy) override {
    const BodyPartsEntity* const body = GetEntityWithUid(bodyParts_, enemy.uid().Value);
    // A body may not have its colliders yet. Nothing is lost by leaving, as
    // AttachHitboxSystemSystem turns them on itself.
    if (!body || !body->hasAiHitboxes()) return;
    // Both flags are read afresh rather than taken from the event. An enemy that loses FakeDead
    // but has become Dead keeps its colliders off; one that has neither flag gets them back.
    for (const auto& hitbox : body->aiHitboxes().Value)
      hitbox->enabled(!enemy.isDead() && !enemy.isFakeDead());
  }

  const BodyPartsContext& bodyParts_;
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterHitboxSystems(SystemRegistry& registry) {
  // The second has nothing to switch until the first has given the body its list.
  registry.Add<Ecs::Ai::AttachHitboxSystemSystem, Ecs::Ai::AiHitboxesSetStateSystem>();
}
