/*
 * Reads the player's level and the bar's fill from the experience view on the scene, which is
 * looked up afresh at each call.
 */
#include "scenarios/cases/skills/experience_bar.h"

#include <string>
#include <string_view>

#include "scenarios/harness/search.h"
#include "types/log.h"
#include "types/text.h"
#include "ui/status/progress.h"

namespace Tests::Playable::Gameplay::Skills {
namespace {

using Game::Ui::PlayerExperienceView;

const PlayerExperienceView& ExperienceView() {
  // Only adds a log line: the lookup below runs either way.
  if (!Plugins::UITest::TryFind<PlayerExperienceView>())
    types::Log::Warning("Can't find PlayerExperienceView on the scene");
  return Plugins::UITest::Find<PlayerExperienceView>();
}

}  // namespace

int UiLevel() {
  std::string text = ExperienceView().TextLevel->text();
  for (const std::string_view markup : {"LVL. <size=22>", "</size>"}) {
    // Each pass erases one occurrence, so "LVL. <size=22>7</size>" ends as "7".
    for (auto at = text.find(markup); at != std::string::npos; at = text.find(markup))
      text.erase(at, markup.size());
  }
  try {
    return types::ParseInt(text);
  } catch (const types::FormatError&) {
    return 0;
  }
}

float UiExperienceFillAmount() { return ExperienceView().ImageProgress->fillAmount(); }

}  // namespace Tests::Playable::Gameplay::Skills
