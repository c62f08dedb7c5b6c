/*
 * Applies ready-made kinds of buff to the player and to enemies, and checks both their effect and
 * what is left once they end. A kind is filled in as a plain model and applied through the request
 * contexts; frames then start it, run it and end it by time or by name. Kinds that show themselves
 * or hang on a body also need a scene object, so the fixture builds a small view with a model
 * below it and a pool that makes flames.
 */
#include "survival/buffs/buff_kinds.h"
#include "buffs_fixture.h"
#include "engine/particles/particle_system.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/buff_requests.h"
#include "survival/buffs/buff_views.h"
#include "survival/buffs/persistent_buffs.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/change_health_component.h"

namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using namespace Ecs::BuffAction::BuffActionExtensions;
using namespace Game::Models::Buffs;
using namespace Survival;

// The least a character needs to count as having a model: no animator and an empty list of
// renderers. The list is a member because the getter returns a reference to it.
struct Model final : Ecs::Views::Linkable::Impl::Ai::AModelView {
  engine::Handle<engine::Animator> Animator() override { return nullptr; }
  const std::vector<engine::Handle<engine::Renderer>>& Renderers() override { return renderers; }

  std::vector<engine::Handle<engine::Renderer>> renderers;
};

class BuffKinds : public BuffsTest {
 protected:
  BuffKinds() {
    // The pool gets its views from this function. The particle system on the same object is what
    // the speed test later looks for below the enemy's view.
    views_.SetSource([] {
      const auto object = engine::SceneObject::Create("Flames");
      object->Add<engine::ParticleSystem>();
      return engine::Handle<View::ABuffView>(&object->Add<View::Impl::BurnBuffView>());
    });
  }

  // The shared name "Kind" is what the tests pass to remove or look up the buff. The fields of the
  // particular kind are left for the caller to set.
  template <class Kind>
  static Kind Lasting(float seconds) {
    Kind kind;
    kind.Name = "Kind";
    kind.DurationS = seconds;
    return kind;
  }
  // With a view, and a model below it.
  static Model& Embody(GameEntity& character) {
    // The model is created as a child of the view, so a search from the view reaches it and
    // whatever is attached there. The Uid ties the model to its character.
    const auto view = engine::SceneObject::Create("Enemy");
    Model& model = engine::SceneObject::Create("Model", view.Get())->Add<Model>();
    model.AssignUid(UidOf(character));
    character.AddTransform(view);
    character.AddModelView(&model);
    return model;
  }

  View::Impl::BurnBuffViewPool views_;
};

// The enemy's 50 health grows by a fifth to 60, in the permanent maximum and in the value, while
// the active maximum stays at 50.
TEST_F(BuffKinds, AModelGivesItsCharacterMoreHealthForGood) {
  Start();
  GameEntity& enemy = MakeEnemy();
  Model& model = Embody(enemy);
  model.object().Add<Persistent::MaxHealthIncreasePersistentBuff>().modelView = &model;
  Step(2);
  EXPECT_FLOAT_EQ(Health.permanentMax.Of(BodyOf(enemy)), 60);
  EXPECT_FLOAT_EQ(Health.value.Of(BodyOf(enemy)), 60);
  EXPECT_EQ(Health.activeMax.Of(BodyOf(enemy)), 50);
  // Asking for removal by name does not get rid of this buff; it is there again, or still, two
  // frames later.
  Service().TryRemoveBuff("Max Health Increased");
  Step(2);
  EXPECT_TRUE(HasBuff("Max Health Increased"));
}

// The enemy's speed of 1.5 is halved to 0.75 and restored at the end. The flames then stop and
// leave the view, but their object stays alive, so the handle can still be asked.
TEST_F(BuffKinds, ASpeedBuffShowsItselfAndSparesTheSuccessorOfItsSubject) {
  Start();
  GameEntity& enemy = MakeEnemy();
  const engine::SceneObject* const view = Embody(enemy).object().parent();
  auto slow = Lasting<SpeedBuffModel>(1);
  slow.speedMultiplier = 0.5f;
  slow.Apply(enemy, Requests(), views_);
  Step();
  EXPECT_EQ(enemy.speed().Value, 0.75f);
  const engine::Handle<engine::ParticleSystem> flames = view->GetInChildren<engine::ParticleSystem>();
  ASSERT_TRUE(flames);
  EXPECT_TRUE(flames->IsEmitting());
  Service().TryRemoveBuff("Kind");
  Step();
  EXPECT_EQ(enemy.speed().Value, 1.5f);
  EXPECT_TRUE(flames->HasStopped());
  EXPECT_EQ(flames->object().parent(), nullptr);

  // This time the subject is destroyed while its buff still has time left. When the second is
  // over, the buff must be gone without having touched the speed of the enemy created in the
  // meantime.
  slow.Apply(enemy, Requests());
  Step();
  enemy.isDestroyed(true);
  Step();
  const GameEntity& successor = MakeEnemy();
  PlayExactly(2);
  EXPECT_FALSE(HasBuff("Kind"));
  EXPECT_EQ(successor.speed().Value, 1.5f);
}

