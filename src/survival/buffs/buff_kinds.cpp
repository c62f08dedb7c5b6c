/*
 * Turns a designer's figures into running buffs: Apply clones the model, hangs actions on the
 * clone and sends it off as a request, so the effect waits for the buff's start. State that start
 * and end must share, such as a factor, a timer or a listener, is made anew in each Apply and held
 * by shared pointer, so two buffs of one model do not mix. Characters are remembered by Uid and
 * looked up again at each call. Where a view is wanted, its coming and going is wrapped around the
 * actions that the clone already has.
 */
#include "survival/buffs/buff_kinds.h"

#include <utility>

#include "core/find_entities.h"
#include "core/require_player.h"
#include "engine/device/device.h"
#include "engine/objects/lifetime.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "presentation/model_view.h"
#include "rx/scheduler.h"
#include "survival/attribute_requests.h"
#include "survival/attributes.h"
#include "survival/buff_requests.h"
#include "survival/buffs/buff_views.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/change_health_component.h"
#include "survival/generated/change_health_listener.h"

namespace Game::Models::Buffs {
namespace {

using ::Ecs::BuffAction::ApplyBuff;
using Survival::Health;
using Survival::Thirst;

// Whom a buff acts on. The entity itself must not be kept: its object is used again.
template <class TEntity>
class Subject {
 public:
  // The entity must have its Uid by now. Its context is kept by address and must outlive every
  // action that holds a copy of this.
  explicit Subject(const TEntity& entity)
      : context_(&ecs::As<TEntity>(entity.context())), uid_(entity.uid().Value) {}

  Uid uid() const { return uid_; }
  // Null when it is gone.
  TEntity* Find() const { return GetEntityWithUid(*context_, uid_); }

 private:
  const ecs::Context<TEntity>* context_;
  Uid uid_;
};

// Shared by the actions of one copy, so that a timer ends with the buff at the latest.
using Timer = std::shared_ptr<rx::SerialSubscription>;

// Puts the coming and going of a view before what the copy's actions do.
std::shared_ptr<BuffModel> WithView(std::shared_ptr<BuffModel> copy, const GameEntity& character,
                                    View::IBuffViewPool& views) {
  // The action refers to the copy's View and does not hold the copy itself: a shared pointer to
  // the copy inside its own action would be a cycle, and the model would never be freed. The
  // reference stays good because the action is a member of the same object. The former action is
  // saved in rest before this one replaces it.
  copy->ApplyAction = [&view = copy->View, subject = Subject(character), &views,
                       rest = copy->ApplyAction](Uid buff) {
    const GameEntity* const entity = subject.Find();
    // Without a transform there is nothing to hang the view on, so none is taken from the pool,
    // but the rest of the action still runs.
    if (entity && entity->hasTransform() && entity->transform().Value) {
      view = views.Spawn();
      view->SetParent(*entity->transform().Value);
    }
    if (rest) rest(buff);
  };
  copy->RemoveAction = [&view = copy->View, &views, rest = copy->RemoveAction](Uid buff) {
    // The exchange leaves null behind, so a view goes back to the pool once, and a buff that never
    // showed one gives nothing back.
    if (const auto shown = std::exchange(view, nullptr)) views.Despawn(shown);
    if (rest) rest(buff);
  };
  return copy;
}

// Clone leaves the multiplier out, so the action takes it by value, and the model need not outlive
// the buff.
std::shared_ptr<BuffModel> SpeedCopy(const SpeedBuffModel& model, const GameEntity& character) {
  const Subject subject(character);
  // 1 until the buff starts: one that ends before has nothing to take back.
  const auto applied = std::make_shared<float>(1);
  auto copy = model.Clone();
  copy->ApplyAction = [subject, applied, multiplier = model.speedMultiplier](Uid) {
    *applied = multiplier;
    if (GameEntity* entity = subject.Find()) entity->ReplaceSpeed(entity->speed().Value * multiplier);
  };
  copy->RemoveAction = [subject, applied](Uid) {
    // Dividing, rather than restoring a saved speed, keeps what others changed meanwhile and lets
    // buffs end in any order. Speed 4 under buffs of 2 and 1.5 goes to 8 and then 12; if the first
    // ends first, it falls to 6 and then back to 4.
    if (GameEntity* entity = subject.Find()) entity->ReplaceSpeed(entity->speed().Value / *applied);
  };
  return copy;
}

// Listens to all requests from an entity of its own.
class HealthChangeListener final : public IChangeHealthListener, public ecs::EntityObserver {
 public:
  HealthChangeListener(AttributeActionContext& changes, Impls::EHealthChangeType changeType, float multiplier)
      : holder_(changes.CreateEntity()), changeType_(changeType), multiplier_(multiplier) {
    // Being told of the holder's destruction lets the pointer be dropped in time, since entity
    // objects are used again.
    holder_->Subscribe(*this);
  }

