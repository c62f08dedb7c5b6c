#pragma once

// The game itself does not use this.

#include "core/db/remote/settings.h"
#include "inject/service.h"
#include "io/json.h"
#include "kits/countly.h"

namespace Game::Utils::RemoteSettings::Impls {

// Reads whatever the kit holds at the moment of the call.
class RemoteSettingsService final : public Implements<::Db::SettingsPatch::IRemoteSettingsService> {
 public:
  INJECT(RemoteSettingsService(kits::ICountly& countly));

 private:
  void Read(const std::string& key, const types::OptionalType& type, void* model) override;

  kits::ICountly& countly_;
  io::JsonSettings settings_;
};

}  // namespace Game::Utils::RemoteSettings::Impls
