/*
 * Plays tweens, sequences and delayed calls on a device that is stepped by hand, and checks the
 * values and callbacks frame by frame. A tween reads its start through a getter, writes through a
 * setter and ends by completing, by being killed or with its target. A sequence lays tweens,
 * pauses and calls on one time line that can loop and be eased as a whole. Watch() gives the value
 * after each frame, while Note() makes callbacks that record their names.
 */
#include "tween/tween.h"

#include <gmock/gmock.h>

#include <cmath>

#include "captured_log.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "tween/object_tweens.h"
#include "tween/text_tweens.h"

namespace {

using testing::ElementsAre;
using testing::FloatEq;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Pointwise;

// A quarter has an exact binary value, so times add up without rounding and most values can be
// compared exactly.
constexpr float StepSeconds = 0.25f;

class TweenTest : public testing::Test {
 protected:
  void Step(int frames = 1) {
    for (int i = 0; i < frames; ++i) device.Step(StepSeconds);
  }
  // The value after each of the next frames.
  std::vector<float> Watch(int frames) {
    std::vector<float> values;
    for (int i = 0; i < frames; ++i) {
      Step();
      values.push_back(value);
    }
    return values;
  }
  tween::Tween ValueTo(float end, float duration) {
    return tween::To([this] { return value; }, [this](float next) { value = next; }, end, duration);
  }
  std::function<void()> Note(std::string name) {
    return [this, name] { notes.push_back(name); };
  }

