/*
 * Ties a light and a rain effect to their entities. The base links first, because LinkedEntity()
 * is used right after it.
 */
#include "presentation/objects/sky_views.h"

#include "game_model/generated/game_entity.h"
#include "game_model/generated/radius_component.h"

namespace Ecs::Views::Linkable::Impl {

void SunView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  own->AddRadiusListener(this);
  // The listener hears of later changes, so a Radius that is already there is applied here.
  if (own->hasRadius()) OnRadius(own, own->radius().Value);
}

void CloudsView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  ObjectView::Link(entity, context);
  LinkedEntity()->AddCloudsListener(this);
}

void CloudsView::OnClouds(GameEntity* /*entity*/, bool rainEnabled) {
  if (rainEnabled)
    TurnOnRain();
  else
    TurnOffRain();
}

}  // namespace Ecs::Views::Linkable::Impl
