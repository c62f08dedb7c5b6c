/*
 * Connects a button and a text with the device keyboard. The controller keeps no name of its own:
 * the view's text is both what the keyboard starts from and where the result goes. Initialize has
 * to run before a click or a typed name has an effect, since it makes both subscriptions.
 */
#pragma once

// The game itself does not use this.

#include <string>

#include "core/models/player_name_settings.h"
#include "core/signals/analytics_attributes.h"
#include "core/utils/device/keyboard_input.h"
#include "core/utils/random/random.h"
#include "engine/canvas/widgets.h"
#include "presentation/ui_sounds.h"
#include "windows/controller.h"

// Lets the player type a name.
namespace Game::Ui {

class ChooseUsernameView final
    : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::Button> ChooseUsername;
  engine::Handle<engine::Text> Username;

  RECORD(ChooseUsernameView, (ChooseUsername, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (Username))
};

class ChooseUsernameController final
    : public Extends<SimpleUi::UiController<ChooseUsernameView>, inject::IInitializable> {
 public:
  INJECT(ChooseUsernameController(::Core::Utils::IKeyboardInput& keyboard, PlayerNameSettings& settings,
                                  MvUtils::RandomProvider::IRandomProvider& random))
      : keyboard_(keyboard), settings_(settings), random_(random) {}

  void Initialize() override;

 private:
  // Runs for each text that the keyboard reports as done; an empty one is replaced by a random
  // name.
  void UpdateUsername(const std::string& typed);

  ::Core::Utils::IKeyboardInput& keyboard_;
  PlayerNameSettings& settings_;
  MvUtils::RandomProvider::IRandomProvider& random_;
  rx::SerialSubscription typing_;
};

}  // namespace Game::Ui
