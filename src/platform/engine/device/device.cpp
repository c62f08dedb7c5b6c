/*
 * Holds the services of the one current device in a State and drives them frame by frame. Step
 * runs the frame loop, and hooks that the State sets up feed the workers and the scheduler from
 * it. Quit only sets a flag, which Step turns into the quit callbacks once the frame is over. The
 * destructor takes things down in a fixed order while Current still finds the device.
 */
#include "engine/device/device.h"

#include <cstdlib>
#include <deque>
#include <utility>

#include "engine/content/engine_classes.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/phone.h"
#include "engine/device/prefs.h"
#include "engine/device/routines.h"
#include "engine/objects/object_tree.h"
#include "io/workers.h"
#include "rx/scheduler.h"
#include "types/errors.h"

namespace engine {
namespace {

Device* current = nullptr;

std::filesystem::path MakeTemporaryFolder() {
  // mkdtemp replaces the X's in place, so the pattern then holds the name of the new folder.
  std::string pattern = std::filesystem::temp_directory_path() / "device-XXXXXX";
  if (!mkdtemp(pattern.data())) throw types::Error("Cannot make a temporary folder for the device's data");
  return pattern;
}

DeviceSettings WithDataFolder(DeviceSettings settings) {
  if (settings.persistentData.empty())
    settings.persistentData = MakeTemporaryFolder();
  else
    std::filesystem::create_directories(settings.persistentData);
  return settings;
}

}  // namespace

struct Device::State {
  explicit State(DeviceSettings given)
      : ownsData(given.persistentData.empty()),
        settings(WithDataFolder(std::move(given))),
        random(settings.seed) {
    clock.SetUtcNow(settings.startUtc);
    clock.utcOffset(settings.utcOffset);
    // Routines has added its hooks by now, since members are built before this body runs. At
    // FrameEnd, routines therefore resume before the scheduler ends its frame.
    hooks = {
        frame.On(Moment::MainThreadWork, [this] { workers.Advance(clock.unscaledDeltaTime()); }),
        frame.On(Moment::MainThreadWork, [this] { workers.RunStepped(); }),
        frame.On(Moment::MainThreadWork, [this] { workers.Collect(); }),
        frame.On(Moment::MainThreadWork, [this] { scheduler.BeginFrame(clock.deltaTime()); }),
        frame.On(Moment::Timers, [this] { scheduler.Update(); }),
        frame.On(Moment::FrameEnd, [this] { scheduler.EndFrame(); }),
    };
  }

  ~State() {
    // Removes only a folder that was made here, never one that the caller named. The error code
    // keeps remove_all from throwing out of a destructor.
    if (!ownsData) return;
    std::error_code ignored;
    std::filesystem::remove_all(settings.persistentData, ignored);
  }

  // Must stay ahead of settings: it looks at the given path before that is moved away and filled
  // in.
  bool ownsData;
  DeviceSettings settings;
  types::Random random;
  // Order matters from here on: the frame loop refers to the clock, and the tree and the routines
  // to the frame loop. Members are built downwards and destroyed upwards.
  Clock clock;
  FrameLoop frame{clock};
  rx::Scheduler scheduler;
  io::Workers workers{settings.hasThreads ? io::Workers::Mode::Threads : io::Workers::Mode::Stepped};
  Phone phone{settings};
  Prefs prefs{settings.persistentData / "prefs.json"};
  Resources resources{settings.content};
  Scenes scenes;
  ObjectTree tree{frame};
  Routines routines{frame, clock};
  std::deque<std::pair<types::TypeToken, std::shared_ptr<void>>> parts;
  // Stands below the services so that the hooks go first, as their actions use them.
  std::vector<Hook> hooks;
  bool hasQuit = false;
  bool hasToldQuit = false;

  void TellQuit() {
    // Set before the broadcast, so the callbacks run once even though both Step and the destructor
    // come here.
    if (std::exchange(hasToldQuit, true)) return;
    tree.Broadcast([](Component& component) { component.OnApplicationQuit(); });
    prefs.Save();
  }
};

Device::Device(DeviceSettings settings) {
  if (current) throw types::InvalidOperationError("There is a device already");
  RegisterEngineClasses();
  state_ = std::make_unique<State>(std::move(settings));
  // Set last, so a State that fails to build leaves no current device behind.
  current = this;
}

Device::~Device() {
  state_->TellQuit();
  state_->scenes.UnloadAll();
  state_->routines.StopAll();
  state_->workers.Finish();  // they may use the services that go with the parts
  // A part that is asked for during this is appended and goes in a later round.
  while (!state_->parts.empty()) {
    // Taken out first: on its way it may ask for other parts.
    const std::shared_ptr<void> part = std::move(state_->parts.back().second);
    state_->parts.pop_back();
  }
  // Catches what was changed since TellQuit saved, by the scenes or parts on their way out.
  state_->prefs.Save();
  current = nullptr;  // whatever goes with the state finds no device any more
}

Device& Device::Current() {
  if (!current) throw types::InvalidOperationError("There is no device");
  return *current;
}

bool Device::Exists() { return current != nullptr; }

void Device::Step(double seconds) {
  state_->frame.Step(seconds);
  if (state_->hasQuit) state_->TellQuit();
}

DeviceSettings& Device::settings() { return state_->settings; }
Clock& Device::clock() { return state_->clock; }
FrameLoop& Device::frame() { return state_->frame; }
types::Random& Device::random() { return state_->random; }
Phone& Device::phone() { return state_->phone; }
Prefs& Device::prefs() { return state_->prefs; }
Resources& Device::resources() { return state_->resources; }
Scenes& Device::scenes() { return state_->scenes; }
Routines& Device::routines() { return state_->routines; }
rx::Scheduler& Device::scheduler() { return state_->scheduler; }
io::Workers& Device::workers() { return state_->workers; }

// Adds an empty slot for a new type, which Part then fills. The constructor of a part may ask for
// further parts while Part holds this reference; a deque keeps it valid when they are appended.
std::shared_ptr<void>& Device::PartOf(types::TypeToken type) {
  for (auto& [partType, part] : state_->parts) {
    if (partType == type) return part;
  }
  return state_->parts.emplace_back(type, nullptr).second;
}

void Device::SetFocused(bool focused) {
  state_->tree.Broadcast([=](Component& component) { component.OnApplicationFocus(focused); });
}

void Device::SetPaused(bool paused) {
  state_->tree.Broadcast([=](Component& component) { component.OnApplicationPause(paused); });
  // Comes after the callbacks, so what components store in them is written too.
  if (paused) state_->prefs.Save();
}

void Device::Quit() { state_->hasQuit = true; }
bool Device::HasQuit() const { return state_->hasQuit; }

// Defined here because Device::State is complete only in this file.
ObjectTree& ObjectTree::Current() { return Device::Current().state_->tree; }

}  // namespace engine
