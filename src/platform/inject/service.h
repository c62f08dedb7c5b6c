#pragma once

#include <vector>

#include "types/interfaces.h"

// What a class writes so that a container can make it: its needs as a constructor, its offers as its bases.
//
//   class FurnitureFactory final : public Implements<IFurnitureFactory> {
//    public:
//     INJECT(FurnitureFactory(IObjectsSettingBase& objects, std::vector<IConstructor*> constructors));
//
// Constructor parameters and what they are given:
//   T&                  the one T that is bound; an error when there is none
//   T*                  the same, or null when there is none
//   std::vector<T*>     every T that is bound, in binding order: own container first, then those above
//   inject::OwnList<T>  the same from the own container alone
//   std::shared_ptr<T>  the one T, to be kept by the consumer: for what is made anew for each of them
//   engine::Handle<T>   the one scene object or component
//   T                   a copy: numbers, texts and records, mostly arguments of the binding
//
// Only a class with parameters needs the mark. Default arguments and "explicit" have no place in it.
#define INJECT(...)                                         \
  using InjectedConstructor [[maybe_unused]] = __VA_ARGS__; \
  __VA_ARGS__

namespace inject {

class Container;

template <class T>
class OwnList : public std::vector<T*> {
 public:
  using std::vector<T*>::vector;
};

// For objects that also take services after their construction: scene components, which the engine makes, and
// classes whose subclasses would otherwise have to pass everything on.
class Injected {
 public:
  virtual ~Injected() = default;
  // Takes what the class needs. Overriders call their base first.
  virtual void Inject(Container& /*container*/) {}
  // Once all classes of the object have taken theirs.
  virtual void OnInjected() {}
};

// --- hooks: a container calls them on whatever is bound to these interfaces in it

struct IInitializable {
  virtual ~IInitializable() = default;
  // Once, before the container's first tick.
  virtual void Initialize() = 0;
};

struct ITickable {
  virtual ~ITickable() = default;
  virtual void Tick() = 0;
};

struct ILateTickable {
  virtual ~ILateTickable() = default;
  virtual void LateTick() = 0;
};

struct IFixedTickable {
  virtual ~IFixedTickable() = default;
  virtual void FixedTick() = 0;
};

// Called by the GuiRenderableManager, where one is bound.
struct IGuiRenderable {
  virtual ~IGuiRenderable() = default;
  virtual void GuiRender() = 0;
};

struct IDisposable {
  virtual ~IDisposable() = default;
  // When the container ends, in reverse order of initialisation.
  virtual void Dispose() = 0;
};

}  // namespace inject
