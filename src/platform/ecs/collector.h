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

  bool empty() const { return collected_.entities().empty(); }
  std::size_t count() const override { return collected_.entities().size(); }
  void Activate() override;
  void Deactivate() override;
  void ClearCollectedEntities() override {
    for (Entity* entity : collected_.entities()) entity->Release();
    collected_.Clear();
  }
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

inline void AnyGroup::Join(Entity* entity) {
  if (!Add(entity)) return;
  for (AnyCollector* collector : added_) collector->Collect(entity);
}

inline void AnyGroup::Leave(Entity* entity) {
  if (!Remove(entity)) return;
  for (AnyCollector* collector : removed_) collector->Collect(entity);
}

inline void AnyGroup::OnReplaced(Entity* entity) {
  if (added_.empty() || !Contains(entity)) return;
  for (AnyCollector* collector : added_) collector->Collect(entity);
}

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

  // Gives the entities that pass to the list, which then retains them in the collector's place, and clears
  // the collector. When the question raises an error, both end up empty.
  template <class Passes>
  void MoveTo(std::vector<E*>& list, Passes passes) {
    try {
      for (std::size_t at = 0; at < count(); ++at) {
        E* const entity = static_cast<E*>(collected_.entities()[at]);
        if (passes(entity)) list.push_back(entity);
      }
    } catch (...) {
      list.clear();
      ClearCollectedEntities();
      throw;
    }
    if (list.size() < count()) ReleaseOthers(list);
    collected_.Clear();
  }

 private:
  // The list names some of the collected entities in their order.
  void ReleaseOthers(const std::vector<E*>& kept) {
    auto next = kept.begin();
    for (Entity* entity : collected_.entities()) {
      if (next != kept.end() && *next == entity)
        ++next;
      else
        entity->Release();
    }
  }
};

}  // namespace ecs
