/*
 * Checks how crafting figures are looked up in the receipt table by station and object, first
 * under the usual rules and then in the sandbox. Several rows make the same object, so what
 * matters is which row each question is answered from. The service is fetched after the table is
 * filled and the scene started.
 */
#include "core/db/tables/crafting.h"
#include "core/models/match_mode.h"
#include "crafting/receipt_service.h"
#include "crafting/stations/registration.h"
#include "rules_test.h"

namespace {

using enum Db::EObjectType;
using Db::Receipts::ItemVo;
using Ecs::Game::Services::IReceiptService;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

constexpr auto Fire = Db::Stations::StationType::Bonfire;
constexpr auto Hand = Db::Stations::StationType::Regular;

class Receipts : public RulesTest {
 protected:
  IReceiptService& Service() {
    // The three numbers in a row are process time, price and equivalent in ads, followed by
    // ingredients and results. The first row begins with coal but has a second result, which sets
    // the two kinds of lookup apart.
    Table<Db::Receipts::Impls::ReceiptsBase>().receipts = {
        {"two results", false, Fire, 1, 1, 1, {{Wood, 1}}, {{Coal, 1}, {Nail, 1}}},
        {"first", false, Fire, 10, 20, 30, {{Plank, 2}, {Flint, 1}}, {{Coal, 4}}},
        {"second", false, Fire, 11, 21, 31, {{Bone, 2}}, {{Coal, 5}}},
        {"tool", false, Hand, 0, 0, 1, {{Wood, 2}}, {{Axe, 1}}},
        {"weapon", false, Hand, 0, 0, 1, {{Wood, 3}}, {{WoodenSpear, 1}}},
        {"rope", false, Hand, 5, 5, 1, {{Fiber, 4}, {Wood, 1}}, {{Rope, 1}}}};
    Use(Modules::Crafting::Stations::BindReceipts);
    Start();
    return Get<IReceiptService>();
  }
};

TEST_F(Receipts, FiguresComeFromTheFirstRowWithThatOneResultAndIngredientsFromTheFirstThatBeginsWithIt) {
  IReceiptService& receipts = Service();
  // Figures pass over the row with two results and come from "first": 10, 20, 30 and 4.
  EXPECT_EQ(receipts.GetProcessTimeS(Coal, Fire), 10);
  EXPECT_EQ(receipts.GetPrice(Fire, Coal), 20);
  EXPECT_EQ(receipts.GetWatchAdToEquivalent(Coal, Fire), 30);
  EXPECT_EQ(receipts.GetCount(Coal, Fire), 4);
  // Ingredients do come from the row with two results: one wood, not the planks and flint of
  // "first".
  EXPECT_THAT(receipts.GetIncomeObjects(Fire, Coal), ElementsAre(FieldsAre(Wood, 1)));
  EXPECT_THAT(receipts.GetOutcomeObjects(Bone, Fire), ElementsAre(FieldsAre(Coal, 5)));
  // Planks alone make nothing, since "first" needs flint as well.
  EXPECT_THAT(receipts.GetOutcomeObjects(Plank, Fire), IsEmpty());
  // Results are counted row by row with repeats: coal, nail, coal, coal.
  EXPECT_EQ(receipts.GetAllItemsForStation(Fire).size(), 4u);

  EXPECT_TRUE(receipts.CanStationCraftItem(Fire, Nail));
  // A nail can be made, but no row has it as its only result, so there is no count to give.
  EXPECT_EQ(receipts.GetCount(Nail, Fire), -1);
  EXPECT_FALSE(receipts.CanStationCraftItem(Hand, Coal));
  EXPECT_THROW(receipts.GetIncomeObjects(Hand, Coal), types::KeyNotFoundError);

  receipts.SetProcessTimeS(Coal, 7, Fire);
  const auto& rows = Table<Db::Receipts::Impls::ReceiptsBase>().receipts;
  // The new time goes into the table itself, to both rows that make coal alone; the first keeps
  // its 1.
  EXPECT_THAT((std::vector{rows[0].ProcessTimeS, rows[1].ProcessTimeS, rows[2].ProcessTimeS}),
              ElementsAre(1, 7, 7));
}

TEST_F(Receipts, TheSandboxMakesAllButWeaponsAndToolsAtOnceAndOfNothing) {
  using namespace Core::Models::MatchMode;
  // The mode is chosen before Service starts the scene.
  Project().Resolve<IMatchModeService>().SetMode(EMatchMode::Sandbox);
  IReceiptService& receipts = Service();
  EXPECT_THAT(receipts.GetAllItemsForStation(Hand), ElementsAre(FieldsAre(Rope, 1)));
  // Ingredients stay listed with a count of 0 instead of being left out.
  EXPECT_THAT(receipts.GetIncomeObjects(Hand, Rope), ElementsAre(FieldsAre(Fiber, 0), FieldsAre(Wood, 0)));
  EXPECT_EQ(receipts.GetProcessTimeS(Rope, Hand), 0);
  EXPECT_EQ(receipts.GetPrice(Hand, Rope), 0);
}

}  // namespace
