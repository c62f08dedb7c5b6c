/*
 * Turns a check over a context's entities into a condition that a coroutine can await. Each time
 * the condition is asked, EntityMatch fetches the entities anew, keeps those that the case's
 * Filter accepts, and leaves the decision to the case's Match. The Builder fills a single
 * EntityMatchCase, and Build shares that case with the awaited condition, so the verdict that
 * Match leaves behind is what ToString reports. The entities are borrowed raw pointers throughout.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "scenarios/harness/conditions.h"

namespace ecs {
class Entity;
}

// Waits for the entities of a context:
//
//   auto oneIsLeft = AssertEntityMatch<GameEntity>("OneIsLeft");
//   oneIsLeft.SetEntityFilter([](GameEntity* entity) { return entity->isLoot(); }).SetCount(1);
//   co_await oneIsLeft.Build();
namespace UITest::Custom::Conditions {

// Of the first shared context whose entities are of that class; an error when there is no such context.
std::vector<ecs::Entity*> AllEntitiesOf(types::TypeToken entityClass);

template <class TEntity>
struct IEntityMatchCase {
  virtual ~IEntityMatchCase() = default;
  virtual std::string ToString() const = 0;
  // Whether the entity takes part.
  virtual bool Filter(TEntity* entity) = 0;
  virtual bool Match(const std::vector<TEntity*>& entities) = 0;
};

// Never holds while the context is empty.
template <class TEntity>
class EntityMatch final : public Plugins::UITest::ICondition {
 public:
  explicit EntityMatch(std::shared_ptr<IEntityMatchCase<TEntity>> matchCase)
      : matchCase_(std::move(matchCase)) {}

  bool Satisfied() override {
    const std::vector<ecs::Entity*> all = AllEntitiesOf(types::TypeOf<TEntity>());
    // Emptied before the early return, so that Found does not name an entity of an earlier attempt
    // once the context has run empty.
    entities_.clear();
    if (all.empty()) return false;
    for (ecs::Entity* entity : all) {
      // The cast is unchecked: it relies on AllEntitiesOf returning entities of TEntity's class
      // alone.
      if (auto* own = static_cast<TEntity*>(entity); matchCase_->Filter(own)) entities_.push_back(own);
    }
    return matchCase_->Match(entities_);
  }
  std::string ToString() const override {
    // With the name "OneIsLeft" and three entities where one was wanted, this gives
    // "EntityMatch(OneIsLeft : Unexpected count case, actual count: 3)".
    return matchCase_->ToString().insert(0, "EntityMatch(").append(")");
  }
  std::string Found() const override {
    return entities_.empty() ? "no entity takes part"
                             : entities_.front()->ToString().insert(0, "the first is ");
  }

 private:
  std::shared_ptr<IEntityMatchCase<TEntity>> matchCase_;
  std::vector<TEntity*> entities_;
};

// Asks its checks in this order, each where it has one: the whole list, the count, every entity.
template <class TEntity>
class EntityMatchCase final : public IEntityMatchCase<TEntity> {
 public:
  using EntityCheck = std::function<bool(TEntity*)>;
  using ListCheck = std::function<bool(const std::vector<TEntity*>&)>;

  // Each setter overwrites its field, so the last call wins. Copies of a Builder share one case: a
  // check set through a copy also applies to the original and to conditions already built. Only
  // the timeout belongs to each copy.
  class Builder {
   public:
    Builder& SetConditionName(std::string name) { return Set(case_->conditionName_, std::move(name)); }
    Builder& SetEntityFilter(EntityCheck filter) { return Set(case_->filter_, std::move(filter)); }
    Builder& SetCount(int count) {
      return Set(case_->countCondition_, [count](int actual) { return actual == count; });
    }
    Builder& SetEntityMatch(EntityCheck match) { return Set(case_->entityMatchCondition_, std::move(match)); }
    Builder& SetCustomMatch(ListCheck match) { return Set(case_->customMatchCondition_, std::move(match)); }
    Builder& SetTimeout(float timeoutS) { return Set(timeoutS_, timeoutS); }

    engine::Routine Build() const {
      return Plugins::UITest::Await(std::make_shared<EntityMatch<TEntity>>(case_), timeoutS_);
    }

   private:
    Builder& Set(auto& field, auto value) {
      field = std::move(value);
      return *this;
    }

    std::shared_ptr<EntityMatchCase> case_ = std::make_shared<EntityMatchCase>();
    float timeoutS_ = Plugins::UITest::DefaultTimeout;
  };

  std::string ToString() const override { return conditionName_ + " : " + notMatchCase_; }
  bool Filter(TEntity* entity) override { return !filter_ || filter_(entity); }

  bool Match(const std::vector<TEntity*>& entities) override {
    entitiesBuffer_ = entities;
    // Nulls go before the count is taken, so neither the count nor the checks see them. That is
    // why Match works on a copy of the list.
    std::erase(entitiesBuffer_, nullptr);
    const int count = static_cast<int>(entitiesBuffer_.size());
    if (customMatchCondition_ && !customMatchCondition_(entitiesBuffer_))
      return Refuse("Unexpected custom match case");
    if (countCondition_ && !countCondition_(count))
      return Refuse(std::string("Unexpected count case, actual count: ").append(std::to_string(count)));
    // True for an empty list. Without SetCount, a case whose filter accepts nobody therefore
    // succeeds, as long as the context holds some other entity.
    if (entityMatchCondition_ && !std::ranges::all_of(entitiesBuffer_, entityMatchCondition_))
      return Refuse("Unexpected entity match case");
    notMatchCase_ = "Success";
    return true;
  }

 private:
  bool Refuse(std::string verdict) {
    notMatchCase_ = std::move(verdict);
    return false;
  }

  std::vector<TEntity*> entitiesBuffer_;
  std::string conditionName_;
  // The verdict of the latest match.
  std::string notMatchCase_;
  // An empty function means that the check was not asked for, and Filter and Match then skip it.
  EntityCheck filter_;
  std::function<bool(int)> countCondition_;
  EntityCheck entityMatchCondition_;
  ListCheck customMatchCondition_;
};

}  // namespace UITest::Custom::Conditions
