/*
 * Checks how scene objects and their components live: which callbacks come, in what order, and how
 * activation, destruction and reparenting act on each other, on searches through the tree and on
 * poses. Recorder components append to one shared list, and TakeCalls empties it, so an
 * expectation covers what has happened since the previous take. Some callbacks come inside the
 * call that causes them and others wait for Step, so where a test steps and where it takes is part
 * of what it checks. The fixture's device is in place before a test body runs, and some tests end
 * it early to look at the teardown.
 */
#include <gmock/gmock.h>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/lifetime.h"
#include "engine/objects/scene_object.h"
#include "rx/scheduler.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down its callbacks as "name:callback".
struct Recorder : Component {
  // One list for all recorders, also those of derived classes, so it shows the order of calls
  // across objects. It outlives the devices.
  static inline std::vector<std::string> calls;

  void Note(const char* callback) { calls.push_back(object().name() + ":" + callback); }
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late"); }
  void OnDestroyRequested() override { Note("requested"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
};

// Leaves the list empty, so calls made between two takes are reported once.
std::vector<std::string> TakeCalls() { return std::exchange(Recorder::calls, {}); }

class ObjectTest : public testing::Test {
 protected:
  // A device that ends with its test may still record callbacks after that test's last take. They
  // are dropped here.
  ObjectTest() { TakeCalls(); }

  // Optional, so that a test can end the device with reset() and then look at what its handles and
  // lists say.
  std::optional<Device> device_{std::in_place};
};

TEST_F(ObjectTest, HandleIsShownByTheNameOfTheSceneObject) {
  Handle<SceneObject> object = SceneObject::Create("a");
  Handle<Recorder> recorder = &object->Add<Recorder>();
  EXPECT_EQ(object.ToString(), "a");
  EXPECT_EQ(recorder.ToString(), "a");
  Destroy(*object);
  device_.reset();
  // The handle outlives the device and then shows empty text instead of the old name.
  EXPECT_EQ(recorder.ToString(), "");
}

TEST_F(ObjectTest, ComponentLivesThroughItsCallbacksInOrder) {
  Handle<SceneObject> object = SceneObject::Create("a");
  Handle<Recorder> recorder = &object->Add<Recorder>();
  // Both callbacks come from within Add. Start waits for the first step.
  EXPECT_THAT(TakeCalls(), ElementsAre("a:created", "a:enabled"));
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("a:start", "a:update", "a:late"));

  object->SetActive(false);
  device_->Step();
  object->SetActive(true);
  device_->Step();
  // The step taken while the object was inactive leaves neither update nor late, and start is not
  // repeated after the second enabled.
  EXPECT_THAT(TakeCalls(), ElementsAre("a:disabled", "a:enabled", "a:update", "a:late"));

  Destroy(*object);
  // The handle turns false and the request is told at once, while disabled and destroyed wait for
  // the next step.
  EXPECT_FALSE(recorder);
  EXPECT_THAT(TakeCalls(), ElementsAre("a:requested"));
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("a:disabled", "a:destroyed"));
  // Holders can still ask it.
  EXPECT_EQ(recorder->object().name(), "a");
}

TEST_F(ObjectTest, InactiveObjectIsCreatedAtItsFirstActivation) {
  Handle<SceneObject> parent = SceneObject::Create("parent");
  parent->SetActive(false);
  Handle<SceneObject> hidden = SceneObject::Create("child", &*parent);
  hidden->Add<Recorder>();
  Handle<SceneObject> never = SceneObject::Create("never", &*parent);
  never->SetActive(false);
  never->Add<Recorder>();
  device_->Step();
  // Neither recorder is active in the hierarchy, one through its parent and one also by itself, so
  // not even created has come.
  EXPECT_THAT(TakeCalls(), IsEmpty());

  parent->SetActive(true);
  parent->SetActive(false);
  // All this happens without a step, which is why there is no start between enabled and disabled.
  EXPECT_THAT(TakeCalls(), ElementsAre("child:created", "child:enabled", "child:disabled"));

  Destroy(*parent);
  device_->Step();
  // "never" was not active at any time, so it hears the request but gets no destroyed to match a
  // created it never had. "child" is already disabled and is not told so again.
  EXPECT_THAT(TakeCalls(), ElementsAre("child:requested", "never:requested", "child:destroyed"));
}

