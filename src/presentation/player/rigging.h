#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/db/player/rig_settings.h"
#include "engine/animation/rig.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/interacting_listener.h"
#include "game_model/generated/item_in_hands_listener.h"
#include "game_model/generated/item_in_hands_removed_listener.h"
#include "game_model/generated/target_listener.h"
#include "inject/service.h"

class GameContext;

namespace Game::Models::Camera {
struct IPlayerCameraHolder;
}

// How the player's character holds a weapon, and turns it and his head to where the camera looks.
namespace Ecs::Views::Linkable::Impl::Player::Rigging {

using ::Db::Player::ERigHandsType;

// Switches a part of the rig on while the held item needs one of these hands.
class AHandRigWrapper : public engine::Component {
 public:
  ERigHandsType RigHandsType() const { return rigHandsType_; }
  void UpdateRig(ERigHandsType handsType);

  RECORD(AHandRigWrapper, (rigHandsType_))

 private:
  virtual void SetWeight(float weight) = 0;

  ERigHandsType rigHandsType_{};
};

class HandRigWrapper final : public AHandRigWrapper {
 public:
  engine::Handle<engine::RigLayer> rig;

  RECORD_EXTENDS(HandRigWrapper, AHandRigWrapper, (rig))

 private:
  void SetWeight(float weight) override { rig->weight(weight); }
};

class HandBoneWrapper final : public AHandRigWrapper {
 public:
  engine::Handle<engine::TwoBoneConstraint> hand;

  RECORD_EXTENDS(HandBoneWrapper, AHandRigWrapper, (hand))

 private:
  void SetWeight(float weight) override;
};

// These two only list the fingers of a model, for those who author it.
class RigFingersFinder final : public engine::Component {
 public:
  std::vector<engine::Handle<engine::ChainConstraint>> constraints;

  RECORD(RigFingersFinder, (constraints))
};

struct FingerPair {
  engine::Handle<engine::SceneObject> right;
  engine::Handle<engine::SceneObject> left;

  RECORD(FingerPair, (right), (left))
};

class RigFingersSync final : public engine::Component {
 public:
  std::vector<FingerPair> pairs;

  RECORD(RigFingersSync, (pairs))
};

class ModelRigBehaviour;

// Keeps the weapon raised for some time after each use, and after the player last had a target.
class ItemAimHandler final : public ITargetListener, public IInteractingListener {
 public:
  // In seconds.
  static constexpr double AimTime = 4;

  ItemAimHandler(ModelRigBehaviour& modelRigBehaviour, GameEntity& player);

  void Configure(GameEntity& item);
  // Stops the clock, and leaves the aim as it is.
  void Reset() { aimEnds_.reset(); }
  // Once a frame: lowers the weapon when its time is up.
  void Update();

  void OnTarget(GameEntity* player, Uid target) override;
  void OnInteracting(GameEntity* item) override;

 private:
  void RestartClock();

  ModelRigBehaviour& modelRigBehaviour_;
  // In game time. Not a timer, which would have to be made anew in every frame with a target.
  std::optional<double> aimEnds_;
};

// A melee weapon or a tool just follows the hand. A ranged weapon takes the poses of its record, and the
// hands follow the weapon.
class ModelRigBehaviour final : public engine::Component,
                                public inject::Injected,
                                public IItemInHandsListener,
                                public IItemInHandsRemovedListener {
 public:
  engine::Handle<engine::SceneObject> headEffector;
  engine::Handle<engine::MultiParentConstraint> followHand;
  std::vector<engine::Handle<AHandRigWrapper>> rigWrappers;
  engine::Handle<engine::SceneObject> weaponEffector;
  // Where the elbows point to.
  engine::Handle<engine::SceneObject> rightHint;
  engine::Handle<engine::SceneObject> leftHint;
  // Where the hands hold the weapon. Without the right one, grips and hints stay where they are.
  engine::Handle<engine::SceneObject> rightGrip;
  engine::Handle<engine::SceneObject> leftGrip;
  // In seconds.
  float aimPositionTime = 0.2f;
  float toDefaultPoseTime = 0.5f;
  // The shares of the remaining way that a second would turn.
  float weaponAimSpeed = 17;
  float headRotSpeed = 8;
  // Has no effect.
  bool refreshAlways = false;

  void Inject(inject::Container& container) override;
  void Link(GameEntity& player);

  void EnableAim() { SetAiming(true); }
  void DisableAim() { SetAiming(false); }
  // For aiming or for carrying; null for empty hands and for an item without a record.
  const ::Db::Player::RigSettings* CurrentSettings() const;

  void OnItemInHands(GameEntity* player, Uid itemUid) override;
  void OnItemInHandsRemoved(GameEntity* player) override;
  void OnLateUpdate() override;
  void OnDestroyed() override { aimHandler_.reset(); }

  RECORD(ModelRigBehaviour, (headEffector), (followHand), (rigWrappers), (weaponEffector), (rightHint),
         (leftHint), (rightGrip), (leftGrip), (aimPositionTime), (toDefaultPoseTime), (weaponAimSpeed),
         (headRotSpeed), (refreshAlways))

 private:
  void SetAiming(bool isAiming);
  void PlaceHands(const ::Db::Player::RigSettings& settings);
  void LeadWeaponTo(const ::Db::Player::WorldPlace& pose);
  void AimWeapon(const types::Vector3& lookTarget, float seconds);
  void TurnHead(const types::Vector3& lookTarget, float seconds);

  ::Game::Models::Camera::IPlayerCameraHolder* cameraHolder_ = nullptr;
  ::Db::Player::IRigSettingsBase* rigSettingsBase_ = nullptr;
  GameContext* game_ = nullptr;

  std::unique_ptr<ItemAimHandler> aimHandler_;
  const ::Db::Player::RigVo* rigVo_ = nullptr;
  bool isMelee_ = false;
  bool isAiming_ = false;
  // The weapon has arrived at the pose that it was last led to.
  bool poseChanged_ = false;
};

}  // namespace Ecs::Views::Linkable::Impl::Player::Rigging
