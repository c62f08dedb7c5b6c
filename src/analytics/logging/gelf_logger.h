#pragma once

#include <cstdint>

#include "analytics/logging/log_sender.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"
#include "types/value_map.h"

namespace Plugins::GelfLogger {

// The levels of syslog.
ENUM(GelfLevel, (Emergency, 0), (Alert, 1), (Critical, 2), (Error, 3), (Warning, 4), (Notice, 5),
     (Informational, 6), (Debug, 7))

struct GelfMessage {
  static constexpr const char* Version = "1.1";

  std::string Source;
  std::string ShortMessage;
  // Seconds since 1970, UTC.
  std::int64_t Timestamp = 0;
  GelfLevel Level = {};
  types::ValueMap AdditionalFields;

  std::string ToJson() const;
};

// Makes a message that tells of the device.
class GelfMessageBuilder {
 public:
  GelfMessageBuilder(std::string message, types::LogKind logType, std::string source);

  // A DuplicateKeyError for a key that the message has.
  GelfMessageBuilder& AddAdditionalField(std::string key, std::string value);
  // With the present time.
  GelfMessage ToMessage() const;

 private:
  GelfMessage message_;
};

struct IGelfLogger : IDenyList<IGelfLogger> {};

// Sends the log to a GELF endpoint that shows the pinned key.
class GelfLogger final : public LogSender, public IGelfLogger {
 public:
  static constexpr const char* SessionSaveKey = "GelfLogger.Session.Number";

  // The endpoint's whole address.
  std::string host;
  // What the messages name as their host.
  std::string source;
  // As web::Certificate::PublicKeyText gives it. Without one nothing is sent.
  std::shared_ptr<engine::TextAsset> publicCerKey;

  GelfLogger() : LogSender(SessionSaveKey) {}
  IGelfLogger& AddCustomName(const std::string& tag) override;

  RECORD(GelfLogger, (host), (source), (publicCerKey, types::MayBeEmpty{}))

 private:
  Destination FindDestination() const override;
  std::string BodyOf(const types::LogEntry& entry, const std::optional<std::string>& tag) override;
};

// In the place of a sender, for a build that is to have none.
struct GelfLoggerWrapper final : IGelfLogger {
  IGelfLogger& AddCustomName(const std::string&) override { return *this; }
};

}  // namespace Plugins::GelfLogger
