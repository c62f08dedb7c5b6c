#pragma once

#include "engine/content/assets.h"
#include "monetization/ad_request.h"
#include "types/interfaces.h"

namespace Libs::AdWrapper {

// How emulated ads behave. The emulator reads it anew for each load.
struct IAdEmulatorSettings {
  virtual ~IAdEmulatorSettings() = default;
  // Loads fail for Fail and Forbidden; any other state lets them succeed.
  virtual EAdState AdState() const = 0;
  virtual EAdType AdType() const = 0;
  // How long a load takes.
  virtual float DelayTimeS() const = 0;
  // So many loads fail before each one that may succeed.
  virtual int LoadFailsInRow() const = 0;
  virtual bool PreloadAutomatically() const = 0;
};

struct AdManagerEmulatorSettings final : Extends<engine::DataAsset, IAdEmulatorSettings> {
  EAdState adState{};
  EAdType adType{};
  float delayTimeS = 0;
  int loadFailsInRow = 0;
  bool preloadAutomatically = false;

  EAdState AdState() const override { return adState; }
  EAdType AdType() const override { return adType; }
  float DelayTimeS() const override { return delayTimeS; }
  int LoadFailsInRow() const override { return loadFailsInRow; }
  bool PreloadAutomatically() const override { return preloadAutomatically; }

  RECORD(AdManagerEmulatorSettings, (adState), (adType), (delayTimeS), (loadFailsInRow),
         (preloadAutomatically))
};

}  // namespace Libs::AdWrapper
