#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/uid.h"
#include "engine/objects/component.h"
#include "rx/reactive_value.h"
#include "survival/generated/experience_listener.h"

namespace inject {
class Container;
}

namespace Game::Models::Note {
namespace Triggers {

// Something that must have happened before a note comes into the world.
struct INoteCreationTrigger {
  virtual ~INoteCreationTrigger() = default;
  virtual const rx::ReactiveValue<bool>& Satisfied() const = 0;
  // Begins to watch, with the services of the game's scene. It may be satisfied within the call.
  virtual void Init(inject::Container& container) = 0;
  // Stops watching.
  virtual void Clear() = 0;
};

// Stands on the object of a NoteModel, or below it.
class ANoteCreationTrigger : public engine::Component, public INoteCreationTrigger {
 public:
  const rx::ReactiveValue<bool>& Satisfied() const final { return satisfied_; }

 protected:
  rx::ReactiveValue<bool> satisfied_;
};

class PlayerLevelGainedNct final : public ANoteCreationTrigger, public IExperienceListener {
 public:
  int requiredLevel = 0;

  void Init(inject::Container& container) override;
  void Clear() override;
  void OnExperience(SkillEntity* entity, int experience) override;
  void OnDestroyed() override { Clear(); }

  RECORD(PlayerLevelGainedNct, (requiredLevel))

 private:
  // The game's scene may go before the location's does.
  std::weak_ptr<inject::Container> container_;
};

// Names a note that must be done first. It is no trigger, and nothing waits for it.
struct NoteCompletedNct {
  int NoteIndexToComplete = 0;
};

}  // namespace Triggers

// Stands for a note until all its triggers are satisfied. Without triggers that is never.
class NoteCreationTriggerResolver final : public Triggers::INoteCreationTrigger {
 public:
  // Of the entity that holds the note's model, and becomes the note's parent.
  Uid NoteOasisUid = Uid::Empty;

  void AddTrigger(engine::Handle<Triggers::INoteCreationTrigger> trigger);
  // Runs once.
  void SetComplete(std::function<void()> action) { complete_ = std::move(action); }

  const rx::ReactiveValue<bool>& Satisfied() const override { return satisfied_; }
  void Init(inject::Container& container) override;
  void Clear() override;

 private:
  void TrySatisfy();

  std::vector<engine::Handle<Triggers::INoteCreationTrigger>> triggers_;
  std::function<void()> complete_;
  rx::ReactiveValue<bool> satisfied_;
  rx::SubscriptionGroup subscriptions_;
};

}  // namespace Game::Models::Note
