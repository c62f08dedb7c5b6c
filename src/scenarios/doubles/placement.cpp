/*
 * Carries a placement from its beginning to its end. Beginning by uid hides the construction that
 * already stands; placing has the factory build in the ghost's building, at the case's own
 * position, and then sends a signal. The object type has to be given before DoPlacement and is
 * still needed there until EndPlacement resets it.
 */
#include "scenarios/doubles/placement.h"

#include "core/find_entities.h"
#include "crafting/construction_preview_service.h"
#include "crafting/furniture_factory.h"
#include "game_model/generated/game_context.h"
#include "types/log.h"
#include "ui/generated/signal_context.h"

namespace Tests::Helpers::Mock {

void PlacementService::BeginPlacementItemById(Uid uid) {
  changePlaceObjectUid_ = uid;
  GameEntity* const construction = GetEntityWithUid(Contexts::sharedInstance().game(), uid);
  if (!construction) throw types::NullReferenceError("There is no such construction");
  construction->isHidden(true);
}

Game::Models::Placement::DoPlacementResponse PlacementService::DoPlacement() {
  types::Log::Info(BuildPosition.ToString());
  // Comes before the factory call, so that without a building nothing is built and no signal is
  // sent.
  if (!preview_.ContainerEntity()) throw types::NullReferenceError("The ghost stands in no building");
  factory_.Create(*preview_.ContainerEntity(), placementObject_, BuildPosition, BuildRotation);
  Contexts::sharedInstance().signal().CreateEntity()->AddSignalPlaceObject(placementObject_,
                                                                           preview_.Place());
  return {placementObject_, preview_.Place()};
}

void PlacementService::EndPlacement() {
  placementObject_ = Db::EObjectType::None;
  changePlaceObjectUid_.reset();
  preview_.Hide();
}

}  // namespace Tests::Helpers::Mock
