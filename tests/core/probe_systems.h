/*
 * Supplies systems that do little more than record that they were called. A Probe writes its name
 * and the hook, such as "a.Execute", into a list that several probes can share, so the order
 * between them can be compared as text. PausedCounter counts the entities that a reactive system
 * is handed.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/generated/scheduler_context.h"
#include "core/generated/scheduler_matcher.h"
#include "core/loop/main_feature.h"

namespace Probes {

using Calls = std::vector<std::string>;

// Has a method for every hook, and implements those that it is told to.
template <class... Hooks>
struct Probe : Implements<Hooks...> {
  Probe(Calls& calls, std::string name) : calls(calls), name(std::move(name)) {}
  void Note(const std::string& hook) {
    // Noted before also runs, so a call that throws or changes the loop still appears in the list.
    calls.push_back(name + "." + hook);
    if (also) also();
  }
  // These methods lack override, because a hook that is not among Hooks leaves its method without
  // a base to override.
  virtual void Start() { Note("Start"); }
  virtual void Reset() { Note("Reset"); }
  virtual void Initialize() { Note("Initialize"); }
  virtual void Execute() { Note("Execute"); }
  virtual void Cleanup() { Note("Cleanup"); }
  virtual void Late() { Note("Late"); }
  virtual void Fixed() { Note("Fixed"); }
  virtual void LateFixed() { Note("LateFixed"); }
  virtual void Gui() { Note("Gui"); }
  virtual void Gizmo() { Note("Gizmo"); }

  // Only a reference: the list must outlive the probe.
  Calls& calls;
  std::string name;
  std::function<void()> also;
};

struct PausedCounter final : Extends<ecs::AReactiveSystemWithPool<SchedulerEntity>, ecs::ICleanupSystem> {
  explicit PausedCounter(SchedulerContext& context)
      : Extends(context, SchedulerMatcher::Paused().AddedOrRemoved()) {}
  bool Filter(SchedulerEntity*) override { return true; }
  void Execute(const std::vector<SchedulerEntity*>& entities) override { seen += entities.size(); }
  void Cleanup() override { ++cleanups; }

  std::size_t seen = 0;
  int cleanups = 0;
};

}  // namespace Probes
