/*
 * Works the debug panel and the debug keys, steps the game and reads the outcome from the entity
 * contexts, the log and the drawn shapes. Input enters through the Gui and Keys parts of the
 * current device and takes effect in the steps that follow, so a step has to come between an input
 * and its expectation. SetUp registers the debug systems and the recording buttons before it
 * starts the game.
 */
#include "actions/generated/input_context.h"
#include "actions/generated/input_matcher.h"
#include "actions/generated/move_velocity_component.h"
#include "actions/generated/rotate_velocity_component.h"
#include "composition/helpers_installer.h"
#include "core/db/player/noise.h"
#include "core/uid_generator.h"
#include "engine/debug/gizmos.h"
#include "engine/debug/gui.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "rules_test.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "survival/generated/thirst_component.h"
#include "ui/interact_buttons.h"
#include "world/module.h"
#include "world/noise.h"

namespace {

using Db::EObjectType;
using engine::Key;
using testing::ElementsAre;
using testing::Field;
using types::Vector3;

class DebugTools : public RulesTest {
 protected:
  // Appends a word and a space for a call, so one string holds both the number of calls and their
  // order.
  struct Buttons final : IInteractButtons {
    void Interact() override { pressed += "interact "; }
    void OpenInventory() override { pressed += "inventory "; }
    void OpenCraft() override { pressed += "craft "; }
    std::string pressed;
  };

  void SetUp() override {
    isDebug = true;
    UseSurvival();
    UseInventory();
    Use(Modules::World::RegisterDebugSystems, DiUtil::Installers::HelpersInstaller::Install);
    Fake<IInteractButtons>(buttons_);
    Start();
  }

  // Until what it asked for is carried out.
  void Press(std::string_view text) {
    gui_.Press(text);
    Step(2);
  }
  AttributeEntity& Body() { return *contexts().attribute().playerEntity(); }

  Buttons buttons_;
  engine::Device& device_ = engine::Device::Current();
  engine::Gui& gui_ = device_.Part<engine::Gui>();
  engine::Keys& keys_ = device_.Part<engine::Keys>();
};

// "Damage" is a switch that starts out on. The first press turns it off, so "Dead" cannot bring
// health down to 0; the second turns it on again and the same button kills.
TEST_F(DebugTools, ThePanelKillsThePlayerUnlessDamageIsOff) {
  Press("Decrement Thirst by 10");
  EXPECT_EQ(Body().thirst().Value, 90);
  Press("Damage");
  Press("Dead");
  // The wound has lowered his maximum all the same.
  EXPECT_GT(Body().health().Value, 50);
  Press("Damage");
  Press("Dead");
  EXPECT_EQ(Body().health().Value, 0);
}

// Two steps back from the kind shown at first lead round the front of the list to its last kind.
// Two steps forward return to Plank, whose button then puts one into the inventory.
TEST_F(DebugTools, ThePanelGoesRoundAllKindsOfObjectAndGivesTheChosenOne) {
  Press("<");
  Press("<");
  EXPECT_TRUE(gui_.Find(types::EnumName(types::EnumValues<EObjectType>().back())));
  Press(">");
  Press(">");
  Press("Plank");
  EXPECT_EQ(Get<Game::Models::Container::IContainerService>().GetCurrentItemCountInContainerByType(
                EObjectType::Plank, contexts().container().inventoryEntity()->uid().Value),
            1);
}

// The stick gives {0, 0, 1}, W adds {0, 0, 1} and A adds {-1, 0, 0}, which makes {-1, 0, 2}. The
// second step runs with moving blocked and has to leave that sum as it is.
TEST_F(DebugTools, KeysAddToTheStickUnlessMovingIsBlocked) {
  InputContext& input = contexts().input();
  input.ReplaceMoveVelocity(Vector3::Forward);
  keys_.Press(Key::W);
  keys_.Press(Key::A);
  Step();
  input.isBlockMove(true);
  Step();
  EXPECT_EQ(input.moveVelocity().Value, (Vector3{-1, 0, 2}));
}

TEST_F(DebugTools, TabGivesTheLookToTheMouseAtAnyTimeScale) {
  // The group follows its context, so the same reference is empty before Tab and filled after it.
  const auto& turns = contexts().input().GetGroup(InputMatcher::RotateVelocity());
  gui_.Slide(5);
  keys_.Press(Key::I);
  Step(2);
  EXPECT_EQ(device_.clock().timeScale(), 5);
  EXPECT_TRUE(turns.entities().empty());

  for (const Key key : {Key::Tab, Key::MouseLeft, Key::C}) keys_.Press(key);
  keys_.MoveMouse({1, 2});
  Step(2);
  EXPECT_TRUE(keys_.cursor().isLocked);
  // The mouse went {1, 2} and the look turns {2, -4}: twice as far, with the vertical axis
  // reversed. The time scale of 5 does not enter into it.
  EXPECT_EQ((*turns.begin())->rotateVelocity().Value, (types::Vector2{2, -4}));
  EXPECT_EQ(buttons_.pressed, "interact craft craft ");
}

TEST_F(DebugTools, OverlaysShowFrameRateNoisesEnemiesAndLostNotes) {
  GameContext& game = contexts().game();
  Db::Noise::NoiseVo loud;
  loud.Radius = 9;
  Player().AddNoise(Ecs::Game::Components::Ai::Noise::Noise(loud));
  // This one has no radii and must add no shape. The three shapes expected below are the noise
  // with 9 and the other enemy's 4 and 7, in that order.
  game.CreateEntity()->isAi(true);
  GameEntity& enemy = *game.CreateEntity();
  enemy.isAi(true);
  enemy.AddAiPassiveRadiusCenter(Vector3::One);
  enemy.AddAiPassiveRadius(4);
  enemy.AddAiAggressiveRadiusCenter(Vector3::Up);
  enemy.AddAiAggressiveRadius(7);
  GameEntity& note = *game.CreateEntity();
  note.AddUid(UidGenerator::Next());
  note.AddNote("");
  note.isDestroyed(true);
  Step();

  // A step lasts a thirtieth of a second, hence a rate of 30.
  EXPECT_TRUE(gui_.Find("30"));
  EXPECT_THAT(device_.Part<engine::Gizmos>().Shown(),
              ElementsAre(Field(&engine::Gizmo::radius, 9), Field(&engine::Gizmo::radius, 4),
                          Field(&engine::Gizmo::radius, 7)));
  EXPECT_THAT(LogLines(), testing::Contains("Note destroyed"));
}

}  // namespace
