#pragma once

#include <string>

namespace Plugins {

// The phone and the app in the words in which sessions, crash reports and remote logs tell of them.
struct DeviceReport {
  // Main thread only.
  static DeviceReport Now();
  // As the engine spells it: "Android", "IPhonePlayer".
  static std::string RuntimePlatform();
  // In lower case; "ios" on an iPhone.
  static std::string EnginePlatform();

  std::string OS;
  std::string OSVersion;
  std::string DeviceName;
  std::string DeviceModel;
  std::string DeviceUid;
  std::string Resolution;
  std::string Density;
  std::string Orientation;
  std::string Language;
  std::string AppVersion;
  std::string AppId;
  std::string AppName;
  std::string Cpu;
  std::string Opengl;
  // In megabytes.
  int MemorySize = 0;
  int GpuMemorySize = 0;
  std::string Battery;
  // "True" or "False".
  std::string Online;
};

}  // namespace Plugins
