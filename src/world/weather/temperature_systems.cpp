// The hour gives the temperature of the air, clothing makes it the one that the player feels, and that one
// decides which weather debuffs he has. The whole chain runs in each frame in which the clock ticks.

#include <algorithm>
#include <string_view>
#include <vector>

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/generated/scheduler_entity.h"
#include "core/require_player.h"
#include "core/scheduler/scheduled_actions.h"
#include "core/systems/request_system.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "survival/attribute_requests.h"
#include "survival/buff_requests.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "world/generated/environment_matcher.h"
#include "world/generated/temperature_component.h"
#include "world/weather/game_clock.h"
#include "world/weather/registration.h"
#include "world/weather/weather_debuffs.h"

namespace Ecs::Environment {
namespace {

using namespace ::Db::Environment;
using namespace Utils;
using ::Game::Models::Buffs::BuffModel;

// The actions that it puts into the buffs hold a pointer to the factory, so it must outlive them.
class WeatherDebuffFactory final : public Implements<IWeatherDebuffFactory> {
 public:
  INJECT(WeatherDebuffFactory(SchedulerContext& scheduler, AttributeContext& attributes,
                              AttributeActionContext& requests))
      : scheduler_(scheduler), attributes_(attributes), requests_(requests) {}

  std::shared_ptr<BuffModel> Create(const Vo::DebuffParameter& debuff) override {
    auto model = ::Game::Models::Buffs::MakeEndlessBuff<EnvironmentBuff>(debuff.name);
    model->Id = debuff.id;
    // This must be set before the action is made, since the action takes its own copy of the
    // value.
    model->ChangeValue = static_cast<float>(debuff.changeValue);
    // The interval has the buff's Uid, so it ends with the buff.
    model->ApplyAction = [this, name = debuff.name, periodSec = debuff.repeatPeriodSec,
                          delta = model->ChangeValue](Uid buffUid) {
      const auto repeat = [this, delta] { ChangePlayerThirst(delta); };
      // The interval is created only when the action is called, because the buff's Uid is not
      // known before. The action captures plain values: if it held the shared pointer to the model
      // that stores it, the model would keep itself alive.
      CreateIntervalAction(scheduler_, repeat, periodSec, buffUid)->AddName(name);
    };
    return model;
  }

 private:
  void ChangePlayerThirst(float delta) {
    // The player is looked up anew at each repeat, and the change is filed as a request with the
    // sign that the table's row gives it.
    AttributeAction::ChangeThirst(requests_, RequirePlayer(attributes_).uid().Value, delta);
  }

  SchedulerContext& scheduler_;
  AttributeContext& attributes_;
  AttributeActionContext& requests_;
};

class EnvironmentTemperatureSystem final : public AAddedSystem<EnvironmentEntity> {
 public:
  INJECT(EnvironmentTemperatureSystem(EnvironmentContext& environment, IDayHourDegreesBase& degrees,
                                      ITemperatureBase& temperatures))
      : AAddedSystem(environment, EnvironmentMatcher::TimeTotalSeconds()),
        degrees_(degrees),
        temperatures_(temperatures) {}

 private:
  // Two tables are chained: the hour gives the degrees, and the degrees give a kind of weather
  // with its level. The component is replaced even when the result is the same as before, and this
  // is what sets off the systems below at each tick. A change of clothes is therefore felt at the
  // next tick without any trigger of its own.
  void OnAdded(EnvironmentEntity& environment) override {
    const int degrees = degrees_.GetDegreesByDayHour(HourOfDay(environment.timeTotalSeconds().Value));
    environment.ReplaceTemperature(temperatures_.GetTemperatureByDegrees(degrees));
  }

  IDayHourDegreesBase& degrees_;
  ITemperatureBase& temperatures_;
};

// Clothing of the air's kind adds its level; the other kind does nothing.
class PlayerTemperatureSystem final : public AAddedSystem<EnvironmentEntity> {
 public:
  INJECT(PlayerTemperatureSystem(EnvironmentContext& environment, ContainerContext& containers,
                                 ContainerItemContext& items, IClothingTemperatureBase& clothing))
      : AAddedSystem(environment, EnvironmentMatcher::Temperature()),
        environment_(environment),
        containers_(containers),
        items_(items),
        clothing_(clothing) {}

