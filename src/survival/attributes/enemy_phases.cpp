/*
 * Puts the settings of an enemy's current phase into effect: the phase and its speed go on the
 * game entity, its maximum health on the attribute entity with the same uid.
 */
#include "survival/enemy_phases.h"

#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/uid_component.h"
#include "survival/generated/attribute_context.h"

void Ecs::Attribute::AttributeExtensions::ReplacePhaseSettings(AttributeContext& context, GameEntity& enemy,
                                                               const Db::Ai::IZombieSettingsBase& settings) {
  const Db::Ai::AiPhaseSettingsVo& phase =
      settings.Get(enemy.enemyType().Value).GetCurrentPhaseSettings(enemy);
  // Looked up before the first write, so a missing record leaves the enemy unchanged.
  AttributeEntity* const record = GetEntityWithUid(context, enemy.uid().Value);
  if (!record) throw types::KeyNotFoundError("[AttributeExtensions] No attributes for " + enemy.ToString());

  enemy.ReplaceAiPhaseSettings(&phase);
  enemy.ReplaceSpeed(phase.Speed);
  // Health equals both maximums, so each call refills it.
  record->ReplaceHealth(phase.MaxHealth);
  record->ReplaceActiveMaxHealth(phase.MaxHealth);
  record->ReplacePermanentMaxHealth(phase.MaxHealth);
}
