#include "core/localization/localizer.h"

#include "io/json_document.h"
#include "types/log.h"

namespace MvLocalization {

void Localizer::Initialize(const LocalizationTable& table,
                           const ILocalizationKeyToIntCodeConverter& converter,
                           const std::string& initialLocale) {
  defaultLocale_ = table.defaultLocale;
  if (table.Locales().empty()) {
    types::Log::Error("Did not initialise localisation table '" + table.name() +
                      "' as it has no supported locales so would never be used.");
    return;
  }
  for (const auto& file : table.Locales()) {
    const std::string& locale = file->name();
    const io::JsonDocument document(file->text, locale);
    const auto* members = document.root().As<io::JsonNode::Members>();
    if (!members) document.Fail(document.root().place, "A locale needs an object of texts");
    Texts texts;
    for (const io::JsonMember& member : *members) {
      if (member.value.IsNull()) {
        types::Log::Error("Error parse json, locale: " + locale);
        return;
      }
      const int code = converter.Convert(member.name);
      if (code < 1) continue;
      const auto* text = member.value.As<std::string>();
      if (!text) document.Fail(member.value.place, "'" + member.name + "' needs a text");
      if (!texts.emplace(code, *text).second)
        document.Fail(member.place, "There is a text for '" + member.name + "' already");
    }
    if (!localizations_.emplace(locale, std::move(texts)).second)
      throw types::DuplicateKeyError("The locale " + locale + " is loaded already");
    if (locale == initialLocale) currentLocale_ = locale;
  }
  if (currentLocale_.empty()) currentLocale_ = defaultLocale_;
}

const std::string* Localizer::GetLocalisedString(int keyCode) {
  if (currentLocale_.empty()) throw types::InvalidOperationError("Localizer not initialised");
  const auto texts = localizations_.find(currentLocale_);
  if (texts == localizations_.end()) return nullptr;
  const auto text = texts->second.find(keyCode);
  return text == texts->second.end() ? nullptr : &text->second;
}

bool Localizer::SwitchCulture(const std::string& locale) {
  if (!localizations_.contains(locale)) {
    types::Log::Warning("Error loading localisation table for locale: " + locale);
    return false;
  }
  currentLocale_ = locale;
  localeChanged_.Next();
  return true;
}

}  // namespace MvLocalization
