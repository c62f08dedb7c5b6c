/*
 * Gathers a snapshot of the phone, the app and the settings from the current engine device.
 * Nothing is kept here: each call of Now asks the device again, and the report it returns does not
 * change with the phone afterwards.
 */
#include "analytics/device_report.h"

#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "types/text.h"

namespace Plugins {

DeviceReport DeviceReport::Now() {
  engine::Device& device = engine::Device::Current();
  engine::Phone& phone = device.phone();
  const engine::PhoneFacts& facts = phone.facts();
  // Density, battery, orientation and reachability become text here, while the two memory sizes
  // stay numbers.
  return {.OS = EnginePlatform(),
          .OSVersion = facts.operatingSystem,
          .DeviceName = facts.name,
          .DeviceModel = facts.model,
          .DeviceUid = device.settings().deviceId,
          .Resolution = phone.Resolution(),
          .Density = types::NumberText(facts.dpi),
          .Orientation = types::TextOf(phone.Orientation()),
          .Language = phone.LanguageName(),
          .AppVersion = device.settings().appVersion,
          .AppId = facts.appId,
          .AppName = facts.productName,
          .Cpu = facts.processor,
          .Opengl = facts.graphicsVersion,
          .MemorySize = facts.memorySize,
          .GpuMemorySize = facts.graphicsMemorySize,
          .Battery = types::NumberText(facts.batteryLevel),
          .Online = types::TextOf(phone.isReachable())};
}

std::string DeviceReport::RuntimePlatform() {
  return types::TextOf(engine::Device::Current().settings().platform);
}

std::string DeviceReport::EnginePlatform() {
  // Lower-casing alone would give "iphoneplayer", so the iPhone has a word of its own; "Android"
  // simply becomes "android".
  const bool isIPhone = engine::Device::Current().settings().platform == engine::Platform::IPhonePlayer;
  return isIPhone ? "ios" : types::ToLower(RuntimePlatform());
}

}  // namespace Plugins