// Equal ends of the damage range take chance out of the result.
TEST_F(BuffKinds, PeriodicDamageEndsWithItsBuffOrTheModel) {
  Start();
  auto burn = Lasting<Impls::PeriodicChangeHealthBuffModel>(3.5f);
  burn.damagePerTick = {-2, -2};
  burn.applyIntervalS = 1;
  GameEntity& lasting = MakeEnemy();
  GameEntity& vanishing = MakeEnemy();
  Embody(lasting);
  Model& model = Embody(vanishing);
  for (const GameEntity* enemy : {&lasting, &vanishing}) {
    burn.Apply(*enemy, Changes(), Requests(), Get<MvUtils::RandomProvider::IRandomProvider>(), views_);
  }
  // The surviving enemy is hit after 1, 2 and 3 seconds, and 3.5 seconds leave no time for a
  // fourth: 50 - 6 = 44. The other loses its model after 1.5 seconds, so it has been hit once and
  // stays at 48.
  PlayExactly(1.5);
  engine::Destroy(model.object());
  PlayExactly(5);
  EXPECT_EQ(Health.value.Of(BodyOf(lasting)), 44);
  EXPECT_EQ(Health.value.Of(BodyOf(vanishing)), 48);
}

// Vitality can heal as time passes, so it is kept out of a test that plays for more than a minute.
TEST_F(BuffKinds, InfectionAndAChangedMaximumAreTakenBackAtTheirEnd) {
  LeaveOut("InitializePlayerThirstExhaustionBuffsSystem");
  LeaveOut("VitalitySystem");
  Start();
  const auto infection = Lasting<Impls::PlayerOnly::InfectionBuffModel>(65);
  infection.Apply(contexts().attribute(), Requests());
  // After 61 seconds the infection has taken one point from each maximum. The next 30 seconds go
  // past its 65, and the points come back.
  PlayExactly(61);
  EXPECT_EQ(Of(Health.activeMax), 99);
  EXPECT_EQ(Of(Thirst.activeMax), 99);
  PlayExactly(30);
  EXPECT_EQ(Of(Health.activeMax), 100);
  EXPECT_EQ(Of(Thirst.activeMax), 100);

  // The active maximum goes from 100 to 150, but health goes from 60 to 100, which is neither 60
  // times 1.5 nor the new maximum. At the end the maximum returns to 100.
  auto vigour = Lasting<Impls::PlayerOnly::MaxHealthChangeBuffModel>(1);
  vigour.maxHealthMultiplier = 1.5f;
  Body().ReplaceHealth(60);
  vigour.Apply(contexts().attribute(), Requests());
  Step();
  EXPECT_EQ(Of(Health.activeMax), 150);
  EXPECT_EQ(Of(Health.value), 100);
  PlayExactly(2);
  EXPECT_EQ(Of(Health.activeMax), 100);
}

// The system that consumes health requests is left out, so that a request is still there to be
// read after the step.
TEST_F(BuffKinds, AProcessorScalesTheWaitingRequestsOfItsKind) {
  LeaveOut("ChangeHealthSystem");
  Start();
  auto shield = Lasting<Impls::HealthChangeProcessorBuffModel>(BuffModel::Endless);
  shield.changeType = Impls::EHealthChangeType::Damage;
  shield.multiplier = 0.5f;
  shield.Apply(Player(), Changes(), Requests());
  // Reads back the very request it made. It is addressed to a Uid that nobody has, which shows
  // that the scaling goes by the kind of change and not by whom it is for.
  const auto scaled = [&](float delta) {
    AttributeActionEntity* const request = Changes().CreateEntity();
    request->AddChangeHealth(Uid(999), delta);
    Step();
    return request->changeHealth().Delta;
  };
  // Only damage matches the chosen type: -10 becomes -5, and the healing of 10 passes unchanged.
  EXPECT_EQ(scaled(-10), -5);
  EXPECT_EQ(scaled(10), 10);
  Service().TryRemoveBuff("Kind");
  Step();
  EXPECT_EQ(scaled(-10), -10);
}

}  // namespace
