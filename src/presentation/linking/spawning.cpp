// How an entity that asks for a view gets one, and how the entity behind a view is found.

#include <map>
#include <vector>

#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/db/presentation/looks.h"
#include "core/generated/object_type_component.h"
#include "core/systems/request_system.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/prefab_component.h"
#include "game_model/generated/rotation_component.h"
#include "inject/scene_objects.h"
#include "presentation/enemies/ai_view.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/registration.h"
#include "presentation/linking/spawn_service.h"
#include "presentation/objects/interactable_view.h"
#include "presentation/view_sources.h"
#include "types/log.h"
#include "types/text.h"

using Ecs::Views::Linkable::ILinkable;

namespace Ecs::Utils::Impl {
namespace {

using ::Game::Services::Pool::IPrefabPoolService;
using ::Game::Utils::Pools::IAiRepository;
using ::Game::Utils::Pools::IItemRepository;
using types::Quaternion;
using types::Vector3;

// Lists entities by hash. Each map node carries an observer of its entity, and a deleted node is
// kept for the next Add. A std::map never moves its elements, not even when nodes are extracted
// and inserted again, so an observer stays at one address for as long as its entity is subscribed
// to it.
class LinkedEntityRepository final : public Implements<ILinkedEntityRepository> {
 public:
  std::vector<GameEntity*> GetAllItems() const override {
    std::vector<GameEntity*> entities;
    for (const auto& [hash, decorator] : links_) entities.push_back(decorator.entity);
    return entities;
  }

  void Add(int hash, GameEntity* entity) override {
    if (HasItem(hash))
      throw types::DuplicateKeyError(types::Format("[LinkedEntityRepository] The hash {0} is taken", hash));
    Insert(hash).Decorate(*this, hash, *entity);
  }

  GameEntity* Get(int hash) const override {
    if (GameEntity* entity = TryGet(hash)) return entity;
    ThrowMissing(hash);
  }

  GameEntity* TryGet(int hash) const override {
    const auto found = links_.find(hash);
    return found == links_.end() ? nullptr : found->second.entity;
  }

  bool HasItem(int hash) const override { return links_.contains(hash); }

  // Unlike Get and Delete, passes over an unknown hash in silence. The old entity must be
  // unsubscribed before the new one is set: otherwise its destruction would still reach this
  // observer and delete the new entity's entry.
  void Update(int hash, GameEntity* entity) override {
    const auto found = links_.find(hash);
    if (found == links_.end()) return;
    found->second.Clear();
    found->second.Decorate(*this, hash, *entity);
  }

  // May run from inside the very observer that it removes, by way of OnEntityDestroyed. The node
  // is therefore moved to the pool and not erased, which keeps that observer alive until its
  // method has returned.
  void Delete(int hash) override {
    Links::node_type link = links_.extract(hash);
    if (!link) ThrowMissing(hash);
    link.mapped().Clear();
    decoratorsPool_.push_back(std::move(link));
  }

 private:
  // Takes its entity out of the repository when that is destroyed.
  struct EntityDecorator final : ecs::EntityObserver {
    void Decorate(LinkedEntityRepository& owner, int key, GameEntity& linked) {
      repository = &owner;
      hash = key;
      entity = &linked;
      linked.Subscribe(*this);
    }
    // Needs an entity: each Clear must follow a Decorate of its own. The field is null before
    // Unsubscribe runs, so a pooled observer holds on to no entity.
    void Clear() { std::exchange(entity, nullptr)->Unsubscribe(*this); }
    void OnEntityDestroyed(ecs::Entity* /*entity*/) override { repository->Delete(hash); }

    LinkedEntityRepository* repository = nullptr;
    int hash = -1;
    GameEntity* entity = nullptr;
  };
  using Links = std::map<int, EntityDecorator>;

  // The hash must be free, as Add makes sure. With a taken one, the insertion of a pooled node
  // would yield the entry already there, and the node would be lost.
  EntityDecorator& Insert(int hash) {
    if (decoratorsPool_.empty()) return links_[hash];
    Links::node_type link = std::move(decoratorsPool_.back());
    decoratorsPool_.pop_back();
    // A key can be changed only while its node is outside a map, so this has to come before the
    // insertion.
    link.key() = hash;
    return links_.insert(std::move(link)).position->second;
  }

  [[noreturn]] static void ThrowMissing(int hash) {
    throw types::KeyNotFoundError(types::Format("[LinkedEntityRepository] No entity has the hash {0}", hash));
  }

  Links links_;
  std::vector<Links::node_type> decoratorsPool_;
};

// Finds the look of an entity by trying sources in a fixed order: the pool of its object type, the
// pool of its enemy type, the template of its object type, and last its prefab name, first as a
// pool and then as a template. The first source that applies decides.
class SpawnService final : public Implements<IGameSpawnService> {
 public:
  INJECT(SpawnService(inject::Container& container, Db::Prefabs::IPrefabsBase& prefabs,
                      Db::Objects::IObjectBase& objects, IItemRepository& items,
                      IPrefabPoolService& prefabPools, IAiRepository& enemies))
      : container_(container),
        prefabs_(prefabs),
        objects_(objects),
        items_(items),
        prefabPools_(prefabPools),
        enemies_(enemies) {}

