/*
 * Poses the held weapon, the hands and the head of the player's character. An item taken in hand
 * selects a record of poses; a target or a use of the item makes ItemAimHandler raise the weapon,
 * and its clock lowers it again. Both ways end in SetAiming, which picks one of the record's two
 * settings and starts the tweens. Link has to run before an item arrives, since it creates the
 * handler that OnItemInHands uses.
 */
#include "presentation/player/rigging.h"

#include <cmath>

#include "core/db/items/weapons.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/values/flags.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/weapon_component.h"
#include "inject/container.h"
#include "presentation/camera_holders.h"
#include "presentation/player/registration.h"
#include "rx/scheduler.h"
#include "tween/object_tweens.h"
#include "types/numbers.h"

namespace Ecs::Views::Linkable::Impl::Player::Rigging {
namespace {

using ::Db::Player::RigSettings;
using ::Db::Player::WorldPlace;
using types::Quaternion;
using types::Vector3;

// Weapon and head point at what lies this far along the camera's view.
constexpr float LookDistance = 10;
constexpr float HeadPitchLimit = 25;

void Place(engine::SceneObject& object, const WorldPlace& pose) {
  object.localPosition(pose.position);
  object.localRotation(Quaternion::FromEuler(pose.rotation));
}

// In (-180, 180]; downwards is positive.
float PitchTowards(const engine::SceneObject& from, const Vector3& target) {
  // Euler angles read 350 for a look 10 degrees upwards, and DeltaAngle makes that -10. Without it
  // TurnHead would clamp 350 to 25 and bow the head.
  return types::DeltaAngle(0, Quaternion::LookRotation(target - from.position()).ToEuler().x);
}

// Yaw and roll of the goal are zero, so they are eased away along with the pitch. A share of 1
// lands at once.
void TurnToPitch(engine::SceneObject& object, float pitch, float share) {
  object.localRotation(types::Slerp(object.localRotation(), Quaternion::FromEuler({pitch, 0, 0}), share));
}

}  // namespace

void AHandRigWrapper::UpdateRig(ERigHandsType handsType) {
  SetWeight(::Core::Utils::FlagUtils::Has(handsType, rigHandsType_) ? 1.0f : 0.0f);
}

void HandBoneWrapper::SetWeight(float weight) {
  hand->weight(weight);
  hand->hintWeight(weight);
}

ItemAimHandler::ItemAimHandler(ModelRigBehaviour& modelRigBehaviour, GameEntity& player)
    : modelRigBehaviour_(modelRigBehaviour) {
  player.AddTargetListener(this);
}

void ItemAimHandler::Configure(GameEntity& item) { item.AddInteractingListener(this); }

// A target in focus is told in every frame, and a weapon that began to rise anew each time would never move.
void ItemAimHandler::OnTarget(GameEntity*, Uid) {
  if (!aimEnds_) modelRigBehaviour_.EnableAim();
  RestartClock();
}

void ItemAimHandler::OnInteracting(GameEntity*) {
  modelRigBehaviour_.EnableAim();
  RestartClock();
}

void ItemAimHandler::RestartClock() { aimEnds_ = engine::Device::Current().clock().time() + AimTime; }

void ItemAimHandler::Update() {
  // With an AimTime of 4, a last use at 10 sets the end to 14, and a frame at 13.5 still returns.
  // The rounding lets a frame that falls a hair short of 14 count as due.
  if (!aimEnds_ || engine::Device::Current().clock().time() + rx::TimeRounding < *aimEnds_) return;
  // The empty clock keeps later frames from lowering the weapon again, and lets the next OnTarget
  // raise it.
  Reset();
  modelRigBehaviour_.DisableAim();
}

void ModelRigBehaviour::Inject(inject::Container& container) {
  container.Fill(cameraHolder_, rigSettingsBase_, game_);
}

void ModelRigBehaviour::Link(GameEntity& player) {
  aimHandler_ = std::make_unique<ItemAimHandler>(*this, player);
  player.AddItemInHandsListener(this);
  player.AddItemInHandsRemovedListener(this);
}

const RigSettings* ModelRigBehaviour::CurrentSettings() const {
  if (!rigVo_) return nullptr;
  return isAiming_ ? &rigVo_->aimSettings : &rigVo_->defaultSettings;
}

void ModelRigBehaviour::OnItemInHands(GameEntity* player, Uid itemUid) {
  GameEntity* const item = GetEntityWithUid(*game_, itemUid);
  if (!item) return OnItemInHandsRemoved(player);

  // With the clock stopped, the next OnTarget raises the new weapon too; a running clock would
  // make it skip EnableAim.
  aimHandler_->Reset();
  aimHandler_->Configure(*item);
  rigVo_ = rigSettingsBase_->TryGet(item->objectType().Value);
  // Has to be false before CurrentSettings is asked below, so that the item starts in its carrying
  // pose.
  isAiming_ = false;
  isMelee_ =
      !item->hasWeapon() || item->weapon().Value->AttackType == ::Db::Weapons::EWeaponAttackType::Melee;

  // The last weapon may still be on its way to a pose.
  tween::KillAll(*weaponEffector);
  followHand->weight(isMelee_ ? 1.0f : 0.0f);
  if (isMelee_) {
    Place(*weaponEffector, {});
  } else if (const RigSettings* const settings = CurrentSettings()) {
    PlaceHands(*settings);
    Place(*weaponEffector, settings->weaponPose);
  }
}

void ModelRigBehaviour::OnItemInHandsRemoved(GameEntity*) {
  isAiming_ = false;
  isMelee_ = false;
  rigVo_ = nullptr;
  aimHandler_->Reset();
}

void ModelRigBehaviour::SetAiming(bool isAiming) {
  isAiming_ = isAiming && !isMelee_;
  const RigSettings* const settings = CurrentSettings();
  if (isMelee_ || !settings) return;
  PlaceHands(*settings);
  LeadWeaponTo(settings->weaponPose);
}

void ModelRigBehaviour::PlaceHands(const RigSettings& settings) {
  // Callers pass what CurrentSettings gave them, so rigVo_ is not null here. Both settings share
  // the grips and differ in the hints. Where rightGrip is set, the other three must be too.
  if (!rightGrip) return;
  Place(*rightGrip, rigVo_->rightGrip);
  Place(*leftGrip, rigVo_->leftGrip);
  rightHint->localPosition(settings.rightHint);
  leftHint->localPosition(settings.leftHint);
}

void ModelRigBehaviour::LeadWeaponTo(const WorldPlace& pose) {
  engine::SceneObject& weapon = *weaponEffector;
  poseChanged_ = false;
  tween::KillAll(weapon);
  // While he aims, the camera turns the weapon.
  if (!isAiming_) {
    if (std::abs(pose.rotation.x - weapon.localRotation().ToEuler().x) > 180) {
      tween::LocalRotate(weapon, pose.rotation, toDefaultPoseTime);
    } else {
      tween::LocalRotate(weapon, Quaternion::FromEuler(pose.rotation), toDefaultPoseTime);
    }
  }
  tween::LocalMove(weapon, pose.position, isAiming_ ? aimPositionTime : toDefaultPoseTime).OnComplete([this] {
    poseChanged_ = true;
  });
}

void ModelRigBehaviour::OnLateUpdate() {
  // Comes first, so that a weapon lowered in this frame is no longer turned by the camera. The
  // handler is null before Link and after OnDestroyed.
  if (aimHandler_) aimHandler_->Update();
  if (const engine::Camera* const camera = cameraHolder_->GetCamera()) {
    const Vector3 lookTarget = object().position() + camera->object().forward() * LookDistance;
    const float seconds = engine::Device::Current().clock().deltaTime();
    if (isAiming_) AimWeapon(lookTarget, seconds);
    TurnHead(lookTarget, seconds);
  }
  const RigSettings* const settings = CurrentSettings();
  // Without settings the hands type is empty, so the hands are let go. A melee item with a record
  // still gets the hands of its default settings.
  for (const auto& wrapper : rigWrappers)
    wrapper->UpdateRig(settings ? settings->handsType : ERigHandsType{});
}

void ModelRigBehaviour::AimWeapon(const Vector3& lookTarget, float seconds) {
  // On its way to the aiming pose the weapon eases after the camera: at a speed of 17, a frame of
  // 0.02 seconds turns it by 0.34 of the rest. Once there, it follows without delay.
  TurnToPitch(*weaponEffector, PitchTowards(*weaponEffector, lookTarget),
              poseChanged_ ? 1 : seconds * weaponAimSpeed);
}

void ModelRigBehaviour::TurnHead(const Vector3& lookTarget, float seconds) {
  const float pitch = types::Clamp(PitchTowards(*headEffector, lookTarget), -HeadPitchLimit, HeadPitchLimit);
  TurnToPitch(*headEffector, pitch, seconds * headRotSpeed);
}

}  // namespace Ecs::Views::Linkable::Impl::Player::Rigging

void Modules::Presentation::Player::RegisterRigClasses() {
  using namespace Ecs::Views::Linkable::Impl::Player::Rigging;
  engine::RegisterComponent<ModelRigBehaviour>();
  engine::RegisterComponent<HandRigWrapper>();
  engine::RegisterComponent<HandBoneWrapper>();
  engine::RegisterComponent<RigFingersFinder>();
  engine::RegisterComponent<RigFingersSync>();
}
