/*
 * Keeps scene objects showing the text, sprite or clip of the current locale. On creation an
 * object subscribes to the localizer's changes and applies its text at once; each change runs the
 * same path again with the remembered format values. The base class looks up and formats the text,
 * then hands it to HandleLocaleChanged, where each component type decides how to show it. The
 * extension functions at the end feed new format values into that path.
 */
#include "core/localization/localized_objects.h"

#include "core/localization/localizer.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "types/log.h"
#include "types/text.h"

namespace MvLocalization::LocalizedObjects {
namespace {

// Sets the image's sprite or the source's clip.
template <class Component, class Asset>
void Show(Component& component, void (Component::*set)(std::shared_ptr<Asset>), bool isFound,
          const std::string& name) {
  if (!isFound) return (component.*set)(nullptr);
  if (auto asset = engine::Device::Current().resources().Load<Asset>(name))
    (component.*set)(std::move(asset));
}

template <class Localized>
void Apply(const engine::Component& component, std::vector<types::Value> formatParameters) {
  if (auto* localized = component.object().Get<Localized>())
    localized->ApplyLocalization(std::move(formatParameters));
}

}  // namespace

void AbstractLocalizedObject::OnCreated() {
  // The callback holds a bare this, so the subscription must end with the object: OnDestroyed
  // disposes it.
  localeChanges_.Set(Localizer::OnLocaleChanged().Subscribe([this] { ApplyLocalization(); }));
  ApplyLocalization();
}

void AbstractLocalizedObject::ApplyLocalization() {
  // Asked first because GetLocalisedString throws while there is no current locale.
  if (Localizer::CurrentLocale().empty())
    types::Log::Error("Cannot localize, the localizer is not initialised!");
  else
    ApplyLocalization(std::move(formatParameters_));
}

void AbstractLocalizedObject::ApplyLocalization(std::vector<types::Value> formatParameters) {
  // The overload without arguments moves this field into the parameter, and here it moves back, so
  // the values outlast a change of locale.
  formatParameters_ = std::move(formatParameters);
  const std::string* found = Localizer::GetLocalisedString(static_cast<int>(localizationKey_));
  std::string text = found ? *found : "";
  if (found && !formatParameters_.empty()) {
    // The text starts as the raw pattern and keeps it if formatting throws: "Day {0}" with 3
    // becomes "Day 3", and after an error "Day {0}" is shown.
    try {
      text = types::FormatValues(*found, formatParameters_);
    } catch (const types::FormatError& error) {
      const std::string& name = object().name();
      types::Log::Error("FormatException thrown by " + name + ": " + error.what(), name);
    }
  }
  HandleLocaleChanged(found, text);
}

void LocalizedText::HandleLocaleChanged(bool translationFound, const std::string& localisedString) {
  // With btn_end missing, whose number is 1, this shows a red 1.
  Component().text(translationFound
                       ? localisedString
                       : types::Format("<color=red>{0}</color>", static_cast<int>(localizationKey_)));
}

void LocalizedImage::HandleLocaleChanged(bool translationFound, const std::string& localisedString) {
  Show<engine::Image, engine::Sprite>(Component(), &engine::Image::sprite, translationFound, localisedString);
}

void LocalizedAudioSource::HandleLocaleChanged(bool translationFound, const std::string& localisedString) {
  Show<engine::AudioSource, engine::AudioClip>(Component(), &engine::AudioSource::clip, translationFound,
                                               localisedString);
}

}  // namespace MvLocalization::LocalizedObjects

namespace Localization::LocalizationExtensions {

using namespace MvLocalization::LocalizedObjects;

void SetLocalizationParameters(const engine::Text& text, std::vector<types::Value> formatParameters) {
  Apply<LocalizedText>(text, std::move(formatParameters));
}

void SetLocalizationParameters(const engine::AudioSource& source,
                               std::vector<types::Value> formatParameters) {
  Apply<LocalizedAudioSource>(source, std::move(formatParameters));
}

void SetLocalizationParameters(const engine::Image& image, std::vector<types::Value> formatParameters) {
  Apply<LocalizedImage>(image, std::move(formatParameters));
}

}  // namespace Localization::LocalizationExtensions
