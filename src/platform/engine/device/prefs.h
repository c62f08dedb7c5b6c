#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small values that outlive the program: under each key a whole number, a number or a text. Reads see what
// was written before; the file follows when Save is called, when the app is paused and when it ends. A killed
// program leaves either the old file or the new one.
class Prefs {
 public:
  // A damaged file counts as empty and is kept beside the new one. One that cannot be read just now counts as
  // empty too, but is never written over: changes then last as long as this object. The log tells of both.
  explicit Prefs(std::filesystem::path file);

  bool Has(std::string_view key) const { return values_.contains(key); }
  // The fallback where there is no such key or where it holds something else.
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetText(std::string_view key, std::string fallback = {}) const;
  // These replace whatever the key held.
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
  void Delete(std::string_view key);
  void DeleteAll();

  // A failure is logged; the values stay, and the next call tries again.
  void Save();

 private:
  using Value = std::variant<int, float, std::string>;

  template <class T>
  T Get(std::string_view key, T fallback) const;
  void Set(std::string_view key, Value value);
  void LoadOrSetAside(std::string text);
  void Load(std::string text);

  std::filesystem::path file_;
  std::map<std::string, Value, std::less<>> values_;
  bool isChanged_ = false;
  bool mayWrite_ = true;
};

}  // namespace engine
