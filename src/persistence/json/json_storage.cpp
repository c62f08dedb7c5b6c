/*
 * Holds what the JSON stores share whatever their record type: the settings, the place of a file,
 * and a write that reports failure as false.
 */
#include "persistence/json/json_storage.h"

#include "core/utils/storage/json_converters.h"
#include "types/log.h"

namespace Game::Models::Persistence {

const io::JsonSettings& PersistenceUtils::Settings() {
  using namespace MvUtils::Json;
  // Built on the first call and shared from then on. C++ lets only one thread initialize a local
  // static, which matters because records are also serialized through executors.
  static const io::JsonSettings settings{
      .omitsNulls = true,
      .omitsDefaults = true,
      .converters = {std::make_shared<Vector2JsonConverter>(), std::make_shared<Vector3JsonConverter>(),
                     std::make_shared<NullableVector3JsonConverter>(),
                     std::make_shared<QuaternionJsonConverter>(),
                     std::make_shared<NullableQuaternionJsonConverter>(),
                     std::make_shared<ConstructionPlaceJsonConverter>(),
                     std::make_shared<NullableConstructionPlaceJsonConverter>()}};
  return settings;
}

std::filesystem::path PersistenceUtils::PathOf(std::string_view filename) {
  return io::PathIn(engine::Device::Current().settings().persistentData, filename);
}

bool PersistenceUtils::TryReplaceText(const std::filesystem::path& file, std::string_view text) {
  // Only an IoError becomes false; other errors go on to the caller.
  try {
    io::MakeFolderOf(file);
    io::ReplaceText(file, text);
    return true;
  } catch (const io::IoError& error) {
    types::Log::Error(error.what());
    return false;
  }
}

}  // namespace Game::Models::Persistence
