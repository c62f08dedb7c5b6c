/*
 * Plays animators and clip players in stepped time and checks what they tell, in what order and at
 * which frame. A fighter is loaded from JSON text with two layers, one for blows and dying, one
 * for standing, walking and hopping. State behaviours and clip events report to the Diary on the
 * same object, and tests read its lines with Take. The Diary may answer a line on the spot, so a
 * test can reset, destroy or fail from inside a callback. Other tests load faulty controllers and
 * compare the message, mostly with its line and column.
 */
#include <functional>

#include "captured_log.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/objects/messages.h"
#include "stage_test.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

const int Attack = Animator::Hash("Attack");
const int Die = Animator::Hash("Die");
const int Speed = Animator::Hash("Speed");
const int Variant = Animator::Hash("Variant");

// Writes down what happens to the animator on its object, and may answer to it.
struct Diary : Component {
  // The line is kept before the answer runs, so it is there even if the answer throws.
  void Note(const std::string& line) {
    lines.push_back(line);
    if (answer) answer(line);
  }
  void Step(int foot) { Note("step " + std::to_string(foot)); }
  // Empties the diary, so that each check sees only what came since the last one.
  std::vector<std::string> Take() { return std::exchange(lines, {}); }

  std::vector<std::string> lines;
  std::function<void(const std::string&)> answer;
};

// Tells when its state is entered and left, and tells of a strike once per visit, when the
// normalized time reaches strikesAt. The default of -1 means no strike.
struct Teller : StateBehaviour {
  static void Tell(Animator& animator, const char* what, const StateInfo& state) {
    animator.object().Get<Diary>()->Note(what + std::string(state.name));
  }
  void OnStateEnter(Animator& animator, const StateInfo& state) override {
    isArmed = strikesAt >= 0;
    Tell(animator, "enter ", state);
  }
  void OnStateUpdate(Animator& animator, const StateInfo& state) override {
    // The time is tested first, because the exchange disarms. The other way round, the first
    // update would use up the strike before its time.
    if (state.normalizedTime >= strikesAt && std::exchange(isArmed, false)) Tell(animator, "strike ", state);
  }
  void OnStateExit(Animator& animator, const StateInfo& state) override { Tell(animator, "exit ", state); }

  float strikesAt = -1;
  bool isArmed = false;

  RECORD(Teller, (strikesAt))
};

// Turns Variant from 0 to 1 or back, so blows take turns, and clears Attack, so that one press
// gives one blow. This happens on entering, before the transitions out of the state are tested:
// from 0 it becomes 1 and leads to Claw.
struct Chooser : StateBehaviour {
  void OnStateEnter(Animator& animator, const StateInfo&) override {
    animator.SetInt(Variant, 1 - animator.GetInt(Variant));
    animator.SetBool(Attack, false);
  }
};

