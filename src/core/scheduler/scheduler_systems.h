#pragma once

#include <vector>

#include "core/generated/scheduler_context.h"
#include "core/loop/time_provider.h"
#include "inject/service.h"

// Lets the frame's time pass for all timers and intervals. The three systems below follow in this order.
class ExecuteScheduledActionSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(ExecuteScheduledActionSystem(SchedulerContext& scheduler,
                                      MvUtils::TimeProvider::ITimeProvider& timeProvider));

  void Execute() override;

 private:
  const ecs::Group<SchedulerEntity>& running_;
  const MvUtils::TimeProvider::ITimeProvider& timeProvider_;
};

// Deals with the entities whose time has come.
class ASchedulerSystem : public ecs::AReactiveSystemWithPool<SchedulerEntity> {
 protected:
  explicit ASchedulerSystem(SchedulerContext& scheduler);

  virtual bool IsDue(const SchedulerEntity& entity) const = 0;
  virtual void OnDue(SchedulerEntity& entity) = 0;

 private:
  bool Filter(SchedulerEntity* entity) final;
  void Execute(const std::vector<SchedulerEntity*>& entities) final;
};

// Fires intervals.
class IntervalSystem final : public ASchedulerSystem {
 public:
  INJECT(IntervalSystem(SchedulerContext& scheduler)) : ASchedulerSystem(scheduler) {}

 private:
  bool IsDue(const SchedulerEntity& entity) const override;
  void OnDue(SchedulerEntity& entity) override;
};

// Fires timers.
class TimerSystem final : public ASchedulerSystem {
 public:
  INJECT(TimerSystem(SchedulerContext& scheduler)) : ASchedulerSystem(scheduler) {}

 private:
  bool IsDue(const SchedulerEntity& entity) const override;
  void OnDue(SchedulerEntity& entity) override;
};

// Ends the timers that have fired.
class ElapsedSystem final : public ASchedulerSystem {
 public:
  INJECT(ElapsedSystem(SchedulerContext& scheduler)) : ASchedulerSystem(scheduler) {}

 private:
  bool IsDue(const SchedulerEntity& entity) const override;
  void OnDue(SchedulerEntity& entity) override { entity.isDestroyed(true); }
};
