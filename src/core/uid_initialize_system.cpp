/*
 * Walks five contexts and reserves the identifier of each entity that has one. UidGenerator::Next
 * then passes over these values, so this has to run after the entities are restored and before new
 * identifiers are issued.
 */
#include "core/uid_initialize_system.h"

#include "core/uid_generator.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/skill_context.h"

namespace {

template <class E>
void ReserveAll(const ecs::Context<E>& context) {
  for (const E* entity : context.entities()) {
    // Entities without the component are skipped. Reserving a value twice changes nothing, since
    // the generator keeps a set.
    if (entity->hasUid()) UidGenerator::Reserve(entity->uid().Value);
  }
}

}  // namespace

UidInitializeSystem::UidInitializeSystem(AttributeContext& attribute, ContainerContext& container,
                                         ContainerItemContext& containerItem, GameContext& game,
                                         SkillContext& skill)
    : attribute_(attribute),
      container_(container),
      containerItem_(containerItem),
      game_(game),
      skill_(skill) {}

void UidInitializeSystem::Initialize() {
  ReserveAll(attribute_);
  ReserveAll(container_);
  ReserveAll(containerItem_);
  ReserveAll(game_);
  ReserveAll(skill_);
}