  engine::Device device;
  float value = 0;
  std::vector<std::string> notes;
};

TEST_F(TweenTest, LeadsAValueToItsEnd) {
  auto tween = ValueTo(16, 1).SetDelay(StepSeconds).OnComplete(Note("complete")).OnEnd(Note("end"));
  value = 0;
  // The first frame is used up by the delay. After it the value is 16 * (1 - (1 - t)^2), which
  // gives 7, 12 and 15 for t = 0.25, 0.5 and 0.75. Elapsed() leaves out the delay.
  EXPECT_THAT(Watch(4), ElementsAre(0, 7, 12, 15)) << "slowing down, unless told otherwise";
  EXPECT_TRUE(tween);
  EXPECT_FLOAT_EQ(tween.Elapsed(), 0.75f);
  EXPECT_THAT(notes, IsEmpty());
  Step();
  EXPECT_EQ(value, 16);
  EXPECT_FALSE(tween);
  EXPECT_TRUE(tween.IsComplete());
  EXPECT_THAT(notes, ElementsAre("complete", "end"));
}

TEST_F(TweenTest, FollowsTheTimeScaleUnlessToldOtherwise) {
  device.clock().timeScale(0);
  // Even a delay of 0 is not over while the game's time stands still.
  tween::DelayedCall(0, Note("scaled"));
  tween::DelayedCall(2 * StepSeconds, Note("unscaled")).SetUnscaled();
  Step(3);
  EXPECT_THAT(notes, ElementsAre("unscaled"));
  device.clock().timeScale(1);
  Step();
  EXPECT_THAT(notes, ElementsAre("unscaled", "scaled"));
}

TEST_F(TweenTest, FirstMovesInTheNextFrame) {
  const auto hook = device.frame().On(engine::Moment::Update, [&] {
    if (device.clock().frameCount() == 1) tween::DelayedCall(0, Note("call"));
  });
  Step();
  EXPECT_THAT(notes, IsEmpty());
  Step();
  EXPECT_THAT(notes, ElementsAre("call"));
}

TEST_F(TweenTest, EndsWithOrWithoutCompleting) {
  int target = 0;
  auto killed = ValueTo(1, 1).SetTarget(target).OnComplete(Note("killed")).OnEnd(Note("end"));
  tween::KillAll(target);
  // A killed tween calls OnEnd but not OnComplete and leaves the value where it is. CompleteAll()
  // first moves the value to its end.
  EXPECT_FALSE(killed);
  EXPECT_EQ(value, 0);
  ValueTo(2, 1).SetTarget(target).OnComplete(Note("complete"));
  tween::CompleteAll(target);
  EXPECT_EQ(value, 2);
  EXPECT_THAT(notes, ElementsAre("end", "complete"));
  value = 5;
  Step(5);
  EXPECT_EQ(value, 5);
}

TEST_F(TweenTest, EndsQuietlyWithItsTarget) {
  const auto object = engine::SceneObject::Create("target");
  ValueTo(1, 1).SetTarget(*object).OnEnd(Note("end"));
  tween::DelayedCall(0, Note("call")).SetTarget(*object);
  // The sequence has no target of its own, but its part does, and that is enough to end it without
  // a callback.
  tween::Sequence().Append(tween::Move(*object, {1, 0, 0}, 1)).OnEnd(Note("sequence"));
  auto killed = ValueTo(1, 1).SetTarget(*object).OnEnd(Note("killed"));
  auto completed = ValueTo(1, 1).SetTarget(*object).OnComplete(Note("completed"));
  engine::Destroy(*object);
  killed.Kill();
  completed.Complete();
  Step(5);
  EXPECT_EQ(value, 0);
  EXPECT_THAT(notes, IsEmpty());
  tween::KillAll(*object);
}

TEST_F(TweenTest, CompletingSparesTheTweenThatTakesItsPlace) {
  tween::Tween current = ValueTo(1, 1);
  // The callback puts a new tween into the handle on which Complete() is running. Complete() must
  // stay with the old one, so that the new one can play its four frames.
  current.OnComplete([&] { current = ValueTo(2, 1); });
  current.Complete();
  Step(4);
  EXPECT_EQ(value, 2);
}

TEST_F(TweenTest, RestartsFromItsOwnStartToAnotherEnd) {
  value = 8;
  auto tween = ValueTo(0, 1).SetEase(tween::Linear);
  Step(2);
  EXPECT_EQ(value, 4);
  // Starts again from 8, where the tween began, and not from the present 4. With 0.5 seconds to
  // reach 16 the next frame gives 12.
  tween.RestartTo(16.0f, tween.Elapsed());
  EXPECT_THAT(Watch(2), ElementsAre(12, 16));
  EXPECT_THROW(tween.RestartTo(1.0f, 1), types::InvalidOperationError);
}

TEST_F(TweenTest, Loops) {
  auto yoyo = ValueTo(4, 1).SetEase(tween::Linear).SetLoops(tween::Endless, tween::Loop::Yoyo);
  EXPECT_THAT(Watch(9), ElementsAre(1, 2, 3, 4, 3, 2, 1, 0, 1));
  yoyo.Kill();
  value = 0;
  ValueTo(4, 1).SetEase(tween::Linear).SetLoops(2);
  // The end of the first lap already shows the start of the second, hence 0 instead of 4. Only the
  // last lap stays at its end.
  EXPECT_THAT(Watch(9), ElementsAre(1, 2, 3, 0, 1, 2, 3, 4, 4));
}

TEST_F(TweenTest, SequencesPlayTheirPartsInOrder) {
  float other = 0;
  tween::Sequence sequence;
  sequence.Append(ValueTo(4, 1).SetEase(tween::Linear))
      .Join(tween::To([&] { return other; }, [&](float next) { other = next; }, 1.0f, 0))
      .AppendInterval(0.5f)
      .AppendCall(Note("call"))
      .Append(ValueTo(0, 0.5f).SetEase(tween::Linear))
      .InsertCall(0, Note("start"))
      .OnComplete(Note("complete"));
  EXPECT_THAT(Watch(7), ElementsAre(1, 2, 3, 4, 4, 4, 2));
  EXPECT_EQ(other, 1);
  EXPECT_THAT(notes, ElementsAre("start", "call"));
  Step();
  EXPECT_EQ(value, 0);
  EXPECT_THAT(notes, ElementsAre("start", "call", "complete"));
}

TEST_F(TweenTest, SequencesLoopAndCatchUpInLongFrames) {
  tween::Sequence pulse;
  pulse.Append(ValueTo(2, 0.5f).SetEase(tween::Linear))
      .Append(ValueTo(1, 0.5f).SetEase(tween::Linear))
      .AppendCall(Note("lap"))
      .SetLoops(tween::Endless);
  EXPECT_THAT(Watch(6), ElementsAre(1, 2, 1.5f, 0, 1, 2));
  EXPECT_THAT(notes, ElementsAre("lap"));
  // Goes from 1.5 to 4.5 seconds in one frame. The laps that end at 2, 3 and 4 seconds each make
  // their call, and half a second into the next lap the value is 2.
  device.Step(3);
  EXPECT_EQ(value, 2);
  EXPECT_THAT(notes, ElementsAre("lap", "lap", "lap", "lap"));
}

TEST_F(TweenTest, ASequencesEaseBendsItsInnerTimes) {
  tween::Sequence sequence;
  sequence.Append(ValueTo(1, 2).SetEase(tween::Linear)).InsertCall(1, Note("half")).SetEase(tween::InCubic);
  Step(6);
  // After 1.5 of 2 seconds the ease gives 0.75^3 = 0.421875, so the inner time is about 0.84 and
  // the call at 1 is still ahead. The next frame gives about 1.34.
  EXPECT_FLOAT_EQ(value, 0.421875f);
  EXPECT_THAT(notes, IsEmpty());
  Step();
  EXPECT_THAT(notes, ElementsAre("half"));
}

TEST_F(TweenTest, ACallbackMayEndItsSequence) {
  tween::Sequence sequence;
  // Killing the sequence from its own call must also stop the calls that are due in the same
  // frame.
  sequence.AppendCall([&] { sequence.Kill(); }).AppendCall(Note("later")).OnComplete(Note("complete"));
  Step(2);
  EXPECT_THAT(notes, IsEmpty());
}

TEST_F(TweenTest, ExceptionsAreLoggedAndTheNextOneRuns) {
  CapturedLog log;
  tween::DelayedCall(0, [] { throw std::runtime_error("callback"); }).OnEnd(Note("end"));
  tween::To([] { return 0.0f; }, [](float) { throw std::runtime_error("setter"); }, 1.0f, 1);
  tween::DelayedCall(0, Note("next"));
  Step(2);
  // The setter fails once although two frames are played, so a tween whose setter throws is ended.
  // A failing callback does not keep OnEnd from running.
  EXPECT_THAT(log.lines, ElementsAre("callback", "setter"));
  EXPECT_THAT(notes, ElementsAre("end", "next"));
}

TEST_F(TweenTest, MovesSceneObjects) {
  const auto object = engine::SceneObject::Create("object");
  object->localRotation(types::Quaternion::FromEuler({0, 350, 0}));
  tween::Move(*object, {0, 4, 0}, 1).SetEase(tween::Linear);
  tween::ScaleY(*object, 3, 1).SetEase(tween::Linear);
  tween::Rotate(*object, types::Vector3{0, 30, 0}, 1).SetEase(tween::Linear);
  Step(2);
  EXPECT_EQ(object->position(), (types::Vector3{0, 2, 0}));
  EXPECT_EQ(object->localScale(), (types::Vector3{1, 2, 1}));
  // From 350 to 30 degrees it is 40 degrees forward through 0, so halfway is 10. The long way
  // round would give 190.
  EXPECT_NEAR(object->rotation().ToEuler().y, 10, 1e-3) << "the short way";
  Step(2);
  EXPECT_NEAR(object->rotation().ToEuler().y, 30, 1e-3);
}

TEST_F(TweenTest, ShakesEndWhereTheyBegan) {
  const auto object = engine::SceneObject::Create("object");
  const types::Vector3 start{1, 2, 3};
  object->localPosition(start);
  tween::ShakePosition(*object, 2, 0.5f, 10, 90);
  float farthest = 0;
  // Thirty frames of 0.07 make 2.1 seconds, just past the 2 of the shake, so the position must be
  // back exactly at the start.
  for (int i = 0; i < 30; ++i) {
    device.Step(0.07);
    farthest = std::max(farthest, types::Distance(object->localPosition(), start));
  }
  EXPECT_GT(farthest, 0.1f);
  EXPECT_LE(farthest, 0.5f);
  EXPECT_EQ(object->localPosition(), start);
}

TEST(Eases, StartAndEndInPlace) {
  for (const tween::Ease& ease :
       {tween::Ease(tween::Linear), tween::Ease(tween::OutQuad), tween::Ease(tween::InCubic),
        tween::Ease(tween::InQuint), tween::Ease(tween::InBack), tween::Ease(tween::OutBack),
        tween::InBackBy(0.5f), tween::OutBackBy(0.5f)}) {
    EXPECT_EQ(ease(0), 0);
    EXPECT_EQ(ease(1), 1);
  }
  // The back eases overshoot by a tenth near these points. One mirrors the other: InBack(0.42) is
  // 1 - OutBack(0.58).
  EXPECT_NEAR(tween::OutBack(0.58f), 1.1f, 1e-3);
  EXPECT_NEAR(tween::InBack(0.42f), -0.1f, 1e-3);
}

TEST_F(TweenTest, SecondsThatAreNoNumberCountAsZero) {
  const tween::Tween tweens[] = {ValueTo(4, NAN), ValueTo(4, StepSeconds).SetDelay(NAN),
                                 tween::Sequence().AppendInterval(NAN).InsertCall(NAN, Note("call"))};
  Step();
  for (const tween::Tween& tween : tweens) EXPECT_TRUE(tween.IsComplete());
  EXPECT_EQ(value, 4);
  EXPECT_THAT(notes, ElementsAre("call"));
}

TEST_F(TweenTest, SecondsBelowZeroCountAsZero) {
  const tween::Tween tween = ValueTo(4, -1);
  tween::DelayedCall(-0.01f, Note("call"));
  Step();
  EXPECT_TRUE(tween.IsComplete());
  EXPECT_EQ(value, 4);
  EXPECT_THAT(notes, ElementsAre("call"));
}

TEST_F(TweenTest, OneThatTakesForEverStaysAtItsStartUntilItIsEnded) {
  value = 1;
  tween::Tween endless = ValueTo(4, INFINITY).OnComplete(Note("complete")).OnEnd(Note("end"));
  const auto shaken = engine::SceneObject::Create();
  tween::ShakePosition(*shaken, INFINITY, 1, 10, 90);
  EXPECT_THAT(Watch(2), ElementsAre(1, 1));
  EXPECT_EQ(shaken->position(), types::Vector3::Zero);
  // There is no end to jump to, so the tween is only ended: the value stays at 1 and OnComplete is
  // not called.
  endless.Complete();
  EXPECT_EQ(value, 1);
  EXPECT_THAT(notes, ElementsAre("end"));
}

TEST_F(TweenTest, MayBeCompletedByItsOwnSetter) {
  for (const bool inSequence : {false, true}) {
    tween::Tween running;
    const auto set = [&](float next) {
      running.Complete();
      // Written after Complete(), so an end value set during that call would be overwritten, in
      // the first frame by 3.5. To end at 8, the tween must write its end once this setter has
      // returned.
      value = next;
    };
    running = tween::To([] { return 0.0f; }, set, 8, 1);
    // The setter refers to the variable, so from here on it completes the whole sequence from
    // inside one of its parts.
    if (inSequence) running = tween::Sequence().Append(running);
    running.OnComplete(Note("complete")).OnEnd(Note("end"));
    Step();
    EXPECT_EQ(value, 8);
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre("complete", "end"));
  }
}

