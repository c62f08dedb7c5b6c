#pragma once

#include "core/loop/hooks.h"
#include "presentation/transform_memory_pool.h"

namespace Game::Utils::Pools {

// The views of one type. Some lie ready from the start of the game to its reset.
template <class View, class Key>
struct IStockedPool : Implements<inject::IMemoryPool<engine::Handle<View>>, ::MvUtils::Interfaces::IStartable,
                                 ::Ecs::Interfaces::IResetable> {
  virtual Key Type() const = 0;
};

template <class View, class Key>
class StockedPool : public Extends<TransformMemoryPool<View>, IStockedPool<View, Key>> {
 public:
  Key Type() const override { return type_; }
  void Start() override { this->Resize(ReadyViews); }
  void Reset() override { this->Resize(0); }

 protected:
  explicit StockedPool(Key type) : type_(type) {}

 private:
  static constexpr int ReadyViews = 10;

  Key type_;
};

}  // namespace Game::Utils::Pools
