/*
 * Turns log entries into the JSON records that the service takes, and builds the address they are
 * posted to. The device's details are gathered once and copied into each record, where the kind,
 * session, message and stack trace of the entry are then filled in.
 */
#include "analytics/logging/loggly.h"

#include "analytics/device_report.h"
#include "engine/device/device.h"
#include "io/json.h"
#include "web/address.h"

namespace Plugins::Loggly {
namespace {

struct FirstDetails {
  // Must stay above model, which is initialised from it: members are built in the order of their
  // declaration.
  const DeviceReport device = DeviceReport::Now();
  const LogModel model{.OS = device.OS,
                       .OSVersion = device.OSVersion,
                       .Device = device.DeviceName,
                       .DeviceUid = device.DeviceUid,
                       .Resolution = device.Resolution,
                       .AppVersion = device.AppVersion,
                       .AppId = device.AppId,
                       .AppName = device.AppName,
                       .Cpu = device.Cpu,
                       .Opengl = device.Opengl,
                       .MemorySize = std::to_string(device.MemorySize),
                       .GpuMemorySize = device.GpuMemorySize,
                       .Battery = device.Battery,
                       .Orientation = device.Orientation,
                       .Online = device.Online};
};

}  // namespace

const LogModel& LogModel::DetailModel() { return engine::Device::Current().Part<FirstDetails>().model; }

ILoggly& Loggly::AddCustomName(const std::string& tag) {
  Deny(tag);
  return *this;
}

LogSender::Destination Loggly::FindDestination() const {
  if (baseUrl.empty() || token.empty()) return {};
  // With the token abc the path below baseUrl is inputs/abc/tag/http.
  return {web::Below(baseUrl, "inputs/" + web::PathSegment(token) + "/tag/http")};
}

std::string Loggly::BodyOf(const types::LogEntry& entry, const std::optional<std::string>&) {
  // A copy, since the shared details are const and serve the later records too.
  LogModel record = LogModel::DetailModel();
  record.LogType = entry.kind;
  record.Session = sessionNumber();
  record.Message = entry.message;
  record.StackTrace = entry.stackTrace;
  return io::ToJson(record);
}

}  // namespace Plugins::Loggly
