// The steps and checks on the real game, as far as no case shows that they can fail or what they do.

#include <gmock/gmock.h>

#include "composition/game_classes.h"
#include "core/db/player/player.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "project_root.h"
#include "runner/runner.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "scenarios/harness/revenue_targeting_utils.h"
#include "types/log.h"

namespace Tests::Playable::Gameplay {
namespace {

using enum Db::EObjectType;

// Holds the cases that the tests below run through ReasonOf. An EXPECT within them is reported at
// once and lets the case go on, whereas a step that throws ends it and becomes its reason.
class SteppingCase final : public Utils::PlayerAttributeUtils {
 public:
  void SubstituteResources() override {
    PlayerAttributeUtils::SubstituteResources();
    // These fill the first cells in this order: three planks in cell 0 and the helmet in cell 1.
    // WorkTheInventory relies on those places.
    Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>()->SetItems(
        {{Plank, 3}, {FootballHelmet, 1}});
  }

  Routine WorkTheInventory() {
    co_await GameplayUtils::Load();
    // Compared with later, so that the test does not depend on how many coins a new game gives.
    const int coins = GameplayUtils::GetCoinsBalance();
    co_await GameplayUtils::AddCoinsForPlayer(100);
    EXPECT_EQ(GameplayUtils::GetCoinsBalance(), coins + 100);

    co_await GameplayUtils::OpenInventory();
    co_await GameplayAssert::AssetInventorySlots(10);
    co_await GameplayAssert::InventoryHasItem(0, Plank, 3);
    Utils::EcsAssertions::AssertInventoryHasItem(1, FootballHelmet, 1);
    co_await GameplayUtils::PressInventoryItem(Plank);
    co_await AssertObjectActive("[InventoryView] Button - Split");
    // Moves the helmet out of cell 1. The checks below need that cell to be empty.
    co_await GameplayUtils::DragAndDropFromInventoryToEquipment(1, 1);
    co_await Seconds(0.5);
    co_await GameplayAssert::EquipmentHasItem(FootballHelmet);
    co_await GameplayAssert::InventoryCellIsEmpty(1);

    // From here each check gets one thing wrong: the count, the kind, a stack in the emptied cell,
    // emptiness of the filled one, and a type that the inventory does not show.
    co_await Fails(GameplayAssert::InventoryHasItem(0, Plank, 4), "Expected 4 but found 3");
    co_await Fails(GameplayAssert::InventoryHasItem(0, Apple, 3), "Expected Apple but found Plank");
    co_await Fails(GameplayAssert::InventoryHasItem(1, Plank, 3), "The stack in the cell");
    co_await Fails(GameplayAssert::InventoryCellIsEmpty(0), "Plank");
    co_await Fails(GameplayUtils::PressInventoryItem(99), "[GameplayAssert] + AInventoryView contain ");
    co_await GameplayUtils::Close();
    co_await Utils::RevenueTargetingPlayableTestUtils::ValidateInstantCraft(true);
  }

  Routine WalkAndLoadAgain() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::SetPlayerPosition(types::Vector3(3, 0, -5));
    co_await GameplayUtils::FakeTap();
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(1);
    // The walk began at z = -5 and must have gone back by more than 1 within the second, while x
    // stays within 0.1 of 3.
    co_await GameplayUtils::FakeMoveStop();
    EXPECT_NEAR(Position().x, 3, 0.1);
    EXPECT_LT(Position().z, -6);
    Health(50);
    // The display is read a frame after the change, to give it time to follow.
    co_await NextFrame();
    EXPECT_NEAR(HealthUI(), 50, 1);

    // Loading again within one case has to start a new game, so the health of 50 set above must be
    // back at 100.
    co_await GameplayUtils::Load();
    EXPECT_EQ(Health(), 100);
    EXPECT_NE(DiUtils::Container()->TryResolve<Db::Player::IGameSettingsBase>(), nullptr);
  }

  // The cases about attributes need a tick of regeneration within their first second, but none within their
  // first tenth of it.
  Routine LoadAndAwaitRegeneration() {
    const engine::Clock& clock = engine::Device::Current().clock();
    std::int64_t start = 0;
    // Listens before Load, because the message comes while Load is under way. It is declared after
    // the variable that it writes to, so it stops listening before that one goes.
    const auto listening = types::Log::ListenToThisThread([&](const types::LogEntry& entry) {
      if (entry.message == "[MainBootstrap] The game is running") start = clock.frameCount();
    });
    co_await GameplayUtils::Load();
    // The fourth tick shows at frame 122. With 30 frames a second, ending at frame 92 leaves a
    // whole second until then, and ending at 117 leaves 5 frames, about 0.17 seconds, which is
    // still more than a tenth.
    EXPECT_GE(clock.frameCount() - start, 92) << "The game's frames until Load has ended";
    EXPECT_LE(clock.frameCount() - start, 117) << "The game's frames until Load has ended";

    // Lowered so that regeneration has something to add. The first frame with another value is the
    // one in which the tick shows.
    Stamina(20);
    while (Stamina() == 20) co_await NextFrame();
    EXPECT_EQ(clock.frameCount() - start, 122) << "The game's frames until the fourth tick shows";
  }

 private:
  static types::Vector3 Position() {
    return Contexts::sharedInstance().game().playerEntity()->position().Value;
  }

  // Turns an expected error into a success. Parameters are taken by value, as the coroutine may
  // still need them after the caller's temporaries are gone. Only types::Error is caught, so
  // another exception ends the case.
  static Routine Fails(Routine step, std::string text) {
    try {
      co_await step;
      ADD_FAILURE() << "It should fail with " << text;
    } catch (const types::Error& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(text));
    }
  }
};

// The method is a template argument because CaseOf wants it as one. An empty result means that the
// case passed.
template <auto Play>
std::string ReasonOf() {
  RegisterGameClasses();
  return runner::Run(runner::CaseOf<SteppingCase, Play>("SteppingCase", "Play"), ShippedContent()).Reason();
}

TEST(GameplaySteps, WorkTheInventoryAndTellWhatIsWrongWithACell) {
  EXPECT_EQ(ReasonOf<&SteppingCase::WorkTheInventory>(), "");
}

TEST(GameplaySteps, LoadEndsBetweenTheThirdAndTheFourthTickOfRegeneration) {
  EXPECT_EQ(ReasonOf<&SteppingCase::LoadAndAwaitRegeneration>(), "");
}

TEST(GameplaySteps, MoveThePlayerAndStartASecondGame) {
  EXPECT_EQ(ReasonOf<&SteppingCase::WalkAndLoadAgain>(), "");
}

}  // namespace
}  // namespace Tests::Playable::Gameplay
