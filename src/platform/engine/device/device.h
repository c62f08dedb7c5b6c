#pragma once

#include <concepts>
#include <filesystem>
#include <memory>
#include <string>

#include "engine/device/clock.h"
#include "engine/device/frame.h"
#include "types/enums.h"
#include "types/maths.h"
#include "types/random.h"
#include "types/type_token.h"

namespace io {
class Workers;
}

namespace rx {
class Scheduler;
}

namespace engine {

class Phone;
class Physics;
class Prefs;
class Resources;
class Routines;
class Scenes;

// The numbers that the game stores and sends; other platforms have no fixed ones.
ENUM(Platform, (MacEditor, 0), (WindowsEditor, 7), (IPhonePlayer, 8), (Android, 11))

struct DeviceSettings {
  // Read-only content: scenes, templates, tables, texts. Empty for a device without any.
  std::filesystem::path content = {};
  // The persistent data folder. Empty: a folder of its own that goes with the device.
  std::filesystem::path persistentData = {};
  std::uint64_t seed = 1;
  Platform platform = Platform::Android;
  std::string deviceId = "00000000-0000-0000-0000-000000000001";
  std::string appVersion = "1.2.3";
  // What android.os.Build$VERSION.SDK_INT says.
  int androidApiLevel = 33;
  std::string language = "en";
  // In pixels.
  types::Vector2 screenSize{1920, 1080};
  // What the wall clock shows at the start, and how far clocks on the spot are ahead of it.
  types::DateTime startUtc = types::DateTime::FromUnixSeconds(1'700'000'000);
  types::TimeSpan utcOffset = {};
  // How much of that is summer time.
  types::TimeSpan summerTime = {};
  // Whether background work has threads of its own. Without them it is done when the next frame begins, so
  // that a program on a stepped clock does the same every time.
  bool hasThreads = false;
};

// The phone that the game believes to run on, and the engine on it: clock, randomness, files, prefs, scenes,
// physics. There is one at a time, Device::Current(); a test makes one, steps it and drops it.
class Device {
 public:
  explicit Device(DeviceSettings settings = {});
  ~Device();
  Device(const Device&) = delete;
  Device& operator=(const Device&) = delete;

  // Raises InvalidOperationError when there is none.
  static Device& Current();
  static bool Exists();

  // Runs one frame in which so much real time passes: 0 or more.
  void Step(double seconds = 1.0 / 30);

  DeviceSettings& settings();
  Clock& clock();
  FrameLoop& frame();
  types::Random& random();
  Prefs& prefs();
  Resources& resources();
  Scenes& scenes();
  Physics& physics();
  Phone& phone();
  Routines& routines();
  // Timers and update streams in scaled game seconds, and posts from other threads; fed by the frame.
  rx::Scheduler& scheduler();
  io::Workers& workers();

  // What a layer above keeps per device, such as the tweens that run: made from the device when it is first
  // asked for, and dropped when the scenes are gone, the latest first.
  template <class T>
  T& Part() {
    std::shared_ptr<void>& part = PartOf(types::TypeOf<T>());
    if (!part) {
      if constexpr (std::constructible_from<T, Device&>)
        part = std::make_shared<T>(*this);
      else
        part = std::make_shared<T>();
    }
    return *static_cast<T*>(part.get());
  }

  // The player turns to another app or back; tells the components.
  void SetFocused(bool focused);
  void SetPaused(bool paused);
  // The game or the player asks the app to end. Components hear of it when the frame is over; without having
  // been asked, when the device is dropped.
  void Quit();
  bool HasQuit() const;

 private:
  struct State;
  friend class ObjectTree;

  // Stays in place while others are added.
  std::shared_ptr<void>& PartOf(types::TypeToken type);

  std::unique_ptr<State> state_;
};

}  // namespace engine
