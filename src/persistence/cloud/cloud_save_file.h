/*
 * Holds the saved games of both modes, with a time and an app version, in one record, and turns
 * that record into bytes of JSON text and back. Both directions use the same settings, so that
 * what one writes the other can read.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "core/utils/device/app_version.h"
#include "persistence/json/json_storage.h"

namespace Game::Models::CloudPersistenceService {

struct CloudSaveFile {
  // As the JSON file of each mode held it.
  std::optional<::Ecs::Access::GeneralState> RegularGeneralState;
  std::optional<::Ecs::Access::GeneralState> SandboxGeneralState;
  // Ticks of a DateTime.
  std::int64_t UtcCreatedTimestamp = 0;
  MvUtils::AppVersion::Version AppVersion;

  RECORD(CloudSaveFile, (RegularGeneralState), (SandboxGeneralState), (UtcCreatedTimestamp), (AppVersion))
};

// Its JSON text, in UTF-8.
namespace Utils::CloudSaveFileUtils {

inline ByteFormatter::Bytes ConvertCloudSaveFileToBytes(const CloudSaveFile& file) {
  const std::string text = io::ToJson(file, Persistence::PersistenceUtils::Settings());
  const auto bytes = std::as_bytes(std::span(text));
  // Copies the bytes out, since the span looks into a text that ends with this function.
  return {bytes.begin(), bytes.end()};
}

inline CloudSaveFile ConvertBytesToCloudSaveFile(std::span<const std::byte> bytes) {
  // The length goes along with the pointer, so the bytes need no closing zero.
  return io::FromJson<CloudSaveFile>({reinterpret_cast<const char*>(bytes.data()), bytes.size()},
                                     Persistence::PersistenceUtils::Settings());
}

}  // namespace Utils::CloudSaveFileUtils
}  // namespace Game::Models::CloudPersistenceService
