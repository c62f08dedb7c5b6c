#pragma once

#include <string>

#include "engine/content/assets.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "rx/subject.h"
#include "types/interfaces.h"

namespace Core::Utils {

// The device's keyboard, as far as the name dialog uses it.
struct IKeyboardInput {
  virtual ~IKeyboardInput() = default;
  // Each text that the player confirms.
  virtual const rx::Stream<std::string>& Done() const = 0;
  // Lets the player edit the present name.
  virtual void OpenChooseUsername(const std::string& currentName) = 0;
};

namespace Impls {

// An asset, so that the dialog's installer can name the keyboard to use.
class AbstractKeyboardInput : public Extends<engine::DataAsset, IKeyboardInput> {};

// The keyboard that the phone itself shows.
class PhoneKeyboardInput final : public AbstractKeyboardInput {
 public:
  const rx::Stream<std::string>& Done() const override {
    return engine::Device::Current().phone().confirmedTexts();
  }
  void OpenChooseUsername(const std::string& currentName) override {
    engine::Device::Current().phone().OpenKeyboard(currentName);
  }
};

}  // namespace Impls
}  // namespace Core::Utils
