#pragma once

#include <string>
#include <vector>

#include "core/localization/localization_key.h"
#include "engine/audio/audio_source.h"
#include "engine/canvas/widgets.h"
#include "rx/subscription.h"
#include "types/value.h"

// Components that keep what their scene object shows or plays in the player's language.
namespace MvLocalization::LocalizedObjects {

class AbstractLocalizedObject : public engine::Component {
 public:
  // Fills "{0}", "{1}" and so on of the text, now and after every change of the language.
  void ApplyLocalization(std::vector<types::Value> formatParameters);
  void ApplyLocalization();

  void OnCreated() override;
  void OnDestroyed() override { localeChanges_.Dispose(); }

  RECORD(AbstractLocalizedObject, (localizationKey_))

 protected:
  // The text is empty where there is no translation.
  virtual void HandleLocaleChanged(bool translationFound, const std::string& localisedString) = 0;

  Utils::Localization::Generated::ELocalizationKey localizationKey_{};

 private:
  std::vector<types::Value> formatParameters_;
  rx::SerialSubscription localeChanges_;
};

template <class TComponent>
class ALocalizedObject : public AbstractLocalizedObject {
 public:
  using Requires = TComponent;

 protected:
  // Looked up when it is needed: a window is given its texts before it is first shown.
  TComponent& Component() const { return *engine::Handle<TComponent>(object().template Get<TComponent>()); }
};

// A missing text shows the number of its key in red.
class LocalizedText final : public ALocalizedObject<engine::Text> {
  void HandleLocaleChanged(bool translationFound, const std::string& localisedString) override;
};

// The text is the name of the sprite. One that cannot be loaded leaves the image as it is; a missing text
// empties it.
class LocalizedImage final : public ALocalizedObject<engine::Image> {
  void HandleLocaleChanged(bool translationFound, const std::string& localisedString) override;
};

// The same for a clip.
class LocalizedAudioSource final : public ALocalizedObject<engine::AudioSource> {
  void HandleLocaleChanged(bool translationFound, const std::string& localisedString) override;
};

}  // namespace MvLocalization::LocalizedObjects

namespace Localization::LocalizationExtensions {

// Reach the localised object beside the component; nothing happens where there is none.
void SetLocalizationParameters(const engine::Text& text, std::vector<types::Value> formatParameters);
void SetLocalizationParameters(const engine::AudioSource& source, std::vector<types::Value> formatParameters);
void SetLocalizationParameters(const engine::Image& image, std::vector<types::Value> formatParameters);

}  // namespace Localization::LocalizationExtensions
