#pragma once

#include "analytics/logging/log_sender.h"

namespace Plugins::Loggly {

// One line of the log as the service gets it.
struct LogModel {
  // What every record begins with: the device as it was when this was first asked for.
  static const LogModel& DetailModel();

  types::LogKind LogType = {};
  std::string OS;
  std::string OSVersion;
  std::string Device;
  std::string DeviceUid;
  int Session = 0;
  std::string Resolution;
  std::string AppVersion;
  std::string AppId;
  std::string AppName;
  std::string Cpu;
  std::string Opengl;
  std::string MemorySize;
  int GpuMemorySize = 0;
  std::string Battery;
  std::string Orientation;
  std::string Online;
  std::string Message = {};
  std::string StackTrace = {};

  RECORD(LogModel, (LogType), (OS), (OSVersion), (Device), (DeviceUid), (Session), (Resolution), (AppVersion),
         (AppId), (AppName), (Cpu), (Opengl), (MemorySize), (GpuMemorySize), (Battery), (Orientation),
         (Online), (Message), (StackTrace))
};

struct ILoggly : IDenyList<ILoggly> {};

// Sends the log to the Loggly service, once it has both an address and a token.
class Loggly final : public LogSender, public ILoggly {
 public:
  static constexpr const char* SessionSaveKey = "Loggly.Session.Number";

  std::string baseUrl;
  // The customer's token.
  std::string token;

  Loggly() : LogSender(SessionSaveKey) {}
  ILoggly& AddCustomName(const std::string& tag) override;

  RECORD(Loggly, (baseUrl), (token))

 private:
  Destination FindDestination() const override;
  std::string BodyOf(const types::LogEntry& entry, const std::optional<std::string>& tag) override;
};

// In the place of a sender, for a build that is to have none.
struct LogglyWrapper final : ILoggly {
  ILoggly& AddCustomName(const std::string&) override { return *this; }
};

}  // namespace Plugins::Loggly
