#pragma once

#include <atomic>
#include <optional>
#include <string>
#include <vector>

#include "engine/device/android.h"
#include "rx/subject.h"
#include "types/enums.h"

namespace engine {

struct DeviceSettings;
class Narrator;

ENUM(ScreenOrientation, (Portrait, 1), (LandscapeLeft, 3))

// What the phone tells of itself and of the app, for reports. What the game plays by, such as the platform,
// the app's version or the size of the screen, stands in DeviceSettings.
struct PhoneFacts {
  // What its owner calls it, and what its maker does.
  std::string name = "Phone";
  std::string model = "Headless";
  std::string operatingSystem = "Headless 1.0";
  std::string processor = "Generic";
  std::string graphicsVersion = "None";
  // In megabytes.
  int memorySize = 4096;
  int graphicsMemorySize = 1024;
  // From 0 to 1; -1 when it is not known.
  float batteryLevel = -1;
  float dpi = 400;
  // Pictures a second.
  int refreshRate = 60;
  std::string appId = "local.headless.game";
  std::string productName = "Game";
};

// What the phone's own software does for the game. Nobody sits before it here: a test, or whoever runs the
// game, looks at what was opened and answers for the player.
class Phone {
 public:
  explicit Phone(const DeviceSettings& settings) : settings_(settings) {}

  PhoneFacts& facts() { return facts_; }
  // "1920 x 1080 @ 60Hz"
  std::string Resolution() const;
  ScreenOrientation Orientation() const;
  // The language in English words, "German" for "de"; "Unknown" for one that has no name here.
  std::string LanguageName() const;

  // Whether the phone believes that it is connected to the internet. From any thread.
  bool isReachable() const { return isReachable_; }
  void isReachable(bool reachable) { isReachable_ = reachable; }

  void Vibrate() { ++vibrations_; }
  int vibrations() const { return vibrations_; }

  Android& android() { return android_; }

  // Hands a web or mail address over; the log tells it.
  void OpenUrl(std::string url);
  const std::vector<std::string>& openedUrls() const { return openedUrls_; }

  // Null while the game has none. Whoever sets one takes it away before it goes.
  const Narrator* narrator() const { return narrator_; }
  void narrator(const Narrator* narrator) { narrator_ = narrator; }

  // Lets the player edit a text.
  void OpenKeyboard(std::string text) { keyboardText_ = std::move(text); }
  // What the keyboard began with; nothing when none is open.
  const std::optional<std::string>& keyboardText() const { return keyboardText_; }
  // The player confirms the text, which closes the keyboard.
  void ConfirmText(const std::string& text);
  const rx::Stream<std::string>& confirmedTexts() const { return confirmedTexts_; }

 private:
  const DeviceSettings& settings_;
  PhoneFacts facts_;
  std::atomic<bool> isReachable_ = true;
  int vibrations_ = 0;
  Android android_;
  std::vector<std::string> openedUrls_;
  const Narrator* narrator_ = nullptr;
  std::optional<std::string> keyboardText_;
  rx::Subject<std::string> confirmedTexts_;
};

}  // namespace engine
