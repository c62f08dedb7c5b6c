#include <algorithm>

#include "core/contexts_extensions.h"
#include "core/generated/scheduler_context.h"
#include "core/scheduler/scheduler_extensions.h"
#include "engine/particles/particle_system.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/buffs/apply_or_remove_buff_service.h"
#include "survival/buffs/buff_action_extensions.h"
#include "survival/buffs/buff_factories.h"
#include "survival/buffs/buff_kinds.h"
#include "survival/buffs/buff_views.h"
#include "survival/buffs/persistent_buffs.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "survival/generated/change_health_component.h"
#include "survival_test.h"
#include "ui/hud/buffs_view_controller.h"

namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using namespace Ecs::BuffAction::BuffActionExtensions;
using namespace Ecs::Buff::Factories;
using namespace Game::Models::Buffs;
using namespace Survival;
using testing::ElementsAre;

struct Model final : Ecs::Views::Linkable::Impl::Ai::AModelView {
  engine::Handle<engine::Animator> Animator() override { return nullptr; }
  const std::vector<engine::Handle<engine::Renderer>>& Renderers() override { return renderers; }

  std::vector<engine::Handle<engine::Renderer>> renderers;
};

class BuffsTest : public SurvivalTest, Game::Ui::Buffs::IBuffsViewController {
 protected:
  BuffsTest() {
    Fake<IBuffsViewController>(static_cast<IBuffsViewController&>(*this));
    LeaveOut("InitializePlayerStaminaRegBuffsSystem");
    LeaveOut("PlayerIncreaseStaminaRegSpeedByThirstSystem");
    views_.SetSource([] {
      const auto object = engine::SceneObject::Create("Flames");
      object->Add<engine::ParticleSystem>();
      return engine::Handle<View::ABuffView>(&object->Add<View::Impl::BurnBuffView>());
    });
  }

  void AddBuff(BuffEntity& buff) override { heard_.push_back("show " + buff.buffModel().Value->Name); }
  void RemoveBuff(BuffEntity& buff) override { heard_.push_back("hide " + buff.buffModel().Value->Name); }

  BuffActionContext& Requests() { return contexts().buffAction(); }
  Ecs::Buff::Services::IApplyOrRemoveBuffService& Service() {
    return Get<Ecs::Buff::Services::IApplyOrRemoveBuffService>();
  }
  // One that notes its start and end.
  std::shared_ptr<BuffModel> Noting(const std::string& name, float duration, bool hasIcon = false) {
    auto model = MakeEndlessBuff(name);
    model->DurationS = duration;
    if (hasIcon) model->Sprite = std::make_shared<engine::Sprite>();
    model->ApplyAction = [this, name](Uid) { heard_.push_back("start " + name); };
    model->RemoveAction = [this, name](Uid buff) {
      EXPECT_TRUE(GetEntityWithUid(contexts().buff(), buff));
      heard_.push_back("end " + name);
    };
    return model;
  }
  std::vector<std::string> Heard() { return std::exchange(heard_, {}); }

  template <class Kind>
  static Kind Lasting(float seconds) {
    Kind kind;
    kind.Name = "Kind";
    kind.DurationS = seconds;
    return kind;
  }
  // With a view, and a model below it.
  static Model& Embody(GameEntity& character) {
    const auto view = engine::SceneObject::Create("Enemy");
    Model& model = engine::SceneObject::Create("Model", view.Get())->Add<Model>();
    model.AssignUid(UidOf(character));
    character.AddTransform(view);
    character.AddModelView(&model);
    return model;
  }

  View::Impl::BurnBuffViewPool views_;

 private:
  std::vector<std::string> heard_;
};

TEST_F(BuffsTest, ABuffEndsAFrameAfterItsTimeAndOnlyThePlayersIconsAreShown) {
  Start();
  ApplyBuff(Requests(), PlayerUid(), Noting("icon", 0.5f, true));
  ApplyBuff(Requests(), PlayerUid(), Noting("instant", 0));
  ApplyBuff(Requests(), UidOf(MakeEnemy()), Noting("enemy", BuffModel::Endless, true));
  ApplyBuff(Requests(), Uid(999), Noting("nobody", 0));
  StepBy(0.25);
  EXPECT_THAT(Heard(), ElementsAre("start icon", "show icon", "start instant", "start enemy"));
  StepBy(0.25);
  EXPECT_THAT(Heard(), ElementsAre("end instant"));
  PlayExactly(5);
  EXPECT_THAT(Heard(), ElementsAre("end icon", "hide icon"));
}

TEST_F(BuffsTest, ANameIsLiveOnceAmongAllCharacters) {
  Start();
  const auto create = [&] { return Noting("shared", BuffModel::Endless); };
  Service().TryApplyBuff(BodyOf(MakeEnemy()), "shared", create);
  Step();
  Service().TryApplyBuff(Body(), "shared", create);
  Service().TryRemoveBuff("shared");
  Service().TryRemoveBuff("shared");
  Service().TryRemoveBuff("unknown");
  Step(2);
  EXPECT_THAT(Heard(), ElementsAre("start shared", "end shared"));
}

TEST_F(BuffsTest, AnIntervalBuffAsksItsFunctionAtEveryTickUntilItEnds) {
  Start();
  float delta = 0;
  ApplyBuff(
      Requests(), PlayerUid(),
      Get<ChangeHungerIntervalBuffFactory>().Create(PlayerUid(), "pangs", 0, [&] { return delta -= 1; }));
  Step(4);
  EXPECT_EQ(Of(Hunger.value), 100 - 1 - 2 - 3);
  EXPECT_TRUE(GetEntityByName(contexts().scheduler(), "pangs"));
  Service().TryRemoveBuff("pangs");
  Step(4);
  EXPECT_EQ(Of(Hunger.value), 100 - 1 - 2 - 3 - 4);
}

