#pragma once

#include <string>
#include <unordered_map>

#include "core/utils/storage/player_prefs.h"
#include "types/interfaces.h"

namespace MvUtils::PlayerPrefs::Impl {

// Keeps the values in the engine's prefs. What it cannot do is an ArgumentError: reading a key that is not
// there, or another type of value.
class PersistancePlayerPrefsManager final : public Implements<IPlayerPrefsManager> {
 public:
  bool HasKey(const std::string& key) override;
  void DeleteKey(const std::string& key) override;
  void DeleteAll() override;
  void Save() override;

 private:
  void Write(const std::string& key, const types::Value& value) override;
  types::Value Read(const std::string& key, const types::ValueType& type) override;
};

// Forgets everything with its end. Reading what was never written gives 0, false or an empty text.
class InMemoryPlayerPrefsManager final : public Implements<IPlayerPrefsManager> {
 public:
  bool HasKey(const std::string& key) override { return values_.contains(key); }
  void DeleteKey(const std::string& key) override { values_.erase(key); }
  void DeleteAll() override { values_.clear(); }
  void Save() override {}

 private:
  void Write(const std::string& key, const types::Value& value) override { values_[key] = value; }
  types::Value Read(const std::string& key, const types::ValueType&) override {
    const auto found = values_.find(key);
    return found == values_.end() ? types::Value() : found->second;
  }

  std::unordered_map<std::string, types::Value> values_;
};

}  // namespace MvUtils::PlayerPrefs::Impl