 private:
  // The air and the player carry the same component in the same context. Without this check the
  // system would answer to the temperature that it writes to the player, and add the clothing
  // again.
  bool Filter(EnvironmentEntity* entity) override {
    return AAddedSystem::Filter(entity) && entity->isEnvironment();
  }

  void OnAdded(EnvironmentEntity& air) override {
    // This is a copy, so the air keeps its own level. Air of level 2 with two garments of its
    // kind, of levels 1 and 3, feels like 6 to the player; garments of another kind leave it at 2.
    // The environment context must have its player entity by now.
    Vo::Temperature felt = air.temperature().Value;
    felt.Multiplier += WornLevel(felt.WeatherStatusType);
    environment_.playerEntity()->ReplaceTemperature(felt);
  }

  int WornLevel(Vo::EWeatherStatusType kind) const {
    const ContainerEntity* const equipment = containers_.equipmentEntity();
    // With no equipment there is nothing to add, and the player feels the air as it is.
    if (!equipment) return 0;
    int level = 0;
    for (const ContainerItemEntity* item : GetEntitiesWithInContainer(items_, equipment->uid().Value)) {
      const auto worn = clothing_.GetClothingTemperature(item->objectType().Value);
      // An item without a row in the clothing table gives an empty result and is passed over.
      if (worn && worn->WeatherStatusType == kind) level += worn->Multiplier;
    }
    return level;
  }

  EnvironmentContext& environment_;
  ContainerContext& containers_;
  ContainerItemContext& items_;
  IClothingTemperatureBase& clothing_;
};

// Compares the player's weather debuffs with those that the felt temperature calls for.
class APlayerTemperatureStatusSystem : public AAddedSystem<EnvironmentEntity> {
 protected:
  using DebuffIds = std::vector<std::string_view>;

  APlayerTemperatureStatusSystem(EnvironmentContext& environment, AttributeContext& attributes,
                                 BuffContext& buffs, ITemperatureDebuffBase& debuffBase)
      : AAddedSystem(environment, EnvironmentMatcher::Temperature()),
        attributes_(attributes),
        buffs_(buffs),
        debuffBase_(debuffBase) {}

  // Receives all of the player's buffs, those that have nothing to do with weather included, so an
  // implementation has to tell them apart with AsDebuff. The list of wanted ids is a buffer of the
  // base class and must not be kept after the call.
  virtual void Adjust(Uid player, const ecs::Entities<BuffEntity>& buffs, const DebuffIds& wanted) = 0;

  // Null for any other buff.
  static const EnvironmentBuff* AsDebuff(const BuffEntity* buff) {
    return dynamic_cast<const EnvironmentBuff*>(buff->buffModel().Value.get());
  }
  const ITemperatureDebuffBase& debuffBase() const { return debuffBase_; }

 private:
  // The counterpart of the filter in PlayerTemperatureSystem: it lets through the felt temperature
  // and not that of the air. The player must also exist among the attributes, because OnAdded
  // takes his Uid from there without a check.
  bool Filter(EnvironmentEntity* entity) final {
    return AAddedSystem::Filter(entity) && entity->isPlayer() && attributes_.isPlayer();
  }

  void OnAdded(EnvironmentEntity& felt) final {
    const Uid player = attributes_.playerEntity()->uid().Value;
    Adjust(player, GetEntitiesWithOwner(buffs_, player), GetDebuffIds(felt.temperature().Value));
  }

  // In the order of the table; valid until the next call.
  const DebuffIds& GetDebuffIds(const Vo::Temperature& felt) {
    debuffIds_.clear();
    for (const Vo::DebuffParameter& debuff : debuffBase_.Debuffs()) {
      const Vo::Temperature base = debuff.BaseTemperatureValue();
      // The kinds must match before the levels are compared. The row's level is passed first and
      // the felt one second, which matters for an operator that has a direction. Several rows may
      // hold at once, and then each of them adds its id.
      if (base.WeatherStatusType == felt.WeatherStatusType &&
          Check(debuff.operatorType, base.Multiplier, felt.Multiplier)) {
        // The list holds views of the rows' ids and not copies, so the rows must outlive its use.
        debuffIds_.push_back(debuff.id);
      }
    }
    return debuffIds_;
  }