TEST_F(TweenTest, SequenceStopsAtTheCallThatDestroysItsTarget) {
  const auto object = engine::SceneObject::Create("target");
  tween::Sequence inner;
  inner.AppendCall([&] { engine::Destroy(*object); }).AppendCall(Note("inner"));
  tween::Sequence outer;
  // The target belongs to the outer sequence, but its loss must also stop the inner one between
  // two calls.
  outer.Append(inner).AppendCall(Note("outer")).SetTarget(*object).OnComplete(Note("complete"));
  Step(2);
  EXPECT_FALSE(object);
  EXPECT_FALSE(outer);
  EXPECT_THAT(notes, IsEmpty());
}

TEST_F(TweenTest, TypesWholeLettersOverTheOldTextAndCutsNoTag) {
  struct Case {
    const char* before;
    std::vector<std::string> frames;
  };
  const Case cases[] = {
      {"1234", {"+234", "+534", "+564", "+567"}},
      {"1234", {"+234", "+534", "+54", "+5"}},
      {"", {"ä", "ä<", "ä<3", "ä<3€"}},
      {"", {"a<b></b>", "a<b>b</b>", "a<b>bc</b>", "a<b>bc</b>d"}},
  };
  engine::Text& widget = engine::SceneObject::Create()->Add<engine::Text>();
  for (const auto& [before, frames] : cases) {
    tween::Type(widget, frames.back(), 4 * StepSeconds).SetEase(tween::Linear);
    // Set after Type() was called: the old text is only read when the tween begins to move.
    widget.text(before);
    for (const std::string& expected : frames) {
      Step();
      EXPECT_EQ(widget.text(), expected);
    }
  }
}

}  // namespace
