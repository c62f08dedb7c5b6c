/*
 * Turns a use of the held item into an attack or a piece of work, and reports later when it takes
 * effect. OnInteracting starts the use; TakeEffect finishes it, called by a timer for a ranged
 * weapon and by animation events for a blow or a tool. Results leave as new action entities and as
 * flags on the player.
 */
#include "presentation/player/item_in_hand.h"

#include "actions/generated/action_context.h"
#include "core/db/items/weapons.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/weapon_component.h"
#include "inject/container.h"
#include "presentation/mv_audio.h"
#include "presentation/player/item_handlers.h"
#include "rx/scheduler.h"

namespace Ecs::Views::Linkable::Impl::Player::EquipItem {
namespace {

// From the trigger to the shot: time to raise the weapon.
constexpr double ShotDelaySeconds = 0.1;

}  // namespace

void ItemInHand::Inject(inject::Container& container) {
  container.Fill(mvAudio_, itemInHandHandler_, action_, game_);
}

void ItemInHand::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  LinkableView::Link(entity, context);
  Entity()->AddInteractingListener(this);
  Entity()->AddGameDestroyedListener(this);
  // Comes after the base has linked the view, since HandleEquip may read Entity().
  itemInHandHandler_->HandleEquip(*this);
}

void ItemInHand::SetParent(engine::SceneObject& parent) {
  object().SetParent(&parent, engine::SceneObject::KeepPose::Local);
  object().localPosition(types::Vector3::Zero);
  object().localRotation(types::Quaternion::Identity);
}

void ItemInHand::OnDestroyed(GameEntity*) { itemInHandHandler_->HandleDisarm(); }

void ItemInHand::OnInteracting(GameEntity* item) {
  // The attack names its weapon by uid.
  if (!item->hasUid()) return;
  if (item->hasWeapon()) {
    action_->CreateEntity()->AddAttack(item->uid().Value);
    if (item->weapon().Value->AttackType == ::Db::Weapons::EWeaponAttackType::Range) {
      // A melee weapon sets no timer: it waits for OnMeleeAttackEvent. The subscription is kept so
      // that OnDestroyed() can dispose of it before the callback's this is gone.
      shot_.Set(
          engine::Device::Current().scheduler().After(ShotDelaySeconds, [this] { TakeEffect(Use::Shot); }));
    }
  }
  GameEntity* const player = game_->playerEntity();
  if (player && item->isTool()) player->isUsingTool(true);
  // Lowered again so that the next use can raise it anew.
  item->isInteracting(false);
}

void ItemInHand::TakeEffect(Use use) {
  GameEntity* const player = game_->playerEntity();
  if (!player || !player->hasItemInHands()) return;
  if (use == Use::Shot && FxMuzzleFlareFX) FxMuzzleFlareFX->Play();
  if (SfxInteractedSound != ::Db::Sound::ESoundFxType::None) {
    mvAudio_->PlayFx(types::EnumName(SfxInteractedSound), 1);
  }
  action_->CreateEntity()->isInteractedWithItem(true);
  // Work is no attack, though it sends the InteractedWithItem action like the other two.
  if (use != Use::Work) player->isPlayerExecuteAttack(true);
}

}  // namespace Ecs::Views::Linkable::Impl::Player::EquipItem
