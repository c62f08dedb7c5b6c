// What the player's deeds cost and earn. A report passes the systems that only read it until a request system
// uses it up; so crafting, collecting, harvesting and killing never reach the one that charges stamina.

#include <cmath>

#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/db/player/player_attributes.h"
#include "core/db/player/progression.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/loop/time_provider.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_context.h"
#include "survival/attribute_requests.h"
#include "survival/attributes.h"
#include "survival/deeds/registration.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/consume_food_component.h"
#include "survival/generated/enemy_kill_component.h"
#include "survival/generated/player_action_component.h"
#include "survival/generated/player_action_context.h"
#include "survival/generated/player_action_matcher.h"
#include "survival/generated/skill_action_context.h"
#include "survival/generated/skill_context.h"
#include "survival/skill_requests.h"

namespace Survival {
namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using Db::Player::EPlayerAction;
using Db::Player::Attributes::IPlayerAttributesBase;
using Report = PlayerActionEntity;

// --- experience

// The base says whether the report is used up.
template <class Base>
class AExperienceForDeedSystem : public Base {
 protected:
  // The kind selects the reports, while the deed is what the request for experience will name.
  // They are passed separately and must be kept in agreement by each derived system.
  AExperienceForDeedSystem(PlayerActionContext& reports, const ecs::Matcher<Report>& kind,
                           SkillActionContext& requests, EPlayerAction deed)
      : Base(reports, kind), requests_(requests), deed_(deed) {}

  // Names the deed but no amount; how much it is worth is settled by whoever reads the request.
  void AskForExperience() { requests_.CreateEntity()->AddPlayerAction(deed_); }

 private:
  SkillActionContext& requests_;
  EPlayerAction deed_;
};

// Only reads the report, because ItemCraftExhaustionSystem still has to charge for it and uses it
// up there.
struct ExperienceForCraftSystem final : AExperienceForDeedSystem<AAddedSystem<Report>> {
  INJECT(ExperienceForCraftSystem(PlayerActionContext& reports, SkillActionContext& requests))
      : AExperienceForDeedSystem(reports, PlayerActionMatcher::CraftItem(), requests, EPlayerAction::Craft) {}

  void OnAdded(Report&) override { AskForExperience(); }
};

// Leaves the report in place for ConsumeItemSystem, which applies the effects, and for the stamina
// system, which finally uses it up.
struct ExperienceForConsumeFoodSystem final : AExperienceForDeedSystem<AAddedSystem<Report>> {
  INJECT(ExperienceForConsumeFoodSystem(PlayerActionContext& reports, SkillActionContext& requests))
      : AExperienceForDeedSystem(reports, PlayerActionMatcher::ConsumeFood(), requests,
                                 EPlayerAction::FoodAndDrink) {}

  void OnAdded(Report&) override { AskForExperience(); }
};

struct ExperienceForCollectItemSystem final : AExperienceForDeedSystem<ARequestSystem<Report>> {
  INJECT(ExperienceForCollectItemSystem(PlayerActionContext& reports, SkillActionContext& requests))
      : AExperienceForDeedSystem(reports, PlayerActionMatcher::CollectItem(), requests,
                                 EPlayerAction::CollectItem) {}

  void CarryOut(Report&) override { AskForExperience(); }
};

// Nothing after this waits for harvests in particular, so the report ends here.
struct ExperienceForHarvestSystem final : AExperienceForDeedSystem<ARequestSystem<Report>> {
  INJECT(ExperienceForHarvestSystem(PlayerActionContext& reports, SkillActionContext& requests))
      : AExperienceForDeedSystem(reports, PlayerActionMatcher::Harvest(), requests, EPlayerAction::Harvest) {}

  void CarryOut(Report&) override { AskForExperience(); }
};

// Unlike the other deeds, a kill is worth an amount that depends on the enemy, so it is looked up
// here and requested as a number.
class PlayerZombieKillExperienceSystem final : public ARequestSystem<Report> {
 public:
  INJECT(PlayerZombieKillExperienceSystem(PlayerActionContext& reports, SkillActionContext& requests,
                                          SkillContext& skills,
                                          const Db::Player::IExperienceByKillBase& worth))
      : ARequestSystem(reports, PlayerActionMatcher::EnemyKill()),
        requests_(requests),
        skills_(skills),
        worth_(worth) {}