TEST_F(BuffsTest, ScalingBuffsCompoundFromTheirFirstFrameAndNoSystemLosesItsTurn) {
  Start();
  const auto& factory = Get<ChangeStaminaRegBuffFactory>();
  // The systems on either side of where the scaling ones come and go must each run once.
  const auto staminaChange = [&] {
    Body().ReplaceStamina(50);
    Body().ReplaceActiveMaxHealth(100);
    Body().ReplaceThirst(50);
    ChangeStamina(Changes(), PlayerUid(), -4);
    ChangeActiveMaxHealth(Changes(), PlayerUid(), -1);
    ChangeThirst(Changes(), PlayerUid(), -1);
    Step();
    EXPECT_EQ(Of(Health.activeMax), 99);
    EXPECT_EQ(Of(Thirst.value), 49);
    return Of(Stamina.value) - 50;
  };
  const GameEntity& enemy = MakeEnemy();
  ApplyBuff(Requests(), UidOf(enemy), factory.Create(UidOf(enemy), "another's", 0));
  for (int round = 0; round < 50; ++round) {
    ApplyBuff(Requests(), PlayerUid(), factory.Create(PlayerUid(), "half", 0.5f));
    ApplyBuff(Requests(), PlayerUid(), factory.Create(PlayerUid(), "triple", 3));
    ASSERT_EQ(staminaChange(), -6);
    Service().TryRemoveBuff("half");
    Service().TryRemoveBuff("triple");
    ASSERT_EQ(staminaChange(), -6);
    ASSERT_EQ(staminaChange(), -4);
  }
}

TEST_F(BuffsTest, ADroppedRequestLetsGoOfItsModel) {
  Start();
  std::weak_ptr<BuffModel> model;
  {
    const auto made = Get<ChangeStaminaRegBuffFactory>().Create(Uid(999), "gone", 0);
    model = made;
    ApplyBuff(Requests(), Uid(999), made);
  }
  Step();
  EXPECT_TRUE(model.expired());
  ChangeStamina(Changes(), PlayerUid(), -1);  // its system collects no more
  Step();
  EXPECT_EQ(Of(Stamina.value), 99);
}

TEST_F(BuffsTest, AModelGivesItsCharacterMoreHealthForGood) {
  Start();
  GameEntity& enemy = MakeEnemy();
  Model& model = Embody(enemy);
  model.object().Add<Persistent::MaxHealthIncreasePersistentBuff>().modelView = &model;
  Step(2);
  EXPECT_FLOAT_EQ(Health.permanentMax.Of(BodyOf(enemy)), 60);
  EXPECT_FLOAT_EQ(Health.value.Of(BodyOf(enemy)), 60);
  EXPECT_EQ(Health.activeMax.Of(BodyOf(enemy)), 50);
  Service().TryRemoveBuff("Max Health Increased");
  Step(2);
  EXPECT_TRUE(HasBuff("Max Health Increased"));
}

TEST_F(BuffsTest, ASpeedBuffShowsItselfAndSparesTheSuccessorOfItsSubject) {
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

  slow.Apply(enemy, Requests());
  Step();
  enemy.isDestroyed(true);
  Step();
  const GameEntity& successor = MakeEnemy();
  PlayExactly(2);
  EXPECT_FALSE(HasBuff("Kind"));
  EXPECT_EQ(successor.speed().Value, 1.5f);
}

TEST_F(BuffsTest, PeriodicDamageEndsWithItsBuffOrTheModel) {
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
  PlayExactly(1.5);
  engine::Destroy(model.object());
  PlayExactly(5);
  EXPECT_EQ(Health.value.Of(BodyOf(lasting)), 44);
  EXPECT_EQ(Health.value.Of(BodyOf(vanishing)), 48);
}

TEST_F(BuffsTest, InfectionAndAChangedMaximumAreTakenBackAtTheirEnd) {
  LeaveOut("InitializePlayerThirstExhaustionBuffsSystem");
  LeaveOut("VitalitySystem");
  Start();
  const auto infection = Lasting<Impls::PlayerOnly::InfectionBuffModel>(65);
  infection.Apply(contexts().attribute(), Requests());
  PlayExactly(61);
  EXPECT_EQ(Of(Health.activeMax), 99);
  EXPECT_EQ(Of(Thirst.activeMax), 99);
  PlayExactly(30);
  EXPECT_EQ(Of(Health.activeMax), 100);
  EXPECT_EQ(Of(Thirst.activeMax), 100);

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

TEST_F(BuffsTest, AProcessorScalesTheWaitingRequestsOfItsKind) {
  LeaveOut("ChangeHealthSystem");
  Start();
  auto shield = Lasting<Impls::HealthChangeProcessorBuffModel>(BuffModel::Endless);
  shield.changeType = Impls::EHealthChangeType::Damage;
  shield.multiplier = 0.5f;
  shield.Apply(Player(), Changes(), Requests());
  const auto scaled = [&](float delta) {
    AttributeActionEntity* const request = Changes().CreateEntity();
    request->AddChangeHealth(Uid(999), delta);
    Step();
    return request->changeHealth().Delta;
  };
  EXPECT_EQ(scaled(-10), -5);
  EXPECT_EQ(scaled(10), 10);
  Service().TryRemoveBuff("Kind");
  Step();
  EXPECT_EQ(scaled(-10), -10);
}

}  // namespace
