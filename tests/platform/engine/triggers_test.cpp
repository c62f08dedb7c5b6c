/*
 * Checks when colliders and triggers report that they begin, go on and cease to overlap. Reports
 * come by two ways: the streams that Listen subscribes to, and the TriggerHandler methods of a
 * component on the collider's object. Both write the other object's name behind a sign, + for
 * enter, = for stay and - for exit. Step runs one physics step and takes the lines of the streams,
 * while a Listener keeps its lines until they are cleared.
 */
#include "engine/physics/triggers.h"

#include <functional>
#include <vector>

#include "captured_log.h"
#include "physics_fixture.h"

namespace engine {
namespace {

using types::Vector3;
using Lines = std::vector<std::string>;

struct Listener final : Component, TriggerHandler {
  void OnTriggerEnter(const Handle<Collider>& other) override {
    heard.push_back("+" + other->object().name());
  }
  void OnTriggerStay(const Handle<Collider>& other) override {
    heard.push_back("=" + other->object().name());
  }
  void OnTriggerExit(const Handle<Collider>& other) override {
    heard.push_back("-" + other->object().name());
  }

  Lines heard;
};

class TriggersTest : public PhysicsFixture {
 protected:
  BoxCollider& Trigger(const Vector3& position, std::string name = "Trigger") {
    // A side of 2 makes the trigger reach 1 from its position in each direction, which the
    // distances in the tests rely on.
    BoxCollider& trigger = Box(position, {2, 2, 2}, std::move(name));
    trigger.isTrigger(true);
    return trigger;
  }

  void Listen(Collider& collider) {
    const auto note = [this](std::string sign) {
      return [this, sign](const Handle<Collider>& other) { heard.push_back(sign + other->object().name()); };
    };
    TriggerEnters(collider).Subscribe(note("+"));
    TriggerStays(collider).Subscribe(note("="));
    TriggerExits(collider).Subscribe(note("-"));
  }

  // What the streams told in one physics step.
  Lines Step() {
    // Stepping by exactly the fixed time makes one physics step happen per call.
    device.Step(device.clock().fixedDeltaTime());
    return std::exchange(heard, {});
  }

