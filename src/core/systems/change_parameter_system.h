#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "core/uid.h"
#include "ecs/reactive_system.h"

// Carries out the requests of a frame to change one parameter, such as health: flags them destroyed, sums
// them for each target, and changes each target once, in the order in which they were first named.
template <class TValue, class EObservedEntity, class UTargetEntity>
class AChangeParameterSystem : public ecs::AReactiveSystemWithPool<EObservedEntity> {
 protected:
  AChangeParameterSystem(ecs::Context<EObservedEntity>& observed,
                         const ecs::Trigger<EObservedEntity>& trigger, ecs::Context<UTargetEntity>& target)
      : ecs::AReactiveSystemWithPool<EObservedEntity>(observed, trigger), target_(target) {}

  void Execute(const std::vector<EObservedEntity*>& requests) final {
    targetToTotal_.clear();
    for (EObservedEntity* request : requests) {
      request->isDestroyed(true);
      const Uid target = GetTarget(request);
      TValue delta = GetDelta(request);
      const auto known = std::ranges::find(targetToTotal_, target, &Total::first);
      if (known == targetToTotal_.end())
        targetToTotal_.emplace_back(target, std::move(delta));
      else
        known->second = Add(known->second, delta);
    }
    for (const auto& [uid, total] : targetToTotal_) {
      // A target may have gone since the request was made.
      if (UTargetEntity* target = GetEntityWithUid(target_, uid)) UpdateParameter(target, total);
    }
  }

  // Null when there is none.
  virtual UTargetEntity* GetEntityWithUid(ecs::Context<UTargetEntity>& context, Uid uid) = 0;
  virtual Uid GetTarget(EObservedEntity* request) = 0;
  virtual TValue GetDelta(EObservedEntity* request) = 0;
  // The base is the total of the earlier requests.
  virtual TValue Add(const TValue& base, const TValue& added) = 0;
  virtual void UpdateParameter(UTargetEntity* target, const TValue& total) = 0;

 private:
  using Total = std::pair<Uid, TValue>;

  ecs::Context<UTargetEntity>& target_;
  // A frame names few targets.
  std::vector<Total> targetToTotal_;
};
