#include "engine/device/phone.h"

#include "types/errors.h"

namespace engine {

void Phone::ConfirmText(const std::string& text) {
  if (!keyboardText_) throw types::InvalidOperationError("No keyboard is open");
  keyboardText_.reset();
  confirmedTexts_.Next(text);
}

}  // namespace engine