  Lines heard;
};

TEST_F(TriggersTest, BothSidesHearEnterStayAndExit) {
  BoxCollider& sand = Trigger({0, 0, 0}, "Sand");
  Trigger({3, 0, 0}, "Wood");
  // Rock encloses Sand and Foot, but its layer is set not to meet theirs, so its name must not
  // turn up.
  Box({0, 0, 0}, {9, 9, 9}, "Rock").object().layer(Layers::IgnoreRaycast);
  physics.SetLayersMeet(Layers::Default, Layers::IgnoreRaycast, false);
  SphereCollider& foot = Make<SphereCollider>({0, 0, 0}, "Foot");
  // Solid stands where Foot is moved to later. Neither of the two is a trigger, so no line about
  // the pair is expected.
  Box({3, 1.3f, 0}, {1, 2, 1}, "Solid");
  const Listener& listener = sand.object().Add<Listener>();
  Listen(foot);

  // The first stay comes in the same step as the enter. After the move the old exit is told before
  // the new enter.
  EXPECT_EQ(Step(), (Lines{"+Sand", "=Sand"}));
  EXPECT_EQ(Step(), Lines{"=Sand"});
  foot.object().position({3, 0, 0});
  EXPECT_EQ(Step(), (Lines{"-Sand", "+Wood", "=Wood"}));
  EXPECT_EQ(listener.heard, (Lines{"+Foot", "=Foot", "=Foot", "-Foot"}));
}

TEST_F(TriggersTest, ShapesOverlapAsTheyAreAndNotByTouching) {
  BoxCollider& ghost = Trigger({0, 0, 0});
  // Covers x from 1 to 3 and so shares just the face at x = 1 with the ghost. Touching does not
  // count as overlapping.
  Trigger({2, 0, 0}, "Neighbour");
  Trigger({0, 0, -1.9f}, "Placed");
  // The nearest edge of the ghost is 0.4 away along x and along y, about 0.57 in a straight line.
  // A radius between the two makes the bounding boxes overlap but not the shapes.
  Make<SphereCollider>({1.4f, 1.4f, 0}, "Off the edge");
  Make<CapsuleCollider>({0, -1.9f, 0}, "Capsule");
  Make<MeshCollider>({0, 0.5f, 0}, "Mesh").mesh(Ground());
  Make<MeshCollider>({0, -1, 0}, "Underneath").mesh(Ground());
  Step();
  Lines names;
  for (const Handle<Collider>& other : TriggerOverlaps(ghost)) names.push_back(other.ToString());
  EXPECT_EQ(names, (Lines{"Placed", "Capsule", "Mesh"}));

  // The overlaps began in the step before anyone listened, and a late subscriber hears stays
  // without the missed enters.
  Listen(ghost);
  EXPECT_EQ(Step(), (Lines{"=Placed", "=Capsule", "=Mesh"}));
}

TEST_F(TriggersTest, EveryWayOfPartingSendsExits) {
  const int apart = Layers::Add("Water");
  physics.SetLayersMeet(apart, Layers::Default, false);
  // The last way forbids the default layer to meet itself, which would silence every round after
  // it, so it has to stay at the end.
  const std::pair<const char*, std::function<void(BoxCollider&)>> ways[] = {
      {"disabled", [](BoxCollider& trigger) { trigger.enabled(false); }},
      {"hidden", [](BoxCollider& trigger) { trigger.object().SetActive(false); }},
      {"destroyed", [](BoxCollider& trigger) { Destroy(trigger); }},
      {"destroyed with its object", [](BoxCollider& trigger) { Destroy(trigger.object()); }},
      {"parked",
       [](BoxCollider& trigger) {
         trigger.object().position({0, -9000, 0});
       }},
      {"shrunk",
       [](BoxCollider& trigger) {
         trigger.size({0.1f, 0.1f, 0.1f});
       }},
      {"made solid", [](BoxCollider& trigger) { trigger.isTrigger(false); }},
      {"on another layer", [&](BoxCollider& trigger) { trigger.object().layer(apart); }},
      {"layers parted",
       [&](BoxCollider&) { physics.SetLayersMeet(Layers::Default, Layers::Default, false); }},
  };
  float x = 0;
  for (const auto& [way, part] : ways) {
    SCOPED_TRACE(way);
    // Each round moves 10 further along, out of reach of what earlier rounds left behind. The wall
    // covers x + 0.5 to x + 1.5 and overlaps the trigger by 0.5; shrunk to 0.1, the trigger ends
    // at x + 0.05.
    BoxCollider& trigger = Trigger({x += 10, 0, 0});
    BoxCollider& wall = Box({x + 1, 0, 0}, {1, 1, 1}, "Wall");
    Listener& listener = wall.object().Add<Listener>();
    Listen(trigger);
    EXPECT_EQ(Step(), (Lines{"+Wall", "=Wall"}));
    listener.heard.clear();
    part(trigger);
    device.Step(0);  // a frame without a physics step: what is destroyed is gone before its exits
    EXPECT_EQ(Step(), Lines{"-Wall"});
    // The exit arrives even for a destroyed trigger, and the handle passed along still leads to
    // its name.
    EXPECT_EQ(listener.heard, Lines{"-Trigger"});
    EXPECT_TRUE(TriggerOverlaps(wall).empty());
  }
}

TEST_F(TriggersTest, CountsStayRightWhateverListenersDo) {
  const CapturedLog log;
  // The fixed seed makes each run meddle in the same way, so a failure can be repeated.
  types::Random random(5);
  const auto anywhere = [&] { return Vector3{random.Range(0.0f, 6.0f), 0, random.Range(0.0f, 6.0f)}; };
  std::vector<Handle<BoxCollider>> crowd(12);
  // Changes one random member of the crowd: an empty or destroyed slot gets a new trigger,
  // otherwise one choice in five destroys, one switches enabled and the other three move. Called
  // from the listeners too, it can remove the very collider being reported.
  const auto meddle = [&] {
    Handle<BoxCollider>& one = crowd[random.Range(0, static_cast<int>(crowd.size()))];
    if (!one)
      one = &Trigger(anywhere());
    else if (const int choice = random.Range(0, 5); choice == 0)
      Destroy(one->object());
    else if (choice == 1)
      one->enabled(!one->enabled());
    else
      one->object().position(anywhere());
  };
  BoxCollider& counter = Trigger({3, 0, 3});
  int count = 0, exits = 0;
  TriggerEnters(counter).Subscribe([&](const auto&) {
    // Counting comes before the throw, so the error costs no enter. It is logged, and the step
    // goes on.
    ++count;
    meddle();
    throw types::Error("Clumsy");
  });
  TriggerStays(counter).Subscribe([&](const auto&) { meddle(); });
  TriggerExits(counter).Subscribe([&](const auto&) {
    --count, ++exits;
    meddle();
  });
  for (int step = 0; step < 500; ++step) {
    meddle();
    Step();
    ASSERT_EQ(count, std::ssize(TriggerOverlaps(counter)));
    if (step % 7 == 0) counter.object().position(anywhere());
  }
  counter.object().position({0, -9000, 0});
  Step();
  EXPECT_EQ(count, 0);
  EXPECT_GT(exits, 50);
  // The count ended at 0, so there were as many enters as exits, and each enter logged one error.
  EXPECT_EQ(std::ssize(log.troubles), exits);
}

}  // namespace
}  // namespace engine
