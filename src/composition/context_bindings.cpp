/*
 * Registers the game's contexts, and the systems that work on them, with the injection container.
 * BindContexts offers each context under its own type, BindEventSystems binds the generated event
 * systems through BindFeatures, and BindDestroyedCleanups binds a cleanup for the destroyed
 * entities of each context it lists. All three take the same Contexts object, which must already
 * be built, because its accessors are called during the binding and not later. None of them calls
 * another or reads what another has bound.
 */
#include "composition/context_bindings.h"

#include "actions/generated/action_context.h"
#include "actions/generated/action_event_systems.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/generated/input_event_systems.h"
#include "actions/generated/input_matcher.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_action_matcher.h"
#include "ai/generated/body_parts_context.h"
#include "ai/generated/body_parts_matcher.h"
#include "core/contexts.h"
#include "core/destroyed_cleaner.h"
#include "core/generated/scheduler_context.h"
#include "core/generated/scheduler_event_systems.h"
#include "core/generated/scheduler_matcher.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_action_matcher.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_slot_event_systems.h"
#include "crafting/generated/craft_slot_matcher.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/generated/craft_station_event_systems.h"
#include "crafting/generated/craft_station_matcher.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_event_systems.h"
#include "game_model/generated/game_matcher.h"
#include "inject/container.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_event_systems.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_event_systems.h"
#include "inventory/generated/container_item_action_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_event_systems.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/container_matcher.h"
#include "persistence/generated/unit_context.h"
#include "presentation/generated/marker_context.h"
#include "presentation/generated/marker_event_systems.h"
#include "presentation/generated/marker_matcher.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_action_matcher.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_matcher.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_action_matcher.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_event_systems.h"
#include "quests/generated/quest_matcher.h"
#include "quests/generated/tutorial_context.h"
#include "quests/generated/tutorial_matcher.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_event_systems.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_event_systems.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_action_matcher.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_event_systems.h"
#include "survival/generated/buff_matcher.h"
#include "survival/generated/player_action_context.h"
#include "survival/generated/player_action_event_systems.h"
#include "survival/generated/player_action_matcher.h"
#include "survival/generated/skill_action_context.h"
#include "survival/generated/skill_action_event_systems.h"
#include "survival/generated/skill_action_matcher.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_event_systems.h"
#include "survival/generated/skill_matcher.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_event_systems.h"
#include "ui/generated/signal_matcher.h"
#include "world/generated/environment_context.h"
#include "world/generated/environment_event_systems.h"
#include "world/generated/environment_matcher.h"
#include "world/generated/match_context.h"
#include "world/generated/match_matcher.h"

namespace Installers {
namespace {

// Binds a whole list of systems in one call; the pack is expanded in both statements, so a type
// added to the list gets access to Contexts and its own binding together.
template <class... Features>
void BindFeatures(inject::Container& container, Contexts& contexts) {
  // The complete Contexts object is offered to the listed features alone. This is narrower than
  // BindContexts, which sets no such condition on the single contexts, so other classes should ask
  // for the one context they need.
  container.Bind<Contexts>().FromInstance(contexts).template WhenInjectedInto<Features...>();
  // Each feature can be asked for by its own type or by an interface it implements, and one
  // instance serves both.
  container.BindSelfAndInterfaces<Features...>().Single();
}

}  // namespace

// The statements are generated from ALL_CONTEXTS, so a context added to that list is bound without
// a change to this function. Its type must be known here, though, which is why the generated
// context headers are included above.
void BindContexts(inject::Container& container, Contexts& contexts) {
// Each entry of the list is a pair in brackets. Putting the helper's name before it turns the pair
// into the helper's two arguments: (Game, game) becomes BIND_CONTEXT_ (Game, game).
#define BIND_CONTEXT(context) BIND_CONTEXT_ context
// For (Game, game) this gives
// container.Bind<GameContext>().FromInstance(contexts.game()).Single(); with the semicolon
// included, so FOR_EACH needs no separator. It uses the names container and contexts from the
// function around it.
#define BIND_CONTEXT_(Name, accessor) \
  container.Bind<Name##Context>().FromInstance(contexts.accessor()).Single();
  FOR_EACH(BIND_CONTEXT, ALL_CONTEXTS)
}

// This list is kept by hand, unlike the one in BindContexts: a newly generated event system needs
// its header above and its name here. BindFeatures supplies Contexts as well, so nothing has to be
// bound beforehand for it.
void BindEventSystems(inject::Container& container, Contexts& contexts) {
  BindFeatures<GameEventSystems, InputEventSystems, ActionEventSystems, SignalEventSystems,
               MarkerEventSystems, QuestEventSystems, BuffEventSystems, SkillEventSystems,
               SkillActionEventSystems, ContainerEventSystems, ContainerActionEventSystems,
               ContainerItemEventSystems, AttributeEventSystems, AttributeActionEventSystems,
               EnvironmentEventSystems, CraftSlotEventSystems, CraftStationEventSystems,
               SchedulerEventSystems, PlayerActionEventSystems>(container, contexts);
}

// Each call passes the group of entities in one context that match Destroyed. The list is written
// out by hand, so a new context gets no cleanup from here until a line is added. Accessor and
// matcher must name the same context; take care with close names such as buff and buffAction,
// which are separate contexts with separate matchers.
void BindDestroyedCleanups(inject::Container& container, Contexts& contexts) {
  BindDestroyedCleanup(container, contexts.game().GetGroup(GameMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.input().GetGroup(InputMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.action().GetGroup(ActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.signal().GetGroup(SignalMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.marker().GetGroup(MarkerMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.quest().GetGroup(QuestMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.buff().GetGroup(BuffMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.skill().GetGroup(SkillMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.skillAction().GetGroup(SkillActionMatcher::Destroyed()));
  // Two different things share a word here: the first argument is the injection container, while
  // contexts.container() is the context of the game's own containers.
  BindDestroyedCleanup(container, contexts.container().GetGroup(ContainerMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.containerAction().GetGroup(ContainerActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.containerItem().GetGroup(ContainerItemMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.attribute().GetGroup(AttributeMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.attributeAction().GetGroup(AttributeActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.environment().GetGroup(EnvironmentMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.craftSlot().GetGroup(CraftSlotMatcher::Destroyed()));
  // Has a cleanup although BindEventSystems lists no event systems for it; the two lists are
  // independent.
  BindDestroyedCleanup(container, contexts.craftAction().GetGroup(CraftActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.craftStation().GetGroup(CraftStationMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.scheduler().GetGroup(SchedulerMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.playerAction().GetGroup(PlayerActionMatcher::Destroyed()));
  // From here to the end, too, the contexts have no entry in BindEventSystems. Having no event
  // systems bound there is therefore no reason to leave a context out of this list.
  BindDestroyedCleanup(container, contexts.missionAction().GetGroup(MissionActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.questAction().GetGroup(QuestActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.tutorial().GetGroup(TutorialMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.bodyPartsAction().GetGroup(BodyPartsActionMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.bodyParts().GetGroup(BodyPartsMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.buffAction().GetGroup(BuffActionMatcher::Destroyed()));
  // The doubled name follows the usual pattern: the matcher of the Match context.
  BindDestroyedCleanup(container, contexts.match().GetGroup(MatchMatcher::Destroyed()));
  BindDestroyedCleanup(container, contexts.mission().GetGroup(MissionMatcher::Destroyed()));
}

}  // namespace Installers
