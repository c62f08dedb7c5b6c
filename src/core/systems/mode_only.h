#pragma once

#include "core/models/match_mode.h"
#include "types/interfaces.h"

// Keep a system of any base to one mode; in the other it is not made at all.
//
//   class SpawnEnemySystem final : public RegularModeOnly<ARequestSystem<ActionEntity>> {
//    public:
//     INJECT(SpawnEnemySystem(ActionContext& actions)) : Extends(actions, ActionMatcher::SpawnEnemy()) {}
template <class Base>
using RegularModeOnly = Extends<Base, Core::Models::MatchMode::IRegularModeOnly>;
template <class Base>
using SandboxModeOnly = Extends<Base, Core::Models::MatchMode::ISandboxModeOnly>;
