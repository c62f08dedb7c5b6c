#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "inject/container.h"

namespace inject {

// An interface under which files may have a component bound.
struct SceneContract {
  types::TypeToken type;
  // False when no component of the object implements the interface.
  bool (*bind)(Container& container, engine::SceneObject& object) = nullptr;

  friend bool operator==(const SceneContract&, const SceneContract&) = default;
};

namespace detail {
void RegisterSceneContract(const SceneContract& contract);
}

// Lets files name an interface; beside the registration of the classes that implement it. Again is harmless.
template <class Interface>
void RegisterSceneContract() {
  static constexpr SceneContract contract{
      types::TypeOf<Interface>(), [](Container& container, engine::SceneObject& object) {
        const engine::Handle<Interface> component = object.Get<Interface>();
        if (component) container.Bind<Interface>().FromInstance(component).Cached();
        return static_cast<bool>(component);
      }};
  detail::RegisterSceneContract(contract);
}

}  // namespace inject

// Files give the interface's name.
template <>
struct types::Describe<inject::SceneContract> {
  static const types::ValueType& Type();
};

namespace inject {

// Offers components that stand in a scene as services: for each of its contracts, the first component of its
// own object that implements it. The context that injects the object, active or not, binds them before its
// installers run.
class SceneBinding final : public engine::Component {
 public:
  // Those at and below these objects that the container does not have yet, in the order of the tree. An
  // InvalidOperationError when nothing on the object implements a contract.
  static void InstallAll(Container& container, std::span<engine::SceneObject* const> roots);

  std::vector<SceneContract> contracts;

  RECORD(SceneBinding, (contracts))

 private:
  std::weak_ptr<Container> installedIn_;
};

}  // namespace inject
