/*
 * Runs contexts, which fill containers with bindings and give the objects standing in scenes their
 * services. A scene context collects the roots of its own scene and of its decorators' scenes and
 * takes the project's container as parent, which is made on first need. It then binds, injects,
 * creates the non-lazy objects and subscribes to the frame loop, in that order. A destroyed
 * context leaves its container in a list on the device, which main thread work empties.
 */
#include "inject/context.h"

#include <algorithm>
#include <utility>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "inject/scene_binding.h"

namespace inject {
namespace {

// Objects that go use their services to the last, so a container goes a frame after its context.
struct EndedContainers {
  // The list is emptied before the containers in it die, so whatever their destructors add waits
  // for the next round.
  explicit EndedContainers(engine::Device& device)
      : emptying(
            device.frame().On(engine::Moment::MainThreadWork, [this] { std::exchange(containers, {}); })) {}

  std::vector<std::shared_ptr<Container>> containers;
  engine::Hook emptying;
};

struct Project {
  engine::Handle<ProjectContext> context;
  bool isCopyingTemplate = false;
};

engine::SceneObject& MakeProjectObject(engine::Device& device) {
  const auto original = device.resources().Load<engine::Template>("ProjectContext");
  if (!original) return *engine::SceneObject::Create("ProjectContext");
  bool& isCopying = device.Part<Project>().isCopyingTemplate;
  // The project context is recorded only after the copy is made, so a scene context running inside
  // the template would come here again and copy without end. The second entry finds the flag set
  // and throws; the catch of the first clears it.
  if (std::exchange(isCopying, true)) {
    throw types::InvalidOperationError(
        "The template ProjectContext needs the project's services while it is made: it can have no "
        "SceneContext with runsByItself");
  }
  try {
    engine::SceneObject& copy = engine::Instantiate(*original);
    isCopying = false;
    return copy;
  } catch (...) {
    isCopying = false;
    throw;
  }
}

template <class T>
std::vector<T*> FindAll() {
  std::vector<T*> found = engine::Device::Current().scenes().FindAll<T>(engine::Inactive::Included);
  std::erase_if(found, [](const T* context) { return context->IsDestroyed(); });
  return found;
}

void RunInstaller(Container& container, auto& installer) {
  if (auto* injected = dynamic_cast<Injected*>(&installer)) container.Inject(*injected);
  installer.InstallBindings(container);
}

// Installers get their services when they install.
std::vector<engine::Handle<Injected>> FindInjected(const std::vector<engine::SceneObject*>& roots) {
  std::vector<engine::Handle<Injected>> found;
  for (const engine::SceneObject* root : roots) {
    for (Injected* injected : root->GetAllInChildren<Injected>(engine::Inactive::Included)) {
      if (!dynamic_cast<Installer*>(injected)) found.push_back(injected);
    }
  }
  return found;
}

}  // namespace

// --- Context

void Context::OnDestroyed() {
  // A decorator shares the container of its scene context, so the container lives at least until
  // both shares are gone. A context that never ran adds a null, which does no harm.
  engine::Device::Current().Part<EndedContainers>().containers.push_back(std::move(container_));
}

void Context::Install(Container& container) {
  Install(container, installers);
  for (Installer* installer : object().GetAll<Installer>()) RunInstaller(container, *installer);
}

void Context::Install(Container& container, const std::vector<std::shared_ptr<InstallerAsset>>& assets) {
  for (const auto& asset : assets) {
    if (!asset)
      throw types::NullReferenceError("The context " + object().name() + " lists an empty installer");
    RunInstaller(container, *asset);
  }
}

void DecoratorContext::Run(Container& container) {
  container_ = container.shared_from_this();
  // The context passes over these roots again later and skips the bindings that are marked as
  // installed here.
  SceneBinding::InstallAll(container, object().scene()->roots());
  Install(container);
  Install(container, lateInstallers);
}

void DecoratorContext::OnCreated() { startHold_ = object().scene()->HoldStart(); }

// --- ContainerContext

void ContainerContext::Run(std::shared_ptr<Container> parent, const std::vector<engine::SceneObject*>& roots,
                           const std::vector<DecoratorContext*>& decorators) {
  // A failed run counts too: its container is disposed but stays in place, so the context cannot
  // run again.
  if (container_) throw types::InvalidOperationError("The context " + object().name() + " has run already");
  container_ = std::make_shared<Container>(std::move(parent));
  container_->holder(object());
  // Found first: what installers add to the scene has its services already.
  const auto standing = FindInjected(roots);
  try {
    for (DecoratorContext* decorator : decorators) decorator->Run(*container_);
    SceneBinding::InstallAll(*container_, roots);
    Install(*container_);
    // An installer may have destroyed some of these objects; their handles are empty by now.
    for (const auto& injected : standing) {
      if (injected) container_->Inject(*injected);
    }
    container_->CreateRoots();
  } catch (...) {
    End();
    throw;
  }
  engine::FrameLoop& frame = engine::Device::Current().frame();
  // Subscribed last, so a container whose run failed gets no ticks.
  ticks_ = {frame.On(engine::Moment::FixedTick, [this] { Tick(&Container::FixedTick); }),
            frame.On(engine::Moment::Tick, [this] { Tick(&Container::Tick); }),
            frame.On(engine::Moment::LateTick, [this] { Tick(&Container::LateTick); })};
}

void ContainerContext::Tick(void (Container::*tick)()) {
  (*container_.*tick)();
  // The container's tick has seen to the initialise hooks by now, so the scene objects may start.
  // When it throws, the holds stay until a later tick succeeds.
  startHolds_.clear();
}

void ContainerContext::End() {
  // Ticks stop first, so none reaches a container that is disposed.
  ticks_.clear();
  if (container_) container_->Dispose();
}

// --- SceneContext

SceneContext* SceneContext::Find(std::string_view objectName) {
  for (SceneContext* context : FindAll<SceneContext>()) {
    if (context->object().name() == objectName) return context;
  }
  return nullptr;
}

void SceneContext::OnCreated() {
  startHolds_.push_back(object().scene()->HoldStart());
  subscriptions_.Add(object().scene()->unloading().Subscribe([this] { End(); }));
  if (runsByItself) Run();
}

void SceneContext::Run() {
  std::vector<const engine::Scene*> scenes{object().scene()};
  std::vector<DecoratorContext*> decorators;
  for (DecoratorContext* decorator : FindAll<DecoratorContext>()) {
    if (decorator->contextName != object().name()) continue;
    decorators.push_back(decorator);
    // The hold passes from decorator to context, so the decorator's scene also waits for the first
    // tick.
    startHolds_.push_back(std::move(decorator->startHold_));
    const engine::Scene* scene = decorator->object().scene();
    // Two decorators in one scene add it once; otherwise its objects would be injected twice.
    if (std::ranges::count(scenes, scene) == 0) scenes.push_back(scene);
  }
  std::vector<engine::SceneObject*> roots;
  for (const engine::Scene* scene : scenes)
    roots.insert(roots.end(), scene->roots().begin(), scene->roots().end());
  ContainerContext::Run(ProjectContext::FindOrMake().container()->shared_from_this(), roots, decorators);
}

// --- ProjectContext

ProjectContext* ProjectContext::Find() { return engine::Device::Current().Part<Project>().context.Get(); }

ProjectContext& ProjectContext::FindOrMake() {
  if (ProjectContext* existing = Find()) return *existing;
  engine::Device& device = engine::Device::Current();
  engine::SceneObject& object = MakeProjectObject(device);
  device.scenes().Keep(object);
  ProjectContext& context = object.GetOrAdd<ProjectContext>();
  // Recorded before the run, so an installer that asks for the project context gets this one, with
  // its container still being filled, and does not start a second.
  device.Part<Project>().context = &context;
  context.startHolds_.push_back(object.scene()->HoldStart());
  try {
    context.Run(nullptr, {&object});
  } catch (...) {
    // With the object gone the handle is empty, and the next call tries anew.
    engine::Destroy(object);
    throw;
  }
  return context;
}

void RegisterInjectClasses() {
  engine::RegisterComponent<SceneContext>();
  engine::RegisterComponent<DecoratorContext>();
  engine::RegisterComponent<ProjectContext>();
  engine::RegisterComponent<SceneBinding>();
}

}  // namespace inject
