/*
 * Keeps the player's settings in memory and, as one JSON text, in the preferences. Initialize
 * fills the copy in memory, Settings hands that copy out, and SaveSettings replaces it and writes
 * it back. The binding gives Initialize an early order, so that the loaded values are there when
 * other services start.
 */
#include <optional>

#include "core/utils/storage/player_prefs.h"
#include "inject/container.h"
#include "io/json.h"
#include "types/errors.h"
#include "types/log.h"
#include "world/in_game_settings_service.h"
#include "world/match/registration.h"

namespace Game::Models::Settings::Impl {
namespace {

using namespace ::Db::InGameSettings;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;

class InGameSettingsService final : public Implements<IInGameSettingsService, inject::IInitializable> {
 public:
  INJECT(InGameSettingsService(IPlayerPrefsManager& prefs, IDefaultInGameSettingsBase& defaults))
      : prefs_(prefs), defaults_(defaults) {}

  void Initialize() override {
    // The defaults go in first, so that an absent or damaged text leaves usable settings behind.
    settings_ = defaults_.GetDefaultSettings();
    const auto stored = prefs_.GetValue<std::string>(InGameSettingsKey, "");
    if (stored.empty()) return;
    try {
      const auto read = io::FromJson<std::optional<InGameSettingsVo>>(stored);
      // The text null gives an empty optional; throwing here sends it the same way as malformed
      // text.
      if (!read) throw types::FormatError("null");
      settings_ = *read;
    } catch (const types::FormatError& error) {
      types::Log::Warning("[InGameSettingsService] The stored settings are damaged, so the defaults hold: " +
                          std::string(error.what()));
    }
  }

  // Gives a mutable reference to the live copy: a change made through it counts at once but is not
  // stored until SaveSettings runs.
  InGameSettingsVo& Settings() override { return settings_; }

  void SaveSettings(const InGameSettingsVo& settings) override {
    settings_ = settings;
    prefs_.SetValue(InGameSettingsKey, io::ToJson(settings_));
    prefs_.Save();
  }

 private:
  static constexpr const char* InGameSettingsKey = "InGameSettings";

  IPlayerPrefsManager& prefs_;
  IDefaultInGameSettingsBase& defaults_;
  InGameSettingsVo settings_;
};

}  // namespace
}  // namespace Game::Models::Settings::Impl

void Modules::World::Match::BindInGameSettings(inject::Container& container) {
  // Before the services that read the settings when they begin.
  constexpr int Early = -100;
  container.BindSelfAndInterfaces<::Game::Models::Settings::Impl::InGameSettingsService>()
      .InitializeOrder(Early)
      .Single();
}
