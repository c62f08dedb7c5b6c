/*
 * Converts key names to the localizer's numbers, with 0 for an unknown name, and looks up texts by
 * key.
 */
#include "core/localization/localized_texts.h"

namespace Utils::Localization {

int LocalizationKeyToIntCodeConverter::Convert(const std::string& key) const {
  return static_cast<int>(
      types::TryParseEnum<ELocalizationKey>(key, types::Case::Ignored).value_or(ELocalizationKey::none));
}

const std::string& Lu::Loc(ELocalizationKey key) {
  // Static, because the caller gets a reference that outlives the call.
  static const std::string none;
  const std::string* text = MvLocalization::Localizer::GetLocalisedString(static_cast<int>(key));
  return text ? *text : none;
}

}  // namespace Utils::Localization
