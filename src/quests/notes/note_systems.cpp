// How a location's note models become notes that lie in the world.

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/create_note_component.h"
#include "actions/generated/destroy_creation_trigger_resolver_component.h"
#include "actions/generated/set_notes_markers_component.h"
#include "actions/generated/set_up_notes_in_oasis_component.h"
#include "core/binding/system_registry.h"
#include "core/db/presentation/marker.h"
#include "core/find_entities.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/creation_trigger_resolver_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/note_model_component.h"
#include "game_model/generated/note_models_component.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/quest_context.h"
#include "quests/mission_entities.h"
#include "quests/note_model.h"
#include "quests/notes/creation_triggers.h"
#include "quests/notes/registration.h"
#include "quests/quest_entities.h"
#include "world/game_entities.h"

namespace Ecs::Action::Systems::Note {
namespace {

using ::Game::Models::Note::INoteModel;
using ::Game::Models::Note::NoteCreationTriggerResolver;

// --- waiting for the triggers

// Meanwhile nothing can be built in its place.
void KeepFree(const INoteModel& model, bool kept) {
  // A model without a collider reserves no room, and the call does nothing.
  if (auto* const room = model.Transform().Get<engine::Collider>()) room->enabled(kept);
}

// Makes a waiting entity for each note model of an oasis whose mission doesn't exist yet. Such an
// entity isn't the note: it carries the model and the resolver until the triggers let the note be
// created.
class SetUpNotesInOasisSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(SetUpNotesInOasisSystem(ActionContext& actions, GameContext& game, MissionContext& missions))
      : ARequestSystem(actions, ActionMatcher::SetUpNotesInOasis()), game_(game), missions_(missions) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const Uid oasisUid = request.setUpNotesInOasis().OasisUid;
    const GameEntity* const oasis = GetEntityWithUid(game_, oasisUid);
    // An unknown uid, or an entity without note models, leaves the request without effect.
    if (!oasis || !oasis->hasNoteModels()) return;
    for (const engine::Handle<INoteModel>& model : oasis->noteModels().Value) {
      // Picking up the note is what starts its mission, so a mission with this graph means that
      // the note must not be offered again.
      if (Mission::GetMissionByGraph(missions_, model->MissionGraph().get())) continue;
      auto resolver = std::make_shared<NoteCreationTriggerResolver>();
      resolver->NoteOasisUid = oasisUid;
      for (const auto& trigger : model->CreationTriggers()) resolver->AddTrigger(trigger);
      GameEntity& waiting = *game_.CreateEntity();
      // Both components are needed together: the next system reacts to the resolver and reads the
      // model from the same entity.
      waiting.AddNoteModel(model);
      waiting.AddCreationTriggerResolver(std::move(resolver));
    }
  }

  GameContext& game_;
  MissionContext& missions_;
};

// Begins the watching as soon as a waiting entity has its resolver. What happens on completion is
// set here, so the resolver itself knows nothing of actions or entities.
class InitializeCreationTriggerResolverSystem final : public RegularModeOnly<AAddedSystem<GameEntity>> {
 public:
  INJECT(InitializeCreationTriggerResolverSystem(GameContext& game, ActionContext& actions,
                                                 inject::Container& container))
      : Extends(game, GameMatcher::CreationTriggerResolver()), actions_(actions), container_(container) {}

 private:
  void OnAdded(GameEntity& waiting) override {
    NoteCreationTriggerResolver& resolver = *waiting.creationTriggerResolver().Value;
    // Must come before Init, which may satisfy the resolver within the call; without an action set
    // by then, the resolver would finish and no note would be requested. The action holds the
    // model's handle and the parent's uid rather than the waiting entity, which is destroyed once
    // the note exists.
    resolver.SetComplete(
        [&actions = actions_, model = waiting.noteModel().Value, parent = resolver.NoteOasisUid] {
          actions.CreateEntity()->AddCreateNote(model, parent);
        });
    // The collider stays on until DestroyCreationTriggerResolverSystem turns it off for the
    // mission's models.
    KeepFree(*waiting.noteModel().Value, true);
    resolver.Init(container_);
  }

  ActionContext& actions_;
  inject::Container& container_;
};

