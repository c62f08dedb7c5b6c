/*
 * Keeps the three battle conditions as one data asset and hands them out through the interface
 * that the factory below is bound to. Callers get references and pointers to the asset's own
 * members, not copies. A value given to SetComparision therefore stays in the asset and is seen by
 * whoever uses it next.
 */
#pragma once

#include "core/db/remote/models.h"
#include "engine/content/assets.h"
#include "monetization/ads/ad_battle_conditions.h"

namespace DB::BattleResolver {

namespace Conditions = ::Game::Models::Ads::AdBattleResolver;

struct AdBattleResolveConditionsBase final
    : Extends<engine::DataAsset, Conditions::IAdBattleResolveConditions> {
  Conditions::Impl::BattleRanksCondition battleRanks;
  Conditions::Impl::SessionCondition session;
  Conditions::Impl::BattleCountCondition battleCount;

  Conditions::Impl::BattleRanksCondition& BattleRanks() override { return battleRanks; }
  Conditions::Impl::SessionCondition& Session() override { return session; }
  Conditions::Impl::BattleCountCondition& BattleCount() override { return battleCount; }
  std::vector<Conditions::IAdBattleCondition*> GetList() override {
    // Valid only as long as the asset lives. The order is fixed and ignores Index(), so sorting is
    // left to the caller.
    return {&battleRanks, &session, &battleCount};
  }

  RECORD(AdBattleResolveConditionsBase, (battleRanks), (session), (battleCount))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace DB::BattleResolver

namespace Game::Utils::Factories {

struct AdBattleResolveConditionsFactory final
    : RemoteModelFactory<Models::Ads::AdBattleResolver::IAdBattleResolveConditions,
                         DB::BattleResolver::AdBattleResolveConditionsBase> {
  INJECT(AdBattleResolveConditionsFactory(inject::Container& container))
      : RemoteModelFactory(container, "adBattleConditions") {}
};

}  // namespace Game::Utils::Factories