  void Begin() {
    if (holder_) holder_->AddChangeHealthListener(this);
  }
  void End() {
    // Only sets the flag; OnEntityDestroyed clears the pointer when the entity really goes.
    if (holder_) holder_->isDestroyed(true);
  }

 private:
  void OnChangeHealth(AttributeActionEntity* request, Uid, float delta) override {
    if (Concerns(delta)) request->changeHealth().Delta *= multiplier_;
  }
  void OnEntityDestroyed(ecs::Entity*) override { holder_ = nullptr; }

  // Goes by the sign alone: for Damage, -10 counts and 10 does not. A delta of 0 is neither kind
  // and stays as it is.
  bool Concerns(float delta) const {
    switch (changeType_) {
      case Impls::EHealthChangeType::Heal:
        return delta > 0;
      case Impls::EHealthChangeType::Damage:
        return delta < 0;
    }
    // Reached only by a value that is no enumerator, since both cases return.
    types::ThrowUnhandled("EHealthChangeType", types::EnumName(changeType_));
  }

  AttributeActionEntity* holder_;
  Impls::EHealthChangeType changeType_;
  float multiplier_;
};

}  // namespace

void SpeedBuffModel::Apply(const GameEntity& subject, BuffActionContext& requests) const {
  ApplyBuff(requests, subject.uid().Value, SpeedCopy(*this, subject));
}

void SpeedBuffModel::Apply(const GameEntity& subject, BuffActionContext& requests,
                           View::IBuffViewPool& views) const {
  ApplyBuff(requests, subject.uid().Value, WithView(SpeedCopy(*this, subject), subject, views));
}

namespace PlayerOnly {

void APlayerIntervalParamChangeBuffModel::Apply(AttributeContext& attributes,
                                                BuffActionContext& requests) const {
  const Subject player(RequirePlayer(attributes));
  const Timer timer = std::make_shared<rx::SerialSubscription>();
  auto copy = Clone();
  // The clone is a plain BuffModel without ChangeParam, so the actions call back into this model.
  // That is why it has to outlive the buff.
  copy->ApplyAction = [this, player, timer](Uid) {
    timer->Set(engine::Device::Current().scheduler().Every(APPLY_INTERVAL_S, [this, player] {
      if (AttributeEntity* record = player.Find()) ChangeParam(*record);
    }));
  };
  copy->RemoveAction = [this, player, timer](Uid) {
    // Runs even if the buff ended before its first tick, so a RevertParam must also suit a player
    // that was never changed.
    if (AttributeEntity* record = player.Find()) RevertParam(*record);
    timer->Clear();
  };
  ApplyBuff(requests, player.uid(), std::move(copy));
}

void APlayerIntervalParamChangeBuffModel::Apply(const GameEntity& subject, BuffActionContext& requests,
                                                View::IBuffViewPool& views) const {
  // The clone has no actions of its own, so the wrapper adds the view and nothing else. This is a
  // buff separate from the one the other overload asks for.
  ApplyBuff(requests, subject.uid().Value, WithView(Clone(), subject, views));
}

void APlayerParamChangeBuffModel::Apply(AttributeContext& attributes, BuffActionContext& requests) const {
  const Subject player(RequirePlayer(attributes));
  auto copy = Clone();
  copy->ApplyAction = [this, player](Uid) {
    if (AttributeEntity* record = player.Find()) ChangeParameter(*record);
  };
  // Like the interval kind, this can run without ChangeParameter having been called before.
  copy->RemoveAction = [this, player](Uid) {
    if (AttributeEntity* record = player.Find()) RevertParameter(*record);
  };
  ApplyBuff(requests, player.uid(), std::move(copy));
}

void APlayerParamChangeBuffModel::Apply(const GameEntity& subject, BuffActionContext& requests,
                                        View::IBuffViewPool& views) const {
  ApplyBuff(requests, subject.uid().Value, WithView(Clone(), subject, views));
}

}  // namespace PlayerOnly

namespace Impls {

void HealthChangeProcessorBuffModel::Apply(const GameEntity& subject, AttributeActionContext& changes,
                                           BuffActionContext& requests) const {
  // The type and the multiplier are copied now, so later edits of the model do not reach this
  // buff.
  const auto listener = std::make_shared<HealthChangeListener>(changes, changeType, multiplier);
  auto copy = Clone();
  copy->ApplyAction = [listener](Uid) { listener->Begin(); };
  copy->RemoveAction = [listener](Uid) { listener->End(); };
  ApplyBuff(requests, subject.uid().Value, std::move(copy));
}

void PeriodicChangeHealthBuffModel::Apply(const GameEntity& enemy, AttributeActionContext& changes,
                                          BuffActionContext& requests,
                                          MvUtils::RandomProvider::IRandomProvider& random,
                                          View::IBuffViewPool& views) const {
  const Subject subject(enemy);
  // The range is copied, so the model may go before the buff. A new figure is drawn at every tick,
  // and the health changes by request, not directly.
  const auto tick = [subject, &changes, &random, range = damagePerTick] {
    if (subject.Find()) ::Ecs::AttributeAction::ChangeHealth(changes, subject.uid(), range.Random(random));
  };
  const Timer timer = std::make_shared<rx::SerialSubscription>();
  auto copy = Clone();
  copy->ApplyAction = [subject, timer, tick, interval = applyIntervalS](Uid) {
    const GameEntity* const entity = subject.Find();
    if (!entity) return;
    const rx::Subscription ticks = engine::Device::Current().scheduler().Every(interval, tick);
    timer->Set(ticks);
    // The same subscription is now held from two sides: the timer ends it with the buff, and this
    // ends it with the model's object, whichever comes first.
    if (entity->hasModelView()) engine::EndWith(entity->modelView().Value->object(), ticks);
  };
  copy->RemoveAction = [timer](Uid) { timer->Clear(); };
  ApplyBuff(requests, subject.uid(), WithView(std::move(copy), enemy, views));
}

namespace PlayerOnly {

void InfectionBuffModel::ChangeParam(AttributeEntity& player) const {
  for (const auto* attribute : {&Health, &Thirst}) {
    // Starts from the current maximum, so the ticks add up: at 0.5 per tick, 100 becomes 99.5 and
    // then 99.
    attribute->activeMax.Replace(player, attribute->activeMax.Of(player) - decreasePerTick);
  }
}

// Sets the permanent maximum and so needs no count of the ticks. Whatever else had changed the
// active maximum is undone too.
void InfectionBuffModel::RevertParam(AttributeEntity& player) const {
  for (const auto* attribute : {&Health, &Thirst})
    attribute->activeMax.Replace(player, attribute->permanentMax.Of(player));
}

void MaxHealthChangeBuffModel::ChangeParameter(AttributeEntity& player) const {
  // Read before the maximum is replaced, because health is then set to this old figure. With a
  // multiplier of 1.5 and a maximum of 100, the maximum becomes 150 and health 100.
  const float before = Health.activeMax.Of(player);
  Health.activeMax.Replace(player, before * maxHealthMultiplier);
  Health.value.Replace(player, before);
}

void MaxHealthChangeBuffModel::RevertParameter(AttributeEntity& player) const {
  // Not a division by the multiplier, so even a multiplier of 0 can be taken back.
  Health.activeMax.Replace(player, Health.permanentMax.Of(player));
}

}  // namespace PlayerOnly
}  // namespace Impls
}  // namespace Game::Models::Buffs