  AttributeContext& attributes_;
  BuffContext& buffs_;
  ITemperatureDebuffBase& debuffBase_;
  DebuffIds debuffIds_;
};

// Asks for the debuffs that are wanted but not yet there. If a and b are wanted and the player has
// b, only a is requested.
class ApplyPlayerTemperatureStatusSystem final : public APlayerTemperatureStatusSystem {
 public:
  INJECT(ApplyPlayerTemperatureStatusSystem(EnvironmentContext& environment, AttributeContext& attributes,
                                            BuffContext& buffs, ITemperatureDebuffBase& debuffBase,
                                            BuffActionContext& requests, IWeatherDebuffFactory& factory))
      : APlayerTemperatureStatusSystem(environment, attributes, buffs, debuffBase),
        requests_(requests),
        factory_(factory) {}

 private:
  void Adjust(Uid player, const ecs::Entities<BuffEntity>& buffs, const DebuffIds& wanted) override {
    for (const std::string_view id : wanted) {
      // The chain runs at each tick of the clock. Without this check it would ask for the same
      // debuff again and again, each with an interval of its own.
      if (!Has(buffs, id))
        BuffAction::ApplyBuff(requests_, player, factory_.Create(debuffBase().GetDebuffById(id)));
    }
  }

  static bool Has(const ecs::Entities<BuffEntity>& buffs, std::string_view id) {
    for (const BuffEntity* buff : buffs) {
      const EnvironmentBuff* const debuff = AsDebuff(buff);
      // The id decides, not the name. Other buffs give null and are skipped.
      if (debuff && debuff->Id == id) return true;
    }
    return false;
  }

  BuffActionContext& requests_;
  IWeatherDebuffFactory& factory_;
};

// The other half of the comparison: it takes away the debuffs that are there but no longer wanted.
// If only b is wanted and the player has a and b, a is removed. An empty list removes all his
// weather debuffs.
class RemovePlayerTemperatureStatusSystem final : public APlayerTemperatureStatusSystem {
 public:
  INJECT(RemovePlayerTemperatureStatusSystem(EnvironmentContext& environment, AttributeContext& attributes,
                                             BuffContext& buffs, ITemperatureDebuffBase& debuffBase,
                                             BuffActionContext& requests))
      : APlayerTemperatureStatusSystem(environment, attributes, buffs, debuffBase), requests_(requests) {}

 private:
  void Adjust(Uid /*player*/, const ecs::Entities<BuffEntity>& buffs, const DebuffIds& wanted) override {
    for (const BuffEntity* buff : buffs) {
      const EnvironmentBuff* const debuff = AsDebuff(buff);
      // The null check keeps buffs from other sources out of this: their ids are never in the
      // list, so they must not be judged by it.
      if (debuff && !std::ranges::count(wanted, debuff->Id))
        BuffAction::RemoveBuff(requests_, buff->uid().Value);
    }
  }

  BuffActionContext& requests_;
};

}  // namespace
}  // namespace Ecs::Environment

void Modules::World::Weather::BindDebuffFactory(inject::Container& container) {
  using namespace Ecs::Environment;
  // One shared factory, which the repeating actions of its buffs can go on pointing to.
  container.BindInterfaces<WeatherDebuffFactory>().Single();
}

void Modules::World::Weather::RegisterTemperatureSystems(SystemRegistry& registry) {
  using namespace Ecs::Environment;
  // The order is that of the data: the air, then what the player feels, then his debuffs. Each
  // system reacts to a component that an earlier one writes, so a different order would leave the
  // later steps a run behind.
  registry.Add<EnvironmentTemperatureSystem, PlayerTemperatureSystem, ApplyPlayerTemperatureStatusSystem,
               RemovePlayerTemperatureStatusSystem>();
}
