#pragma once

#include <cstddef>
#include <vector>

#include "ecs/context.h"
#include "ecs/entity_set.h"
#include "ecs/group.h"

namespace ecs {

// Gathers entities that changed in some way, until somebody deals with them.
struct ICollector {
  virtual ~ICollector() = default;
  virtual std::size_t count() const = 0;
  virtual void Activate() = 0;
  // Stops gathering, and forgets what was gathered.
  virtual void Deactivate() = 0;
  virtual void ClearCollectedEntities() = 0;
  // In the order in which they first changed.
  virtual std::vector<Entity*> GetCollectedEntities() const = 0;
};

// Gathers from its construction on: each entity once, in order of its first change, retained until it is
// cleared.
class AnyCollector : public ICollector {
 public:
  AnyCollector(const AnyCollector&) = delete;
  AnyCollector& operator=(const AnyCollector&) = delete;
  ~AnyCollector() override;

  bool empty() const { return collected_.empty(); }
  std::size_t count() const override { return collected_.size(); }
  void Activate() override;
  void Deactivate() override;
  void ClearCollectedEntities() override;
  std::vector<Entity*> GetCollectedEntities() const override;

 protected:
  AnyCollector() = default;
  void Watch(AnyGroup& group, GroupEvent event);

  OwnEntitySet collected_;

 private:
  friend class AnyGroup;
  struct Watched {
    AnyGroup* group;
    GroupEvent event;
  };

  void Collect(Entity* entity) {
    if (collected_.Add(entity)) entity->Retain();
  }

  std::vector<Watched> watched_;
  bool active_ = false;
};

template <class E>
class Collector final : public AnyCollector {
 public:
  template <class... More>
  Collector(Context<E>& context, const Trigger<E>& trigger, const More&... more) {
    Watch(context.GetGroup(trigger.matcher), trigger.event);
    (Watch(context.GetGroup(more.matcher), more.event), ...);
    Activate();
  }

  Entities<E> entities() const { return Entities<E>(collected_); }
};

}  // namespace ecs
