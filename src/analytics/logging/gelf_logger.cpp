/*
 * Writes log entries as GELF messages in JSON. For an entry that LogSender lets through, BodyOf
 * makes a builder, which takes the level from the kind of entry and the device fields from a fresh
 * DeviceReport, adds session, stack trace and tag, and has ToMessage stamp the time before ToJson
 * writes it all. FindDestination gives LogSender the address together with the validator for the
 * pinned key.
 */
#include "analytics/logging/gelf_logger.h"

#include "analytics/device_report.h"
#include "engine/device/device.h"
#include "io/json.h"
#include "monetization/certificate_validators.h"
#include "types/trim.h"

namespace Plugins::GelfLogger {
namespace {

// In syslog a lower number is graver, so an exception at 2 outranks an error at 3, while an assert
// sinks to the lowest level, 7.
GelfLevel LevelOf(types::LogKind logType) {
  switch (logType) {
    case types::LogKind::Error:
      return GelfLevel::Error;
    case types::LogKind::Assert:
      return GelfLevel::Debug;
    case types::LogKind::Warning:
      return GelfLevel::Warning;
    case types::LogKind::Log:
      return GelfLevel::Informational;
    case types::LogKind::Exception:
      return GelfLevel::Critical;
  }
  const std::string kind = types::TextOf(logType);
  throw types::ArgumentOutOfRangeError("logType", kind, "Unhandled LogKind." + kind);
}

types::ValueMap DeviceFields() {
  const DeviceReport device = DeviceReport::Now();
  return {{"os", device.OS},
          {"os_version", device.OSVersion},
          {"device", device.DeviceName},
          {"device_uid", device.DeviceUid},
          {"resolution", device.Resolution},
          {"app_version", device.AppVersion},
          {"app_id", device.AppId},
          {"app_name", device.AppName},
          {"cpu", device.Cpu},
          {"opengl", device.Opengl},
          {"memory_size", std::to_string(device.MemorySize)},
          {"gpu_memory_size", std::to_string(device.GpuMemorySize)},
          {"battery", device.Battery},
          {"orientation", device.Orientation},
          {"online", device.Online}};
}

}  // namespace

std::string GelfMessage::ToJson() const {
  types::ValueMap members{{"version", std::string(Version)},
                          {"host", Source},
                          {"short_message", ShortMessage},
                          {"timestamp", Timestamp},
                          {"level", Level}};
  // GELF marks additional fields with a leading underscore: "session" becomes "_session", and a
  // key that already has one stays as it is.
  for (const auto& [key, value] : AdditionalFields)
    members.Set(key.starts_with('_') ? key : '_' + key, value);
  return io::ToJson(members);
}

GelfMessageBuilder::GelfMessageBuilder(std::string message, types::LogKind logType, std::string source)
    : message_{.Source = std::move(source),
               .ShortMessage = std::move(message),
               .Level = LevelOf(logType),
               .AdditionalFields = DeviceFields()} {}

GelfMessageBuilder& GelfMessageBuilder::AddAdditionalField(std::string key, std::string value) {
  message_.AdditionalFields.Add(std::move(key), value);
  return *this;
}

GelfMessage GelfMessageBuilder::ToMessage() const {
  // Works on a copy, so the builder stays usable and each message gets its own time.
  GelfMessage message = message_;
  message.Timestamp = engine::Device::Current().clock().UtcNow().ToUnixSeconds();
  return message;
}

IGelfLogger& GelfLogger::AddCustomName(const std::string& tag) {
  Deny(tag);
  return *this;
}

LogSender::Destination GelfLogger::FindDestination() const {
  const std::string key(publicCerKey ? types::Trim(publicCerKey->text) : std::string_view());
  // An empty destination keeps LogSender from listening at all. A key of nothing but whitespace
  // counts as none.
  if (key.empty()) return {};
  return {host, std::make_shared<MvUtils::Certificates::X509CertificateValidator>(key)};
}

std::string GelfLogger::BodyOf(const types::LogEntry& entry, const std::optional<std::string>& tag) {
  GelfMessageBuilder builder(entry.message, entry.kind, source);
  builder.AddAdditionalField("session", std::to_string(sessionNumber()))
      .AddAdditionalField("stack_trace", entry.stackTrace);
  // LogSender looks for a tag only in entries of kind Log, so errors and exceptions go without
  // this field.
  if (tag) builder.AddAdditionalField("class_type", *tag);
  return builder.ToMessage().ToJson();
}

}  // namespace Plugins::GelfLogger
