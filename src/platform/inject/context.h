#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/assets.h"
#include "engine/device/frame.h"
#include "engine/objects/component.h"
#include "inject/container.h"
#include "rx/subscription.h"

namespace inject {

// Binds services. Stands on the object of a context, which calls it once; it may use what was bound before.
class Installer : public engine::Component {
 public:
  virtual void InstallBindings(Container& container) = 0;
};

// The same as an asset, which several contexts may list.
class InstallerAsset : public engine::DataAsset {
 public:
  virtual void InstallBindings(Container& container) = 0;
};

// Gives objects the services of a container. Its installers are the assets listed here, then the components
// on its own object, in their order.
class Context : public engine::Component {
 public:
  // Null until the context has run.
  Container* container() const { return container_.get(); }

  std::vector<std::shared_ptr<InstallerAsset>> installers;

  void OnDestroyed() override;

 protected:
  void Install(Container& container);
  void Install(Container& container, const std::vector<std::shared_ptr<InstallerAsset>>& assets);

  std::shared_ptr<Container> container_;

  RECORD(Context, (installers))
};

// Adds its installers, and the objects of its scene, to the context of another scene. It runs with that one,
// before the installers there.
class DecoratorContext final : public Context {
 public:
  // The name of the object that bears the other context.
  std::string contextName;
  // These install after its other installers.
  std::vector<std::shared_ptr<InstallerAsset>> lateInstallers;

  void Run(Container& container);
  void OnCreated() override;

  RECORD_EXTENDS(DecoratorContext, Context, (contextName), (lateInstallers))

 private:
  friend class SceneContext;

  engine::Hook startHold_;
};

// A context with a container of its own, which ticks with the frames.
class ContainerContext : public Context {
 public:
  void OnDestroyCertain() override { End(); }

 protected:
  // Installs, gives the objects below these roots their services, then makes what is not lazy. An exception
  // that leaves any of it leaves this call, and the container ends.
  void Run(std::shared_ptr<Container> parent, const std::vector<engine::SceneObject*>& roots,
           const std::vector<DecoratorContext*>& decorators = {});
  // Calls the dispose hooks.
  void End();

  // What stands in the scene starts when these go: after the services have been initialised.
  std::vector<engine::Hook> startHolds_;

 private:
  void Tick(void (Container::*tick)());

  std::vector<engine::Hook> ticks_;
};

// The services of one scene. The objects that stand in it get theirs when the context runs.
class SceneContext final : public ContainerContext {
 public:
  // The first in the loaded scenes whose object has exactly this name, or null.
  static SceneContext* Find(std::string_view objectName);

  // When its scene is there. Otherwise somebody else runs it.
  bool runsByItself = false;

  void Run();
  void OnCreated() override;

  RECORD_EXTENDS(SceneContext, Context, (runsByItself))

 private:
  rx::SubscriptionGroup subscriptions_;
};

// The services that all scenes share. The object is made when a scene first needs it, from the template
// "ProjectContext", and stays when scenes change. Destroying it ends the services; the next scene begins with
// new ones.
class ProjectContext final : public ContainerContext {
 public:
  // Null when there is none.
  static ProjectContext* Find();
  static ProjectContext& FindOrMake();

  RECORD_EXTENDS(ProjectContext, Context)
};

// Lets content files name the classes of this layer.
void RegisterInjectClasses();

}  // namespace inject
