#pragma once

#include <string>
#include <utility>

#include "types/enums.h"
#include "types/text.h"
#include "types/value.h"

namespace MvUtils::PlayerPrefs {

// Small values that outlive the run of the app. They are bools, ints, floats, std::int64_t or texts, and are
// read back as the type with which they were written.
struct IPlayerPrefsManager {
  virtual ~IPlayerPrefsManager() = default;

  // To be read at once; what must not be lost needs a Save.
  template <class T>
  void SetValue(const std::string& key, const T& value) {
    Write(key, types::Value(value));
  }
  template <class T>
  T GetValue(const std::string& key) {
    const types::Value value = Read(key, types::ValueTypeOf<T>());
    return value.IsEmpty() ? T{} : value.Get<T>();
  }
  template <class T>
  T GetValue(const std::string& key, T defaultValue) {
    return HasKey(key) ? GetValue<T>(key) : std::move(defaultValue);
  }
  virtual bool HasKey(const std::string& key) = 0;
  virtual void DeleteKey(const std::string& key) = 0;
  virtual void DeleteAll() = 0;
  // Returns when everything written so far is safe.
  virtual void Save() = 0;

 protected:
  virtual void Write(const std::string& key, const types::Value& value) = 0;
  // A value of that type, or nothing for its zero.
  virtual types::Value Read(const std::string& key, const types::ValueType& type) = 0;
};

// The player's switches; all three are bools.
ENUM(PlayerPrefsKeys, (MusicOn, 0), (SoundFxOn, 1), (VibrationOn, 2))

inline namespace PlayerPrefsKeysExtension {
inline std::string Value(PlayerPrefsKeys key) { return types::ToLower(types::EnumName(key)); }
}  // namespace PlayerPrefsKeysExtension

}  // namespace MvUtils::PlayerPrefs
