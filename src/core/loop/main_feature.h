#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <typeinfo>

#include "ecs/systems.h"
#include "types/type_token.h"

// Changes the list of systems while the game runs, also from within a system.
class IMainFeature {
 public:
  // A class of systems, exactly: none that derives from it.
  struct SystemType {
    template <class T>
    static SystemType Of() {
      return {typeid(T), types::TypeOf<T>()};
    }

    const std::type_info& info;
    types::TypeToken token;
  };

  virtual ~IMainFeature() = default;

  // Beside the system of class T in every phase in which the new one takes part; an ArgumentError at the
  // first of them that has no T. The main loop's further hooks (late, fixed and so on) are not called on it.
  template <class T>
  void AddBefore(const std::shared_ptr<ecs::ISystem>& system) {
    AddBefore(SystemType::Of<T>(), system);
  }
  template <class T>
  void AddAfter(const std::shared_ptr<ecs::ISystem>& system) {
    AddAfter(SystemType::Of<T>(), system);
  }
  virtual void AddBefore(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) = 0;
  virtual void AddAfter(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) = 0;
  // A reactive system is deactivated and leaves the execute phase alone.
  virtual void Remove(std::shared_ptr<ecs::ISystem> system) = 0;
};

// All systems of the game, in the order in which they run.
class MainFeature final : public Extends<ecs::Systems, IMainFeature> {
 public:
  using IMainFeature::AddAfter;
  using IMainFeature::AddBefore;
  void AddBefore(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) override;
  void AddAfter(SystemType neighbour, const std::shared_ptr<ecs::ISystem>& system) override;
  void Remove(std::shared_ptr<ecs::ISystem> system) override;

  // Like Execute and Cleanup, but a system that fails keeps no other from its turn. The watcher, if there is
  // one, hears of each when its turn is over.
  void ExecuteWatched(const std::function<void(const ecs::ISystem&)>& watcher);
  void CleanupWatched(const std::function<void(const ecs::ISystem&)>& watcher);

  // An ArgumentError when the phase has no system of exactly that class.
  std::size_t GetInitializeSystemIndex(SystemType type) const;
  std::size_t GetExecuteSystemIndex(SystemType type) const;
  std::size_t GetCleanupSystemIndex(SystemType type) const;
  std::size_t GetTearDownSystemIndex(SystemType type) const;

 private:
  void Insert(SystemType neighbour, std::size_t offset, const std::shared_ptr<ecs::ISystem>& system);
};
