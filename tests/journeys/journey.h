#pragma once

#include <gmock/gmock.h>

#include <optional>
#include <string>
#include <vector>

#include "captured_log.h"
#include "composition/game_classes.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "scenarios/harness/fresh_process.h"
#include "temporary_folder.h"

// Plays the real program, from its first scene and with its own content, on a stepped clock.
class Journey : public testing::Test {
 protected:
  // Switches the phone on; the game's first frame is the next one.
  void SwitchOn(engine::DeviceSettings settings = {});
  // Before the first frame, whatever the content names: "DebugBuildSetting" or "ReleaseBuildSetting".
  void ChooseBuild(const std::string& setting);
  // Until the game is running and the loading window has gone.
  void StartGame(engine::DeviceSettings settings = {});

  void Play(double seconds);
  // Until the loading window has come and gone; a failure when that takes ten seconds.
  void FinishLoading();

  std::vector<std::string> LoadedScenes();
  // The name of the container's top window.
  static std::string WindowOf(inject::Container& container);
  // These raise an error while there is none.
  static inject::Container& Project();
  static inject::Container& GameScene() { return SceneContainer("GameContext"); }
  static inject::Container& MenuScene() { return SceneContainer("MenuContext"); }

  FreshProcess process_;
  CapturedLog log_;
  TemporaryFolder folder_;
  std::optional<engine::Device> device_;

 private:
  static inject::Container& SceneContainer(const std::string& contextName);
};
