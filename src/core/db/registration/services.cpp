#include "core/db/registration/tables.h"

#include "core/db/tables/bonus.h"
#include "core/db/tables/services.h"

namespace Db {

void RegisterServiceTables() {
  engine::RegisterAssets<Impls::TimeIntervalSettings, BuildSetting::Impls::BuildSetting,
                         BuildSetting::Impls::DebugSettingsBase, Services::Impls::ServiceTypesBase,
                         Services::Impls::ScriptableShowAdsSettingsBase, StartOffers::Impls::StartOffersBase,
                         Bonus::Impls::BonusBase>();
}

}  // namespace Db
