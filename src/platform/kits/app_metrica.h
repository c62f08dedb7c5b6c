#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/device/device.h"

namespace kits {

// The analytics kit that counts events.
class IYandexAppMetrica {
 public:
  struct DeviceId {
    std::string id;
    // The kit's name of what went wrong.
    std::optional<std::string> error = {};
  };

  virtual ~IYandexAppMetrica() = default;
  virtual void ReportEvent(const std::string& name) = 0;
  // The answer may come on any thread, before this returns, much later or never.
  virtual void RequestAppMetricaDeviceID(std::function<void(const DeviceId&)> answer) = 0;
};

// Keeps what it was told, and answers as it is set to.
class FakeAppMetrica final : public IYandexAppMetrica {
 public:
  explicit FakeAppMetrica(engine::Device& device) : deviceId{{device.settings().deviceId}} {}

  std::vector<std::string> events;
  int deviceIdRequests = 0;
  // The answer to requests for the device id, given at once. Without one they wait for Answer.
  std::optional<DeviceId> deviceId;

  // Answers the requests that wait, on the thread that calls.
  void Answer(const DeviceId& given) {
    for (const auto& answer : std::exchange(waiting_, {})) answer(given);
  }

  void ReportEvent(const std::string& name) override { events.push_back(name); }
  void RequestAppMetricaDeviceID(std::function<void(const DeviceId&)> answer) override {
    ++deviceIdRequests;
    if (deviceId)
      answer(*deviceId);
    else
      waiting_.push_back(std::move(answer));
  }

 private:
  std::vector<std::function<void(const DeviceId&)>> waiting_;
};

}  // namespace kits