 private:
  void CarryOut(Report& report) override {
    const auto& kill = report.enemyKill();
    const Db::Player::ZombieKillToExperience* const worth = worth_.GetExperienceByEnemyKill(kill.EnemyType);
    const SkillEntity* const progress = skills_.playerEntity();
    // An enemy without an entry in the table earns nothing, and neither does a kill while no
    // player has skills to improve. The report is used up all the same.
    if (!worth || !progress) return;
    Ecs::SkillAction::ChangeExperience(requests_, progress->uid().Value,
                                       kill.HasSuddenKill ? worth->SuddenExperience : worth->Experience);
  }

  SkillActionContext& requests_;
  SkillContext& skills_;
  const Db::Player::IExperienceByKillBase& worth_;
};

// --- eating and drinking

class ConsumeItemSystem final : public AAddedSystem<Report> {
 public:
  // Only reads the report: the stamina system comes later and needs it too.
  INJECT(ConsumeItemSystem(PlayerActionContext& reports, GameContext& game, ContainerItemContext& items,
                           AttributeActionContext& requests,
                           const Db::Objects::IConsumableObjectsBase& consumables))
      : AAddedSystem(reports, PlayerActionMatcher::ConsumeFood()),
        game_(game),
        items_(items),
        requests_(requests),
        consumables_(consumables) {}

 private:
  // Effects up to this size, either way, count as none.
  static constexpr float Negligible = 0.1f;

  void OnAdded(Report& report) override {
    const GameEntity* const player = game_.playerEntity();
    const ContainerItemEntity* const item = GetEntityWithUid(items_, report.consumeFood().ItemUid);
    // If the stack has already gone, the meal has no effect, so whoever takes the item off must
    // leave the stack to be found until this has run.
    if (!player || !item) return;

    const auto ask = [&](auto change, float delta) {
      // Compares the size without the sign, so harmful effects get through as well: -5 is asked
      // for, while 0.05 and exactly 0.1 are dropped.
      if (std::abs(delta) > Negligible) change(requests_, player->uid().Value, delta);
    };
    const auto& effects = consumables_.GetConsumable(item->objectType().Value);
    ask(ChangeHealth, effects.Health);
    ask(ChangeHunger, effects.Hunger);
    ask(ChangeThirst, effects.Thirst);
    // Stamina from food raises or lowers the active maximum, whereas the three effects above go to
    // the current values.
    ask(ChangeActiveMaxStamina, effects.Stamina);
  }

  GameContext& game_;
  ContainerItemContext& items_;
  AttributeActionContext& requests_;
  const Db::Objects::IConsumableObjectsBase& consumables_;
};

// --- costs

// Uses a report up, and lets the player pay for it if he is there.
class ADeedCostSystem : public ARequestSystem<Report> {
 protected:
  ADeedCostSystem(PlayerActionContext& reports, const ecs::Matcher<Report>& kind,
                  AttributeContext& attributes, AttributeActionContext& requests,
                  const IPlayerAttributesBase& settings)
      : ARequestSystem(reports, kind), requests_(requests), settings_(settings), attributes_(attributes) {}

  // Called only while there is a player, so derived systems need not check for one.
  virtual void Charge(const AttributeEntity& player, const Report& report) = 0;

  // By a share of the active maximum as it is now.
  void Exhaust(const AttributeEntity& player, const Attribute& attribute,
               void (*changeActiveMax)(AttributeActionContext&, Uid, float),
               const Db::Player::Attributes::ChangeAttributeActiveMax& exhaustion) {
    // The share keeps its sign from the settings, so a loss has to be written there as a negative
    // number: an active maximum of 80 and a share of -0.05 ask for -4. As the maximum shrinks, so
    // does the next loss. Two charges made before the requests are carried out both start from the
    // same maximum.
    changeActiveMax(requests_, player.uid().Value,
                    attribute.activeMax.Of(player) * exhaustion.attributeFromPermanentMaxThreshold);
  }

  AttributeActionContext& requests_;
  const IPlayerAttributesBase& settings_;

 private:
  // Final, so that a derived system cannot skip the check for the player. Without one the report
  // is still used up and the deed stays free for good, instead of being charged later.
  void CarryOut(Report& report) final {
    if (const AttributeEntity* player = attributes_.playerEntity()) Charge(*player, report);
  }

  AttributeContext& attributes_;
};

// Crafting tires through hunger and thirst only. Since this uses the report up, systems that want
// to see a crafted item have to come earlier.
class ItemCraftExhaustionSystem final : public ADeedCostSystem {
 public:
  INJECT(ItemCraftExhaustionSystem(PlayerActionContext& reports, AttributeContext& attributes,
                                   AttributeActionContext& requests, const IPlayerAttributesBase& settings))
      : ADeedCostSystem(reports, PlayerActionMatcher::CraftItem(), attributes, requests, settings) {}

