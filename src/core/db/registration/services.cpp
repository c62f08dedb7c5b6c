/*
 * Registers the tables for build and debug settings, services, ads, start offers and bonuses.
 */
#include "core/db/registration.h"

#include "core/db/tables/bonus.h"
#include "core/db/tables/services.h"

void Modules::Core::Db::RegisterServiceTables() {
  using namespace ::Db;
  // The bare Impls is ::Db::Impls, reached through the using line above.
  engine::RegisterAssets<Impls::TimeIntervalSettings, BuildSetting::Impls::BuildSetting,
                         BuildSetting::Impls::DebugSettingsBase, Services::Impls::ServiceTypesBase,
                         Services::Impls::ScriptableShowAdsSettingsBase, StartOffers::Impls::StartOffersBase,
                         Bonus::Impls::BonusBase>();
}
