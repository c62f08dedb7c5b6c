/*
 * Follows two kinds of objects through their lives: usables, whose handler is called stage by
 * stage, and owners of fixed parts, whose parts come and go with them. Both tests put a recording
 * implementation on the entity and let the systems call it while the world steps. The text of
 * calls or the list of sizes then shows what was called and in which order.
 */
#include "actions/use_handler.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/link_component.h"
#include "interaction_test.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/object_view.h"

namespace {

using enum EObjectType;
using Usables = InteractionTest;

// Writes down each stage as a word, in the order of the calls. CanBeUsed is not written down, as
// it is a question and may be asked at any time. The null responses mean that no stage has
// anything to report.
struct Lever final : IUseHandler {
  bool CanBeUsed(GameEntity&, GameEntity*) override { return allows; }
  void PreHandleUseBegin(GameEntity&, GameEntity* owner) override {
    // Shows that the handler receives the owner as an entity: "? " would mean that somebody other
    // than the player was passed.
    calls += owner->isPlayer() ? "pre " : "? ";
  }
  std::unique_ptr<IUseResponse> HandleUseBegin(GameEntity&, GameEntity*) override { return Note("begin "); }
  void HandleUseExecute(GameEntity&, GameEntity*) override { Note("execute "); }
  std::unique_ptr<IUseResponse> HandleUseComplete(GameEntity&, GameEntity*) override {
    return Note("complete ");
  }
  void Reset(GameEntity&) override { Note("reset "); }
  std::nullptr_t Note(const char* call) {
    calls += call;
    return nullptr;
  }

  bool allows = false;
  std::string calls;
};

TEST_F(Usables, AUsableGoesThroughItsStagesWhileItsHandlerAllows) {
  const auto lever = std::make_shared<Lever>();
  GameEntity& usable = Thing(Workbench);
  usable.isUsable(true);
  usable.AddOwner(PlayerUid());
  usable.AddUseHandle(lever);
  // Empties the record as it reads it, so each check sees just the calls since the last one.
  const auto calls = [&](int frames) {
    Step(frames);
    return std::exchange(lever->calls, {});
  };
  Interact();
  // The preparation comes before the question whether the object can be used, so a refusing
  // handler still gets this one call.
  EXPECT_EQ(calls(1), "pre ");

  lever->allows = true;
  Interact();
  EXPECT_EQ(calls(2), "pre begin execute execute ");
  // A lock freezes the use. The handler already refuses, which would complete it, but nothing is
  // called until the lock is gone.
  usable.isLocked(true);
  lever->allows = false;
  EXPECT_EQ(calls(2), "");
  usable.isLocked(false);
  EXPECT_EQ(calls(1), "complete ");

  lever->allows = true;
  Interact();
  Interact();
  // A second interaction during the use begins again and then completes it, although the handler
  // still allows it. No further execute follows.
  EXPECT_EQ(calls(2), "pre begin execute pre begin complete ");
}

struct Machine final : IStaticEntityOwner {
  // Static, so that a test can make the same kind of part by hand, as if it had been loaded. The
  // owner's uid is what ties the part to its machine.
  static GameEntity* Part(const GameEntity& owner, GameContext& game) {
    GameEntity* part = game.CreateEntity();
    part->AddOwner(owner.uid().Value);
    part->isStatic(true);
    part->AddLink(&SceneObject::Create("Part")->Add<Ecs::Views::Linkable::Impl::ObjectView>());
    return part;
  }
  void CreateStaticEntities(GameEntity& owner, GameContext& game,
                            std::vector<GameEntity*>& created) override {
    created = {Part(owner, game), Part(owner, game)};
  }
  void ConfigureStatic(const std::vector<GameEntity*>& entities, GameContext&) override {
    // Keeps the number of parts handed over by each call, which tells made parts from loaded ones.
    configured.push_back(entities.size());
  }

  std::vector<std::size_t> configured;
};

TEST_F(Usables, FixedPartsAreMadeUnlessTheyWereLoadedAndGoWithTheirOwner) {
  const auto machine = std::make_shared<Machine>();
  GameEntity& fresh = Thing(Workbench, {9, 0, 0});
  GameEntity& loaded = Thing(Workbench, {9, 0, 0});
  // This owner already has a part when it gets its machine. Two are made for the fresh one and
  // none for this one, hence 2 and 1.
  Machine::Part(loaded, game());
  fresh.AddStaticEntityOwner(machine);
  loaded.AddStaticEntityOwner(machine);
  Step();
  EXPECT_EQ(machine->configured, (std::vector<std::size_t>{2, 1}));
  // Loaded and new parts are treated alike: both get a transform and can be found by the hash of
  // their view.
  for (GameEntity* part : All(game(), GameMatcher::Static())) {
    EXPECT_TRUE(part->hasTransform());
    EXPECT_EQ(Get<ILinkedEntityRepository>().TryGet(part->link().View->Hash()), part);
  }

  // Takes the two parts of the fresh owner along. The one left belongs to the loaded owner.
  fresh.isDestroyed(true);
  Step();
  EXPECT_EQ(All(game(), GameMatcher::Static()).size(), 1u);
}

}  // namespace
