#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/device/device.h"
#include "kits/event_kits.h"

namespace kits {

struct YandexAppMetricaRevenue {
  double Price = 0;
  std::optional<double> PriceDecimal;
  std::optional<int> Quantity;
  std::string Currency;
  std::string ProductID;
  std::optional<std::string> Receipt;
  std::optional<std::string> Payload;

  RECORD(YandexAppMetricaRevenue, (Price), (PriceDecimal), (Quantity), (Currency), (ProductID), (Receipt),
         (Payload))
};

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
  virtual void ReportEvent(const std::string& name, const types::ValueMap& parameters) = 0;
  virtual void ReportRevenue(const YandexAppMetricaRevenue& revenue) = 0;
  // The answer may come on any thread, before this returns, much later or never.
  virtual void RequestAppMetricaDeviceID(std::function<void(const DeviceId&)> answer) = 0;
};

// Keeps what it was told, and answers as it is set to.
class FakeAppMetrica final : public IYandexAppMetrica {
 public:
  explicit FakeAppMetrica(engine::Device& device) : deviceId{{device.settings().deviceId}} {}

  ReportedEvents events;
  std::vector<YandexAppMetricaRevenue> revenues;
  int deviceIdRequests = 0;
  // The answer to requests for the device id, given at once. Without one they wait for Answer.
  std::optional<DeviceId> deviceId;

  // Answers the requests that wait, on the thread that calls.
  void Answer(const DeviceId& given) {
    for (const auto& answer : std::exchange(waiting_, {})) answer(given);
  }

  void ReportEvent(const std::string& name) override { events.Add({name}); }
  void ReportEvent(const std::string& name, const types::ValueMap& parameters) override {
    events.Add({name, parameters});
  }
  void ReportRevenue(const YandexAppMetricaRevenue& revenue) override { revenues.push_back(revenue); }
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
