/*
 * Builds models whose actions do the work, so nothing takes effect until the buff itself starts.
 * An interval buff starts a repeating scheduler action under the buff's own Uid; the end of the
 * buff destroys the scheduler entity with that Uid, which is why these models set no RemoveAction.
 * A stamina buff puts a system into the running feature instead, and both of its actions share
 * that one object so that the end takes out what the start put in. Interval models keep a pointer
 * to their factory, which must outlive them.
 */
#include "survival/buffs/buff_factories.h"

#include <limits>
#include <utility>

#include "core/db/player/player_attributes.h"
#include "core/generated/scheduler_entity.h"
#include "core/scheduler/scheduled_actions.h"
#include "core/systems/request_system.h"
#include "survival/attributes/registration.h"
#include "survival/buff_model.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/change_stamina_component.h"
#include "types/numbers.h"

namespace Ecs::Buff::Factories {
namespace {

using ::Game::Models::Buffs::MakeEndlessBuff;

// Scales a character's requests just before they are summed. It collects them from its making on, so its
// first pass has also those that waited.
class ChangeStaminaRegenerationSystem final : public AAddedSystem<AttributeActionEntity> {
 public:
  ChangeStaminaRegenerationSystem(AttributeActionContext& requests, Uid entityUid, float multiplier)
      : AAddedSystem(requests, AttributeActionMatcher::ChangeStamina()),
        entityUid_(entityUid),
        multiplier_(multiplier) {}

 private:
  // The base check goes first, so that the stamina component is read only on a request that passes
  // it.
  bool Filter(AttributeActionEntity* request) override {
    return AAddedSystem::Filter(request) && request->changeStamina().Target == entityUid_;
  }
  void OnAdded(AttributeActionEntity& request) override {
    // A reference, so the request itself is changed before the sum is made. With buffs of 0.5 and
    // 2 on one character, a delta of -4 becomes -2 and then -4 again.
    float& delta = request.changeStamina().Delta;
    // Kept finite: 0 times infinity is no number, and the next such buff may have that multiplier.
    constexpr float Most = std::numeric_limits<float>::max();
    delta = types::Clamp(delta * multiplier_, -Most, Most);
  }

  Uid entityUid_;
  float multiplier_;
};

}  // namespace

std::shared_ptr<BuffModel> ChangeAttributeIntervalBuffFactory::Create(
    Uid entityUid, const Db::Player::Attributes::Buffs::ChangeAttributeIntervalBuff& buff) const {
  auto model = MakeEndlessBuff(buff.buffName);
  model->ApplyAction = [this, entityUid, &buff](Uid buffUid) {
    Start(buffUid, entityUid, buff.buffName, buff.intervalSec, [&buff] { return buff.delta; });
  };
  return model;
}

std::shared_ptr<BuffModel> ChangeAttributeIntervalBuffFactory::Create(Uid entityUid, std::string buffName,
                                                                      int intervalSec,
                                                                      std::function<float()> delta) const {
  // The name is copied here because the action below takes it by move; moving it here already
  // would leave the action without it.
  auto model = MakeEndlessBuff(buffName);
  model->ApplyAction = [this, entityUid, name = std::move(buffName), intervalSec, delta = std::move(delta)](
                           Uid buffUid) { Start(buffUid, entityUid, name, intervalSec, delta); };
  return model;
}

void ChangeAttributeIntervalBuffFactory::Start(Uid buffUid, Uid entityUid, const std::string& buffName,
                                               int intervalSec, std::function<float()> delta) const {
  auto tick = [this, entityUid, delta = std::move(delta)] { CreateChangeAttribute(entityUid, delta()); };
  CreateIntervalAction(scheduler_, std::move(tick), intervalSec, buffUid)->AddName(buffName);
}

std::shared_ptr<BuffModel> ChangeStaminaRegBuffFactory::Create(
    Uid subjectUid, std::string buffName, float multiplier,
    std::function<void(Uid)> createdBuffUidAction) const {
  // A model carries one system, so every buff needs a Create of its own.
  const auto system = std::make_shared<ChangeStaminaRegenerationSystem>(requests_, subjectUid, multiplier);
  auto model = MakeEndlessBuff(std::move(buffName));
  model->ApplyAction = [&feature = feature_, system, started = std::move(createdBuffUidAction)](Uid buffUid) {
    // Placed after the summing system, it would scale deltas that have already been counted.
    feature.AddBefore(Modules::Survival::Attributes::ChangeStaminaSystemType(), system);
    if (started) started(buffUid);
  };
  // Also called for a buff that ended before it started, whose system was never added.
  model->RemoveAction = [&feature = feature_, system](Uid) { feature.Remove(system); };
  return model;
}

}  // namespace Ecs::Buff::Factories
