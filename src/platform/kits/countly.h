#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/device/device.h"
#include "kits/event_kits.h"
#include "rx/subject.h"

namespace kits {

// The analytics kit that counts events, keeps the player's properties and holds the remote configuration.
class ICountly {
 public:
  struct RemoteConfigService {
    // JSON texts by name, as they were fetched last; none before.
    std::optional<std::unordered_map<std::string, std::string>> configs;
  };

  struct Response {
    bool isSuccess = true;
  };
  // The call is under way whether or not anybody subscribes. Who does so at once hears its one response.
  using Task = rx::Stream<Response>;

  struct EventModel {
    std::string key;
    std::optional<types::ValueMap> segmentation = {};
    int count = 1;
    std::optional<double> sum = {};
    std::optional<double> duration = {};
  };

  struct EventService {
    virtual ~EventService() = default;
    virtual Task RecordEventAsync(const EventModel& event, bool useNumberInSameSession) = 0;
    Task RecordEventAsync(const std::string& key, bool useNumberInSameSession) {
      return RecordEventAsync(EventModel{key}, useNumberInSameSession);
    }
    Task RecordEventAsync(const std::string& key, const types::ValueMap& segmentation,
                          bool useNumberInSameSession, int count, double sum,
                          std::optional<double> duration) {
      return RecordEventAsync(EventModel{key, segmentation, count, sum, duration}, useNumberInSameSession);
    }
  };

  // Collects changes until they are saved.
  struct UserDetailsService {
    virtual ~UserDetailsService() = default;
    virtual void Set(const std::string& key, const std::string& value) = 0;
    virtual void SetOnce(const std::string& key, const std::string& value) = 0;
    virtual void Increment(const std::string& key) = 0;
    virtual void IncrementBy(const std::string& key, double value) = 0;
    virtual void Multiply(const std::string& key, double value) = 0;
    virtual void Max(const std::string& key, double value) = 0;
    virtual void Min(const std::string& key, double value) = 0;
    virtual void Push(const std::string& key, const std::vector<std::string>& values) = 0;
    virtual void PushUnique(const std::string& key, const std::vector<std::string>& values) = 0;
    virtual void Pull(const std::string& key, const std::vector<std::string>& values) = 0;
    virtual Task SaveAsync() = 0;
  };

  struct ViewService {
    virtual ~ViewService() = default;
    virtual Task RecordOpenViewAsync(const std::string& name, bool hasSessionBegunWithView) = 0;
    virtual Task RecordCloseViewAsync(const std::string& name, bool hasSessionBegunWithView) = 0;
  };

  virtual ~ICountly() = default;
  virtual EventService& Events() = 0;
  virtual UserDetailsService& UserDetails() = 0;
  virtual ViewService& Views() = 0;
  // Null where the kit runs without this service.
  virtual const RemoteConfigService* RemoteConfigs() const = 0;
};

// Has the remote configuration that it is given, at first none. Keeps all other calls, and responds in the
// next frame.
class FakeCountly final : public ICountly {
 public:
  explicit FakeCountly(engine::Device& device);
  ~FakeCountly() override;

  // By the name of the call, with its arguments.
  ReportedEvents calls;
  // Every call then raises an InvalidOperationError.
  bool isBroken = false;
  std::optional<RemoteConfigService> remoteConfigs = RemoteConfigService();

  EventService& Events() override;
  UserDetailsService& UserDetails() override;
  ViewService& Views() override;
  const RemoteConfigService* RemoteConfigs() const override {
    return remoteConfigs ? &*remoteConfigs : nullptr;
  }

 private:
  class Recorder;

  std::unique_ptr<Recorder> recorder_;
};

}  // namespace kits
