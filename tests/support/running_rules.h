#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/contexts.h"
#include "core/uid.h"
#include "engine/content/resources.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "shipped_table.h"

class GameEntity;
class SystemRegistry;

// The game's rules as they run, without its scenes and screens: the real project with the shipped tables, and
// below it a game's container with the contexts, signals, listeners, cleanups, clock, scheduler and main
// loop. Of all other systems and services it has those that are asked for, the systems in their real order.
//
//   UseInventory();
//   Fake<IDragSlotHandler>(dragImage_);
//   Table<InventorySettingsBase>().Settings->StartCapacity = 4;
//   Start();
//
// There is one at a time, with a device and a fresh process state of its own.
class RunningRules {
 public:
  static constexpr double FrameSeconds = 1.0 / 30;

  RunningRules();
  ~RunningRules();

  // --- before Compose or Start

  // Functions of a folder's module, or any others that register systems or bind services; bound in this
  // order.
  template <class... Steps>
  void Use(Steps... steps) {
    (Add(std::move(steps)), ...);
  }
  // Attributes, buffs and skills, with a row of buff icons that shows nothing.
  void UseSurvival();
  // Containers, stacks and equipment, with the real offer of paid steps and screens that show nothing. A
  // player that is made gets his three containers; the equipment has a slot for each EEquipmentType, from
  // Weapon on.
  void UseInventory();
  // Of the systems that were registered.
  void LeaveOut(std::string_view systemName);
  // In place of whatever else serves the contract in the game, a table of the project too. A reference must
  // outlive the rules (see End); a shared pointer is kept.
  template <class Contract, class Object>
  void Fake(Object&& fake) {
    auto instance = inject::detail::InstanceOf<Contract>(std::forward<Object>(fake));
    std::shared_ptr<Contract> kept(instance.owner, static_cast<Contract*>(instance.object));
    Override([kept](inject::Container& container) { container.Rebind<Contract>().FromInstance(kept); });
  }
  // Binds after everything else.
  void Override(std::function<void(inject::Container&)> bind);
  // The shipped table of that class, to be changed for this run alone.
  template <class T>
  T& Table() {
    auto table = resources().Load<T>(ShippedTable(types::TypeName<T>()));
    if (!table) throw types::KeyNotFoundError("There is no table " + types::TypeName<T>());
    return *table;
  }

  // Whether the debug systems take part.
  bool isDebug = false;
  // Not for rules that spawn their own player.
  bool makesPlayer = true;

  // --- running

  // Makes the services and systems, then the player's Game entity. Entities that are made between this and
  // Start are to the systems what a loaded game is.
  void Compose();
  // Composes unless that is done, then runs the initialise steps and the first frame.
  void Start();
  void Step(int frames = 1);
  // One frame of that length.
  void StepBy(double seconds);
  // As many frames as come nearest to that time.
  void Play(double seconds);
  // Ends the game's container, as leaving its scene does.
  void End();

  // --- looking

  // Made at the first call: choose a mode here, and give ResourceSubstitute its doubles before.
  inject::Container& Project();
  // These need Compose or Start.
  inject::Container& GameScene();
  template <class T>
  T& Get() {
    return GameScene().Resolve<T>();
  }
  GameEntity& Player();
  Uid PlayerUid();
  // The signals of that type from now on.
  template <class Signal>
  const std::vector<Signal>& Record() {
    auto heard = std::make_shared<std::vector<Signal>>();
    Keep(heard);
    GameScene().signals().Subscribe<Signal>([heard](const Signal& signal) { heard->push_back(signal); });
    return *heard;
  }

  Contexts& contexts() { return Contexts::sharedInstance(); }
  // Every line so far.
  const std::vector<std::string>& LogLines() const;
  // The errors and exceptions that were logged since the last call.
  std::vector<std::string> TakeErrors();

 private:
  struct State;

  void Add(std::function<void(SystemRegistry&)> registerSystems);
  void Add(std::function<void(inject::Container&)> bind);
  // Runs when the player's Game entity has been made.
  void AfterPlayer(std::function<void()> step);
  void Keep(std::shared_ptr<void> object);
  engine::Resources& resources();

  std::unique_ptr<State> state_;
};
