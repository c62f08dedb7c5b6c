#pragma once

#include <string>
#include <vector>

#include "ecs/collector.h"
#include "ecs/context.h"
#include "ecs/entity_lists.h"
#include "ecs/systems.h"
#include "types/class_name.h"

namespace ecs {

// Deals once a frame with the entities that changed since its last pass:
//
//   class EquipItemSystem final : public ecs::AReactiveSystemWithPool<ActionEntity> {
//    public:
//     explicit EquipItemSystem(ActionContext& action)
//         : AReactiveSystemWithPool(action, ActionMatcher::EquipItem().Added()) {}
//
// What changes during a pass waits for the next one. An error, also one of the filter, gives up the whole
// pass.
template <class E>
class AReactiveSystemWithPool : public Implements<IReactiveSystem> {
 public:
  void Activate() override { collector_.Activate(); }
  void Deactivate() override { collector_.Deactivate(); }
  void Clear() override { collector_.ClearCollectedEntities(); }
  void Execute() override {
    if (collector_.empty()) return;
    if (passed_.empty()) return Pass(passed_);
    std::vector<E*> nested;
    Pass(nested);
  }

  virtual std::string ToString() const { return "ReactiveSystem(" + types::ClassName(typeid(*this)) + ")"; }

 protected:
  template <class... More>
  AReactiveSystemWithPool(Context<E>& context, const Trigger<E>& trigger, const More&... more)
      : collector_(context, trigger, more...) {}

  // Whether a collected entity still concerns the system, asked when the pass begins.
  virtual bool Filter(E* entity) = 0;
  // The entities that passed, in the order in which they first changed; never none. They stay valid during
  // the call, also when they are destroyed.
  virtual void Execute(const std::vector<E*>& entities) = 0;

 private:
  // Releases the entities of a pass and empties its list, however the pass ends.
  struct Ending {
    ~Ending() {
      for (E* entity : list) entity->Release();
      list.clear();
    }
    std::vector<E*>& list;
  };

  void Pass(std::vector<E*>& list) {
    Ending ending{list};
    collector_.MoveTo(list, [this](E* entity) { return Filter(entity); });
    if (!list.empty()) Execute(list);
  }

  Collector<E> collector_;
  std::vector<E*> passed_;
};

}  // namespace ecs
