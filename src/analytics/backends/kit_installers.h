/*
 * Each installer hands the container the kit object that the current device already holds, so
 * whoever asks for the kit's interface shares that one object with the device, and no second kit
 * is made for the container.
 */
#pragma once

#include "inject/context.h"
#include "kits/app_metrica.h"
#include "kits/countly.h"

// Bind the analytics kits of the device.

namespace Libs::AnalyticsAppMetrica {

class AppMetricaInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    container.Bind<kits::IYandexAppMetrica>().FromInstance(
        engine::Device::Current().Part<kits::FakeAppMetrica>());
  }
};

}  // namespace Libs::AnalyticsAppMetrica

namespace Libs::AnalyticsCountly {

class CountlyInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    container.Bind<kits::ICountly>().FromInstance(engine::Device::Current().Part<kits::FakeCountly>());
  }
};

}  // namespace Libs::AnalyticsCountly
