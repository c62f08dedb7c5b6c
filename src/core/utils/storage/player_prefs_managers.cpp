/*
 * Maps typed values onto the engine's prefs, which hold fewer types than callers may use. Write
 * picks the stored form from the value's own type, and Read picks the getter from the type asked
 * for. The two must therefore change together: a type added to one needs its counterpart in the
 * other.
 */
#include "core/utils/storage/player_prefs_managers.h"

#include <cstdint>

#include "engine/device/device.h"
#include "engine/device/prefs.h"
#include "types/errors.h"

namespace MvUtils::PlayerPrefs::Impl {
namespace {

// Looked up on every call, so the manager itself holds no state.
engine::Prefs& Store() { return engine::Device::Current().prefs(); }

}  // namespace

bool PersistancePlayerPrefsManager::HasKey(const std::string& key) { return Store().Has(key); }
void PersistancePlayerPrefsManager::DeleteKey(const std::string& key) { Store().Delete(key); }
void PersistancePlayerPrefsManager::DeleteAll() { Store().DeleteAll(); }
void PersistancePlayerPrefsManager::Save() { Store().Save(); }

// The store knows ints, floats and texts.
void PersistancePlayerPrefsManager::Write(const std::string& key, const types::Value& value) {
  // A bool shares the int form, as 1 or 0, and a 64-bit integer becomes decimal text, 5000000000
  // being stored as "5000000000".
  if (value.Is<int>())
    Store().SetInt(key, value.Get<int>());
  else if (value.Is<bool>())
    Store().SetInt(key, value.Get<bool>() ? 1 : 0);
  else if (value.Is<float>())
    Store().SetFloat(key, value.Get<float>());
  else if (value.Is<std::int64_t>())
    Store().SetText(key, std::to_string(value.Get<std::int64_t>()));
  else if (value.Is<std::string>())
    Store().SetText(key, value.Get<std::string>());
  else
    throw types::ArgumentError("Cannot store value with type + " + value.Type()->token().Name() +
                               " to PlayerPrefs");
}

types::Value PersistancePlayerPrefsManager::Read(const std::string& key, const types::ValueType& type) {
  // The GetValue that takes a default asks HasKey first and so does not end here for an absent
  // key.
  if (!HasKey(key)) throw types::ArgumentError("PlayerPrefs does not contain key " + key);
  const types::TypeToken token = type.token();
  if (token == types::TypeOf<int>()) return Store().GetInt(key);
  // Only 1 counts as true, matching what Write stores.
  if (token == types::TypeOf<bool>()) return Store().GetInt(key) == 1;
  if (token == types::TypeOf<float>()) return Store().GetFloat(key);
  if (token == types::TypeOf<std::int64_t>()) return types::ParseInteger(Store().GetText(key));
  if (token == types::TypeOf<std::string>()) return Store().GetText(key);
  throw types::ArgumentError("Cannot get value with type + " + token.Name() + " by key " + key +
                             " from PlayerPrefs");
}

}  // namespace MvUtils::PlayerPrefs::Impl
