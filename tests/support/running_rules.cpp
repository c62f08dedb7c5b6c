/*
 * Collects systems and bindings, builds a game container from them and drives it frame by frame on
 * a device of its own. Use, LeaveOut and Override fill lists in State and throw once the rules are
 * composed. Compose turns the lists into a scene context, makes the player and runs the steps that
 * waited for him; after that Step and Play advance the device, and End destroys the context's
 * object. Log entries are gathered from the start, with the errors in a list of their own as well.
 */
#include "running_rules.h"

#include <algorithm>

#include "composition/context_bindings.h"
#include "composition/game_classes.h"
#include "composition/game_signals.h"
#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/loop/bootstrap.h"
#include "core/module.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/context.h"
#include "project_root.h"
#include "scenarios/harness/fresh_process.h"
#include "survival/module.h"
#include "types/log.h"
#include "types/numbers.h"
#include "ui/buffs_view_controller.h"
#include "world/game_entities.h"

namespace {

using Binding = std::function<void(inject::Container&)>;

// Carries the install function on the context's object. It has to be set before the context runs,
// because calling an empty std::function throws.
struct RulesInstaller final : inject::Installer {
  void InstallBindings(inject::Container& container) override { install(container); }

  Binding install;
};

struct HiddenBuffRow final : Implements<Game::Ui::Buffs::IBuffsViewController> {
  void AddBuff(BuffEntity&) override {}
  void RemoveBuff(BuffEntity&) override {}
};

// Registers the game's classes before the device is made, since State calls this to initialise its
// device.
engine::DeviceSettings WithShippedContent() {
  RegisterGameClasses();
  return {.content = ShippedContent()};
}

}  // namespace

struct RunningRules::State {
  void Install(inject::Container& container, bool isDebug) const {
    Contexts& contexts = Contexts::sharedInstance();
    Installers::BindContexts(container, contexts);
    EcsClientInstaller::Install(container, SystemsThatTakePart(), isDebug);
    Installers::BindEventSystems(container, contexts);
    Installers::BindDestroyedCleanups(container, contexts);
    Modules::Core::BindMainLoop(container);
    Installers::DeclareGameSignals(container);
    // Bindings run in the order of Use. The overrides follow, so that a Rebind from Fake has the
    // last word.
    for (const Binding& bind : bindings) bind(container);
    for (const Binding& bind : overrides) bind(container);
  }

  // Walks the game's own order, not that of registration: with A before B there, registering B and
  // then A still gives A, B. A registered system that this order does not name takes no part.
  SystemRegistry SystemsThatTakePart() const {
    SystemRegistry taking;
    for (const SystemPlace& place : SystemOrder()) {
      const inject::Class* const system = registered.Find(place.name);
      if (system && !std::ranges::count(leftOut, place.name)) taking.Add(*system);
    }
    return taking;
  }

  void RequireUncomposed() const {
    if (context != nullptr) throw types::InvalidOperationError("The rules are composed already");
  }

  // Members are destroyed in reverse: the device goes before the kept objects and functions, the
  // listener before the lists it writes to, and the process state last of all.
  FreshProcess process;
  std::vector<std::string> lines;
  std::vector<std::string> errors;
  // Anything but Log and Warning goes into both lists, so taking the errors leaves the full log as
  // it was. The lambda holds this State's address, which stays the same behind the unique_ptr.
  types::Log::Listening listening = types::Log::ListenToThisThread([this](const types::LogEntry& entry) {
    lines.push_back(entry.message);
    if (entry.kind != types::LogKind::Log && entry.kind != types::LogKind::Warning) {
      errors.push_back(entry.message);
    }
  });
  // Keeps alive what was lent out by reference, such as the vectors that Record returns.
  std::vector<std::shared_ptr<void>> kept;
  SystemRegistry registered;
  std::vector<std::string> leftOut;
  std::vector<Binding> bindings;
  std::vector<Binding> overrides;
  std::vector<std::function<void()>> afterPlayer;
  engine::Device device{WithShippedContent()};
  engine::Handle<inject::SceneContext> context;
};

// The base of all rules. Survival gives only its services here; its systems come with UseSurvival
// or UseHudPanels.
RunningRules::RunningRules() : state_(std::make_unique<State>()) {
  Use(Modules::Core::RegisterSystems, Modules::Core::BindGameServices, Modules::Survival::BindGameServices);
}

