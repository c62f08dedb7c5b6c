#pragma once

#include "core/localization/localization_key.h"
#include "core/localization/localizer.h"
#include "engine/canvas/widgets.h"
#include "types/interfaces.h"

// The game's texts in the player's language.
namespace Utils::Localization {

using Generated::ELocalizationKey;

// Letters may be large or small.
class LocalizationKeyToIntCodeConverter final
    : public Implements<MvLocalization::ILocalizationKeyToIntCodeConverter> {
 public:
  int Convert(const std::string& key) const override;
};

namespace Lu {

// Empty when the key has no text.
const std::string& Loc(ELocalizationKey key);
inline const std::string& ToLocString(ELocalizationKey key) { return Loc(key); }
inline void SetLocalizedText(engine::Text& text, ELocalizationKey key) { text.text(Loc(key)); }

}  // namespace Lu
}  // namespace Utils::Localization
