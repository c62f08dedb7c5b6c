#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "engine/device/device.h"

namespace kits {

// The analytics kit that holds the remote configuration.
class ICountly {
 public:
  struct RemoteConfigService {
    // JSON texts by name, as they were fetched last; none before.
    std::optional<std::unordered_map<std::string, std::string>> configs;
  };

  virtual ~ICountly() = default;
  // Null where the kit runs without this service.
  virtual const RemoteConfigService* RemoteConfigs() const = 0;
};

// Has the remote configuration that it is given; at first the texts in the folder remote-config of the
// device's content, each called like its file.
class FakeCountly final : public ICountly {
 public:
  explicit FakeCountly(engine::Device& device);

  std::optional<RemoteConfigService> remoteConfigs = RemoteConfigService();

  const RemoteConfigService* RemoteConfigs() const override {
    return remoteConfigs ? &*remoteConfigs : nullptr;
  }
};

}  // namespace kits