// Defined here because unique_ptr needs the complete State to delete it.
RunningRules::~RunningRules() = default;

void RunningRules::UseSurvival() {
  Use(Modules::Survival::RegisterSystems, Modules::Survival::BindEquipmentBuffs,
      Modules::Survival::BindAttributeBuffs,
      [](inject::Container& container) { container.BindInterfaces<HiddenBuffRow>().Single(); });
}

// The name is checked against the whole system order, so a misspelt one throws. It need not be
// registered yet, so this may come before or after Use.
void RunningRules::LeaveOut(std::string_view systemName) {
  state_->RequireUncomposed();
  if (!std::ranges::count(SystemOrder(), systemName, &SystemPlace::name)) {
    throw types::KeyNotFoundError("There is no system " + std::string(systemName));
  }
  state_->leftOut.emplace_back(systemName);
}

// Runs at once, unlike a binding, which is stored until there is a container.
void RunningRules::Add(std::function<void(SystemRegistry&)> registerSystems) {
  state_->RequireUncomposed();
  registerSystems(state_->registered);
}

void RunningRules::Add(Binding bind) {
  state_->RequireUncomposed();
  state_->bindings.push_back(std::move(bind));
}

void RunningRules::Override(Binding bind) {
  state_->RequireUncomposed();
  state_->overrides.push_back(std::move(bind));
}

void RunningRules::Compose() {
  state_->RequireUncomposed();
  const auto object = engine::SceneObject::Create("GameContext");
  state_->context = &object->Add<inject::SceneContext>();
  // Only stored here; Run below calls for it. Thus isDebug counts as it stands when the rules are
  // composed.
  object->Add<RulesInstaller>().install = [this](inject::Container& container) {
    state_->Install(container, isDebug);
  };
  state_->context->Run();
  // The systems watch only what comes after them; and what one of them lacks is raised here, not logged.
  Get<IBootstrap>();
  // Without a player the steps from AfterPlayer are skipped too.
  if (!makesPlayer) return;
  CreatePlayer(contexts().game(), Get<Db::Player::IPlayerParameters>());
  for (const auto& step : state_->afterPlayer) step();
}

void RunningRules::Start() {
  if (state_->context == nullptr) Compose();
  Step();
}

void RunningRules::Step(int frames) {
  for (int frame = 0; frame < frames; ++frame) StepBy(FrameSeconds);
}

void RunningRules::StepBy(double seconds) { state_->device.Step(seconds); }

// Rounds to whole frames: 0.1 seconds are 3 frames, and 0.01 seconds, a third of a frame, are
// none.
void RunningRules::Play(double seconds) { Step(types::RoundToInt(seconds / FrameSeconds)); }

void RunningRules::End() {
  // Lets a fixture call this even when its test composed nothing.
  if (!state_->context) return;
  engine::Destroy(state_->context->object());
  Step(2);  // its services go a frame after the object
}

inject::Container& RunningRules::Project() { return *inject::ProjectContext::FindOrMake().container(); }

inject::Container& RunningRules::GameScene() {
  if (!state_->context) throw types::InvalidOperationError("The rules are not running");
  return *state_->context->container();
}

// Throws where the context would give null, so callers get a reference without checking.
GameEntity& RunningRules::Player() {
  GameEntity* const player = contexts().game().playerEntity();
  if (!player) throw types::InvalidOperationError("There is no player");
  return *player;
}

Uid RunningRules::PlayerUid() { return Player().uid().Value; }

const std::vector<std::string>& RunningRules::LogLines() const { return state_->lines; }

// Leaves an empty list behind, so an error is handed out once.
std::vector<std::string> RunningRules::TakeErrors() { return std::exchange(state_->errors, {}); }

// The list is run once, at the end of Compose, so a step has to be added before that.
void RunningRules::AfterPlayer(std::function<void()> step) { state_->afterPlayer.push_back(std::move(step)); }

void RunningRules::Keep(std::shared_ptr<void> object) { state_->kept.push_back(std::move(object)); }

engine::Resources& RunningRules::resources() { return state_->device.resources(); }
