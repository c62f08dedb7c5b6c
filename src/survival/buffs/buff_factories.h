#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/uid.h"
#include "inject/service.h"
#include "survival/attribute_requests.h"

class IMainFeature;
class SchedulerContext;

namespace Db::Player::Attributes::Buffs {
struct ChangeAttributeIntervalBuff;
}
namespace Game::Models::Buffs {
class BuffModel;
}

// Make the models of endless buffs without an icon.
namespace Ecs::Buff::Factories {

using ::Game::Models::Buffs::BuffModel;

// For buffs that ask for a change of one attribute after every interval, first one interval after their
// start.
class ChangeAttributeIntervalBuffFactory {
 public:
  virtual ~ChangeAttributeIntervalBuffFactory() = default;

  // The record must outlive the buff: its interval is read at the start, its delta at every tick.
  std::shared_ptr<BuffModel> Create(
      Uid entityUid, const Db::Player::Attributes::Buffs::ChangeAttributeIntervalBuff& buff) const;
  // The delta is asked for at every tick. An interval of 0 ticks in every frame.
  std::shared_ptr<BuffModel> Create(Uid entityUid, std::string buffName, int intervalSec,
                                    std::function<float()> delta) const;

 protected:
  explicit ChangeAttributeIntervalBuffFactory(SchedulerContext& scheduler) : scheduler_(scheduler) {}

  virtual void CreateChangeAttribute(Uid entityUid, float delta) const = 0;

 private:
  void Start(Uid buffUid, Uid entityUid, const std::string& buffName, int intervalSec,
             std::function<float()> delta) const;

  SchedulerContext& scheduler_;
};

// That factory for one kind of request.
template <void (*change)(AttributeActionContext&, Uid, float)>
class IntervalBuffFactoryOf final : public ChangeAttributeIntervalBuffFactory {
 public:
  INJECT(IntervalBuffFactoryOf(SchedulerContext& scheduler, AttributeActionContext& requests))
      : ChangeAttributeIntervalBuffFactory(scheduler), requests_(requests) {}

 private:
  void CreateChangeAttribute(Uid entityUid, float delta) const override {
    change(requests_, entityUid, delta);
  }

  AttributeActionContext& requests_;
};

using ChangeHealthIntervalBuffFactory = IntervalBuffFactoryOf<AttributeAction::ChangeHealth>;
using ChangeHungerIntervalBuffFactory = IntervalBuffFactoryOf<AttributeAction::ChangeHunger>;
using ChangeThirstIntervalBuffFactory = IntervalBuffFactoryOf<AttributeAction::ChangeThirst>;
using ChangeStaminaIntervalBuffFactory = IntervalBuffFactoryOf<AttributeAction::ChangeStamina>;
using ChangeHealthActiveMaxIntervalBuffFactory =
    IntervalBuffFactoryOf<AttributeAction::ChangeActiveMaxHealth>;
using ChangeHungerActiveMaxIntervalBuffFactory =
    IntervalBuffFactoryOf<AttributeAction::ChangeActiveMaxHunger>;
using ChangeThirstActiveMaxIntervalBuffFactory =
    IntervalBuffFactoryOf<AttributeAction::ChangeActiveMaxThirst>;
using ChangeStaminaActiveMaxIntervalBuffFactory =
    IntervalBuffFactoryOf<AttributeAction::ChangeActiveMaxStamina>;

// For buffs that multiply every change of a character's stamina, costs too. Several of them compound.
class ChangeStaminaRegBuffFactory final {
 public:
  INJECT(ChangeStaminaRegBuffFactory(AttributeActionContext& requests, IMainFeature& feature))
      : requests_(requests), feature_(feature) {}

  // The action, if any, is given the buff's Uid when it starts.
  std::shared_ptr<BuffModel> Create(Uid subjectUid, std::string buffName, float multiplier,
                                    std::function<void(Uid)> createdBuffUidAction = nullptr) const;

 private:
  AttributeActionContext& requests_;
  IMainFeature& feature_;
};

}  // namespace Ecs::Buff::Factories