// Of several models with one mission, the first that becomes a note ends the waiting of all.
class DestroyCreationTriggerResolverSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(DestroyCreationTriggerResolverSystem(ActionContext& actions, GameContext& game))
      : ARequestSystem(actions, ActionMatcher::DestroyCreationTriggerResolver()),
        waiting_(game.GetGroup(GameMatcher::CreationTriggerResolver().NoneOf(GameMatcher::Destroyed()))) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& graph = request.destroyCreationTriggerResolver().MissionGraph;
    // Goes through a copy, because marking an entity as destroyed takes it out of the group that
    // is being walked.
    for (GameEntity* waiting : ecs::Copy(waiting_)) {
      // The graph is compared by identity. If models A and B share one graph and A becomes a note,
      // the waiting entities of both match and are ended here.
      if (waiting->noteModel().Value->MissionGraph() != graph) continue;
      // The resolver that has just completed was cleared by itself already; for the others this is
      // what stops their triggers from asking for a further note.
      waiting->creationTriggerResolver().Value->Clear();
      // Frees the room for the note itself as well as at the places where no note will appear.
      KeepFree(*waiting->noteModel().Value, false);
      waiting->isDestroyed(true);
    }
  }

  ecs::Group<GameEntity>& waiting_;
};

// --- the note

class CreateNoteSystem final : public RegularModeOnly<ARequestSystem<ActionEntity>> {
 public:
  INJECT(CreateNoteSystem(ActionContext& actions, GameContext& game))
      : Extends(actions, ActionMatcher::CreateNote()), actions_(actions), game_(game) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& [model, parentUid] = request.createNote();
    const GameEntity* const parent = GetEntityWithUid(game_, parentUid);
    GameEntity& note = *CreateWithUid(game_);
    note.AddObjectType(::Db::EObjectType::Note);
    // The note bears the name of its parent; an unknown parent or one without a name gives an
    // empty text.
    note.AddNote(parent && parent->hasName() ? parent->name().Value : std::string());
    // SetNotePositionSystem reads the place from this model once the parent's transform is known.
    note.AddNoteModel(model);
    note.AddParent(parentUid);
    note.isCanBeInteracted(true);
    note.isInstantiate(true);

    // The first request ends the waiting of all models with this mission, the second marks the
    // notes unless a quest is running, and the third asks for a save, so that the new note is not
    // lost.
    actions_.CreateEntity()->AddDestroyCreationTriggerResolver(model->MissionGraph());
    actions_.CreateEntity()->AddSetNotesMarkers(true);
    actions_.CreateEntity()->isSaveGame(true);
  }

  ActionContext& actions_;
  GameContext& game_;
};

// The position is local. The note's view hears of it before it hears of its parent, and keeps its local pose
// then.
class SetNotePositionSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(SetNotePositionSystem(GameContext& game)) : AAddedSystem(game, GameMatcher::ParentTransform()) {}

 private:
  // Other entities get a parent transform too, so those that are not notes are left out, on top of
  // the base class's own check.
  bool Filter(GameEntity* entity) override {
    return AAddedSystem::Filter(entity) && entity->hasNote() && entity->hasParent();
  }

  void OnAdded(GameEntity& note) override {
    const engine::SceneObject& place = note.noteModel().Value->Transform();
    note.ReplacePosition(place.localPosition());
    note.ReplaceRotation(place.rotation());
  }
};

// Puts a distance marker on all notes, or takes the markers away, as the request says.
class SetNotesMarkersSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(SetNotesMarkersSystem(ActionContext& actions, GameContext& game, QuestContext& quests))
      : ARequestSystem(actions, ActionMatcher::SetNotesMarkers()),
        quests_(quests),
        notes_(game.GetGroup(GameMatcher::Note().NoneOf(GameMatcher::Destroyed()))) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const bool marks = request.setNotesMarkers().Marked;
    // While a quest runs, a request to mark is dropped, not put off: a note created meanwhile
    // stays unmarked until a later request. Requests to unmark always go through.
    if (marks && Quest::GetFirstRunningQuest(quests_)) return;
    // No copy is needed here, since the group depends on Note and Destroyed, and a change of the
    // mark moves no entity in or out.
    for (GameEntity* note : notes_) {
      if (marks)
        note->ReplaceMarked(std::make_shared<::Db::Marker::MarkerInfo>(::Db::Marker::EMarkerType::Distance));
      else if (note->hasMarked())
        note->RemoveMarked();
    }
  }

  QuestContext& quests_;
  ecs::Group<GameEntity>& notes_;
};

}  // namespace
}  // namespace Ecs::Action::Systems::Note

void Modules::Quests::Notes::RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Action::Systems::Note;
  // None of these systems calls another. They are joined by the waiting entities and by requests:
  // set-up makes the waiting entity, its resolver asks for the note, and the creation of the note
  // asks for the clean-up and the markers.
  registry.Add<SetUpNotesInOasisSystem, InitializeCreationTriggerResolverSystem,
               DestroyCreationTriggerResolverSystem, CreateNoteSystem, SetNotePositionSystem,
               SetNotesMarkersSystem>();
}
