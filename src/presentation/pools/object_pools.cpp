// The pools of what lies about in the world, and those that go by the names of templates.

#include <set>

#include "core/db/presentation/looks.h"
#include "presentation/pools/object_pool.h"
#include "presentation/pools/pool_binding.h"
#include "presentation/pools/pools_by_key.h"
#include "presentation/pools/registration.h"
#include "presentation/view_sources.h"

using Db::EObjectType;
using Ecs::Views::Linkable::ILinkable;
using Game::Utils::Pools::PoolsByKey;

namespace Game::Utils::Pools::Impl {
namespace {

class ItemRepository final : public Implements<IItemRepository> {
 public:
  INJECT(ItemRepository(std::vector<IObjectPool*> pools)) : pools_(pools, &IObjectPool::Type) {}

  // False for a type that BindObjectPools gave no pool. GetItem does not test for that, so ask
  // here first.
  bool HasItem(EObjectType type) const override { return pools_.Find(type); }
  engine::Handle<InteractableView> GetItem(EObjectType type) override { return pools_.Get(type).Spawn(); }

 private:
  PoolsByKey<EObjectType, IObjectPool> pools_;
};

// The view must sit on the root of the template, as it is the root that is asked.
bool IsInteractable(const engine::Template& original) { return original.Root().Get<InteractableView>(); }

}  // namespace
}  // namespace Game::Utils::Pools::Impl

namespace Game::Services::Pool::Impls {
namespace {

struct IPrefabMemoryPool : Implements<inject::IMemoryPool<engine::Handle<ILinkable>>> {
  virtual const std::string& Name() const = 0;
};

class PrefabMemoryPool final
    : public Extends<inject::MemoryPool<engine::Handle<ILinkable>>, IPrefabMemoryPool> {
 public:
  static constexpr int InitialSize = 8;

  // The name is the key under which PrefabPoolService finds the pool.
  INJECT(PrefabMemoryPool(std::string name)) : name_(std::move(name)) {}

  const std::string& Name() const override { return name_; }

 private:
  // New and returned views are parked alike, so a waiting view is kept in the same way whether or
  // not it was used before.
  void OnCreated(const engine::Handle<ILinkable>& view) override { Utils::Pools::Park(*view->Transform()); }
  void OnDespawned(const engine::Handle<ILinkable>& view) override { Utils::Pools::Park(*view->Transform()); }
  void OnDestroyed(const engine::Handle<ILinkable>& view) override { engine::Destroy(*view->Transform()); }

  std::string name_;
};

class PrefabPoolService final : public Implements<IPrefabPoolService> {
 public:
  INJECT(PrefabPoolService(std::vector<IPrefabMemoryPool*> pools))
      : pools_(pools, &IPrefabMemoryPool::Name) {}

  engine::Handle<ILinkable> Spawn(std::string_view name, const types::Vector3& position,
                                  const types::Quaternion& rotation) override {
    IPrefabMemoryPool* const pool = pools_.Find(name);
    // An unknown name raises no error here: the caller gets a null handle and has to test it.
    if (!pool) return nullptr;
    const engine::Handle<ILinkable> view = pool->Spawn();
    // The pool is told nothing of places, so without this a view would keep the pose it had while
    // waiting.
    view->Transform()->SetPose(position, rotation);
    return view;
  }

 private:
  PoolsByKey<std::string, IPrefabMemoryPool> pools_;
};

}  // namespace
}  // namespace Game::Services::Pool::Impls

// The name serves twice, to find the template and as the key of the pool, so Spawn has to be
// called with the template's own name.
void Game::Utils::Pools::BindPrefabPool(inject::Container& container, const std::string& name) {
  using Services::Pool::Impls::PrefabMemoryPool;
  const engine::Template& original = container.Resolve<Db::Prefabs::IPrefabsBase>().Get(name);
  BindViewPool<PrefabMemoryPool, ILinkable>(container, TemplateChoice::Of(original),
                                            PrefabMemoryPool::InitialSize)
      .WithArguments(name);
}

namespace Modules::Presentation::Pools {

void BindObjectRepositories(inject::Container& container) {
  container
      .BindInterfaces<Game::Utils::Pools::Impl::ItemRepository,
                      Game::Services::Pool::Impls::PrefabPoolService>()
      .Single();
}

void BindObjectPools(inject::Container& container) {
  using namespace Game::Utils::Pools;
  using Impl::IsInteractable;

  const auto& objects = container.Resolve<Db::Objects::IObjectBase>();
  const auto& replacements = container.Resolve<Db::Objects::ILootReplacementBase>();
  // The template is chosen when next is called, not here. The lambda may outlive this call, so it
  // holds its own copy of type.
  const auto bindPool = [&](EObjectType type) {
    // An axe in the hand is one thing, an axe on the ground another.
    const auto next = [&objects, &replacements, type]() -> const engine::Template& {
      // The loops below look only at the front prefab, so the template that Get returns is tested
      // itself. For an axe whose own template is the one held in the hand, the test fails and the
      // replacement is used.
      const engine::Template& original = objects.Get(type);
      return IsInteractable(original) ? original : replacements.Get(type);
    };
    BindViewPool<Impl::ObjectPool, InteractableView>(container, {next}).WithArguments(type);
  };

  BindObjectRepositories(container);
  std::set<EObjectType> pooled;
  for (const auto& object : objects.Objects()) {
    // Calling front() needs a list with at least one prefab. A type skipped here can still get its
    // pool from the replacements below.
    if (!IsInteractable(*object.Prefabs.front())) continue;
    bindPool(object.type);
    pooled.insert(object.type);
  }
  for (const auto& replacement : replacements.Objects()) {
    if (!IsInteractable(*replacement.Prefabs.front())) continue;
    // A type that is interactable itself and also has an interactable replacement would get two
    // pools under one key, so the binding stops with an error.
    if (pooled.contains(replacement.type))
      throw types::Error(
          types::Format("[PoolsInstaller] ObjectsBase already contains {0}", replacement.type));
    bindPool(replacement.type);
  }
}

}  // namespace Modules::Presentation::Pools
