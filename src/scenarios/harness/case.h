#pragma once

// What every source with cases begins with; docs/scenarios.md tells how to write one.

#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "runner/checks.h"
#include "scenarios/harness/gameplay_assert.h"
#include "scenarios/harness/gameplay_utils.h"
#include "scenarios/harness/ui_test.h"

namespace Tests::Helpers::Mock {}

// The short names by which all cases call the harness.
namespace Tests::Playable {

namespace Assert = runner::Assert;
namespace DiUtils = Plugins::UITest::Utils::DiUtils;
namespace GameplayUtils = Gameplay::Utils::GameplayUtils;
namespace Mock = Helpers::Mock;

using DiUtil::Test::Extensions::ResourceSubstitute;
using engine::NextFrame;
using engine::Routine;
using engine::Seconds;
using Plugins::UITest::CreateKeptObject;
using Plugins::UITest::Find;
using Plugins::UITest::LoadAsset;
using Plugins::UITest::ObjectAppeared;
using Plugins::UITest::ObjectDisappeared;
using Plugins::UITest::TryFind;
using Plugins::UITest::TryFindObject;
using Plugins::UITest::UiTest;

// For AssertUiViewActive and AssertUiViewInactive.
inline constexpr bool OnProjectCanvas = true;

// Registers a new double for the contract, and gives it to the case to keep:
//
//   items_ = Substitute<IDefaultItemsBase, Mock::DefaultItemBase>();
template <class Contract, class Double, class... Arguments>
std::shared_ptr<Double> Substitute(Arguments&&... arguments) {
  auto made = std::make_shared<Double>(std::forward<Arguments>(arguments)...);
  ResourceSubstitute::AddSubstitute<Contract>(made);
  return made;
}

// The same for a table from the content.
template <class Contract, class Table>
std::shared_ptr<Table> SubstituteTable(std::string_view path) {
  auto table = LoadAsset<Table>(path);
  ResourceSubstitute::AddSubstitute<Contract>(table);
  return table;
}

}  // namespace Tests::Playable
