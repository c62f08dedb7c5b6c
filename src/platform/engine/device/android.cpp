/*
 * Records everything asked of the Android side in one ordered list and runs whatever body was set
 * for "Class.method". Each object writes to the bridge it was made from, so that bridge must
 * outlive it.
 */
#include "engine/device/android.h"

namespace engine {

std::string Android::SecureSetting(std::string_view name) const {
  const auto found = secure_.find(name);
  return found == secure_.end() ? std::string() : found->second;
}

void Android::Implement(const std::string& className, const std::string& method, std::function<void()> body) {
  methods_[className + "." + method] = std::move(body);
}

AndroidObject::AndroidObject(Android& android, std::string className)
    : android_(android), className_(std::move(className)) {
  android_.calls_.push_back("new " + className_);
}

AndroidObject::~AndroidObject() { android_.calls_.push_back("release " + className_); }

void AndroidObject::Call(const std::string& method) {
  // Recorded before the body runs, so a call that raises is listed too.
  const auto found = android_.methods_.find(android_.calls_.emplace_back(className_ + "." + method));
  if (found != android_.methods_.end()) found->second();
}

}  // namespace engine
