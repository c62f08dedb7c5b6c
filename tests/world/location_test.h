#pragma once

#include <string>
#include <vector>

#include "core/find_entities.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "presentation/location_view.h"
#include "rules_test.h"

// A game in a shipped location, with the real spawn, set-up, containers and attributes. The views of the
// scene are linked; no others are made.
class LocationTest : public RulesTest {
 protected:
  using LocationView = Ecs::Views::Linkable::Impl::Location::LocationView;

  static constexpr int EquipmentSlots = 5;

  explicit LocationTest(const std::string& scene = "TestLocation");

  GameContext& Game() { return contexts().game(); }
  GameEntity& Location() { return *GetEntityWithUid(Game(), view_->LocationUid()); }
  // Those that match and are not flagged destroyed.
  std::vector<GameEntity*> All(const ecs::Matcher<GameEntity>& matcher);

  // On a new object of the location; listing it is up to the caller.
  template <class Place>
  Place* AddPlace(const types::Vector3& position = {}) {
    const auto object = engine::SceneObject::Create("Place", &view_->object());
    object->position(position);
    return &object->Add<Place>();
  }

  engine::Handle<LocationView> view_;
};