 private:
  void Charge(const AttributeEntity& player, const Report&) override {
    const auto& exhaustion = settings_.ExhaustionSettings();
    Exhaust(player, Hunger, ChangeActiveMaxHunger, exhaustion.hungerExhaustion.craftExhaustion);
    Exhaust(player, Thirst, ChangeActiveMaxThirst, exhaustion.thirstExhaustion.craftExhaustion);
  }
};

// Sees no report in the present order of the systems: ExperienceForCollectItemSystem uses them all up.
class CollectItemExhaustionSystem final : public ADeedCostSystem {
 public:
  INJECT(CollectItemExhaustionSystem(PlayerActionContext& reports, AttributeContext& attributes,
                                     AttributeActionContext& requests, const IPlayerAttributesBase& settings))
      : ADeedCostSystem(reports, PlayerActionMatcher::CollectItem(), attributes, requests, settings) {}

 private:
  void Charge(const AttributeEntity& player, const Report&) override {
    const auto& exhaustion = settings_.ExhaustionSettings();
    // Collecting has no rates of its own and takes those of resource extraction, for stamina too.
    Exhaust(player, Hunger, ChangeActiveMaxHunger, exhaustion.hungerExhaustion.resourceExtractionExhaustion);
    Exhaust(player, Thirst, ChangeActiveMaxThirst, exhaustion.thirstExhaustion.resourceExtractionExhaustion);
    Exhaust(player, Stamina, ChangeActiveMaxStamina,
            exhaustion.staminaExhaustion.resourceExtractionExhaustion);
  }
};

// Charges the first deed after each second, whatever it is; one that costs nothing makes that second free.
class ChangePlayerStaminaByActionSystem final : public ADeedCostSystem {
 public:
  // Waits for the component that all reports share, so it takes whatever deed is left over by the
  // systems before it.
  INJECT(ChangePlayerStaminaByActionSystem(PlayerActionContext& reports, AttributeContext& attributes,
                                           AttributeActionContext& requests,
                                           const IPlayerAttributesBase& settings,
                                           const MvUtils::TimeProvider::ITimeProvider& time))
      : ADeedCostSystem(reports, PlayerActionMatcher::PlayerAction(), attributes, requests, settings),
        time_(time) {}

 private:
  static constexpr float INTERVAL_SEC = 1;

  void Charge(const AttributeEntity& player, const Report& report) override {
    // After a charge at 3.2 the next is possible from 4.2 on; a deed at 4.0 is free. Its report is
    // used up nevertheless, so free deeds do not pile up and get charged later. As the last time
    // starts at 0, nothing is charged before the clock reaches 1.
    if (time_.Time() < lastTime_ + INTERVAL_SEC) return;
    lastTime_ = time_.Time();

    const auto* const cost = settings_.GetStaminaDecreaseByAction(report.playerAction().Value);
    if (!cost) return;
    // Measured by the permanent maximum and not the active one, so unlike Exhaust the loss does
    // not shrink with tiredness: 100 and a multiplier of 0.02 cost 2 each time.
    const float tiring = Stamina.permanentMax.Of(player) * cost->decreaseStaminaActiveFromPermanentMultiplier;
    // The settings hold these costs as positive numbers, so the sign is turned here, the other way
    // round from Exhaust. The first request lowers the ceiling, the second the stamina itself.
    ChangeActiveMaxStamina(requests_, player.uid().Value, -tiring);
    ChangeStamina(requests_, player.uid().Value, -cost->decreaseStamina);
  }

  const MvUtils::TimeProvider::ITimeProvider& time_;
  // One time for all deeds together, so moving and swimming in the same second are charged once
  // between them.
  float lastTime_ = 0;
};

}  // namespace
}  // namespace Survival

void Modules::Survival::Deeds::RegisterSystems(SystemRegistry& registry) {
  using namespace ::Survival;
  // The order matters. ExperienceForCraftSystem must come before ItemCraftExhaustionSystem, which
  // uses up the craft reports. ChangePlayerStaminaByActionSystem must stay last, because it
  // matches any report and uses it up: placed earlier, it would take meals away from
  // ConsumeItemSystem and kills from the experience system. A new system that only reads reports
  // belongs before the one that uses up its kind.
  registry.Add<ExperienceForCraftSystem, ExperienceForConsumeFoodSystem, ExperienceForCollectItemSystem,
               ExperienceForHarvestSystem, PlayerZombieKillExperienceSystem, ConsumeItemSystem,
               ItemCraftExhaustionSystem, CollectItemExhaustionSystem, ChangePlayerStaminaByActionSystem>();
}
