#pragma once

#include <fmt/format.h>

#include <vector>

#include "ecs/context.h"
#include "persistence/access/access.h"
#include "types/errors.h"
#include "types/interfaces.h"
#include "types/log.h"
#include "types/record.h"

namespace Ecs::Access {

// Copies between one entity and its record.
template <class TObject, class TState>
struct IObjectAccess {
  virtual ~IObjectAccess() = default;
  // From the record to a new entity.
  virtual void SetState(TObject& obj, const TState& state) const = 0;
  // From the entity to a blank record.
  virtual void GetState(const TObject& obj, TState& state) const = 0;
  // Makes the record blank.
  virtual void Reset(TState& state) const = 0;
};

// The originators are property accesses; an entity gets its components in their order.
template <class TObject, class TState, class... Originators>
class ObjectPropertyAccess final : public Implements<IObjectAccess<TObject, TState>> {
 public:
  void SetState(TObject& obj, const TState& state) const override {
    try {
      (Originators::SetObjectValue(obj, state), ...);
    } catch (const std::exception& error) {
      types::Log::Error(
          fmt::format("obj: {}, state: {}, e: {}", obj.ToString(), types::FieldsText(state), error.what()));
      throw;
    }
  }
  void GetState(const TObject& obj, TState& state) const override {
    (Originators::SetPropertyValue(obj, state), ...);
  }
  void Reset(TState& state) const override { (Originators::Reset(state), ...); }
};

// One section of a snapshot, which holds the entities that match.
template <class TEntity, class TRecord, class TSection>
class AEntityAccess : public Implements<IAccess<TSection>> {
 public:
  using ObjectAccess = IObjectAccess<TEntity, TRecord>;

 protected:
  AEntityAccess(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& matcher,
                const ObjectAccess& objectAccess)
      : objectAccess_(objectAccess), group_(context.GetGroup(matcher)), context_(context) {}

  // Gives a loaded entity what its record does not hold.
  virtual void OnEntitySetState(TEntity& /*entity*/) {}

  TEntity& CreateEntity(const TRecord& record) {
    TEntity& entity = *context_.CreateEntity();
    objectAccess_.SetState(entity, record);
    return entity;
  }

  const ObjectAccess& objectAccess_;
  const ecs::Group<TEntity>& group_;

 private:
  ecs::Context<TEntity>& context_;
};

// For one entity at most. Without one the record stays blank, and a blank record still becomes an entity.
template <class TEntity, class TRecord>
class ASingleEntityAccess : public AEntityAccess<TEntity, TRecord, TRecord> {
 public:
  void ReadState(const TRecord& record) override { this->OnEntitySetState(this->CreateEntity(record)); }

  void WriteState(TRecord& record) override {
    if (this->group_.size() > 1)
      throw types::InvalidOperationError("[ASingleGameAccess] Has more one entity.");
    if (const TEntity* entity = this->group_.First()) this->objectAccess_.GetState(*entity, record);
  }

 protected:
  using AEntityAccess<TEntity, TRecord, TRecord>::AEntityAccess;
};

template <class TEntity, class TRecord>
class AMultipleEntityAccess : public AEntityAccess<TEntity, TRecord, std::vector<TRecord>> {
 public:
  void ReadState(const std::vector<TRecord>& records) override {
    std::vector<TEntity*> entities;
    entities.reserve(records.size());
    for (const TRecord& record : records) entities.push_back(&this->CreateEntity(record));
    for (TEntity* entity : entities) this->OnEntitySetState(*entity);
  }

  void WriteState(std::vector<TRecord>& records) override {
    for (const TEntity* entity : this->group_) this->objectAccess_.GetState(*entity, records.emplace_back());
  }

 protected:
  using AEntityAccess<TEntity, TRecord, std::vector<TRecord>>::AEntityAccess;
};

}  // namespace Ecs::Access