class AnimatorTest : public StageTest {
 protected:
  AnimatorTest() {
    RegisterComponent<Diary>();
    RegisterMessage("Step", &Diary::Step);
    RegisterStateBehaviour<Teller>();
    RegisterStateBehaviour<Chooser>();
    // Claw has length 2 at speed 2 and so lasts as long as a state of length 1 at speed 1. Walk
    // lists its later event first, but they are told in order of "at". The event of Hop has no
    // argument, and its method is given 0.
    EXPECT_THAT(Load(R"({
      "AnimatorController": {"Fighter": {
        "parameters": {"Attack": "Bool", "Die": "Bool", "Variant": "Int", "Speed": "Float", "Hop": "Trigger"},
        "layers": [
          {"states": [
            {"name": "Idle"},
            {"name": "Choose", "length": 0, "behaviours": [{"class": "Chooser"}]},
            {"name": "Claw", "length": 2, "speed": 2, "behaviours": [{"class": "Teller", "strikesAt": 0.39}]},
            {"name": "Bite", "behaviours": [{"class": "Teller", "strikesAt": 1}]},
            {"name": "Dead", "behaviours": [{"class": "Teller"}]},
            {"name": "Buried"}],
           "transitions": [
            {"to": "Dead", "except": "Buried", "when": "Die"},
            {"from": "Dead", "to": "Buried", "after": 10},
            {"from": "Idle", "to": "Choose", "when": "Attack"},
            {"from": "Choose", "to": "Claw", "when": "Variant == 1"},
            {"from": "Choose", "to": "Bite", "when": "Variant != 1"},
            {"from": ["Claw", "Bite"], "to": "Idle", "after": 1}]},
          {"states": [
            {"name": "Stand"},
            {"name": "Walk", "loops": true,
             "events": [{"at": 0.5, "method": "Step", "argument": 2}, {"at": 0, "method": "Step", "argument": 1}]},
            {"name": "Hop", "events": [{"at": 1, "method": "Step"}]}],
           "transitions": [
            {"from": ["Stand", "Hop"], "to": "Hop", "when": "Hop"},
            {"from": "Stand", "to": "Walk", "when": ["Speed > 0.1", "!Die"]},
            {"from": "Walk", "to": "Stand", "when": "Speed < 0.2"}]}]}},
      "Template": {"Fighter": {
        "components": [{"class": "Animator", "controller": "Fighter"}, {"class": "Diary"}],
        "children": [{"name": "Spine", "children": [{"name": "Head"}]}]}}})"),
                IsEmpty());
    animator_ = &Make<Animator>("Fighter");
    diary_ = animator_->object().Get<Diary>();
    device_.Step();
  }

  Handle<Animator> animator_;
  Handle<Diary> diary_;
};

TEST_F(AnimatorTest, PlaysABlowInScaledTime) {
  animator_->SetBool(Attack, true);
  // The blow takes 30 frames. After 11 of them it is at 0.367, short of the strike at 0.39.
  StepFrames(11);
  EXPECT_THAT(diary_->Take(), ElementsAre("enter Claw"));
  // Neither the 30 frames at time scale 0 nor the 30 while disabled may move the blow on.
  device_.clock().timeScale(0);
  StepFrames(30);
  device_.clock().timeScale(1);
  animator_->enabled(false);
  StepFrames(30);
  EXPECT_THAT(diary_->Take(), IsEmpty());
  animator_->enabled(true);
  // The twelfth frame that counts: 12 / 30 = 0.4, just past 0.39.
  StepFrames(1);
  EXPECT_THAT(diary_->Take(), ElementsAre("strike Claw"));
  // Brings the count to 29, with the blow still going; the next frame ends it.
  StepFrames(17);
  EXPECT_TRUE(animator_->IsInState("Claw"));
  StepFrames(1);
  EXPECT_THAT(diary_->Take(), ElementsAre("exit Claw"));
  EXPECT_TRUE(animator_->IsInState("Idle"));
}

TEST_F(AnimatorTest, ALongFrameSkipsNothing) {
  // The Chooser makes 0 of this 1, so the blow is Bite.
  animator_->SetInt(Variant, 1);
  animator_->SetBool(Attack, true);
  animator_->SetFloat(Speed, 1);
  // One frame covers the whole bite and one and a half rounds of walking: steps at 0, 0.5, 1 and
  // 1.5. The first layer tells everything before the second begins. The strike at 1 comes before
  // the exit, although both fall at the end of the bite.
  device_.Step(1.6);
  EXPECT_THAT(diary_->Take(),
              ElementsAre("enter Bite", "strike Bite", "exit Bite", "step 1", "step 2", "step 1", "step 2"));
}

TEST_F(AnimatorTest, ATransitionFromAllStatesCutsABlowShort) {
  animator_->SetBool(Attack, true);
  StepFrames(11);
  // Leaves Claw before its strike. Die stays true for the 60 frames, yet Dead is entered just
  // once.
  animator_->SetBool(Die, true);
  StepFrames(60);
  EXPECT_THAT(diary_->Take(), ElementsAre("enter Claw", "exit Claw", "enter Dead"));
  // Dead gives way to Buried, which the transition on Die excepts. Otherwise the fighter would go
  // back to Dead while Die is true.
  device_.Step(10);
  StepFrames(2);
  EXPECT_THAT(diary_->Take(), ElementsAre("exit Dead"));
}

