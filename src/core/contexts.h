#pragma once

#include <array>
#include <memory>

#include "types/for_each.h"

namespace ecs {
class AnyContext;
}

// Every context's name and accessor, in the order in which they are made, listed and reset.
#define ALL_CONTEXTS                                                                                      \
  (Action, action), (Attribute, attribute), (AttributeAction, attributeAction), (BodyParts, bodyParts),   \
      (BodyPartsAction, bodyPartsAction), (Buff, buff), (BuffAction, buffAction), (Container, container), \
      (ContainerAction, containerAction), (ContainerItem, containerItem),                                 \
      (ContainerItemAction, containerItemAction), (CraftAction, craftAction), (CraftSlot, craftSlot),     \
      (CraftStation, craftStation), (Environment, environment), (Game, game), (Input, input),             \
      (Marker, marker), (Match, match), (Mission, mission), (MissionAction, missionAction),               \
      (PlayerAction, playerAction), (Quest, quest), (QuestAction, questAction), (Scheduler, scheduler),   \
      (Signal, signal), (Skill, skill), (SkillAction, skillAction), (Tutorial, tutorial), (Unit, unit)

#define CONTEXT_CLASS(context) CONTEXT_CLASS_ context
#define CONTEXT_CLASS_(Name, accessor) class Name##Context;
FOR_EACH(CONTEXT_CLASS, ALL_CONTEXTS)

// All game state: one context for each kind of entity.
class Contexts {
 public:
  Contexts();
  ~Contexts();

  // Made at the first call; it lives as long as the process, and scenes that end reset it.
  static Contexts& sharedInstance();
  // Takes the place of the present one. After null the next read makes another.
  static void sharedInstance(std::unique_ptr<Contexts> contexts);

#define CONTEXT_ACCESSOR(context) CONTEXT_ACCESSOR_ context
#define CONTEXT_ACCESSOR_(Name, accessor) \
  Name##Context& accessor() const { return *accessor##_; }
  FOR_EACH(CONTEXT_ACCESSOR, ALL_CONTEXTS)

  std::array<ecs::AnyContext*, 30> allContexts() const;
  // Destroys all entities, begins counting them anew and forgets who observes the contexts. Groups and entity
  // indices stay.
  void Reset();

  // The names of the entity indices; find_entities.h asks them.
  static constexpr const char* Id = "Id";
  static constexpr const char* InContainer = "InContainer";
  static constexpr const char* InMission = "InMission";
  static constexpr const char* InQuest = "InQuest";
  static constexpr const char* Owner = "Owner";
  static constexpr const char* Parent = "Parent";
  static constexpr const char* Uid = "Uid";

 private:
  void InitializeEntityIndices();

#define CONTEXT_FIELD(context) CONTEXT_FIELD_ context
#define CONTEXT_FIELD_(Name, accessor) std::unique_ptr<Name##Context> accessor##_;
  FOR_EACH(CONTEXT_FIELD, ALL_CONTEXTS)
};
