#pragma once

#include <cstddef>
#include <memory>
#include <typeinfo>

#include "ecs/live_list.h"
#include "types/interfaces.h"

namespace ecs {

// Marks a class that a system list takes; the interfaces below say in which phases it takes part.
struct ISystem {
  virtual ~ISystem() = default;
};

struct IInitializeSystem : Implements<ISystem> {
  virtual void Initialize() = 0;
};

struct IExecuteSystem : Implements<ISystem> {
  virtual void Execute() = 0;
};

struct ICleanupSystem : Implements<ISystem> {
  virtual void Cleanup() = 0;
};

struct ITearDownSystem : Implements<ISystem> {
  virtual void TearDown() = 0;
};

// An execute system that deals with what was collected since its last pass.
struct IReactiveSystem : Implements<IExecuteSystem> {
  virtual void Activate() = 0;
  // Stops collecting, and forgets what was collected.
  virtual void Deactivate() = 0;
  virtual void Clear() = 0;
};

// The systems of one phase, in order.
template <class Interface>
class SystemPhase {
 public:
  // Nothing happens when the system takes no part in the phase.
  void Add(const std::shared_ptr<ISystem>& system) { Insert(systems_.size(), system); }
  void Insert(std::size_t index, const std::shared_ptr<ISystem>& system) {
    if (auto member = std::dynamic_pointer_cast<Interface>(system)) systems_.Insert(index, std::move(member));
  }
  void Remove(const ISystem& system) {
    if (auto* member = dynamic_cast<const Interface*>(&system)) systems_.Remove(member);
  }
  // The place of the first system of exactly this class, or size().
  std::size_t Find(const std::type_info& type) const {
    std::size_t index = 0;
    while (index < systems_.size() && typeid(*systems_[index]) != type) ++index;
    return index;
  }
  std::size_t size() const { return systems_.size(); }

  template <class Visit>
  void ForEach(Visit visit) {
    systems_.ForEach(visit);
  }

 private:
  LiveList<std::shared_ptr<Interface>> systems_;
};

// Runs systems phase by phase, in the order in which they were added. May change while it runs: a system that
// is put in behind the running one still has its turn. Takes part in all phases itself, so lists nest.
class Systems : public Implements<IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem> {
 public:
  Systems();
  ~Systems() override;

  // Files the system under every phase in which it takes part. The caller sees to it that it outlives the
  // list.
  void Add(ISystem& system) { Add(std::shared_ptr<ISystem>(std::shared_ptr<void>(), &system)); }
  void Add(const std::shared_ptr<ISystem>& system);

  void Initialize() override;
  void Execute() override;
  void Cleanup() override;
  void TearDown() override;

  // For all reactive systems, those of nested lists too.
  void ActivateReactiveSystems();
  void DeactivateReactiveSystems();
  void ClearReactiveSystems();

 protected:
  SystemPhase<IInitializeSystem> initialize_;
  SystemPhase<IExecuteSystem> execute_;
  SystemPhase<ICleanupSystem> cleanup_;
  SystemPhase<ITearDownSystem> tearDown_;
};

// Systems that belong together and stand in a larger list as one, such as the event systems of a context.
using Feature = Systems;

}  // namespace ecs
