/*
 * Loads the texts of each locale and answers lookups by number in the current one. Initialize
 * fills the static tables and picks the current locale; until one is set, lookups throw.
 * SwitchCulture then moves between loaded locales and tells the subscribers.
 */
#include "core/localization/localizer.h"

#include "io/json_document.h"
#include "types/log.h"

namespace MvLocalization {
namespace {

const io::JsonNode::Members& EntriesOf(const io::JsonDocument& locale) {
  const auto* members = locale.root().As<io::JsonNode::Members>();
  // This helper and the next count on Fail not returning: the pointer is dereferenced right after.
  if (!members) locale.Fail(locale.root().place, "A locale needs an object of texts");
  return *members;
}

const std::string& TextOf(const io::JsonDocument& locale, const io::JsonMember& entry) {
  const auto* text = entry.value.As<std::string>();
  if (!text) locale.Fail(entry.value.place, "'" + entry.name + "' needs a text");
  return *text;
}

}  // namespace

void LocalizationTable::OnLoaded() {
  for (const auto& file : locales_) {
    const io::JsonDocument document(file->text, file->name());
    for (const io::JsonMember& entry : EntriesOf(document)) TextOf(document, entry);
  }
}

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
    Texts texts;
    for (const io::JsonMember& member : EntriesOf(document)) {
      if (member.value.IsNull()) {
        types::Log::Error("Error parse json, locale: " + locale);
        return;
      }
      const int code = converter.Convert(member.name);
      // A name that the converter does not know is passed over, and its text is not checked here.
      if (code < 1) continue;
      // Two spellings can share a number: with letter case ignored, btn_end and BTN_END both give
      // 1, and the second fails.
      if (!texts.emplace(code, TextOf(document, member)).second)
        document.Fail(member.place, "There is a text for '" + member.name + "' already");
    }
    if (!localizations_.emplace(locale, std::move(texts)).second)
      throw types::DuplicateKeyError("The locale " + locale + " is loaded already");
    if (locale == initialLocale) currentLocale_ = locale;
  }
  // Takes effect when initialLocale is not in the table and no locale was set before. Whether the
  // default is loaded is not asked; if it is not, lookups give null.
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
  // Set before the subscribers are told, since they look up texts in the current locale.
  currentLocale_ = locale;
  localeChanged_.Next();
  return true;
}

}  // namespace MvLocalization
