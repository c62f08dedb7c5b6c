/*
 * Delivers component changes to listeners and checks who hears what, and in what order. A test
 * registers listeners on entities, changes components, then calls Deliver, which empties the log,
 * runs the event systems once and returns what was written. The fixture's listeners share that one
 * log, so a single string shows the order between them as well as the words. What counts is the
 * state at delivery, not the steps that led to it. A change made by a reaction during a delivery
 * is heard in the next one.
 */
#include <gtest/gtest.h>

#include <functional>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "farm.h"
#include "farm/generated/asleep_listener.h"
#include "farm/generated/asleep_removed_listener.h"
#include "farm/generated/farm_event_systems.h"
#include "farm/generated/farm_weight_listener.h"
#include "farm/generated/farm_weight_removed_listener.h"
#include "farm/generated/noisy_listener.h"
#include "farm/generated/noisy_removed_listener.h"

namespace {

class Listener final : public IFarmWeightListener,
                       public IFarmWeightRemovedListener,
                       public IAsleepListener,
                       public IAsleepRemovedListener,
                       public INoisyListener,
                       public INoisyRemovedListener {
 public:
  Listener(std::string name, std::string& log) : name_(std::move(name)), log_(log) {}

  void OnWeight(FarmEntity* entity, int Value) override { Hear("weight=" + std::to_string(Value), entity); }
  void OnWeightRemoved(FarmEntity* entity) override { Hear("no weight", entity); }
  void OnAsleep(FarmEntity* entity) override { Hear("asleep", entity); }
  void OnAsleepRemoved(FarmEntity* entity) override { Hear("awake", entity); }
  void OnNoisy(FarmEntity* entity) override { Hear("noisy", entity); }
  void OnNoisyRemoved(FarmEntity* entity) override { Hear("quiet", entity); }

  std::function<void(FarmEntity*)> react = [](FarmEntity*) {};

 private:
  // The line is written before the reaction runs, so a reaction may destroy the entity or free
  // listeners without changing what has been logged. An entry reads like "a:weight=2@0 ", where 0
  // is the creation index.
  void Hear(const std::string& what, FarmEntity* entity) {
    log_ += name_ + ':' + what + '@' + std::to_string(entity->creationIndex()) + ' ';
    react(entity);
  }

  std::string name_;
  // Held by reference, so the string must outlive the listener; the fixture declares log_ ahead of
  // a_ and b_ for that.
  std::string& log_;
};

class EventTest : public testing::Test {
 protected:
  // What listeners hear in the next delivery.
  std::string Deliver() {
    log_.clear();
    events_.Execute();
    return log_;
  }

