/*
 * Shows the title and health of the player's target and follows it as the target changes. Linking
 * the view to the player subscribes it to target events; each new target is looked up by uid in
 * two contexts, the game one for its title and the attribute one for its health. While a bar is
 * shown, cachedTargetUid_ names the entity whose health is being listened to; otherwise it is
 * Uid::Empty.
 */
#include "ui/status/enemy_parameters.h"

#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/require_player.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/target_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "ui/status/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

// An object type wins over a name, and a name over an enemy type, so an entity with the first two
// shows the object's title.
std::string TitleOf(const GameEntity& entity, const ::Db::Objects::IObjectsSettingBase& objects) {
  if (entity.hasObjectType()) return objects.GetObject(entity.objectType().Value).Title;
  if (entity.hasName()) return entity.name().Value;
  return entity.hasEnemyType() ? types::EnumName(entity.enemyType().Value) : "";
}

void EnemyParametersView::Inject(inject::Container& container) {
  container.Fill(game_, attribute_, objectsSettingBase_);
}

void EnemyParametersView::Listen(GameEntity* entity) {
  entity->AddTargetListener(this);
  entity->AddTargetRemovedListener(this);
  if (entity->hasTarget()) OnTarget(entity, entity->target().Uid);
}

void EnemyParametersView::Reset() {
  Root->SetActive(false);
  // The uid is cleared as it is read. The lookup can give null, as the former target's attributes
  // may be gone by now.
  AttributeEntity* const former = GetEntityWithUid(*attribute_, std::exchange(cachedTargetUid_, Uid::Empty));
  if (former) former->StopListening(*this);
}

void EnemyParametersView::OnTarget(GameEntity* /*player*/, Uid targetUid) {
  // The same target again must not add a second health listener.
  if (targetUid == cachedTargetUid_) return;
  const GameEntity* const target = GetEntityWithUid(*game_, targetUid);
  AttributeEntity* const attributes = GetEntityWithUid(*attribute_, targetUid);
  if (!target || !attributes) return;

  // Resetting before the component check means that a target without health leaves the bar hidden,
  // not showing the previous one.
  Reset();
  if (!attributes->hasHealth() || !attributes->hasPermanentMaxHealth()) return;
  TextEnemyName->text(TitleOf(*target, *objectsSettingBase_));
  Root->SetActive(true);
  cachedTargetUid_ = targetUid;
  OnHealth(attributes, attributes->health().Value);
  attributes->AddAttributeHealthListener(this);
}

// The maximum is read without a check because OnTarget listens only to entities that have it.
void EnemyParametersView::OnHealth(AttributeEntity* target, float value) {
  HealthIndicator->SetValue(value, target->permanentMaxHealth().Value);
}

void EnemyParametersViewController::InitializeUi() {
  // This also runs when the tutorial completes, so any earlier link is undone first.
  View().Unlink();
  // Hidden before linking, since Listen can show the bar at once for a target the player already
  // has.
  View().Root->SetActive(false);
  View().Link(&RequirePlayer(game_), game_);
}

}  // namespace Game::Ui

void Modules::Ui::Status::RegisterEnemyParametersView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<EnemyParametersViewController, EnemyParametersView>();
}
