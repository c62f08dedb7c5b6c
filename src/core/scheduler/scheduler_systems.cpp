#include "core/scheduler/scheduler_systems.h"

#include <utility>

#include "core/generated/accumulator_component.h"
#include "core/generated/interval_sec_component.h"
#include "core/generated/scheduled_action_component.h"
#include "core/generated/scheduler_matcher.h"
#include "core/generated/timer_sec_component.h"
#include "core/systems/give_turn.h"
#include "ecs/entity_lists.h"

namespace {

bool HasTimerRunOut(const SchedulerEntity& entity) {
  if (!entity.hasTimerSec()) return false;
  const float passed = entity.accumulator().Value;
  // One of 0 s that a timer's action has made waits for its first frame, or it would end before it fires.
  return passed > 0 && passed >= static_cast<float>(entity.timerSec().Value);
}

void Fire(const ASchedulerSystem& system, SchedulerEntity& entity) {
  // Taken out for the time of the call, in which it may destroy its entity or put another in its place.
  auto action = std::exchange(entity.scheduledAction().Value, nullptr);
  GiveTurn(system, action);
  if (entity.hasScheduledAction() && !entity.scheduledAction().Value) {
    entity.scheduledAction().Value = std::move(action);
  }
}

}  // namespace

ExecuteScheduledActionSystem::ExecuteScheduledActionSystem(SchedulerContext& scheduler,
                                                           MvUtils::TimeProvider::ITimeProvider& timeProvider)
    : running_(scheduler.GetGroup(
          SchedulerMatcher::AllOf(SchedulerMatcher::ScheduledAction(), SchedulerMatcher::Accumulator())
              .AnyOf(SchedulerMatcher::IntervalSec(), SchedulerMatcher::TimerSec())
              .NoneOf(SchedulerMatcher::Paused(), SchedulerMatcher::Destroyed()))),
      timeProvider_(timeProvider) {}

void ExecuteScheduledActionSystem::Execute() {
  for (SchedulerEntity* entity : ecs::Copy(running_)) {
    entity->ReplaceAccumulator(entity->accumulator().Value + timeProvider_.DeltaTime());
  }
}

ASchedulerSystem::ASchedulerSystem(SchedulerContext& scheduler)
    : AReactiveSystemWithPool(scheduler, SchedulerMatcher::Accumulator().Added()) {}

bool ASchedulerSystem::Filter(SchedulerEntity* entity) {
  return entity->hasAccumulator() && !entity->isPaused() && !entity->isDestroyed() && IsDue(*entity);
}

void ASchedulerSystem::Execute(const std::vector<SchedulerEntity*>& entities) {
  for (SchedulerEntity* entity : entities) {
    // An earlier one's action may have cancelled it.
    if (Filter(entity)) OnDue(*entity);
  }
}

bool IntervalSystem::IsDue(const SchedulerEntity& entity) const {
  return entity.hasIntervalSec() &&
         entity.accumulator().Value >= static_cast<float>(entity.intervalSec().Value);
}

void IntervalSystem::OnDue(SchedulerEntity& entity) {
  // In place: no collector is to take it for time that has passed.
  entity.accumulator().Value -= static_cast<float>(entity.intervalSec().Value);
  Fire(*this, entity);
}

bool TimerSystem::IsDue(const SchedulerEntity& entity) const { return HasTimerRunOut(entity); }

void TimerSystem::OnDue(SchedulerEntity& entity) { Fire(*this, entity); }

bool ElapsedSystem::IsDue(const SchedulerEntity& entity) const { return HasTimerRunOut(entity); }
