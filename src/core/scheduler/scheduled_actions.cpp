/*
 * Builds the entities that the scheduler's systems work on. Each creator goes through CreateAction
 * for the uid, the accumulator and the action, and then adds the component that decides how it
 * runs: TimerSec for once, IntervalSec for again and again. The systems find entities by these
 * components, so a caller has nothing to register.
 */
#include "core/scheduler/scheduled_actions.h"

#include <utility>

#include "core/generated/scheduler_context.h"
#include "core/uid_generator.h"
#include "game_model/generated/name_component.h"

namespace {

SchedulerEntity* CreateAction(SchedulerContext& context, std::function<void()> action,
                              std::optional<Uid> uid) {
  SchedulerEntity* const entity = context.CreateEntity();
  // A uid that is passed in is taken as it is; no check is made here that it is unique.
  entity->AddUid(uid ? *uid : UidGenerator::Next());
  entity->AddAccumulator(0);
  entity->AddScheduledAction(std::move(action));
  return entity;
}

}  // namespace

SchedulerEntity* SchedulerExtensions::CreateTimerAction(SchedulerContext& context,
                                                        std::function<void()> action, int timerSec,
                                                        std::optional<Uid> uid) {
  SchedulerEntity* const entity = CreateAction(context, std::move(action), uid);
  // Even a timer of 0 waits for a frame in which time passes, since TimerSystem wants an
  // accumulator above 0.
  entity->AddTimerSec(timerSec);
  entity->AddElapsedSec(timerSec);
  return entity;
}

SchedulerEntity* SchedulerExtensions::CreateIntervalAction(SchedulerContext& context,
                                                           std::function<void()> action, int intervalSec,
                                                           std::optional<Uid> uid) {
  SchedulerEntity* const entity = CreateAction(context, std::move(action), uid);
  // With an interval of 10, an accumulator of 25 fires and drops to 15, which is enough to fire
  // again in the next frame.
  entity->AddIntervalSec(intervalSec);
  return entity;
}

SchedulerEntity* SchedulerExtensions::CreateIntervalActionWithElapsed(SchedulerContext& context,
                                                                      std::function<void()> action,
                                                                      int intervalSec, int elapsedSec,
                                                                      std::optional<Uid> uid) {
  SchedulerEntity* const entity = CreateIntervalAction(context, std::move(action), intervalSec, uid);
  entity->AddElapsedSec(elapsedSec);
  return entity;
}

SchedulerEntity* SchedulerExtensions::GetEntityByName(SchedulerContext& context, std::string_view name) {
  for (SchedulerEntity* entity : context.entities()) {
    // The creators above give no name, so the caller must add one to the returned entity for it to
    // be found here.
    if (entity->hasName() && !entity->isDestroyed() && entity->name().Value == name) return entity;
  }
  return nullptr;
}