TEST_F(AnimatorTest, ATriggerIsUsedUpAndMayRestartAState) {
  for (int press = 0; press < 3; ++press) {
    // Each press starts Hop again after 20 frames, before its event at the end, so nothing is told
    // during the three presses.
    animator_->SetTrigger("Hop");
    StepFrames(20);
  }
  EXPECT_THAT(diary_->Take(), IsEmpty());
  StepFrames(90);
  // A single step in 90 frames shows that the trigger was used up and that Hop doesn't loop.
  EXPECT_THAT(diary_->Take(), ElementsAre("step 0"));
}

TEST_F(AnimatorTest, TransitionsInACircleEndWithTheFrame) {
  // 0.15 is above 0.1 and below 0.2, so Stand leads to Walk and Walk straight back. The step has
  // to end all the same, and in Stand.
  animator_->SetFloat(Speed, 0.15f);
  device_.Step();
  EXPECT_TRUE(animator_->IsInState("Stand"));
}

TEST_F(AnimatorTest, EachHasBehavioursParametersAndBonesOfItsOwn) {
  Animator& other = Make<Animator>("Fighter");
  const std::vector<Teller*> tellers = other.GetBehaviours<Teller>();
  animator_->SetBool(Attack, true);
  device_.Step();
  // One for Claw, Bite and Dead, in the order of the states, so the first is the one with 0.39.
  ASSERT_EQ(tellers.size(), 3u);
  EXPECT_EQ(tellers[0]->strikesAt, 0.39f);
  EXPECT_FALSE(tellers[0]->isArmed);
  EXPECT_TRUE(animator_->GetBehaviours<Teller>()[0]->isArmed);
  // The Chooser of the first fighter has set its own Variant to 1; the other's is still 0.
  EXPECT_EQ(other.GetInt(Variant), 0);
  EXPECT_EQ(&other.GetBone(HumanBone::Head)->Root(), &other.object());
  // The template has no such bone, which gives null and not an error.
  EXPECT_EQ(other.GetBone(HumanBone::LeftFoot), nullptr);
  // Attack is a Bool, so setting it as a Float is refused, as is a name that isn't a parameter.
  EXPECT_THROW(other.SetFloat(Attack, 1), types::ArgumentError);
  EXPECT_THROW(other.SetTrigger("Fly"), types::ArgumentError);
}

TEST_F(AnimatorTest, ItsCallbacksMayResetOrDestroyItOrFail) {
  struct Case {
    const char* at;
    std::function<void(Animator&)> act;
    std::vector<std::string> lines;
  };
  // Resetting inside a callback still tells the exit, but not twice when the callback is the exit
  // itself. No step follows in either frame although Speed was 1, so the reset clears the
  // parameters as well.
  const auto reset = [](Animator& animator) { animator.Reset(); };
  // After destruction nothing more is told, not even the exit.
  const auto destroy = [](Animator& animator) { Destroy(animator.object()); };
  // A failing callback doesn't stop the animator: the blow ends and the walk goes on, with steps
  // at 0, 0.5 and 1. The error goes to the log.
  const auto fail = [](Animator&) { throw types::Error("Ouch"); };
  const Case cases[] = {
      {"enter Claw", reset, {"enter Claw", "exit Claw"}},
      {"strike Claw", reset, {"enter Claw", "strike Claw", "exit Claw"}},
      {"exit Claw", reset, {"enter Claw", "strike Claw", "exit Claw"}},
      {"strike Claw", destroy, {"enter Claw", "strike Claw"}},
      {"strike Claw", fail, {"enter Claw", "strike Claw", "exit Claw", "step 1", "step 2", "step 1"}},
  };
  const CapturedLog log;
  for (const Case& each : cases) {
    Animator& animator = Make<Animator>("Fighter");
    const Handle<Diary> diary = animator.object().Get<Diary>();
    device_.Step();
    diary->answer = [&](const std::string& line) {
      if (line == each.at) each.act(animator);
    };
    animator.SetBool(Attack, true);
    animator.SetFloat(Speed, 1);
    // Long enough for the whole blow in one frame. The short step after it would show anything
    // left over.
    device_.Step(1.1);
    device_.Step();
    EXPECT_EQ(diary->Take(), each.lines) << each.at;
  }
  // Just one trouble for all the cases: resetting and destroying must not log any.
  EXPECT_THAT(log.troubles, ElementsAre(testing::HasSubstr("Ouch")));
}

