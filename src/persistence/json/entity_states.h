/*
 * Turns entities into plain state records and back, and reads such records from a JSON text in the
 * prefs. On a load the text under the key goes through the serializer to a list of states, and the
 * converter service then makes an entity in the context for each state. What a single entity keeps
 * is left to the IEntityConverter that the service is given, so the other parts do not depend on
 * the kind of entity. The services hold references to one another, so whoever passes them in must
 * keep them alive.
 */
#pragma once

// The game itself does not use this.

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/utils/storage/json_converters.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/service.h"
#include "io/json.h"

// The entities of a whole context as a list of states, in JSON. Nothing in the game is bound to these.

namespace MvEcsStates {

template <class TEntity, class TState>
struct IEntityConverter {
  virtual ~IEntityConverter() = default;
  // Nothing for an entity that has nothing to keep.
  virtual std::optional<TState> ConvertToState(const TEntity& entity) = 0;
  // In the service below, the entity comes straight from CreateEntity, so it has only what this
  // call gives it.
  virtual void ConvertToEntity(TEntity& entity, const TState& state) = 0;
};

template <class TContext, class TEntity, class TState>
struct IEntityConverterService {
  virtual ~IEntityConverterService() = default;
  virtual std::vector<TState> ConvertToStates(const std::vector<TEntity*>& entities) = 0;
  // New ones.
  virtual std::vector<TEntity*> ConvertToEntities(TContext& context, const std::vector<TState>& states) = 0;
};

template <class TContext, class TEntity, class TState>
class AbstractEntityConverterService : public Implements<IEntityConverterService<TContext, TEntity, TState>> {
 public:
  std::vector<TState> ConvertToStates(const std::vector<TEntity*>& entities) override {
    std::vector<TState> states;
    for (const TEntity* entity : entities) {
      // An entity without a state is skipped, so positions in the two lists need not match: of
      // three entities whose second gives nothing, two states come out, and the third entity's
      // state is at index 1.
      if (auto state = converter_.ConvertToState(*entity)) states.push_back(std::move(*state));
    }
    return states;
  }

  std::vector<TEntity*> ConvertToEntities(TContext& context, const std::vector<TState>& states) override {
    std::vector<TEntity*> entities;
    // The order is kept, so the entity at index i belongs to the state at index i. What the
    // context already holds is not looked at, so loading the same states twice makes two sets of
    // entities.
    for (const TState& state : states)
      converter_.ConvertToEntity(*entities.emplace_back(context.CreateEntity()), state);
    return entities;
  }

 protected:
  explicit AbstractEntityConverterService(IEntityConverter<TEntity, TState>& converter)
      : converter_(converter) {}

 private:
  IEntityConverter<TEntity, TState>& converter_;
};

}  // namespace MvEcsStates

namespace Game::Utils::EntityPersistence {

template <class TState>
struct IEntityStateSerializer {
  virtual ~IEntityStateSerializer() = default;
  virtual std::string Serialize(std::vector<TState> states) const = 0;
  virtual std::vector<TState> Deserialize(std::string_view text) const = 0;
};

namespace Impl {

template <class TState>
class EntityStateSerializer final : public Implements<IEntityStateSerializer<TState>> {
 public:
  std::string Serialize(std::vector<TState> states) const override {
    return io::ToJson(StatesContainer{std::move(states)}, settings_);
  }
  std::vector<TState> Deserialize(std::string_view text) const override {
    return io::FromJson<StatesContainer>(text, settings_).States;
  }

 private:
  // Both directions go through this type, so the root of the text is an object that holds the
  // list, not a bare list.
  struct StatesContainer {
    std::vector<TState> States;

    RECORD(StatesContainer, (States))
  };

  // One set of settings serves both directions, so a vector or rotation is read by the converter
  // that wrote it. As defaults are left out of the text, the default values of TState are part of
  // the format: changing one changes what a stored text means.
  io::JsonSettings settings_{.omitsNulls = true,
                             .omitsDefaults = true,
                             .converters = {std::make_shared<MvUtils::Json::Vector3JsonConverter>(),
                                            std::make_shared<MvUtils::Json::QuaternionJsonConverter>()}};
};

}  // namespace Impl
}  // namespace Game::Utils::EntityPersistence

namespace Game::Models::Persistence {

struct IStoredEntities {
  virtual ~IStoredEntities() = default;
  virtual void RemoveStoredEntities() = 0;
};

template <class TContext, class TEntity, class TState>
struct IGamePersistenceService : Implements<IStoredEntities> {
  virtual void StoreEntitiesFromContext(TContext& context) = 0;
  // None when nothing is stored.
  virtual std::vector<TEntity*> LoadAllEntitiesInContext(TContext& context) = 0;
};

namespace Impl {

// Reads the entities that stand under a key of the prefs, and never writes any there.
template <class TContext, class TEntity, class TState>
class GamePersistenceService final : public Implements<IGamePersistenceService<TContext, TEntity, TState>> {
 public:
  using Converter = MvEcsStates::IEntityConverterService<TContext, TEntity, TState>;
  using Serializer = ::Game::Utils::EntityPersistence::IEntityStateSerializer<TState>;

  INJECT(GamePersistenceService(Converter& converter, const Serializer& serializer,
                                MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs, std::string key))
      : converter_(converter), serializer_(serializer), prefs_(prefs), key_(std::move(key)) {}

  void StoreEntitiesFromContext(TContext& /*context*/) override {}

  std::vector<TEntity*> LoadAllEntitiesInContext(TContext& context) override {
    // Nothing stored ends here, before the serializer is given a text to parse.
    if (!prefs_.HasKey(key_)) return {};
    return converter_.ConvertToEntities(context, serializer_.Deserialize(prefs_.GetValue<std::string>(key_)));
  }

  void RemoveStoredEntities() override {
    // The key must go before Save, so that what is saved no longer holds it.
    prefs_.DeleteKey(key_);
    prefs_.Save();
  }

 private:
  Converter& converter_;
  const Serializer& serializer_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs_;
  std::string key_;
};

}  // namespace Impl
}  // namespace Game::Models::Persistence
