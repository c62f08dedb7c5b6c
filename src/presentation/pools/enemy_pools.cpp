// The pools of enemies' views, and of the bodies that hang below them.

#include "core/db/presentation/looks.h"
#include "core/db/world/enemies.h"
#include "presentation/enemies/ai_view.h"
#include "presentation/model_view.h"
#include "presentation/pools/pool_binding.h"
#include "presentation/pools/pools_by_key.h"
#include "presentation/pools/registration.h"
#include "presentation/pools/stocked_pool.h"
#include "presentation/view_sources.h"

using Db::Ai::EEnemyType;
using Ecs::Views::Linkable::Impl::Ai::AAiView;
using Ecs::Views::Linkable::Impl::Ai::AModelView;

namespace Game::Utils::Pools::Impl {
namespace {

using IAiPool = IStockedPool<AAiView, EEnemyType>;

// A view's NavMeshAgent is on only between spawning and despawning, because an enabled agent moves
// the transform itself and would fight whoever places a waiting view. It is switched off before
// the base class handles a new or returned view.
class AiPool final : public StockedPool<AAiView, EEnemyType> {
 public:
  INJECT(AiPool(EEnemyType type)) : StockedPool(type) {}

 private:
  void OnCreated(const engine::Handle<AAiView>& view) override {
    view->NavMeshAgent().enabled(false);
    StockedPool::OnCreated(view);
  }
  void OnSpawned(const engine::Handle<AAiView>& view) override {
    view->NavMeshAgent().enabled(true);
    // Given at each spawn, so that the view can hand itself back to this pool.
    view->SetDespawn(Despawner());
  }
  void OnDespawned(const engine::Handle<AAiView>& view) override {
    view->NavMeshAgent().enabled(false);
    StockedPool::OnDespawned(view);
  }
};

class AiRepository final : public Implements<IAiRepository> {
 public:
  INJECT(AiRepository(std::vector<IAiPool*> pools)) : pools_(pools, &IAiPool::Type) {}

  // Find gives null for a type without a pool. GetItem uses what Get returns unchecked, so ask
  // HasItem first.
  bool HasItem(EEnemyType type) const override { return pools_.Find(type); }
  engine::Handle<AAiView> GetItem(EEnemyType type) override { return pools_.Get(type).Spawn(); }

 private:
  PoolsByKey<EEnemyType, IAiPool> pools_;
};

}  // namespace
}  // namespace Game::Utils::Pools::Impl

namespace Game::Services::Enemies::Impls {
namespace {

// Adds the key by which PoolsByKey tells the pools apart.
struct IModelViewMemoryPool : Implements<inject::IMemoryPool<engine::Handle<AModelView>>> {
  virtual EEnemyType EnemyType() const = 0;
};

class ModelViewMemoryPool final
    : public Extends<Utils::Pools::TransformMemoryPool<AModelView>, IModelViewMemoryPool> {
 public:
  static constexpr int InitialSize = 5;

  INJECT(ModelViewMemoryPool(EEnemyType enemyType)) : enemyType_(enemyType) {}

  EEnemyType EnemyType() const override { return enemyType_; }

 private:
  EEnemyType enemyType_;
};

// Draws the look of each body anew.
class ModelViewFactory {
 public:
  // The record comes by value, so moving its views out leaves the caller's record whole.
  INJECT(ModelViewFactory(inject::Container& container, MvUtils::RandomProvider::IRandomProvider& random,
                          Db::Ai::ModelViews looks))
      : container_(container), random_(random), templates_(std::move(looks.views)) {}

  // Runs when the pool needs another body, not at each spawn, so a reused body keeps the look it
  // was made with.
  engine::Handle<AModelView> Create() {
    // With three looks the bounds are 0 and 3, and the index has to be 0, 1 or 2. An empty list
    // has no valid index, and at() throws.
    const int index = random_.Range(0, static_cast<int>(templates_.size()));
    return &inject::InstantiateAs<AModelView>(container_, *templates_.at(index));
  }

 private:
  inject::Container& container_;
  MvUtils::RandomProvider::IRandomProvider& random_;
  std::vector<std::shared_ptr<engine::Template>> templates_;
};

class ModelViewService final : public Implements<IModelViewService> {
 public:
  INJECT(ModelViewService(std::vector<IModelViewMemoryPool*> pools))
      : pools_(pools, &IModelViewMemoryPool::EnemyType) {}

  // Gives null for a type without a pool of bodies, so the caller has to test the handle.
  engine::Handle<AModelView> Spawn(EEnemyType type) override {
    IModelViewMemoryPool* const pool = pools_.Find(type);
    return pool ? pool->Spawn() : nullptr;
  }

 private:
  Utils::Pools::PoolsByKey<EEnemyType, IModelViewMemoryPool> pools_;
};

}  // namespace
}  // namespace Game::Services::Enemies::Impls

namespace Modules::Presentation::Pools {

void BindEnemyRepository(inject::Container& container) {
  container.BindInterfaces<Game::Utils::Pools::Impl::AiRepository>().Single();
}

void BindEnemyPools(inject::Container& container) {
  using namespace Game::Services::Enemies::Impls;
  using namespace Game::Utils::Pools;

  container.BindInterfaces<ModelViewService>().Single();
  for (const Db::Ai::ModelViews& looks : container.Resolve<Db::Ai::IEnemyModelViewBase>().ModelViews()) {
    // Each record gets a pool of its own. The factory takes the whole record to draw from, the
    // pool only the type by which ModelViewService finds it.
    inject::BindPool<ModelViewMemoryPool>(container, ModelViewMemoryPool::InitialSize)
        .ItemsFromFactory<ModelViewFactory>([&](inject::Binder& factory) { factory.WithArguments(looks); })
        .WithArguments(looks.enemyType);
  }

  BindEnemyRepository(container);
  const auto& prefabs = container.Resolve<Db::Prefabs::IPrefabsBase>();
  for (const auto& enemy : container.Resolve<Db::Ai::IZombieSettingsBase>().Settings()) {
    // Templates go by the name of the enumerator, so renaming a value of EEnemyType means renaming
    // its template too.
    const engine::Template& original = prefabs.Get(types::EnumName(enemy.EnemyType()));
    // A template whose root has no AAiView gets no pool, and AiRepository then answers HasItem
    // with false.
    if (!original.Root().Get<AAiView>()) continue;
    BindViewPool<Impl::AiPool, AAiView>(container, TemplateChoice::Of(original))
        .WithArguments(enemy.EnemyType());
  }
}

}  // namespace Modules::Presentation::Pools
