/*
 * Keeps preferences in one map in memory and stores them as a JSON object with a group per type.
 * The constructor loads the file; setters and deletions change only the map and mark it, and Save
 * writes it when marked. Loading tells damaged content, which is set aside, from a file that
 * cannot be read, which blocks saving.
 */
#include "engine/device/prefs.h"

#include <utility>

#include "io/files.h"
#include "io/json_document.h"
#include "io/json_writer.h"
#include "io/value_reader.h"
#include "types/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// The file has a group for each kind of value.
constexpr const char* groups[] = {"ints", "floats", "texts"};

// Save picks one of these by the type that a value holds.
void Append(io::JsonWriter& writer, int value) { writer.Integer(value); }
void Append(io::JsonWriter& writer, float value) { writer.Float(value); }
void Append(io::JsonWriter& writer, const std::string& value) { writer.Text(value); }

}  // namespace

Prefs::Prefs(fs::path file) : file_(std::move(file)) {
  io::DeleteLeftovers(file_);
  std::error_code error;
  // A missing file is the normal first start. If the check itself fails, the read below is tried,
  // and its failure is handled there.
  if (!fs::exists(file_, error) && !error) return;
  try {
    LoadOrSetAside(io::ReadText(file_));
  } catch (const std::exception& failure) {
    // Also reached when a damaged file could not be renamed. The old file is then still in place,
    // and Save must not replace it.
    mayWrite_ = false;
    types::Log::Error(std::string("Going on without the stored preferences: ") + failure.what());
  }
}

void Prefs::LoadOrSetAside(std::string text) {
  try {
    Load(std::move(text));
  } catch (const std::exception& error) {
    // Load may have failed halfway, after storing some values.
    values_.clear();
    // Throws if it fails, which the constructor catches and answers by forbidding writes.
    fs::rename(file_, file_.string() + ".broken");
    types::Log::Warning(std::string("The stored preferences are lost: ") + error.what());
  }
}

void Prefs::Load(std::string text) {
  const io::JsonDocument document(std::move(text), file_.string());
  const io::ValueReader reader(document);
  // Each group must be there, even if empty, or the whole file counts as damaged. The tag argument
  // only carries the type T.
  const auto read = [&]<class T>(const char* group, std::in_place_type_t<T>) {
    const io::JsonNode* node = document.root().Find(group);
    const auto* members = node ? node->As<io::JsonNode::Members>() : nullptr;
    if (!members) document.Fail(document.root().place, std::string("There are no ") + group);
    for (const io::JsonMember& member : *members)
      values_.insert_or_assign(member.name, reader.Read<T>(member.value));
  };
  read(groups[0], std::in_place_type<int>);
  read(groups[1], std::in_place_type<float>);
  read(groups[2], std::in_place_type<std::string>);
}

template <class T>
T Prefs::Get(std::string_view key, T fallback) const {
  const auto found = values_.find(key);
  // get_if gives null for another type, and nothing is converted: after SetInt("a", 1),
  // GetFloat("a", 0.5f) returns 0.5.
  const T* value = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : std::move(fallback);
}

int Prefs::GetInt(std::string_view key, int fallback) const { return Get(key, fallback); }
float Prefs::GetFloat(std::string_view key, float fallback) const { return Get(key, fallback); }
std::string Prefs::GetText(std::string_view key, std::string fallback) const {
  return Get(key, std::move(fallback));
}

void Prefs::Set(std::string_view key, Value value) {
  values_.insert_or_assign(std::string(key), std::move(value));
  isChanged_ = true;
}

void Prefs::Delete(std::string_view key) {
  const auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  isChanged_ = true;
}

void Prefs::DeleteAll() {
  values_.clear();
  isChanged_ = true;
}

void Prefs::Save() {
  if (!isChanged_) return;
  if (!mayWrite_)
    return types::Log::Warning("The preferences are not saved: the stored ones could not be read");
  io::JsonWriter writer(io::JsonWriter::Layout::Indented);
  writer.BeginObject();
  for (std::size_t group = 0; group < std::size(groups); ++group) {
    writer.Name(groups[group]).BeginObject();
    for (const auto& [key, value] : values_) {
      // The variant's index doubles as the group's: int 0, float 1, string 2. Value, groups and
      // the reads in Load must keep the same order.
      if (value.index() != group) continue;
      writer.Name(key);
      std::visit([&](const auto& held) { Append(writer, held); }, value);
    }
    writer.EndObject();
  }
  writer.EndObject();
  try {
    io::ReplaceText(file_, writer.text());
    isChanged_ = false;
  } catch (const io::IoError& error) {
    types::Log::Error(std::string("The preferences are not saved: ") + error.what());
  }
}

}  // namespace engine
