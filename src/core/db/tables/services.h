/*
 * Declares settings for timing, builds, service choice, advertising and start offers. Each is a
 * data asset or patchable table with public fields for its content and const getters for its
 * readers. The getters return the stored values unchanged, except that the store type depends on
 * where the game runs.
 */
#pragma once

#include "core/db/services/services.h"
#include "core/db/tables/patchable_table.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"

namespace Db::Impls {

// The delay starts at 0 and is passed on as stored, without a check of its range.
struct TimeIntervalSettings final : Extends<engine::DataAsset, ITimeIntervalSettings> {
  float timeDelayShowGameResult = 0;

  float TimeDelayShowGameResult() const override { return timeDelayShowGameResult; }

  RECORD(TimeIntervalSettings, (timeDelayShowGameResult))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Impls

namespace Db::BuildSetting::Impls {

// A freshly made object describes a debug build for the editor. Read the store through StoreType()
// and not from the field, or the editor case is missed.
struct BuildSetting final : Extends<engine::DataAsset, IBuildSetting> {
  EBuildType buildType = EBuildType::Debug;
  BuildUtils::EStoreType storeType = BuildUtils::EStoreType::Editor;

  EBuildType BuildType() const override { return buildType; }
  // Editor while the game runs in the engine's editor.
  BuildUtils::EStoreType StoreType() const;

  RECORD(BuildSetting, (buildType), (storeType))
  RECORD_ATTRIBUTES(types::Required{})
};

struct DebugSettingsBase final : Extends<engine::DataAsset, IDebugSettingsBase> {
  bool enableTutorial = false;

  bool EnableTutorial() const override { return enableTutorial; }

  RECORD(DebugSettingsBase, (enableTutorial))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::BuildSetting::Impls

namespace Db::Services::Impls {

// Passes itself to its base along with the ServiceTypes parameter, which ties the table to that
// part of the remote configuration. The patch mark has no key, as there is a single value here and
// no list of entries to match.
struct ServiceTypesBase final
    : SettingsPatch::APatchableTable<ServiceTypesBase, RemoteConfigParameter::ServiceTypes,
                                     IServiceTypesBase> {
  // The empty braces set the enum to its zero value, so it is never read uninitialised.
  EExecuteActionServiceType executeActionServiceType{};

  EExecuteActionServiceType ExecuteActionServiceType() const override { return executeActionServiceType; }

  RECORD(ServiceTypesBase,
         (executeActionServiceType, SettingsPatch::Patched{}, types::StoredName{"ExecuteActionServiceType"}))
  RECORD_ATTRIBUTES(types::Required{})
};

// Only stores the numbers; counting openings and closings is left to the code that reads them. All
// three start at 0.
struct ScriptableShowAdsSettingsBase final : Extends<engine::DataAsset, IShowAdsSettingsBase> {
  int showInterstitialWhenInventoryOpenedTimes = 0;
  int showInterstitialWhenCraftOpenedTimes = 0;
  int showInterstitialAfterCloseTimes = 0;

  int ShowInterstitialWhenInventoryOpenedTimes() const override {
    return showInterstitialWhenInventoryOpenedTimes;
  }
  int ShowInterstitialWhenCraftOpenedTimes() const override { return showInterstitialWhenCraftOpenedTimes; }
  int ShowInterstitialAfterCloseTimes() const override { return showInterstitialAfterCloseTimes; }

  RECORD(ScriptableShowAdsSettingsBase, (showInterstitialWhenInventoryOpenedTimes),
         (showInterstitialWhenCraftOpenedTimes), (showInterstitialAfterCloseTimes))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Services::Impls

namespace Db::StartOffers::Impls {

// Start offers and the special offer are kept as product names, not as products, so a reader has
// to look them up elsewhere. Video offers are stored here as whole entries.
struct StartOffersBase final : Extends<engine::DataAsset, IStartOffersBase> {
  std::vector<::Purchase::Services::EProductName> startOfferProductIds;
  ::Purchase::Services::EProductName specialOfferProductId{};
  std::vector<VideoOfferVo> videoOffers;

  // Both list getters return references to the table's own vectors, so a caller that needs a
  // lasting list must copy it.
  const std::vector<::Purchase::Services::EProductName>& GetStartOfferProductIds() const override {
    return startOfferProductIds;
  }
  ::Purchase::Services::EProductName GetSpecialOfferProductId() const override {
    return specialOfferProductId;
  }
  const std::vector<VideoOfferVo>& GetVideoOffers() const override { return videoOffers; }

  RECORD(StartOffersBase, (startOfferProductIds), (specialOfferProductId), (videoOffers))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::StartOffers::Impls
