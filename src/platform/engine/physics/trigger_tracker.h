#pragma once

#include <memory>
#include <typeinfo>
#include <unordered_set>
#include <vector>

#include "engine/physics/triggers.h"

// For the physics' own sources.
namespace engine {

struct TriggerStreams {
  rx::Subject<Handle<Collider>> enters;
  rx::Subject<Handle<Collider>> stays;
  rx::Subject<Handle<Collider>> exits;
};

// What the tracker keeps in each body.
struct TriggerState {
  // As the collider was told. The two of a pair hold each other until they exit.
  std::vector<Handle<Collider>> overlaps;
  // Null until somebody asks for one.
  std::unique_ptr<TriggerStreams> streams;
  bool stirred = false;
  bool watched = false;
  bool marked = false;
};

// Tells enters, stays and exits. A step looks only at bodies that have changed since the last one, and at
// overlaps whose stays somebody may hear: what rests costs nothing.
class TriggerTracker {
 public:
  // The body may overlap others than before.
  void Stir(PhysicsBody& body);
  void Step(PhysicsWorld& world);
  // Lets go of all colliders, none of which is enabled any more, without telling them.
  void Clear();

 private:
  struct Pair {
    Handle<Collider> one;
    Handle<Collider> other;
  };

  void Compare(PhysicsBody& body, PhysicsWorld& world);
  void Enter(Collider& collider, const Handle<Collider>& other);
  void Exit(Collider& collider, const Handle<Collider>& other);
  void TellStays();
  void Watch(Collider& collider);
  TriggerHandler* AsHandler(Component& component);
  void Tell(Collider& collider, const Handle<Collider>& other,
            void (TriggerHandler::*callback)(const Handle<Collider>&),
            rx::Subject<Handle<Collider>> TriggerStreams::*stream);

  std::vector<Handle<Collider>> stirred_;
  std::vector<Handle<Collider>> watched_;
  // Of components that were found to be no handlers.
  std::unordered_set<const std::type_info*> deafClasses_;

  // Kept so that a step allocates nothing, the emptied lists of overlaps too.
  std::vector<PhysicsBody*> found_;
  std::vector<Pair> exits_;
  std::vector<Pair> enters_;
  std::vector<std::vector<Handle<Collider>>> spareLists_;
};

}  // namespace engine
