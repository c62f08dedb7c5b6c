#pragma once

#include <map>
#include <span>
#include <string_view>

#include "inject/container.h"

// A place in the order in which the systems run.
struct SystemPlace {
  enum Mark { Always, Debug };

  // Of the class, without its namespace.
  std::string_view name;
  // The builds that have the system. A mode is marked on its class; see core/systems/mode_only.h.
  Mark mark = Always;
};

// All systems of the game; see system_order.cpp.
std::span<const SystemPlace> SystemOrder();

// The classes of the systems, by name. Each folder adds its own; when one runs is up to SystemOrder alone.
class SystemRegistry {
 public:
  // An error for a class that has no place in the order, or whose name is taken.
  template <class... Systems>
  void Add() {
    (Add(inject::ClassOf<Systems>()), ...);
  }
  void Add(const inject::Class& system);
  // Null when nobody has added it.
  const inject::Class* Find(std::string_view name) const;

 private:
  std::map<std::string_view, const inject::Class*> systems_;
};

struct EcsClientInstaller {
  // Binds, in their order, the systems of this kind of build and of the current mode. Those that the registry
  // lacks are left out, so that some rules can run alone.
  static void Install(inject::Container& container, const SystemRegistry& registry, bool isDebug);
};