  // Members are built in this order: the contexts before the reference and the event systems made
  // from them, and the systems before the entities. The cow gets creation index 0 and the pig 1,
  // which the expected strings rely on.
  Contexts contexts_;
  FarmContext& farm_ = contexts_.farm();
  FarmEventSystems events_{contexts_};
  std::string log_;
  Listener a_{"a", log_};
  Listener b_{"b", log_};
  FarmEntity* cow_ = farm_.CreateEntity();
  FarmEntity* pig_ = farm_.CreateEntity();
};

TEST_F(EventTest, ComeOnceWithTheValueAtDelivery) {
  cow_->AddFarmWeightListener(&a_);
  cow_->AddFarmWeightRemovedListener(&a_);
  // The pig has no listener of its own, so its weight is not heard.
  pig_->AddWeight(1);
  cow_->AddWeight(1);
  cow_->ReplaceWeight(2);
  EXPECT_EQ(Deliver(), "a:weight=2@0 ");
  // Replacing a value with an equal one still counts as a change.
  cow_->ReplaceWeight(2);
  EXPECT_EQ(Deliver(), "a:weight=2@0 ");
  // Removed and added again before delivery, the weight is there when listeners are called, so
  // only the new value is told and no removal. The next step does the reverse.
  cow_->RemoveWeight();
  cow_->AddWeight(3);
  EXPECT_EQ(Deliver(), "a:weight=3@0 ");
  cow_->ReplaceWeight(4);
  cow_->RemoveWeight();
  EXPECT_EQ(Deliver(), "a:no weight@0 ");
  cow_->AddWeight(5);
  // The weight listeners sat on the cow and went with it, so neither the weight nor its removal is
  // told.
  cow_->Destroy();
  EXPECT_EQ(Deliver(), "");
}

TEST_F(EventTest, GoByPriorityThenNameThenAddedFirst) {
  for (FarmEntity* entity : {cow_, pig_}) {
    entity->AddAsleepListener(&a_);
    entity->AddAsleepRemovedListener(&a_);
    entity->AddFarmWeightListener(&a_);
    entity->AddFarmWeightRemovedListener(&a_);
  }
  cow_->AddWeight(1);
  cow_->isAsleep(true);
  // Delivers the cow's first changes now, so that the next delivery holds just the four that
  // follow.
  Deliver();
  pig_->isAsleep(true);
  pig_->AddWeight(1);
  cow_->isAsleep(false);
  cow_->RemoveWeight();
  // The order goes by kind of event and not by time: the pig fell asleep first, yet that is heard
  // last.
  EXPECT_EQ(Deliver(), "a:awake@0 a:weight=1@1 a:no weight@0 a:asleep@1 ");
}

TEST_F(EventTest, ReachTheListenersOfTheMomentWhateverTheyDo) {
  cow_->AddFarmWeightListener(&a_);
  cow_->AddFarmWeightListener(&b_);
  // Changes the listener list and the weight while both are being delivered. b is still called
  // once with weight 1, since this delivery keeps to the list and value it began with. The next
  // one calls b twice with 7, because a listener added twice is kept twice.
  a_.react = [&](FarmEntity* entity) {
    entity->RemoveFarmWeightListener(&a_);
    entity->RemoveFarmWeightListener(&b_);
    entity->AddFarmWeightListener(&b_);
    entity->AddFarmWeightListener(&b_);
    entity->ReplaceWeight(7);
  };
  cow_->AddWeight(1);
  EXPECT_EQ(Deliver(), "a:weight=1@0 b:weight=1@0 ");
  EXPECT_EQ(Deliver(), "b:weight=7@0 b:weight=7@0 ");
}

TEST_F(EventTest, ReachAllListenersOfTheContextWithTheChangedEntity) {
  // Noise is heard through listeners on other entities too: these sit on the pig, yet are told of
  // the cow.
  pig_->AddNoisyListener(&a_);
  pig_->AddNoisyListener(&b_);
  cow_->AddNoisyListener(&a_);
  pig_->AddNoisyRemovedListener(&b_);
  a_.react = [&](FarmEntity*) {
    // The pig's listeners come first, so a takes itself off the cow before the cow's own listener
    // is reached and is heard once, not twice.
    if (cow_->hasNoisyListener()) cow_->RemoveNoisyListener(&a_);
  };
  cow_->isNoisy(true);
  EXPECT_EQ(Deliver(), "a:noisy@0 b:noisy@0 ");
  // The removal reaches b because its listener sits on the pig, which is still alive.
  cow_->Destroy();
  EXPECT_EQ(Deliver(), "b:quiet@0 ");
}

TEST_F(EventTest, ListenerComponentGoesWithItsLastListener) {
  cow_->AddAsleepListener(&a_);
  cow_->AddAsleepListener(&a_);
  // Takes away one of the two equal entries, not both.
  cow_->RemoveAsleepListener(&a_);
  EXPECT_EQ(cow_->asleepListener().value.size(), 1u);
  // With false the component stays although its list is now empty; the next call, without it,
  // drops the component even though there is no entry left to remove.
  cow_->RemoveAsleepListener(&a_, false);
  EXPECT_TRUE(cow_->hasAsleepListener());
  cow_->RemoveAsleepListener(&a_);
  EXPECT_FALSE(cow_->hasAsleepListener());
}

TEST_F(EventTest, AListenerEndsAllItsSubscriptionsToAnEntityAtOnce) {
  for (FarmEntity* entity : {cow_, pig_}) {
    entity->AddFarmWeightListener(&a_);
    entity->AddFarmWeightListener(&b_);
    entity->AddAsleepListener(&a_);
  }
  // Ends a's weight and asleep subscriptions on the cow only. The asleep component had no other
  // listener and goes; b stays in the weight list, and the pig keeps all three entries.
  cow_->StopListening(a_);
  EXPECT_FALSE(cow_->hasAsleepListener());
  for (FarmEntity* entity : {cow_, pig_}) {
    entity->AddWeight(1);
    entity->isAsleep(true);
  }
  EXPECT_EQ(Deliver(), "b:weight=1@0 a:weight=1@1 b:weight=1@1 a:asleep@1 ");
}

TEST_F(EventTest, DoNotReachAnEntityThatAnotherListenerChangedFirst) {
  cow_->AddFarmWeightListener(&a_);
  pig_->AddFarmWeightListener(&b_);
  // Both entities are due in the same delivery, but the pig is gone before its turn, so b hears
  // nothing.
  a_.react = [&](FarmEntity*) { pig_->Destroy(); };
  cow_->AddWeight(1);
  pig_->AddWeight(1);
  EXPECT_EQ(Deliver(), "a:weight=1@0 ");
}

TEST_F(EventTest, PassOverAListenerThatWasFreed) {
  auto gone = std::make_unique<Listener>("gone", log_);
  for (Listener* listener : {&a_, gone.get(), &b_}) cow_->AddFarmWeightListener(listener);
  // Frees the middle listener while the list is being walked; b, which comes after it, must still
  // be called.
  a_.react = [&](FarmEntity*) { gone.reset(); };
  cow_->AddWeight(1);
  EXPECT_EQ(Deliver(), "a:weight=1@0 b:weight=1@0 ");
  cow_->RemoveFarmWeightListener(&a_);
  // Three were added and one removed by hand, so the freed one has left the list as well.
  EXPECT_EQ(cow_->farmWeightListener().value.size(), 1u);
}

TEST_F(EventTest, PassOverASceneComponentFromItsDestructionOn) {
  struct View final : engine::Component, IAsleepListener, ecs::EntityObserver {
    void OnAsleep(FarmEntity*) override { ++*heard; }
    void OnEntityDestroyed(ecs::Entity*) override { ++*heard; }
    int* heard = nullptr;
  };
  engine::Device device;
  int heard = 0;
  View& view = engine::SceneObject::Create("view")->Add<View>();
  view.heard = &heard;
  FarmEntity* hen = farm_.CreateEntity();
  for (FarmEntity* entity : {hen, cow_, pig_}) {
    entity->AddAsleepListener(&view);
    entity->Subscribe(view);
  }
  // One falling asleep and one destruction make 2 while the view listens. The exchange sets the
  // count back to 0, so that the calls don't add up.
  const auto sleepAndGo = [&](FarmEntity* entity) {
    entity->isAsleep(true);
    Deliver();
    entity->Destroy();
    return std::exchange(heard, 0);
  };
  EXPECT_EQ(sleepAndGo(hen), 2);
  // The view must be silent from here on, both before the device's next step, as the cow shows,
  // and after it, as the pig shows.
  engine::Destroy(view.object());
  EXPECT_EQ(sleepAndGo(cow_), 0);
  device.Step();
  EXPECT_EQ(sleepAndGo(pig_), 0);
}

}  // namespace
