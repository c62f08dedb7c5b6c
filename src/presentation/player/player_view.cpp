/*
 * Ties the player's scene object to his entity and carries movement both ways. Inject has to come
 * before Link, which hands the entity to the model behaviours and the sounds through the services
 * filled there. After that, OnPosition and OnRotation set the object from the values given to
 * them, while OnVelocity lets the character controller decide how far he gets and writes the
 * outcome to the entity.
 */
#include "presentation/player/player_view.h"

#include "core/db/presentation/sounds.h"
#include "game_model/generated/collision_flags_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/position_component.h"
#include "inject/container.h"
#include "inventory/equipment_handler.h"
#include "presentation/equipment_model.h"
#include "presentation/player/item_in_hand.h"
#include "presentation/player/registration.h"

namespace Ecs::Views::Linkable::Impl::Player {

void PlayerView::Inject(inject::Container& container) {
  container.Fill(itemHandler_, itemInHandHandler_, soundFxHelper_, footstepSoundBase_);
}

void PlayerView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  // The handlers get what they work on before the base class links the entity, so that whatever
  // linking sets off finds them ready.
  itemHandler_->SetItemContainer(*itemsContainer);
  itemInHandHandler_->SetItemService(*itemHandler_);
  ObjectView::Link(entity, context);

  GameEntity& player = *LinkedEntity();
  LinkBehaviours(player);
  player.AddModelView(modelView);
  player.AddFollowTarget(followTarget);
  LinkSounds(player);
}

void PlayerView::LinkBehaviours(GameEntity& player) {
  jumpBehaviour->Link(player);
  modelSwimBehavior->Link(player);
  modelSneakBehaviour->Link(player);
  modelAttackBehaviour->Link(player);
  modelToolBehaviour->Link(player);
  modelDeathBehaviour->Link(player);
  modelRigBehaviour->Link(player);
}

void PlayerView::LinkSounds(GameEntity& player) {
  soundFxHelper_->SetAudioSource(audioSource.Get());
  // The lambda copies the pointer footstepSoundBase_ and not this, so it does not depend on the
  // view; the sound base itself must outlive the handler.
  footstepHandler->Init(&player, soundFxHelper_, surfaceReceiver, [steps = footstepSoundBase_](auto surface) {
    return steps->GetRandomPlayerStepClip(surface);
  });
  jumpBehaviour->SetSound(soundFxHelper_, surfaceReceiver);
  modelSwimBehavior->SetSound(soundFxHelper_);
}

void PlayerView::OnPosition(GameEntity*, types::Vector3 position) { object().position(position); }

void PlayerView::OnRotation(GameEntity* entity, types::Quaternion rotation) {
  object().rotation(rotation);
  entity->ReplaceLookDirection(object().forward());
}

void PlayerView::OnVelocity(GameEntity* entity, types::Vector3 displacement) {
  // Move comes first, as the grounded flag and the position read below are its results. The
  // position is taken from the object and not added up: of a wish of 0.1 into a wall he may get 0.
  entity->collisionFlags().Value = characterController->Move(displacement);
  entity->isCharacterGrounded(characterController->isGrounded());
  entity->position().Value = object().position();
}

namespace EquipItem {

// Hands the meshes of all that the character can wear to the service that shows and hides them.
class EquipmentModelsContainer final : public engine::Component, public inject::Injected {
 public:
  std::vector<engine::Handle<EquipmentModel>> models;

  void Inject(inject::Container& container) override { container.Fill(equipmentHandler_); }
  // Uses equipmentHandler_ unchecked, so Inject has to run before OnCreated.
  void OnCreated() override { equipmentHandler_->SetModels(models); }

  RECORD(EquipmentModelsContainer, (models))

 private:
  ::Game::Models::Equipment::IEquipmentHandler* equipmentHandler_ = nullptr;
};

}  // namespace EquipItem
}  // namespace Ecs::Views::Linkable::Impl::Player

namespace Modules::Presentation::Player {

void RegisterViews() {
  using namespace Ecs::Views::Linkable::Impl::Player;
  engine::RegisterComponent<PlayerView>();
  engine::RegisterComponent<EquipItem::ItemInHand>();
  engine::RegisterComponent<EquipItem::ItemsContainer>();
  engine::RegisterComponent<EquipItem::EquipmentModelsContainer>();
  RegisterModelBehaviours();
  RegisterRigClasses();
}

}  // namespace Modules::Presentation::Player
