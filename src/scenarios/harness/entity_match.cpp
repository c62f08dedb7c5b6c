/*
 * Copies the entities of the first context whose entity type equals the given class; an empty
 * context gives an empty list, but a class without a context throws.
 */
#include "scenarios/harness/entity_match.h"

#include "core/contexts.h"
#include "ecs/context.h"

std::vector<ecs::Entity*> UITest::Custom::Conditions::AllEntitiesOf(types::TypeToken entityClass) {
  for (const ecs::AnyContext* context : Contexts::sharedInstance().allContexts()) {
    if (context->entityType() != entityClass) continue;
    std::vector<ecs::Entity*> all;
    for (ecs::Entity* entity : context->entities()) all.push_back(entity);
    return all;
  }
  throw types::KeyNotFoundError("[EntityMatch] Cannot find context for entity " + entityClass.Name());
}
