#pragma once

#include <string>

#include "engine/content/assets.h"

// Where the device services turn outside the game: content/Settings/ExternalAddresses.asset.json.
struct ExternalAddresses final : engine::DataAsset {
  // Those of the current device; all empty where its content has none.
  static ExternalAddresses& Current();

  // Answers with the caller's own address. While empty, the phone's word is taken for being online.
  std::string ipEcho;
  // Answers with the caller's location. While empty, that stays unknown.
  std::string geoLocation;

  // These are opened for the player.
  std::string privacyPolicy;
  // With its scheme, without a path.
  std::string storeHost;
  // The game's name in the store.
  std::string packageName;
  std::string supportMailbox;

  RECORD(ExternalAddresses, (ipEcho), (geoLocation), (privacyPolicy), (storeHost), (packageName),
         (supportMailbox))
};
