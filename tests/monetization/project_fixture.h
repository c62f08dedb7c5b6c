#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "captured_log.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "scenarios/harness/fresh_process.h"
#include "temporary_folder.h"
#include "windows/window_signals.h"

// The shipped project, with a scene that has the services and windows of ads and reviews and nothing else.
class ProjectFixture : public testing::Test {
 protected:
  using Names = std::vector<std::string>;

  ~ProjectFixture() override { SwitchOff(); }

  // Prefs stay from one run to the next. A release build has the ad kit in place of the emulators.
  void SwitchOn(bool isRelease = false, engine::DeviceSettings settings = {});
  void SwitchOff();
  // Also makes the project, where there is none yet.
  void EnterScene();
  void LeaveScene();

  void Play(double seconds);
  // With a finger, on the active object of that name.
  void Press(const std::string& objectName);
  // The top one first, without the empty one of the project.
  Names Windows(SimpleUi::EWindowLayer layer = SimpleUi::EWindowLayer::Project);
  static inject::Container& Project();
  engine::Phone& Phone() { return device_->phone(); }

  FreshProcess process_;
  CapturedLog log_;
  TemporaryFolder folder_;
  std::optional<engine::Device> device_;
  std::shared_ptr<inject::Container> scene_;
  bool isPaused_ = false;

 private:
  engine::Handle<engine::SceneObject> canvas_;
};
