/*
 * Builds the set of game contexts, keeps the shared instance of it and registers the indices that
 * find entities by a component's field. One macro list drives creation and listing, and resetting
 * walks that listing, so all three keep the same order. The constructor fills the context pointers
 * before it adds indices, because the accessors dereference them.
 */
#include "core/contexts.h"

#include <utility>

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_context.h"
#include "core/generated/scheduler_context.h"
#include "core/uid.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "ecs/entity_index.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_action_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"
#include "persistence/generated/id_component.h"
#include "persistence/generated/unit_context.h"
#include "presentation/generated/in_quest_component.h"
#include "presentation/generated/marker_context.h"
#include "quests/generated/in_mission_component.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/tutorial_context.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/player_action_context.h"
#include "survival/generated/skill_action_context.h"
#include "survival/generated/skill_context.h"
#include "ui/generated/signal_context.h"
#include "world/generated/environment_context.h"
#include "world/generated/match_context.h"

namespace {

// A static inside a function is made at its first use, so it is ready even for code that runs
// before main.
std::unique_ptr<Contexts>& Shared() {
  static std::unique_ptr<Contexts> contexts;
  return contexts;
}

// Serves an entity's own identifier, while AddIndex below serves keys that refer to something
// else, such as an owner or a container.
template <class E, class Component, class Key>
void AddPrimaryIndex(ecs::Context<E>& context, const char* name, Key Component::*key) {
  const int component = E::Lookup::IndexOf(types::TypeOf<Component>());
  context.AddEntityIndex(name, std::make_unique<ecs::PrimaryEntityIndex<E, Key>>(component, key));
}

template <class E, class Component, class Key>
void AddIndex(ecs::Context<E>& context, const char* name, Key Component::*key) {
  const int component = E::Lookup::IndexOf(types::TypeOf<Component>());
  context.AddEntityIndex(name, std::make_unique<ecs::EntityIndex<E, Key>>(component, key));
}

}  // namespace

// Each entry is a pair in parentheses that becomes the argument list of the second macro: (Buff,
// buff) ends as the assignment of a new BuffContext to buff_.
#define NEW_CONTEXT(context) NEW_CONTEXT_ context
#define NEW_CONTEXT_(Name, accessor) accessor##_ = std::make_unique<Name##Context>();

Contexts::Contexts() {
  FOR_EACH(NEW_CONTEXT, ALL_CONTEXTS)
  InitializeEntityIndices();
}

// Defined here because destroying the pointers needs the complete context types, which the header
// only declares.
Contexts::~Contexts() = default;

Contexts& Contexts::sharedInstance() {
  if (!Shared()) Shared() = std::make_unique<Contexts>();
  return *Shared();
}

// Destroys the former set, so references to it or its contexts must not be used afterwards.
void Contexts::sharedInstance(std::unique_ptr<Contexts> contexts) { Shared() = std::move(contexts); }

#define CONTEXT_ADDRESS(context) CONTEXT_ADDRESS_ context
#define CONTEXT_ADDRESS_(Name, accessor) accessor##_.get(),

// The size must equal the length of the list: with more entries this does not compile, with fewer
// the last pointers would be null and Reset would call through them.
std::array<ecs::AnyContext*, 30> Contexts::allContexts() const {
  return {FOR_EACH(CONTEXT_ADDRESS, ALL_CONTEXTS)};
}

void Contexts::Reset() {
  for (ecs::AnyContext* context : allContexts()) context->Reset();
}

void Contexts::InitializeEntityIndices() {
  namespace Common = ::Ecs::Game::Components::Serializables;

  AddPrimaryIndex(unit(), Id, &::Ecs::Unit::Components::IdComponent::Value);
  AddIndex(containerItem(), InContainer, &::Ecs::Container::Components::InContainerComponent::Uid);
  AddIndex(craftSlot(), InContainer, &::Ecs::Container::Components::InContainerComponent::Uid);
  AddIndex(quest(), InMission, &::Ecs::Quest::Components::InMissionComponent::MissionUid);
  AddIndex(marker(), InQuest, &::Ecs::Marker::Components::InQuestComponent::QuestUid);

  // Calls AddIndex once for each context; the entity type is deduced, and each context gets its
  // own index under the shared name.
  const auto byOwner = [](auto&... contexts) {
    (AddIndex(contexts, Owner, &Common::Events::OwnerComponent::Uid), ...);
  };
  byOwner(game(), marker(), buff(), skill(), attribute(), container(), containerItem());
  AddIndex(game(), Parent, &Common::ParentComponent::Uid);

  const auto byUid = [](auto&... contexts) {
    (AddPrimaryIndex(contexts, Uid, &Common::UidComponent::Value), ...);
  };
  // A context missing here has no Uid index; unit, for one, is indexed by Id instead.
  byUid(game(), marker(), quest(), questAction(), mission(), missionAction(), buff(), skill(), attribute(),
        container(), containerItem(), craftSlot(), craftStation(), scheduler(), bodyParts());
}
