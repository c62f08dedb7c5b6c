// The pools of short effects, and the helper for lasting ones.

#include <algorithm>

#include "core/db/presentation/looks.h"
#include "engine/audio/audio_source.h"
#include "engine/device/device.h"
#include "presentation/effects/construction_destroy_effect.h"
#include "presentation/effects/fx_helper.h"
#include "presentation/effects/fx_view.h"
#include "presentation/effects/registration.h"
#include "presentation/pools/pool_binding.h"
#include "presentation/pools/pools_by_key.h"
#include "presentation/pools/stocked_pool.h"
#include "rx/scheduler.h"

using Db::Fx::Impl::FxType;
using Ecs::Views::Linkable::Impl::FxView;

namespace Game::Utils::Fx::Impl {
namespace {

// Keeps handles to the parts of one thing and switches them together. Before Init the lists are
// empty and switching does nothing; a second Init replaces the first set without stopping it.
class FxHelper final : public Implements<IFxHelper> {
 public:
  void Init(const std::vector<engine::ParticleSystem*>& particleSystems,
            const std::vector<engine::Handle<engine::SceneObject>>& objects,
            const std::vector<engine::AudioSource*>& audioSources) override {
    particleSystems_.assign(particleSystems.begin(), particleSystems.end());
    objects_ = objects;
    audioSources_.assign(audioSources.begin(), audioSources.end());
  }

  void SetInProcess(bool on) override {
    // The handles are used without a check, so what was given to Init must still exist whenever
    // this is called.
    for (const auto& particles : particleSystems_) on ? particles->Play() : particles->Stop();
    for (const auto& object : objects_) object->SetActive(on);
    for (const auto& source : audioSources_) on ? source->Play() : source->Stop();
  }

 private:
  std::vector<engine::Handle<engine::ParticleSystem>> particleSystems_;
  std::vector<engine::Handle<engine::SceneObject>> objects_;
  std::vector<engine::Handle<engine::AudioSource>> audioSources_;
};

}  // namespace
}  // namespace Game::Utils::Fx::Impl

namespace Game::Utils::Pools::Impl {
namespace {

using IFxObjectPool = IStockedPool<FxView, FxType>;

class FxObjectPool final : public StockedPool<FxView, FxType> {
 public:
  INJECT(FxObjectPool(FxType type)) : StockedPool(type) {}

 private:
  // The view remembers the type, and later gives it back to the repository to find this same pool.
  void OnSpawned(const engine::Handle<FxView>& view) override { view->OnSpawn(Type()); }
};

class FxRepository final : public Implements<IFxRepository> {
 public:
  // The pools are keyed by their own Type, so lookups need no separate table of types.
  INJECT(FxRepository(std::vector<IFxObjectPool*> pools)) : pools_(pools, &IFxObjectPool::Type) {}

  bool HasItem(FxType type) const override { return pools_.Find(type); }
  engine::Handle<FxView> GetItem(FxType type) override { return pools_.Get(type).Spawn(); }
  void Despawn(FxView& view, FxType type) override {
    // The pool is looked up before the view is touched: an unknown type throws while the view is
    // still in use and unchanged.
    IFxObjectPool& pool = pools_.Get(type);
    // The view must stop its timer and drop its entity before the pool has it, since from then on
    // it can be handed out again.
    view.OnDespawn();
    pool.Despawn(&view);
  }

 private:
  PoolsByKey<FxType, IFxObjectPool> pools_;
};

}  // namespace
}  // namespace Game::Utils::Pools::Impl

namespace Game::Services::Particles {
namespace {

class ConstructionDestroyEffectViewPool final
    : public Extends<Utils::Pools::TransformMemoryPool<ConstructionDestroyEffectView>,
                     IConstructionDestroyEffectViewPool> {
 public:
  static constexpr int InitialSize = 16;
};

}  // namespace

// Works in three steps: place the view and give the particles their mesh now, start them in the
// next frame, then check in each frame whether they are over. One subscription, waiting_, serves
// both waits, so destroying the component ends whichever is running.
void ConstructionDestroyEffectView::Play(const std::shared_ptr<engine::Mesh>& mesh,
                                         const engine::SceneObject& meshTransform) {
  object().SetPose(meshTransform.position(), meshTransform.rotation());
  // The scale taken is the local one, so the sizes match where the parents of both objects are
  // scaled alike.
  object().localScale(meshTransform.localScale());
  for (const auto& particles : particleSystems_) particles->EmitFrom(mesh);
  waiting_.Set(engine::Device::Current().scheduler().NextFrame([this] { Begin(); }));
}

void ConstructionDestroyEffectView::Begin() {
  for (const auto& particles : particleSystems_) particles->Play();
  waiting_.Set(engine::Device::Current().scheduler().EveryFrame([this] { ReturnWhenOver(); }));
}

void ConstructionDestroyEffectView::ReturnWhenOver() {
  // With three systems of which one still runs, all_of is false and the next frame asks again.
  // With no systems it is true at once, and the view returns at the first check.
  if (!std::ranges::all_of(particleSystems_, [](const auto& particles) { return particles->HasStopped(); }))
    return;
  // Cleared before the return, or the check would go on in the pool and despawn the view again in
  // the next frame.
  waiting_.Clear();
  // Called without a check, so SetDespawn must have come before Play.
  despawn_(*this);
}

}  // namespace Game::Services::Particles

namespace Modules::Presentation::Effects {

void RegisterViews() {
  engine::RegisterComponent<FxView>();
  engine::RegisterComponent<Game::Services::Particles::ConstructionDestroyEffectView>();
}

void BindFxHelper(inject::Container& container) {
  // Each helper holds the parts of one thing; a shared one would lose them at the next user's
  // Init.
  container.BindInterfaces<Game::Utils::Fx::Impl::FxHelper>().Transient();
}

void BindPools(inject::Container& container) {
  using namespace Game::Services::Particles;
  using namespace Game::Utils::Pools;

  container.BindInterfaces<Impl::FxRepository>().Single();
  // Each entry in the database gets a pool of its own, made from its prefab and told its type. For
  // a type with no entry, HasItem answers false.
  for (const Db::Fx::FxPrefab& effect : container.Resolve<Db::Fx::IFxObjectBase>().FxObjects())
    BindViewPool<Impl::FxObjectPool, FxView>(container, TemplateChoice::Of(*effect.Prefab))
        .WithArguments(effect.Type);

  const auto& prefabs = container.Resolve<Db::Prefabs::IPrefabsBase>();
  BindViewPool<ConstructionDestroyEffectViewPool, ConstructionDestroyEffectView>(
      container, TemplateChoice::Of(prefabs.Get("ConstructionDestroyEffectView")),
      ConstructionDestroyEffectViewPool::InitialSize);
}

}  // namespace Modules::Presentation::Effects
