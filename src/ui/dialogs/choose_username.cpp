/*
 * Sends a name on a round trip: a click hands the shown text to the device keyboard, and what
 * comes back, or a random name if that is empty, replaces the text.
 */
#include "ui/dialogs/choose_username.h"

#include "core/values/texts.h"
#include "types/log.h"
#include "ui/dialogs/registration.h"

namespace Game::Ui {

void ChooseUsernameController::Initialize() {
  typing_.Set(keyboard_.Done().Subscribe([this](const std::string& typed) { UpdateUsername(typed); }));
  OnClick(*View().ChooseUsername, [this] {
    const std::string name = View().Username->text();
    types::Log::Info("[ChooseUsernameController] Open keyboard, current username: " + name);
    keyboard_.OpenChooseUsername(name);
  });
}

void ChooseUsernameController::UpdateUsername(const std::string& typed) {
  types::Log::Info("[ChooseUsernameController] UpdateUsername: " + typed);
  const std::string name = typed.empty() ? "Player_" + std::to_string(random_.Range(1000, 10000)) : typed;
  // Cut after the fallback, so that a random name keeps to the limit too: with a limit of 8,
  // Player_4821 becomes Player_4.
  View().Username->text(StringExtension::FirstCharacters(name, settings_.PlayerNameMaxCharactersCount()));
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterChooseUsernameView() {
  using namespace Game::Ui;
  engine::RegisterComponent<ChooseUsernameView>();
}
