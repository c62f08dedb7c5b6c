/*
 * Plays short scenes on the HUD and checks what the player would read and could press. Each test
 * calls Begin first, then usually changes components or raises signals, lets frames pass with Step
 * or Play, and looks at texts, bars and views. The tint and noise tests call the overlay and the
 * controller directly instead. Bar gives a fill from 0 to 1, and -1 is expected where no bar is to
 * be seen.
 */
#include "captured_log.h"
#include "core/generated/object_type_component.h"
#include "core/uid_generator.h"
#include "engine/canvas/pointer.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "hud_fixture.h"
#include "survival/buff_model.h"
#include "survival/buff_requests.h"
#include "survival/generated/skill_context.h"
#include "ui/hud/damage.h"
#include "ui/status/buffs.h"
#include "ui/status/coins.h"
#include "ui/status/noise.h"
#include "ui/status/progress.h"
#include "ui/status/vitals.h"

namespace {

using namespace Game::Ui;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class Status : public HudFixture {
 protected:
  SkillEntity& Skills() { return *contexts().skill().playerEntity(); }

  // The enemy is two entities, one in the game context and one in the attribute context, joined by
  // the same uid. Its name keeps the starting health, so 75 gives "Walker 75" even after the
  // health changes. With a maximum of 100, a health of 50 fills half a bar.
  AttributeEntity& MakeEnemy(float health) {
    const Uid uid = UidGenerator::Next();
    GameEntity* const enemy = contexts().game().CreateEntity();
    enemy->AddUid(uid);
    enemy->AddEnemyType(Db::Ai::EEnemyType{});
    enemy->AddName("Walker " + types::NumberText(health));
    AttributeEntity* const attributes = contexts().attribute().CreateEntity();
    attributes->AddUid(uid);
    attributes->AddHealth(health);
    attributes->AddPermanentMaxHealth(100);
    return *attributes;
  }
};

TEST_F(Status, BarsFollowTheBodyAndWarningsBlinkWhenItRunsLow) {
  Begin();
  EXPECT_EQ(Bar("[Health] - Progress"), 1);
  EXPECT_THAT(Texts(), Not(Contains("Hungry")));

  Body().ReplaceHealth(12.5f);
  Body().ReplaceHunger(25);
  Step();
  const VitalParametersView& view = Get<VitalParametersView>();
  EXPECT_EQ(view.HealthIndicator->TextValue->text(), "<b><size=20>12</size></b> / 100");
  EXPECT_EQ(Bar("[Health] - Progress"), 0.125f);
  // The three waits end about 0.37, 0.7 and 1 second after the Step above, so they catch the
  // warning bright, faded out and back again.
  Play(0.37);
  EXPECT_GT(view.HungerIndicator->CanvasGroup->alpha(), 0.9f);
  Play(0.33);
  EXPECT_LT(view.HungerIndicator->CanvasGroup->alpha(), 0.1f);
  Play(0.3);
  EXPECT_THAT(Texts(), Contains("Hungry"));
  EXPECT_THAT(Texts(), Not(Contains("Thirsty")));

  Get<VitalParametersViewController>().HandleStartTutorial();
  EXPECT_EQ(Bar("[Health] - Progress"), -1);
  Get<VitalParametersViewController>().HandleCompleteTutorial();
  // Hunger 25 warned and 26 must not, which pins the limit between them.
  Body().ReplaceHunger(26);
  Play(0.2);
  EXPECT_EQ(view.HungerIndicator->CanvasGroup->alpha(), 0);
}

TEST_F(Status, ASwimmerSeesHisOxygenAndRisesWhileHeHoldsTheButton) {
  Begin();
  ISwimController& swimming = Get<ISwimController>();
  EXPECT_EQ(Bar("[Oxygen] - Progress"), -1);
  EXPECT_THROW(Tap("Button - Up"), touch_screen::Nonsense);

  Raise().AddSignalInWater(true);
  swimming.SetSwimmingMode(true);
  Body().ReplaceOxygen(40);
  Step();
  EXPECT_NEAR(Bar("[Oxygen] - Progress"), 0.4f, 1e-4);

  auto& pointers = engine::Device::Current().Part<engine::Pointers>();
  const auto buttons = Screen().Reachable();
  ASSERT_EQ(buttons.size(), 2u);
  std::vector<float> velocities;
  const auto note = [&] {
    Step();
    velocities.push_back(swimming.VerticalSwimVelocity());
  };
  pointers.Press(buttons[0].point);
  note();
  pointers.Release();
  note();
  pointers.Press(buttons[1].point);
  note();
  // The finger is still on the second button here. Covering the HUD has to stop the movement
  // without a release, or the last velocity would stay -1.
  CoverTheHud();
  note();
  EXPECT_EQ(velocities, (std::vector<float>{1, 0, -1, 0}));

  Raise().AddSignalInWater(false);
  Step();
  EXPECT_FALSE(Get<InWaterView>().oxygenIndicator->object().ActiveSelf());
}

TEST_F(Status, CoinsAreCountedUpWhileHiddenAndNoOldCountOutlivesAChange) {
  Begin();
  const auto& text = Get<CoinsView>().TextCoins;
  Body().ReplaceCoins(100);
  Play(2);
  EXPECT_EQ(text->text(), "100");

  Body().ReplaceCoins(250);
  // The text is sampled after every frame, since passing texts such as "+105" are gone by the end
  // and one late look would miss them.
  std::vector<std::string> seen;
  for (int frame = 0; frame < 45; ++frame) {
    Step();
    seen.push_back(text->text());
  }
  EXPECT_THAT(seen, Contains("+105"));
  EXPECT_THAT(seen, Contains("+109"));
  EXPECT_THAT(seen, Not(Contains("+110")));
  EXPECT_EQ(seen.back(), "250");

  Body().ReplaceCoins(1000);
  // Five frames after the rise to 1000 the amount falls to 30. The new amount must show after one
  // frame and still stand two seconds later, when a count left running would have written over it.
  Step(5);
  Body().ReplaceCoins(30);
  Step();
  EXPECT_EQ(text->text(), "30");
  Play(2);
  EXPECT_EQ(text->text(), "30");
  EXPECT_EQ(Get<CoinsView>().ImageCoins->object().localScale(), types::Vector3::One);
}

TEST_F(Status, BuffsWithAnIconStandInARowAndBlinkBeforeTheyEnd) {
  Begin();
  // The buff without a sprite is applied between the other two, so the places 0 and 64 show that
  // it leaves no gap in the row.
  for (const auto& [name, seconds, hasIcon] :
       {std::tuple{"Short", 4.0f, true}, {"Unseen", 100.0f, false}, {"Long", 100.0f, true}}) {
    const auto model = Game::Models::Buffs::MakeEndlessBuff(name);
    model->DurationS = seconds;
    if (hasIcon) model->Sprite = std::make_shared<engine::Sprite>();
    Ecs::BuffAction::ApplyBuff(contexts().buffAction(), PlayerUid(), model);
  }
  using Icons = std::vector<std::pair<float, bool>>;
  const auto icons = [this] {
    Icons placesAndBlinking;
    for (const auto& element : *Get<Buffs::BuffsView>().Buffs) {
      if (element->imageIcon->object().ActiveInHierarchy())
        placesAndBlinking.emplace_back(element->object().localPosition().x,
                                       element->imageIcon->color().a < 1);
    }
    return placesAndBlinking;
  };
  Play(2.9);
  EXPECT_EQ(icons(), (Icons{{0, false}, {64, false}}));
  // Short lasts 4 seconds: at 2.9 it is steady, at 3.1 it blinks and at 4.1 it is gone, and Long
  // moves from 64 to 0.
  Play(0.3);
  EXPECT_EQ(icons(), (Icons{{0, true}, {64, false}}));
  Play(1);
  EXPECT_EQ(icons(), (Icons{{0, false}}));
}

TEST_F(Status, ExperienceFillsItsBarAndBringsPointsToSpend) {
  Begin();
  CoverTheHud();
  for (const char* text : {"You have 1 skill point", "Stamina 0 / 100", "Hunger 100"})
    EXPECT_THAT(Texts(), Contains(text));
  // Four fingers leave the screen in one frame.
  auto& pointers = engine::Device::Current().Part<engine::Pointers>();
  // No Step separates these presses, so they all compete for one point. It must be spent once, and
  // it goes to Strength, which shows 1 below though it is not tapped again.
  for (const touch_screen::Control& control : Screen().Reachable()) {
    if (!control.name.starts_with("[SkillPointsView]")) continue;
    pointers.Press(control.point);
    pointers.Release();
  }
  Step();
  EXPECT_THAT(Texts(), Contains("You have 0 skill points"));
  EXPECT_EQ(Screen().Reachable().size(), 3u) << "Only the tabs and the close button";

  Skills().ReplaceSkillPoints(3);
  Body().ReplaceThirst(62.5f);
  Step();
  for (const char* skill : {"Stamina", "Vitality", "Stealth"}) Tap(std::string("Button - ") + skill);
  const SkillPointsView& view = Get<SkillPointsView>();
  EXPECT_EQ(view.Stamina->textPoints->text(), "1 / 106");
  EXPECT_EQ(view.Stealth->textPoints->text(), "1");
  for (const auto& row : {view.Strength, view.Vitality})
    EXPECT_THAT(row->textPoints->text(), testing::StartsWith("1 / "));
  for (const char* text : {"You have 0 skill points", "Thirst 62.5"}) EXPECT_THAT(Texts(), Contains(text));
  EXPECT_EQ(Bar("Thirst"), 0.625f);

  Tap("Button - Close");
  for (const auto& [experience, level, fill] : {std::tuple{115, "LVL. 2", 0.5f}, {20000, "LVL. 20", 1.0f}}) {
    Skills().ReplaceExperience(experience);
    Step();
    EXPECT_THAT(Texts(), Contains(level));
    EXPECT_EQ(Bar("Experience"), fill);
  }
}

TEST_F(Status, TheEnemyBarFollowsThePresentTargetAlone) {
  Begin();
  const std::string bar = "[Enemy health] - Progress";
  AttributeEntity& first = MakeEnemy(50);
  AttributeEntity& second = MakeEnemy(75);
  const auto aimAt = [&](const AttributeEntity& enemy) {
    Player().ReplaceTarget(enemy.uid().Value);
    Step();
  };
  aimAt(first);
  EXPECT_EQ(Bar(bar), 0.5f);
  aimAt(second);
  // The former target changes last, so a listener left on it would overwrite the bar with 0.1
  // instead of 0.25.
  second.ReplaceHealth(25);
  first.ReplaceHealth(10);
  Step();
  EXPECT_EQ(Bar(bar), 0.25f);
  EXPECT_THAT(Texts(), Contains("Walker 75"));

  Player().RemoveTarget();
  Step();
  EXPECT_EQ(Bar(bar), -1);
  EXPECT_FALSE(first.hasAttributeHealthListener() || second.hasAttributeHealthListener());

  aimAt(second);
  // Without a maximum there is no fraction to show, so the bar must vanish rather than keep the
  // second enemy's 0.25.
  first.RemovePermanentMaxHealth();
  aimAt(first);
  EXPECT_EQ(Bar(bar), -1);
}

TEST_F(Status, HitsOnThePlayerPointToTheirSourceAndHitsOnEnemiesAddUp) {
  Begin();
  Player().ReplaceLookDirection({0, 0, 1});
  const Uid enemy = MakeEnemy(100).uid().Value;
  const auto& markers = *Get<DamageView>().damageDirectionCollection;
  // The blow travels along +x. The player looks along +z at first, so its source lies on his left.
  const auto hit = [&](Uid attacker, Uid target, float damage) {
    Raise().AddSignalDamage(attacker, target, {1, 0, 0}, damage);
    Step();
  };

  hit(enemy, PlayerUid(), 5);
  hit(enemy, PlayerUid(), 5);
  hit(PlayerUid(), enemy, 10);
  hit(PlayerUid(), enemy, 15);
  ASSERT_EQ(markers.Count(), 2);
  EXPECT_LT(markers[0].image->object().position().x, -200) << "The blow came from the left";
  EXPECT_THAT(Texts(), Contains("-25 HP"));

  // After this pause the sum starts anew: 7 is shown alone, not 32. The marker count stays at 2
  // after a third blow, so an old marker is used again.
  Play(2.6);
  hit(enemy, PlayerUid(), 5);
  hit(PlayerUid(), enemy, 7);
  EXPECT_EQ(markers.Count(), 2);
  EXPECT_THAT(Texts(), Contains("-7 HP"));

  Player().isPlayerDead(true);
  // Once the player is dead his hits add nothing, otherwise the text would read "-14 HP".
  hit(PlayerUid(), enemy, 7);
  EXPECT_THAT(Texts(), Contains("-7 HP"));
  const CapturedLog log;
  hit(enemy, PlayerUid(), 9);
  EXPECT_THAT(log.lines, Contains(HasSubstr("A blow of 9 strikes you from 90° left")))
      << "the one that killed him";
  // The blow keeps its direction while the player turns, so facing -z swaps left for right, facing
  // -x meets it and facing +x turns the back to it.
  for (const auto& [look, from] :
       {std::pair{types::Vector3{0, 0, -1}, "90° right"}, {{-1, 0, 0}, "the front"}, {{1, 0, 0}, "behind"}}) {
    Player().ReplaceLookDirection(look);
    hit(enemy, PlayerUid(), 9);
    EXPECT_THAT(log.lines.back(), HasSubstr(std::string("from ") + from + ","));
  }
  EXPECT_EQ(contexts().signal().count(), 0);
}

TEST_F(Status, TheTintPulsesWhileHealthIsLow) {
  Begin();
  const auto& tint = Get<DamageView>().fullScreenDamage;
  Get<IDamageOverlay>().SetHealth(0.2f);
  const float base = tint->color().a;
  EXPECT_GT(base, 0);
  Play(1.3);
  EXPECT_NEAR(tint->color().a, base + 0.15f, 0.02f);
  Get<IDamageOverlay>().SetHealth(1);
  Play(0.3);
  EXPECT_EQ(tint->color().a, 0);
}

TEST_F(Status, NoiseLightsMoreElementsAsItGrows) {
  Begin();
  std::vector<int> lit;
  // The counts match whole fifths of the maximum, rounded down: 79 of 100 gives 3, not 4, and 110
  // gives 5.
  for (const float noise : {0.0f, 20.0f, 25.0f, 79.0f, 110.0f}) {
    Get<NoiseIndicatorViewController>().SetNoiseLevel(noise, 100);
    lit.push_back(
        std::ranges::count_if(Get<NoiseIndicatorView>().noiseElements,
                              [](const NoiseElement& element) { return element.Image->color().a == 1; }));
  }
  EXPECT_EQ(lit, (std::vector{0, 1, 1, 3, 5}));
}

}  // namespace
