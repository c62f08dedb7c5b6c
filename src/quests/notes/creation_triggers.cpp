/*
 * Decides when a waiting note may come into the world, and finds the place where it will lie. A
 * trigger watches one condition and raises its satisfied flag; the resolver subscribes to the
 * flags of all its triggers and, once all are up, runs the completion action and stops watching.
 * The note model stands in the scene and collects the triggers on and below its object. Init
 * begins the watching, and Clear must be able to end it at any moment, even from within Init.
 */
#include "quests/notes/creation_triggers.h"

#include <algorithm>

#include "core/db/player/progression.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderers.h"
#include "inject/container.h"
#include "quests/mission_graph.h"
#include "quests/note_model.h"
#include "quests/notes/registration.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/skill_context.h"
#include "types/log.h"

namespace Game::Models::Note {

// --- the level

void Triggers::PlayerLevelGainedNct::Init(inject::Container& container) {
  container_ = container.weak_from_this();
  SkillEntity& player = *container.Resolve<SkillContext>().playerEntity();
  player.AddExperienceListener(this);
  // A player who already has the level satisfies the trigger here, without waiting for more
  // experience. The listener is added first because OnExperience may call Clear, which has to find
  // it to take it away.
  OnExperience(&player, player.experience().Value);
}

void Triggers::PlayerLevelGainedNct::OnExperience(SkillEntity*, int experience) {
  const auto container = container_.lock();
  if (!container) return;
  // With a required level of 5, experience worth level 4 returns here and the trigger goes on
  // listening; level 5 or above passes.
  if (container->Resolve<Db::Player::IExperienceLevelBase>().GetLevelByExperience(experience) < requiredLevel)
    return;
  // Subscribers run within this line. If this was the last open trigger, the resolver completes
  // and clears its triggers, this one included, before the Clear below.
  satisfied_.value(true);
  Clear();
}

// Also runs when the component is destroyed, perhaps before Init; the container is then null and
// there is nothing to leave.
void Triggers::PlayerLevelGainedNct::Clear() {
  const auto container = container_.lock();
  const SkillContext* const skills = container ? container->TryResolve<SkillContext>() : nullptr;
  SkillEntity* const player = skills ? skills->playerEntity() : nullptr;
  if (player) player->StopListening(*this);
}

// --- all triggers of a note

void NoteCreationTriggerResolver::AddTrigger(engine::Handle<Triggers::INoteCreationTrigger> trigger) {
  triggers_.push_back(std::move(trigger));
}

void NoteCreationTriggerResolver::Init(inject::Container& container) {
  // All flags are subscribed to before a trigger begins, since its Init may satisfy it at once.
  for (const auto& trigger : triggers_) {
    subscriptions_.Add(trigger->Satisfied().Subscribe([this](bool isSatisfied) {
      if (isSatisfied && !satisfied_.value()) TrySatisfy();
    }));
  }
  for (const auto& trigger : triggers_) {
    // A flag may still be up from an earlier watch. If the first trigger is satisfied in its Init
    // and the second was up already, the resolver is done, and starting the second would leave it
    // listening after Clear.
    if (!satisfied_.value()) trigger->Init(container);
  }
}

void NoteCreationTriggerResolver::Clear() {
  for (const auto& trigger : triggers_) trigger->Clear();
  // For good: it may be called while Init still subscribes.
  subscriptions_.Dispose();
}

void NoteCreationTriggerResolver::TrySatisfy() {
  // An empty list would count as satisfied here, but only a trigger's flag leads to this method,
  // so a resolver without triggers doesn't reach it.
  const bool areAll =
      std::ranges::all_of(triggers_, [](const auto& trigger) { return trigger->Satisfied().value(); });
  types::Log::Info("[NoteCreationTriggerResolver] op: " + types::TextOf(areAll));
  if (!areAll) return;
  // Raised before the action runs, so that a flag changing meanwhile can't complete the resolver a
  // second time.
  satisfied_.value(true);
  if (complete_) complete_();
  Clear();
}

// --- the note's place

namespace {

class NoteModel final : public engine::Component, public INoteModel {
 public:
  std::shared_ptr<Mission::MissionGraph> missionGraph;

  const std::shared_ptr<Mission::MissionGraph>& MissionGraph() const override { return missionGraph; }
  engine::SceneObject& Transform() const override { return object(); }

  const std::vector<engine::Handle<Triggers::ANoteCreationTrigger>>& CreationTriggers() override {
    // The search runs on the first call; later calls return the same list until the model is
    // destroyed.
    if (!triggers_) {
      const auto found = object().GetAllInChildren<Triggers::ANoteCreationTrigger>();
      triggers_.emplace(found.begin(), found.end());
    }
    return *triggers_;
  }

  // The model only shows those who lay out the scene where the note goes.
  void OnCreated() override {
    if (auto* renderer = object().Get<engine::MeshRenderer>()) renderer->enabled(false);
  }
  void OnDestroyed() override { triggers_.reset(); }

  RECORD(NoteModel, (missionGraph, types::Required{}))

 private:
  std::optional<std::vector<engine::Handle<Triggers::ANoteCreationTrigger>>> triggers_;
};

}  // namespace
}  // namespace Game::Models::Note

void Modules::Quests::Notes::RegisterClasses() {
  engine::RegisterComponent<Game::Models::Note::NoteModel>();
  engine::RegisterComponent<Game::Models::Note::Triggers::PlayerLevelGainedNct>();
}
