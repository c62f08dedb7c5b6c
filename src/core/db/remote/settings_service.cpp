/*
 * Turns remote JSON texts into typed models. The constructor prepares the converters once, and
 * each Read looks the key up in the kit again, so a later call can see newer values. Failures end
 * in an empty model instead of an exception.
 */
#include "core/db/remote/settings_service.h"

#include "core/utils/storage/json_converters.h"
#include "types/log.h"

namespace Game::Utils::RemoteSettings::Impls {

RemoteSettingsService::RemoteSettingsService(kits::ICountly& countly) : countly_(countly) {
  using namespace ::MvUtils::Json;
  settings_.converters = {std::make_shared<Vector2JsonConverter>(), std::make_shared<Vector3JsonConverter>(),
                          std::make_shared<::Core::Utils::ColorJsonConverter>(),
                          std::make_shared<QuaternionJsonConverter>()};
}

void RemoteSettingsService::Read(const std::string& key, const types::OptionalType& type, void* model) {
  const auto* service = countly_.RemoteConfigs();
  // Returning here leaves the optional as empty as GetModel made it, so the caller gets nothing.
  if (!service || !service->configs) return;
  const auto found = service->configs->find(key);
  if (found == service->configs->end()) return;
  try {
    io::FromJson(found->second, type, model, settings_);
  } catch (const std::exception& error) {
    // The conversion may have filled part of the model before it threw; without the reset GetModel
    // could return that half-read value.
    type.Reset(model);
    types::Log::Error("[RemoteSettingsService] key + " + key + " has wrong value, cannot convert to " +
                      type.Element().token().FullName() + "\n" + error.what());
  }
  types::Log::Info("model: \n" + type.ToText(model, {}));
}

}  // namespace Game::Utils::RemoteSettings::Impls
