#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/values/objects.h"
#include "graph/node.h"

class GameContext;
class GameEntity;

namespace ecs {
template <class E>
class Group;
}
namespace inject {
class Container;
}

namespace Game::Models::Mission::Quests::ItemEntityCollectors {

// Finds the things in the world that a step is about.
class AEntitiesOfInterestCollector : public graph::Node {
 public:
  using Found = std::optional<std::vector<GameEntity*>>;

  // Among which it looks.
  virtual ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const = 0;
  virtual bool VerifyEntity(const GameEntity& entity, const GameContext& game) const = 0;
  virtual Found GetAllEntities(inject::Container& container) const = 0;

 protected:
  AEntitiesOfInterestCollector() { DeclareOutputs({"output"}); }

  // The members of the group that pass VerifyEntity.
  std::vector<GameEntity*> Verified(GameContext& game) const;
};

// The living AIs that the location owns, but for those of an enemy type.
class AllHostilesInLocationEoiCollector final : public AEntitiesOfInterestCollector {
 public:
  std::string locationName;

  AllHostilesInLocationEoiCollector() { DeclareInputs({"locationName"}); }

  ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const override;
  bool VerifyEntity(const GameEntity& entity, const GameContext& game) const override;
  Found GetAllEntities(inject::Container& container) const override;

  RECORD(AllHostilesInLocationEoiCollector, (locationName))
};

// So many pieces of loose loot of one kind, wherever they lie.
class FirstNEoiCollector final : public AEntitiesOfInterestCollector {
 public:
  ::Db::EObjectType objectTypeInput = ::Db::EObjectType::None;
  int amount = 0;

  FirstNEoiCollector() { DeclareInputs({"objectTypeInput", "amount"}); }

  ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const override;
  bool VerifyEntity(const GameEntity&, const GameContext&) const override { return true; }
  Found GetAllEntities(inject::Container& container) const override;

  RECORD(FirstNEoiCollector, (objectTypeInput), (amount))
};

// The location itself.
class LocationEoiCollector final : public AEntitiesOfInterestCollector {
 public:
  std::string locationName;

  LocationEoiCollector() { DeclareInputs({"locationName"}); }

  ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const override;
  bool VerifyEntity(const GameEntity& entity, const GameContext& game) const override;
  Found GetAllEntities(inject::Container& container) const override;

  RECORD(LocationEoiCollector, (locationName))
};

// The location's first drop container that has at least as many stacks of these kinds as there are kinds.
class MultipleItemsInDropContainerEoiCollector final : public AEntitiesOfInterestCollector {
 public:
  std::string locationName;
  std::vector<::Db::EObjectType> objectTypes;

  MultipleItemsInDropContainerEoiCollector() { DeclareInputs({"locationName", "objectTypes"}); }

  ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const override;
  bool VerifyEntity(const GameEntity& entity, const GameContext& game) const override;
  Found GetAllEntities(inject::Container& container) const override;

  RECORD(MultipleItemsInDropContainerEoiCollector, (locationName), (objectTypes))
};

// The loose loot of one kind that is nearest to the player.
class NearestOneEoiCollector final : public AEntitiesOfInterestCollector {
 public:
  ::Db::EObjectType objectTypeOutput = ::Db::EObjectType::None;

  NearestOneEoiCollector() { DeclareOutputs({"objectTypeOutput"}); }

  ecs::Group<GameEntity>& GetGroupForEntities(GameContext& game) const override;
  bool VerifyEntity(const GameEntity& entity, const GameContext& game) const override;
  Found GetAllEntities(inject::Container& container) const override;

  RECORD(NearestOneEoiCollector, (objectTypeOutput))
};

}  // namespace Game::Models::Mission::Quests::ItemEntityCollectors