TEST_F(ObjectTest, UpdatesKeepTheOrderOfCreationWhoeverIsSwitchedOffMeanwhile) {
  Handle<SceneObject> first = SceneObject::Create("1");
  Recorder& a = first->Add<Recorder>();
  Handle<SceneObject> second = SceneObject::Create("2");
  second->Add<Recorder>();
  device_->Step();
  // Off for one whole frame and then on again. If enabling put a component at the end of the
  // queue, "2" would update first below.
  a.enabled(false);
  device_->Step();
  a.enabled(true);
  TakeCalls();
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("1:update", "2:update", "1:late", "2:late"));
}

TEST_F(ObjectTest, ChangesDuringAPassAreSafe) {
  struct Spawner : Component {
    void OnUpdate() override {
      Handle<SceneObject> spawned = SceneObject::Create("spawned");
      spawned->Add<Recorder>();
      // The object asks for its own end in the middle of the update pass and then throws. The pass
      // must survive both.
      Destroy(object());
      throw types::Error("The frame goes on");
    }
    // Runs while the step is destroying objects, so the new object joins after the passes of that
    // frame.
    void OnDestroyed() override { SceneObject::Create("last words")->Add<Recorder>(); }
  };
  SceneObject::Create("spawner")->Add<Spawner>();
  device_->Step();
  // "spawned" is born during the update pass: it still gets start and late in that frame but no
  // update. "last words" comes too late even for start.
  EXPECT_THAT(TakeCalls(), ElementsAre("spawned:created", "spawned:enabled", "spawned:start", "spawned:late",
                                       "last words:created", "last words:enabled"));
}

TEST_F(ObjectTest, AnObjectThatShowsItselfAgainKeepsItsComponentsRunning) {
  struct Stubborn : Component {
    // Switches the object on again while it is being switched off. Stubborn was added before
    // Recorder, which therefore hears neither disabled nor a second enabled.
    void OnDisabled() override { object().SetActive(true); }
  };
  Handle<SceneObject> object = SceneObject::Create("a");
  object->Add<Stubborn>();
  object->Add<Recorder>();
  TakeCalls();
  object->SetActive(false);
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("a:start", "a:update", "a:late"));
}

TEST_F(ObjectTest, WhatJoinsADestroyedObjectGoesWithItOrIsRefused) {
  Handle<SceneObject> parent = SceneObject::Create("parent");
  Destroy(*parent);
  // Until the step the parent is only marked for destruction, so a child may still join. It lives
  // through one whole frame and then goes with the parent.
  SceneObject::Create("late", &*parent)->Add<Recorder>();
  device_->Step(0);
  EXPECT_THAT(TakeCalls(), ElementsAre("late:created", "late:enabled", "late:start", "late:update",
                                       "late:late", "late:requested", "late:disabled", "late:destroyed"));

  // After the step the parent is gone for good, and each way of joining or keeping it throws.
  EXPECT_THROW(SceneObject::Create("later", &*parent), types::InvalidOperationError);
  EXPECT_THROW(SceneObject::Create()->SetParent(&*parent), types::InvalidOperationError);
  EXPECT_THROW(parent->Add<Recorder>(), types::InvalidOperationError);
  EXPECT_THROW(device_->scenes().Keep(*parent), types::InvalidOperationError);
}

TEST_F(ObjectTest, AChildTakenOffADestroyedObjectLivesOn) {
  Handle<SceneObject> enemy = SceneObject::Create("enemy");
  std::vector<std::string> ended;
  const auto hang = [&](const char* name, SceneObject& parent) {
    Handle<SceneObject> child = SceneObject::Create(name, &parent);
    child->Add<Recorder>();
    // Keeps a reference to the list and a bare pointer to the name, so both must outlive the
    // child. The names are literals, and the last child ends at the reset() below, while the list
    // still exists.
    DestructionOf(*child).Subscribe([&ended, name] { ended.push_back(name); });
    return child;
  };
  const auto model = hang("model", *enemy), hat = hang("hat", *model), left = hang("left", *enemy);
  device_->Step();

  Destroy(*enemy);
  // The hat gets a request of its own, besides the one that reaches it through the enemy.
  Destroy(*hat);
  TakeCalls();
  model->SetParent(nullptr);
  hat->SetParent(nullptr);
  // Leaving the enemy saves the model, which is enabled again. The hat stays doomed by its own
  // request and is only disabled.
  EXPECT_THAT(TakeCalls(), ElementsAre("model:disabled", "hat:disabled", "model:enabled"));
  device_->Step();
  EXPECT_THAT(TakeCalls(),
              ElementsAre("model:update", "model:late", "left:disabled", "left:destroyed", "hat:destroyed"));
  // The order of these events is not that of OnDestroyed: the hat comes first here, though its
  // callback came last.
  EXPECT_THAT(ended, ElementsAre("hat", "left"));
  EXPECT_TRUE(model && model->ActiveInHierarchy());
  device_.reset();
  EXPECT_THAT(ended, ElementsAre("hat", "left", "model"));
}

