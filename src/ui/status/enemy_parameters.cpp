#include "ui/status/enemy_parameters.h"

#include "core/contexts_extensions.h"
#include "core/db/items/objects.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/target_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/require_player.h"
#include "ui/framework/binding.h"
#include "ui/hud/registration.h"

namespace Game::Ui {

void EnemyParametersView::Inject(inject::Container& container) {
  container.Fill(game_, attribute_, objectsSettingBase_);
}

void EnemyParametersView::Listen(GameEntity* entity) {
  entity->AddTargetListener(this);
  entity->AddTargetRemovedListener(this);
  if (entity->hasTarget()) OnTarget(entity, entity->target().Uid);
}

void EnemyParametersView::Unlisten(GameEntity* entity) {
  entity->RemoveTargetListener(this);
  entity->RemoveTargetRemovedListener(this);
}

void EnemyParametersView::Reset() {
  Root->SetActive(false);
  AttributeEntity* const former = GetEntityWithUid(*attribute_, std::exchange(cachedTargetUid_, Uid::Empty));
  if (former && former->hasAttributeHealthListener()) former->RemoveAttributeHealthListener(this);
}

void EnemyParametersView::OnTarget(GameEntity* /*player*/, Uid targetUid) {
  if (targetUid == cachedTargetUid_) return;
  const GameEntity* const target = GetEntityWithUid(*game_, targetUid);
  AttributeEntity* const attributes = GetEntityWithUid(*attribute_, targetUid);
  if (!target || !attributes) return;

  Reset();
  if (!attributes->hasHealth() || !attributes->hasPermanentMaxHealth()) return;
  ShowName(*target);
  Root->SetActive(true);
  cachedTargetUid_ = targetUid;
  OnHealth(attributes, attributes->health().Value);
  attributes->AddAttributeHealthListener(this);
}

void EnemyParametersView::OnHealth(AttributeEntity* target, float value) {
  HealthIndicator->SetValue(value, target->permanentMaxHealth().Value);
}

void EnemyParametersView::ShowName(const GameEntity& target) {
  if (target.hasObjectType())
    TextEnemyName->text(objectsSettingBase_->GetObject(target.objectType().Value).Title);
  else if (target.hasName())
    TextEnemyName->text(target.name().Value);
  else if (target.hasEnemyType())
    TextEnemyName->text(types::EnumName(target.enemyType().Value));
}

void EnemyParametersViewController::InitializeUi() {
  View().Unlink();
  View().Root->SetActive(false);
  View().Link(&Survival::RequirePlayer(game_), game_);
}

void RegisterEnemyParametersView() {
  SimpleUi::RegisterView<EnemyParametersViewController, EnemyParametersView>();
}

}  // namespace Game::Ui