  engine::Handle<ILinkable> Spawn(GameEntity& entity) override {
    // An equipped item passes by the item pool even when there is one for its type, and ends at
    // its object template below.
    if (entity.hasObjectType() && !entity.isEquipped() && items_.HasItem(entity.objectType().Value))
      return FromPool(items_, entity.objectType().Value, "type", entity);
    if (entity.hasEnemyType() && enemies_.HasItem(entity.enemyType().Value))
      return FromPool(enemies_, entity.enemyType().Value, "enemyType", entity);

    // Reached when the type has no pool or the item is equipped. An entity with both an object
    // type and a prefab gets the object's template; its prefab is not looked at.
    if (entity.hasObjectType()) return FromTemplate(objects_.Get(entity.objectType().Value), entity);
    // An enemy whose type has no pool also comes this far, and needs a prefab to go on.
    if (!entity.hasPrefab())
      throw types::Error("[SpawnService] Can't instantiate entity with uid: " + entity.ToString());
    const std::string& name = entity.prefab().Value;
    // An empty result here is no error; it only means that the template has to be copied. Neither
    // way passes on the entity's rotation, so that is left to whatever the view does in Link.
    if (auto view = prefabPools_.Spawn(name, PositionOf(entity), Quaternion::Identity)) return view;
    return FromTemplate(prefabs_.Get(name), entity);
  }

 private:
  static Vector3 PositionOf(const GameEntity& entity) {
    return entity.hasPosition() ? entity.position().Value : Vector3::Zero;
  }

  // The callers have asked HasItem first, so an empty view means that the pool exists but gave
  // nothing. That is logged and handed on as empty, without a second try at a template.
  static engine::Handle<ILinkable> FromPool(auto& pools, auto key, std::string_view keyName,
                                            const GameEntity& entity) {
    const auto view = pools.GetItem(key);
    if (!view) {
      types::Log::Error("[SpawnService] Can't instantiate entity for " + std::string(keyName) + " " +
                        types::EnumName(key));
      return nullptr;
    }
    // A pooled view may still stand where its last user left it, so both parts of the pose are
    // set, with zero and identity for what the entity lacks.
    view->object().SetPose(PositionOf(entity),
                           entity.hasRotation() ? entity.rotation().Value : Quaternion::Identity);
    return view;
  }

  engine::Handle<ILinkable> FromTemplate(const engine::Template& original, const GameEntity& entity) {
    // The template is checked before it is copied, so a template without a view leaves no stray
    // object in the scene.
    if (!original.Root().Get<ILinkable>()) {
      types::Log::Error("[SpawnService] The template " + original.name() + " has no view");
      return nullptr;
    }
    const engine::CopySettings::Pose pose{PositionOf(entity), Quaternion::Identity};
    return inject::Instantiate(container_, original, {.pose = pose}).Get<ILinkable>();
  }

  inject::Container& container_;
  Db::Prefabs::IPrefabsBase& prefabs_;
  Db::Objects::IObjectBase& objects_;
  IItemRepository& items_;
  IPrefabPoolService& prefabPools_;
  IAiRepository& enemies_;
};

}  // namespace
}  // namespace Ecs::Utils::Impl

namespace Ecs::Game::Systems {
namespace {

// Gives an entity its view as soon as it asks for one: spawn, link, list under the view's hash,
// then store the view in the entity's Link.
class InstantiateSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(InstantiateSystem(GameContext& game, Utils::ILinkedEntityRepository& links,
                           Utils::IGameSpawnService& spawnService))
      : AAddedSystem(game, GameMatcher::Instantiate()),
        game_(game),
        links_(links),
        spawnService_(spawnService) {}

 private:
  void OnAdded(GameEntity& entity) override {
    const engine::Handle<ILinkable> view = spawnService_.Spawn(entity);
    // The spawn service has logged the reason. The entity goes on without a Link and is not
    // listed.
    if (!view) return;
    view->Link(&entity, game_);
    // An entity that gave this view back to its pool, and lives on, is still listed under it.
    if (links_.HasItem(view->Hash()))
      links_.Update(view->Hash(), &entity);
    else
      links_.Add(view->Hash(), &entity);
    entity.ReplaceLink(view);
  }

  GameContext& game_;
  Utils::ILinkedEntityRepository& links_;
  Utils::IGameSpawnService& spawnService_;
};

// Takes the view from an entity that no longer asks for one.
class RemoveLinkSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(RemoveLinkSystem(GameContext& game))
      : AReactiveSystemWithPool(game, GameMatcher::Instantiate().Removed()) {}

 private:
  // RemoveLink needs a Link to remove, and an entity that asks for a view again by now keeps the
  // one it has.
  bool Filter(GameEntity* entity) override {
    return !entity->isInstantiate() && entity->hasLink() && !entity->isDestroyed();
  }
  void Execute(const std::vector<GameEntity*>& entities) override {
    // The view hears of this in OnLinkRemoved, lets go and ends itself. The entity's entry in the
    // repository stays, since only its destruction or a later Update clears that.
    for (GameEntity* entity : entities) entity->RemoveLink();
  }
};

}  // namespace
}  // namespace Ecs::Game::Systems

namespace Modules::Presentation::Linking {

void BindSpawning(inject::Container& container) {
  // The repository must be one shared object: an entity listed through one copy would not be found
  // through another.
  container.BindInterfaces<Ecs::Utils::Impl::LinkedEntityRepository, Ecs::Utils::Impl::SpawnService>()
      .Single();
}

void RegisterSystems(SystemRegistry& registry) {
  registry.Add<Ecs::Game::Systems::InstantiateSystem, Ecs::Game::Systems::RemoveLinkSystem>();
}

}  // namespace Modules::Presentation::Linking