TEST_F(AnimatorTest, MistakesAreToldWithTheirPlace) {
  // More of a state, a transition, and the end of the message.
  const std::array<std::string, 3> cases[] = {
      {"", R"("to": "Fly", "after": 1)", ":4:8: There is no state 'Fly' in this layer"},
      {"", R"("to": "B", "from": ["A", "C"], "after": 1)", ":4:27: There is no state 'C' in this layer"},
      {"", R"("to": "B", "when": "!Wet")", ":4:21: There is no parameter 'Wet'"},
      {"", R"("to": "B", "when": "X == 1")", R"(reads like "X < 0.5" or "X > 0.5")"},
      {"", R"("to": "B", "when": "!Go")", R"(reads like "Go")"},
      {"", R"("to": "B")", ":4:1: A transition needs 'when' or 'after'"},
      {R"(, "loops": true, "length": 0)", "",
       ":2:40: A state's length is 0 or more, and above 0 when it loops"},
      {R"(}, {"name": "A")", "", ":2:25: There is another state 'A' in this layer"},
      {R"(, "behaviours": [{"class": "Liar"}])", "", ":2:40: There is no state behaviour class 'Liar'"},
      {R"(, "behaviours": [{"class": "Chooser", "odds": 1}])", "", "There is no field 'odds' in Chooser"},
      {R"(, "events": [{"at": 1, "method": "Stomp"}])", "", ":2:46: No component takes the message 'Stomp'"},
  };
  for (const auto& [state, transition, mistake] : cases) {
    EXPECT_THAT(
        Load(
            R"({"AnimatorController": {"C": {"parameters": {"X": "Float", "Go": "Trigger"}, "layers": [{"states": [
{"name": "A")" +
            state + R"(},
{"name": "B"}], "transitions": [
{)" + transition +
            "}]}]}}}"),
        ElementsAre(EndsWith(mistake)));
  }
}

using ClipPlayerTest = StageTest;

TEST_F(ClipPlayerTest, PlaysOneClipAtATimeForItsLength) {
  ASSERT_THAT(Load(R"({"AnimationClip": {"Sway": {"loops": true}, "Open": {"length": 0.5}},
    "Template": {"Gate": {"components": [{"class": "ClipPlayer", "clips": ["Sway", "Open"], "playsByItself": true}]}}})"),
              IsEmpty());
  auto& player = Make<ClipPlayer>("Gate");
  // Sway has started without a call to Play, and it loops, so it is still playing after 5 seconds.
  device_.Step(5);
  EXPECT_TRUE(player.IsPlaying("Sway"));
  player.Play("Open");
  // Open lasts 15 frames for its length of 0.5: still playing after 14, over with one more.
  StepFrames(14);
  EXPECT_TRUE(player.IsPlaying("Open"));
  EXPECT_FALSE(player.IsPlaying("Sway"));
  StepFrames(1);
  EXPECT_FALSE(player.IsPlaying("Open"));
  EXPECT_THROW(player.Play("Close"), types::KeyNotFoundError);
}

}  // namespace
}  // namespace engine
