/*
 * Checks that adding items to one container does not slow down with the number of stacks in
 * others. A Store fills as many containers as asked for and keeps an empty one as the target.
 * FillAndEmpty() fills and clears that target, so each call starts from the same state, and the
 * benchmark compares a store of 10,000 other stacks with one of 10.
 */
#include <benchmark/benchmark.h>

#include "core/contexts.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/weapons.h"
#include "core/uid_generator.h"
#include "inventory/container_entities.h"
#include "inventory/containers/container_services.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks/item_services.h"
#include "ratio.h"

namespace {

using namespace Game::Models::Container;

// Containers of ten slots, all full but one.
class Store {
 public:
  explicit Store(int otherStacks) {
    Db::Objects::Vo::ObjectSettingVo wood;
    wood.type = Kind;
    wood.ObjectGroup = Db::Objects::ObjectGroupType::Item;
    objects_.objectSettings = {wood};
    // Each pass adds 500 pieces, ten full stacks of 50, to a new container: 10,000 stacks take
    // 1,000 containers. A number that is not a multiple of ten is rounded up.
    for (int made = 0; made < otherStacks; made += Slots)
      service_.AddItem(Kind, Slots * Limit, Limit, MakeContainer(), {});
    target_ = MakeContainer();
  }

  // Each add tops up a stack and opens another.
  void FillAndEmpty() {
    for (int round = 0; round < 10; ++round) {
      // Nine adds of 51 make 459 pieces: nine full stacks and one of 9, which just fit into the
      // ten slots. A tenth add would not.
      for (int add = 1; add < Slots; ++add) service_.AddItem(Kind, Limit + 1, Limit, target_, {});
      for (ContainerItemEntity* stack :
           ecs::Copy(GetEntitiesWithInContainer(contexts_.containerItem(), target_))) {
        // The uid is read from the stack and so has to be released before Destroy().
        UidGenerator::Remove(stack->uid().Value);
        stack->Destroy();
      }
    }
  }

 private:
  static constexpr Db::EObjectType Kind = Db::EObjectType::Wood;
  static constexpr int Slots = 10;
  static constexpr int Limit = 50;

  Uid MakeContainer() {
    ContainerEntity* container = CreateDropContainer(contexts_.container(), UidGenerator::Next());
    container->AddCapacity(Slots);
    return container->uid().Value;
  }

  // Members are built in this order, and the later ones take the earlier ones as arguments; keep
  // it when adding any.
  Contexts contexts_;
  Db::Objects::Impls::ObjectsSettingBase objects_;
  Db::Weapons::Impls::WeaponBase weapons_;
  Impl::ContainerItemFactory factory_{contexts_.containerItem(), objects_, objects_, weapons_, objects_};
  Impl::AddItemProcessorChainFactory chains_{contexts_.containerItem(), contexts_.container(), factory_};
  Impl::ContainerService service_{contexts_.container(), contexts_.containerAction(),
                                  contexts_.containerItem(), objects_, chains_};
  Uid target_;
};

// Against adding among 10; at most 1.2.
void AddingAmongTenThousandStacks(benchmark::State& state) {
  Store large(10'000), small(10);
  Compare(
      state, [&] { large.FillAndEmpty(); }, [&] { small.FillAndEmpty(); });
}
BENCHMARK(AddingAmongTenThousandStacks)->UseManualTime();

}  // namespace
