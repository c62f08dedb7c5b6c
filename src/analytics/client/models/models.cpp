/*
 * Fills the client's models from the device and gives events their behaviour. The two device
 * snapshots are kept as parts of the current device, so their accessors hand out a reference to
 * one stored model instead of reading the device anew. An event, in contrast, takes its time, time
 * zone and app version from the device at the moment it is built. The hash at the end goes with
 * the event's member-by-member equality.
 */
#include "analytics/client/models/event_model.h"
#include "analytics/client/models/wire_models.h"
#include "analytics/device_report.h"
#include "engine/device/device.h"

namespace Plugins::MvAnalytics {
namespace {

struct FirstMetrics {
  // Must stay above the model: members are initialised in the order of their declaration, and the
  // model reads this report.
  const DeviceReport device = DeviceReport::Now();
  const MvMetricModel model{.OS = device.OS,
                            .OSVersion = device.OSVersion,
                            .Device = device.DeviceModel,
                            .Resolution = device.Resolution,
                            .AppVersion = device.AppVersion,
                            .Density = device.Density,
                            .Locale = device.Language};
};

struct FirstExceptionDetail {
  const DeviceReport device = DeviceReport::Now();
  // Members left out here, among them the name, error and logs, keep their defaults. The shared
  // model is const, so a report has to fill them in on a copy.
  const MvExceptionDetailModel model{.OS = device.OS,
                                     .OSVersion = device.OSVersion,
                                     .Manufacture = device.DeviceModel,
                                     .Device = device.DeviceName,
                                     .Resolution = device.Resolution,
                                     .AppVersion = device.AppVersion,
                                     .Cpu = device.Cpu,
                                     .Opengl = device.Opengl,
                                     .RamTotal = std::to_string(device.MemorySize),
                                     .Battery = device.Battery,
                                     .Orientation = device.Orientation,
                                     .Online = device.Online};
};

// Leaves summer time out: a clock 2 hours ahead, 1 of them for summer time, gives 1 hour, which
// the event's constructor stores as 3600 * 1000 = 3600000.
types::TimeSpan StandardUtcOffset() {
  engine::Device& device = engine::Device::Current();
  return device.clock().utcOffset() - device.settings().summerTime;
}

}  // namespace

std::int64_t TimestampNow() { return engine::Device::Current().clock().UtcNow().ToUnixMilliseconds(); }

const MvMetricModel& MvMetricModel::Metrics() { return engine::Device::Current().Part<FirstMetrics>().model; }

const MvExceptionDetailModel& MvExceptionDetailModel::ExceptionDetailModel() {
  return engine::Device::Current().Part<FirstExceptionDetail>().model;
}

MvEventModel::MvEventModel(std::string key, std::optional<types::ValueMap> segmentation,
                           std::optional<int> count, std::optional<double> sum,
                           std::optional<double> duration)
    : Key(std::move(key)),
      Count(count.value_or(1)),
      Sum(sum),
      Duration(duration),
      Timestamp(TimestampNow()),
      Timezone(StandardUtcOffset().TotalSeconds() * 1000),
      AppVersion(engine::Device::Current().settings().appVersion),
      RuntimePlatform(DeviceReport::RuntimePlatform()) {
  // Emplaced because SegmentModel takes a plain map only through an explicit constructor. Without
  // a map the event has no segmentation, which does not equal an empty one.
  if (segmentation) Segmentation.emplace(std::move(*segmentation));
}

void MvEventModel::SetSegment(std::string key, types::Value value) {
  if (!Segmentation) Segmentation.emplace();
  Segmentation->Set(std::move(key), std::move(value));
}

std::string MvEventModel::ToString() const { return types::FieldsText(*this); }

}  // namespace Plugins::MvAnalytics

std::size_t std::hash<Plugins::MvAnalytics::MvEventModel>::operator()(
    const Plugins::MvAnalytics::MvEventModel& event) const noexcept {
  std::size_t combined = 0;
  // Multiplying before each xor makes the order of the members count; overflow merely wraps, as
  // size_t is unsigned.
  const auto add = [&combined]<class... T>(const T&... member) {
    ((combined = combined * 397 ^ std::hash<T>{}(member)), ...);
  };
  add(event.Id, event.Key, event.Count, event.Sum, event.Duration);
  // Boxed values have no hash; equal segmentations have equal keys.
  if (event.Segmentation) {
    // Events that differ only in segment values therefore share a hash, and operator== has to tell
    // them apart.
    for (const auto& entry : *event.Segmentation) add(entry.first);
  }
  add(event.Timestamp, event.Timezone, event.AppVersion, event.RuntimePlatform);
  return combined;
}