TEST_F(ObjectTest, AChildCanBeTakenOffInItsParentsLastCallback) {
  struct Wearer : Component {
    // The model is the only child, so front() is the one to save.
    void OnDestroyed() override { object().children().front()->SetParent(nullptr); }
  };
  Handle<SceneObject> enemy = SceneObject::Create("enemy");
  enemy->Add<Wearer>();
  Handle<Recorder> model = &SceneObject::Create("model", &*enemy)->Add<Recorder>();
  Destroy(*enemy);
  TakeCalls();
  device_->Step();
  device_->Step();
  // Two steps give just one start, update and late: the model was still doomed when the first step
  // began and runs only after it has been set free.
  EXPECT_THAT(TakeCalls(),
              ElementsAre("model:disabled", "model:enabled", "model:start", "model:update", "model:late"));
  EXPECT_TRUE(model);
}

TEST_F(ObjectTest, SubscriptionsEndWithAnObjectAndItsEndIsAnEvent) {
  Handle<SceneObject> parent = SceneObject::Create("parent");
  parent->SetActive(false);
  Handle<SceneObject> hidden = SceneObject::Create("hidden", &*parent);
  int ticks = 0;
  int ends = 0;
  const auto watch = [&] {
    // EndWith ties the frame subscription to the object, so ticks must stop when the object ends.
    EndWith(*hidden, device_->scheduler().EveryFrame([&] { ++ticks; }));
    DestructionOf(*hidden).Subscribe([&] { ++ends; });
  };
  watch();
  device_->Step();
  EXPECT_EQ(ends, 0);
  Destroy(*hidden);
  // The event comes with Destroy itself, before any step, even though this object was never
  // active.
  EXPECT_EQ(ends, 1);
  device_->Step();
  // Now the object has already ended. The new frame subscription gets no tick, while the new
  // subscriber to the end is still told, which takes ends from 1 to 2.
  watch();
  device_->Step();
  EXPECT_EQ(ticks, 1);
  EXPECT_EQ(ends, 2);
}

TEST_F(ObjectTest, ObjectsAndComponentsAreFoundInTheOrderOfTheTree) {
  Handle<SceneObject> root = SceneObject::Create("root");
  Handle<SceneObject> hidden = SceneObject::Create("hidden", &*root);
  Handle<SceneObject> deep = SceneObject::Create("same", &*hidden);
  Handle<SceneObject> shown = SceneObject::Create("same", &*root);
  Recorder* const inDeep = &deep->Add<Recorder>();
  Recorder* const inShown = &shown->Add<Recorder>();
  hidden->SetActive(false);

  // The search goes depth first and enters inactive branches, so the one below "hidden" is met
  // before its later namesake.
  EXPECT_EQ(root->FindByName("same"), deep.Get());
  // Without Inactive::Included the component below "hidden" is passed over.
  EXPECT_EQ(root->GetInChildren<Recorder>(), inShown);
  EXPECT_THAT(root->GetAllInChildren<Recorder>(Inactive::Included), ElementsAre(inDeep, inShown));
  EXPECT_EQ(SceneObject::Create("leaf", &*shown)->GetInParents<Recorder>(), inShown);

  // Moving a sibling changes the order of the search too: "shown" now comes before "hidden" and
  // wins.
  shown->SetAsFirstSibling();
  EXPECT_EQ(hidden->SiblingIndex(), 1);
  EXPECT_EQ(root->FindByName("same"), shown.Get());
  shown->SetAsLastSibling();
  EXPECT_THAT(root->children(), ElementsAre(hidden.Get(), shown.Get()));
}

