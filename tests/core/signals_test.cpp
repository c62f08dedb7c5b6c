/*
 * Looks up the game's declared signals by the marks they carry and checks what those marks
 * promise. Each lookup declares the signals in a container of its own and asks its bus for the
 * matching records; the tests then compare names, or follow an attribute to the field it names.
 * The purchase test needs no container and checks how a list of sources becomes text.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "composition/game_signals.h"
#include "core/signals/attributes.h"
#include "core/signals/iap.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Game::Signals {
namespace {

using testing::UnorderedElementsAre;

template <class Mark>
std::vector<const types::RecordType*> GameSignalsWith() {
  // The container dies on return while callers go on reading the records, so the records must not
  // belong to it.
  inject::Container game;
  Installers::DeclareGameSignals(game);
  return game.signals().DeclaredWith<Mark>();
}

TEST(Signals, AreFoundByTheirMarks) {
  std::vector<std::string> logged;
  for (const types::RecordType* type : GameSignalsWith<ISignalGameLog>()) {
    logged.push_back(type->token().Name());
  }
  EXPECT_THAT(logged, UnorderedElementsAre("SignalAddItemToFuelSlot", "SignalContainerExpand",
                                           "SignalToolRequired", "SignalAddItemInContainer",
                                           "SignalFailAddItemToContainer", "SignalRemoveItemFromContainer"));
}

TEST(Signals, DependOnFieldsThatTheyHave) {
  for (const types::RecordType* type : GameSignalsWith<ISignalAnalytic>()) {
    const auto* condition = type->attributes().Find<SendIfAttribute>();
    // The condition is optional; a signal without one has no field to check.
    if (!condition) continue;
    const types::Field* field = type->Find(condition->FieldIsTrue);
    EXPECT_TRUE(field && field->Type().kind() == types::ValueKind::Bool) << type->token().Name();
  }
}

TEST(Signals, TellOfAPurchaseWhatLedToIt) {
  using Iap::EIapSourceType, Iap::SignalIapSuccessPurchase, Purchase::Services::EProductName;
  const auto build = [](const std::vector<EIapSourceType>& sources) {
    return SignalIapSuccessPurchase::Build(EProductName::KeyPack, sources).SourceTypes;
  };
  EXPECT_EQ(build({EIapSourceType::ExpandContainer, EIapSourceType::Offers}), "ExpandContainer|Offers");
  // An empty list gives no value at all, not an empty string.
  EXPECT_EQ(build({}), std::nullopt);
}

}  // namespace
}  // namespace Game::Signals
