#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/assets.h"
#include "rx/subject.h"

class FreshProcess;

namespace MvLocalization {

// The languages that the game speaks: one text each, named after its locale. It holds a JSON object of texts
// by key.
class LocalizationTable final : public engine::DataAsset {
 public:
  using TextAssets = std::vector<std::shared_ptr<engine::TextAsset>>;

  // For players whose own language is missing.
  std::string defaultLocale;
  // Both only tell authors where things are.
  std::string folderForKeysEnum;
  std::string folderWithJsons;

  const TextAssets& Locales() const { return locales_; }
  void AddTextAsset(std::shared_ptr<engine::TextAsset> locale) { locales_.push_back(std::move(locale)); }
  // Tells of a broken locale together with the mistakes of all other content.
  void OnLoaded() override;

  RECORD(LocalizationTable, (defaultLocale), (folderForKeysEnum), (folderWithJsons), (locales_))

 private:
  TextAssets locales_;
};

struct ILocalizationKeyToIntCodeConverter {
  virtual ~ILocalizationKeyToIntCodeConverter() = default;
  // 0 for what is no key.
  virtual int Convert(const std::string& key) const = 0;
};

// The texts of all languages, and the language that is spoken now. It lasts as long as the process.
class Localizer {
 public:
  // To be called once. A mistake in a locale's file is an error.
  static void Initialize(const LocalizationTable& table, const ILocalizationKeyToIntCodeConverter& converter,
                         const std::string& initialLocale);

  // Null when the current locale lacks the text; an InvalidOperationError before there is a locale.
  static const std::string* GetLocalisedString(int keyCode);

  // Empty before Initialize.
  static const std::string& CurrentLocale() { return currentLocale_; }
  // Without asking whether there is such a locale, and without telling anybody.
  static void CurrentLocale(std::string locale) { currentLocale_ = std::move(locale); }

  // False when there is no such locale. Otherwise everybody is told, also when it is spoken already.
  static bool SwitchCulture(const std::string& locale);
  static bool RevertToDefaultCulture() { return SwitchCulture(defaultLocale_); }
  static const rx::Stream<>& OnLocaleChanged() { return localeChanged_; }

 private:
  friend class ::FreshProcess;  // tests begin with none

  using Texts = std::unordered_map<int, std::string>;

  static inline std::string defaultLocale_ = "en";
  static inline std::string currentLocale_;
  static inline std::unordered_map<std::string, Texts> localizations_;
  static inline rx::Subject<> localeChanged_;
};

}  // namespace MvLocalization
