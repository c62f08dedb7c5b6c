#pragma once

#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "core/uid.h"
#include "engine/objects/component.h"
#include "inject/service.h"
#include "presentation/transform_memory_pool.h"

namespace engine {
class Animator;
class Renderer;
}  // namespace engine
namespace Game::Models::Buffs::Persistent {
class APersistentBuff;
}

namespace Ecs::Views::Linkable::Impl::Ai {

// The body of a character, which hangs below its view. It may come from a pool, and serve one character after
// another.
class AModelView
    : public Extends<engine::Component, ::Game::Utils::Pools::IDespawnable<AModelView>, inject::IDisposable> {
 public:
  using PersistentBuffList = std::vector<engine::Handle<::Game::Models::Buffs::Persistent::APersistentBuff>>;

  // Of the character that it serves.
  ::Uid Uid() const { return uid_; }
  void AssignUid(::Uid uid) { uid_ = uid; }
  // Those on its own object when it is first asked.
  const PersistentBuffList& PersistentBuffs();

  virtual engine::Handle<engine::Animator> Animator() = 0;
  virtual const std::vector<engine::Handle<engine::Renderer>>& Renderers() = 0;

  void SetDespawn(std::function<void(AModelView&)> despawn) override { despawn_ = std::move(despawn); }
  // Returns it to its pool, if it has one.
  void Dispose() override;

 private:
  ::Uid uid_;
  std::optional<PersistentBuffList> persistentBuffs_;
  std::function<void(AModelView&)> despawn_;
};

}  // namespace Ecs::Views::Linkable::Impl::Ai
