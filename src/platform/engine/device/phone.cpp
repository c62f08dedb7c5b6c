/*
 * Answers for the phone from its settings and facts, and records requests for the game's runner to
 * look at. A keyboard text goes from OpenKeyboard to ConfirmText, which passes the confirmed one
 * to the stream.
 */
#include "engine/device/phone.h"

#include <fmt/format.h>

#include "engine/device/device.h"
#include "types/errors.h"
#include "types/log.h"

namespace engine {

std::string Phone::Resolution() const {
  return fmt::format("{:.0f} x {:.0f} @ {}Hz", settings_.screenSize.x, settings_.screenSize.y,
                     facts_.refreshRate);
}

ScreenOrientation Phone::Orientation() const {
  // A square screen counts as landscape.
  return settings_.screenSize.y > settings_.screenSize.x ? ScreenOrientation::Portrait
                                                         : ScreenOrientation::LandscapeLeft;
}

std::string Phone::LanguageName() const {
  constexpr std::pair<std::string_view, const char*> names[] = {
      {"de", "German"},     {"en", "English"},  {"es", "Spanish"}, {"fr", "French"},
      {"it", "Italian"},    {"ja", "Japanese"}, {"ko", "Korean"},  {"pl", "Polish"},
      {"pt", "Portuguese"}, {"ru", "Russian"},  {"tr", "Turkish"}, {"zh", "Chinese"}};
  for (const auto& [code, name] : names) {
    // Matches the whole code, so "en-US" gives "Unknown".
    if (code == settings_.language) return name;
  }
  return "Unknown";
}

void Phone::OpenUrl(std::string url) {
  types::Log::Info("The phone opens " + url);
  openedUrls_.push_back(std::move(url));
}

void Phone::ConfirmText(const std::string& text) {
  if (!keyboardText_) throw types::InvalidOperationError("No keyboard is open");
  // Closed before the text goes out, so a keyboard that a listener opens in answer stays open.
  keyboardText_.reset();
  confirmedTexts_.Next(text);
}

}  // namespace engine
