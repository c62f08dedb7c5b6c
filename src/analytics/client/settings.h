#pragma once

#include <string>

#include "types/field_limits.h"
#include "types/record.h"

// What the template of the client sets.
namespace Plugins::MvAnalytics {

struct MvAuthModel {
  // The base of all addresses of the service.
  std::string ServerUrl;
  // Below the base. Empty: no crash reports are sent.
  std::string CrashReportPath;

  RECORD(MvAuthModel, (ServerUrl), (CrashReportPath))
};

struct MvConfigModel {
  // Events tell whether this is the very first session on the device.
  bool EnableFirstAppLaunchSegment = false;
  // No session begins at the start, is timed, or ends at quit.
  bool EnableManualSessionHandling = false;
  // Seconds between two ticks of a session, and without a touch until it ends.
  int SessionDuration = 60;
  int StoredRequestLimit = 1000;
  int TotalBreadcrumbsAllowed = 100;
  // Every error in the log is sent as a crash report.
  bool EnableAutomaticCrashReporting = false;

  RECORD(MvConfigModel, (EnableFirstAppLaunchSegment), (EnableManualSessionHandling),
         (SessionDuration, types::Within{1}), (StoredRequestLimit), (TotalBreadcrumbsAllowed),
         (EnableAutomaticCrashReporting))
};

}  // namespace Plugins::MvAnalytics