TEST_F(ObjectTest, StartWaitsWhileTheSceneIsHeld) {
  // As long as the hook lives, components are created and enabled, but start and the updates that
  // follow it are held back.
  Hook hold = device_->scenes().Active().HoldStart();
  SceneObject::Create("a")->Add<Recorder>();
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("a:created", "a:enabled"));
  hold.reset();
  device_->Step();
  EXPECT_THAT(TakeCalls(), ElementsAre("a:start", "a:update", "a:late"));
}

TEST_F(ObjectTest, QuittingIsToldOnceAndDroppingTheDeviceEndsEverything) {
  struct Quitter : Recorder {
    void OnApplicationQuit() override { Note("quit"); }
  };
  device_.reset();
  // If Quit was asked for, the teardown must not tell of quitting again. Otherwise the teardown
  // tells it, ahead of the requests.
  for (const bool asked : {true, false}) {
    Handle<Quitter> quitter;
    {
      Device device;
      quitter = &SceneObject::Create("a")->Add<Quitter>();
      if (asked) device.Quit();
      device.Step();
      EXPECT_EQ(device.HasQuit(), asked);
      TakeCalls();
    }
    EXPECT_FALSE(quitter);
    if (asked)
      EXPECT_THAT(TakeCalls(), ElementsAre("a:requested", "a:disabled", "a:destroyed"));
    else
      EXPECT_THAT(TakeCalls(), ElementsAre("a:quit", "a:requested", "a:disabled", "a:destroyed"));
  }
}

struct Needed : Component {};
// Adding a Picky brings along a Needed if there is none, and a second Picky on the same object
// throws.
struct Picky : Component {
  using Requires = Needed;
  static constexpr bool OnePerObject = true;
};

TEST_F(ObjectTest, AClassMayNeedAnotherAndAllowOnlyOne) {
  Handle<SceneObject> object = SceneObject::Create();
  object->Add<Picky>();
  EXPECT_EQ(object->GetAll<Needed>().size(), 1u);
  EXPECT_THROW(object->Add<Picky>(), types::InvalidOperationError);
  // The place is free at once, without a step. The Needed stays, so the next Picky finds it and no
  // second one is made.
  Destroy(*object->Get<Picky>());
  EXPECT_EQ(object->Get<Picky>(), nullptr);
  object->GetOrAdd<Picky>();
  device_->Step();
  EXPECT_EQ(object->GetAll<Picky>().size(), 1u);
  EXPECT_EQ(object->GetAll<Needed>().size(), 1u);
}

TEST_F(ObjectTest, PoseFollowsTheParents) {
  using types::Quaternion;
  using types::Vector3;
  Handle<SceneObject> parent = SceneObject::Create("parent");
  Handle<SceneObject> child = SceneObject::Create("child", &*parent);
  child->localPosition({0, 0, 1});
  parent->SetPose({10, 0, 0}, Quaternion::FromEuler({0, 90, 0}));
  parent->localScale({2, 2, 2});
  // The local (0, 0, 1) is doubled to (0, 0, 2), turned by 90 degrees to (2, 0, 0) and moved by 10
  // to x = 12.
  EXPECT_EQ(child->position(), Vector3(12, 0, 0));
  EXPECT_EQ(child->forward(), Vector3::Right);

  child->SetParent(nullptr);
  // By default SetParent keeps the pose in the world, so the parent's share moves into the local
  // values.
  EXPECT_EQ(child->localPosition(), Vector3(12, 0, 0));
  EXPECT_EQ(child->localScale(), Vector3(2, 2, 2));
  child->SetParent(&*parent, SceneObject::KeepPose::Local);
  // With the local pose kept, (12, 0, 0) is doubled to (24, 0, 0), turned to (0, 0, -24) and moved
  // by 10 along x.
  EXPECT_EQ(child->position(), Vector3(10, 0, -24));
  // A parent below its own child would close a loop.
  EXPECT_THROW(parent->SetParent(&*child), types::InvalidOperationError);

  Destroy(*parent);
  device_->Step();
  // The pose can still be read after the step has ended both objects.
  EXPECT_EQ(child->position(), Vector3(10, 0, -24));
}

}  // namespace
}  // namespace engine
