/*
 * Checks whether the entity that starts the tutorial survives its first frame, how a flow walks
 * through its steps and saves its progress, and how highlights change the objects they sit on. The
 * start and the highlights run in the scene of QuestsTest, the flows in the plainer RulesTest with
 * a store in memory. The fakes for the start and the flows write the calls they get into a story_
 * string, so one comparison checks both which calls came and in what order.
 */
#include "core/db/tables/services.h"
#include "core/models/match_mode.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "ecs/systems.h"
#include "quests/generated/tutorial_context.h"
#include "quests/tutorial/health_condition.h"
#include "quests/tutorial/highlights.h"
#include "quests/tutorial/progress_stores.h"
#include "quests/tutorial/tutorial_flow.h"
#include "quests/tutorial_related_object.h"
#include "quests_test.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_matcher.h"

namespace {

using namespace Game::Ui::Tutorial::Highlight;
using namespace Libs::MvTutorial;
using namespace Core::Models::MatchMode;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

// --- the start

class TutorialStart : public QuestsTest, ITutorialRelatedObject {
 protected:
  // The settings and both fakes must be in place before Begin, which composes the scene. The
  // entity comes last, so that the single Step is the first frame in which it exists.
  void BeginDebugBuild(bool enableTutorial) {
    isDebug = true;
    auto& settings = Table<Db::BuildSetting::Impls::DebugSettingsBase>();
    settings.enableTutorial = enableTutorial;
    Fake<Db::BuildSetting::IDebugSettingsBase>(settings);  // a release build has none
    // The base is private, so this conversion works only inside the class.
    Fake<ITutorialRelatedObject>(static_cast<ITutorialRelatedObject&>(*this));
    Begin();
    contexts().tutorial().CreateEntity()->isInitTutorial(true);
    Step();
  }

  std::string story_;

 private:
  void HandleStartTutorial() override { story_ += "start"; }
  void HandleCompleteTutorial() override { story_ += "complete"; }
};

TEST_F(TutorialStart, IsLeftAloneWhereTheTutorialIsSwitchedOn) {
  BeginDebugBuild(/*enableTutorial=*/true);
  EXPECT_EQ(story_, "");
  EXPECT_EQ(contexts().tutorial().entities().size(), 1u);
}

// After that one Step the entity is gone, HandleCompleteTutorial has been called without
// HandleStartTutorial before it, and one signal to display offers is there.
TEST_F(TutorialStart, BecomesItsEndWithinTheFrameWhereItIsSwitchedOff) {
  BeginDebugBuild(/*enableTutorial=*/false);
  EXPECT_EQ(story_, "complete");
  EXPECT_TRUE(contexts().tutorial().entities().empty());
  EXPECT_EQ(contexts().signal().GetGroup(SignalMatcher::SignalDisplayOffers()).size(), 1u);
}

TEST_F(TutorialStart, IsBoundInTheRegularModeOnly) {
  for (const EMatchMode mode : {EMatchMode::Regular, EMatchMode::Sandbox}) {
    Project().Resolve<IMatchModeService>().SetMode(mode);
    // Each mode gets a new child container, since a binding made for Regular would still be there
    // when Sandbox is checked.
    const auto scene = std::make_shared<inject::Container>(Project().shared_from_this());
    Modules::Quests::BindTutorialStart(*scene);
    EXPECT_EQ(scene->IsBound<ecs::IExecuteSystem>(), mode == EMatchMode::Regular);
  }
}

// --- flows

struct Lesson final : IStepExecutor, ICondition {
  // One object is both the executor and the condition of a step: a test ends the step by setting
  // done and reads the calls in story. That string belongs to the fixture and must outlive the
  // lesson. Lesson 0 writes +0 when it is executed and -0 when it is reset.
  Lesson(int index, std::string& story) : name(std::to_string(index)), story(story) {}

  int DelayFramesAfterReset() const override { return delay; }
  void Execute() override { story += "+" + name; }
  void Reset() override { story += "-" + name; }
  const rx::ReactiveValue<bool>& Satisfied() const override { return done; }
  void Configure() override {}
  void Clear() override {}

  std::string name;
  std::string& story;
  int delay = 0;
  rx::ReactiveValue<bool> done;
};

class Flows : public RulesTest {
 protected:
  Flows() {
    std::vector<Libs::MvTutorial::Step> steps;
    for (int index = 0; index < 3; ++index) {
      const auto& lesson = lessons_.emplace_back(std::make_shared<Lesson>(index, story_));
      steps.push_back({lesson->name, index, lesson, lesson});
    }
    flow_.emplace(steps, "Basics", store_);
    flow_->CompletedStepIndex = store_.LoadTutorialStepByType("Basics");
    flow_->SetCompleteAction([this] { story_ += " end"; });
  }

  std::string story_;
  std::vector<std::shared_ptr<Lesson>> lessons_;
  Impl::InMemoryTutorialPersistenceManager store_;
  // Declared last and so destroyed first, before the store and the lessons it was built with.
  std::optional<Impl::TutorialFlow> flow_;
};

// Lesson 0 asks for a delay of 3 frames after its reset, so after two frames the story still ends
// in -0, though step 0 is saved already. The third frame brings +1. The other lessons have no
// delay and follow within the assignments to done, without a frame. At the end every lesson is
// reset once more, which gives the last -0-1-2 before the complete action.
TEST_F(Flows, ShowOneStepAfterTheOtherAndRunOnce) {
  const auto start = std::make_shared<Lesson>(9, story_);
  flow_->SetStartCondition(start).Configure();
  lessons_[0]->delay = 3;
  start->done.value(true);
  lessons_[0]->done.value(true);
  Step(2);
  EXPECT_EQ(story_, "+0-0");
  EXPECT_EQ(store_.LoadTutorialStepByType("Basics"), 0);
  Step();
  lessons_[1]->done.value(true);
  lessons_[2]->done.value(true);
  EXPECT_EQ(story_, "+0-0+1-1+2-2-0-1-2 end");
  EXPECT_TRUE(store_.LoadTutorialInfoByType("Basics")->Completed);

  flow_->ActivateTutorialFlow();
  EXPECT_FALSE(flow_->Running());
  EXPECT_THAT(TakeErrors(),
              ElementsAre("Cannot activate tutorial, it has already been completed! Info: Basics"));
}

// A condition that holds before its step is shown gives no later change to wait for, so the flow
// has to look at its present value. SetAndNotify then repeats the same value, which must not
// finish the step a second time: the story stays at +0-0+1.
TEST_F(Flows, ShowAndFinishOnceAStepThatIsDoneAlready) {
  lessons_[0]->done.value(true);
  flow_->ActivateTutorialFlow();
  lessons_[0]->done.SetAndNotify(true);
  EXPECT_EQ(story_, "+0-0+1");
  lessons_[1]->done.value(true);
  lessons_[1]->done.SetAndNotify(true);
  EXPECT_EQ(story_, "+0-0+1-1+2");
}

// Neither a lesson nor the complete action is called when the flow was never activated; the store
// alone changes.
TEST_F(Flows, ThatAreCompletedUnbegunOnlySave) {
  flow_->Complete();
  EXPECT_EQ(story_, "");
  EXPECT_TRUE(store_.LoadTutorialInfoByType("Basics")->Completed);
}

TEST_F(Flows, CanWaitForAnEntitysHealth) {
  Start();
  Game::Tutorial::Conditions::ItemWithHealthChangedCondition condition(Player(), 5);
  condition.Configure();
  // The limit itself counts: with a limit of 5, health 6 does not satisfy the condition, while 5
  // and 4 do.
  for (const auto& [health, isSatisfied] : {std::pair{6.f, false}, {5.f, true}, {4.f, true}}) {
    Player().ReplaceHealth(health);
    Step();
    EXPECT_EQ(condition.Satisfied().value(), isSatisfied) << health;
  }
}

// Both saves are queued while the store lives and run after it is gone, so the queued work must
// not depend on the store itself.
TEST(TutorialProgress, IsThatOfTheLastSaveWhicheverThreadIsQuickerAndOutlastsItsStore) {
  struct : Utils::ISeparateThreadExecutor<std::string> {
    void Execute(std::function<std::string()> work, std::function<void(std::string)> then) override {
      // Each new job goes to the front, so running the list from its start runs the latest save
      // first.
      lastFirst.insert(lastFirst.begin(), [=] { then(work()); });
    }
    std::vector<std::function<void()>> lastFirst;
  } threads;
  const auto prefs = std::make_shared<MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager>();
  {
    Impl::TutorialPersistenceManager store(threads, prefs);
    store.SaveTutorialInfo({"Basics", 1, false, "half"});
    store.SaveTutorialInfo({"Basics", 2, true});
    // Nothing has been written yet, and a type without a saved entry gives -1.
    EXPECT_EQ(store.LoadTutorialStepByType("Basics"), -1);
  }
  // The save of step 2 runs first and that of step 1 after it. The older one must not overwrite
  // the newer, so the text keeps step 2 and has no trace of "half".
  for (const auto& save : threads.lastFirst) save();
  EXPECT_EQ(prefs->GetValue<std::string>("Tut - Basics"),
            R"({"Type":"Basics","CompletedStepIndex":2,"Completed":true,"Data":null})");
  EXPECT_EQ(Impl::TutorialPersistenceManager(threads, prefs).LoadTutorialStepByType("Basics"), 2);
}

// --- highlights

using Highlights = QuestsTest;

TEST_F(Highlights, TurnTheirFingerAwayFromTheEdgesAndGoWithIt) {
  const std::pair<types::Vector3, float> cases[] = {
      {{0, 0, 0}, 0}, {{900, 0, 0}, -90}, {{900, -500, 0}, -180}, {{0, -500, 0}, -270}};
  for (const auto& [place, degrees] : cases) {
    const auto element = engine::SceneObject::Create("Button", canvas_.Get());
    element->localPosition(place);
    const engine::Handle highlight = &element->Add<Finger::FingerUpElementHighlight>();
    highlight->Highlight();
    Step(3);
    // The finger is made after the button and under the same canvas, so it is the last child, even
    // though the buttons of earlier rounds are still there.
    const engine::Handle finger = canvas_->children().back();
    // DeltaAngle compares around the full circle, so that 270 and -90 degrees count as the same.
    EXPECT_NEAR(types::DeltaAngle(finger->localRotation().ToEuler().z, degrees), 0, 0.01) << place.ToString();
    EXPECT_EQ(finger->position(), element->position());
    EXPECT_TRUE(finger->Get<engine::Animator>()->IsInState("Up"));
    highlight->Reset();
    // Reset removes the finger and the highlight component too; both handles must be empty at
    // once, without another frame.
    EXPECT_FALSE(finger || highlight);
  }

  // This object has no canvas above it, so the highlight reports an error where it would turn the
  // finger.
  engine::SceneObject::Create("Stray")->Add<Finger::FingerElementHighlight>().Highlight();
  Step(2);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("SetOrientation CanvasScaler or cameraUI not found")));
}

TEST_F(Highlights, ColourAnImageOrShowOneFrame) {
  const auto element = engine::SceneObject::Create("Button", canvas_.Get());
  auto& image = element->Add<engine::Image>();
  image.color(types::Color::Red);
  auto& tint = element->Add<ImageColorHighlight>();
  tint.Highlight();
  EXPECT_EQ(image.color(), types::Color::Green);
  // The colour from before the highlight has to come back, which is why the image was made red and
  // not left at its default.
  tint.Reset();
  EXPECT_EQ(image.color(), types::Color::Red);

  const auto border = engine::SceneObject::Create("Border", element.Get());
  border->Add<engine::Image>();
  border->SetActive(false);
  auto& frame = element->Add<FrameElementHighlight>();
  frame.Highlight();
  // The second call must not add a second frame: the hidden border and one visible green frame
  // make two children.
  frame.Highlight();
  // An ASSERT, because the next lines read the second child and could not go on without it.
  ASSERT_THAT(element->children(), SizeIs(2));
  EXPECT_TRUE(element->children()[1]->ActiveInHierarchy());
  EXPECT_EQ(element->children()[1]->Get<engine::Image>()->color(), types::Color::Green);
  // Reset also takes the component off the button, so the reference must not be used after this
  // line.
  frame.Reset();
  Step();
  EXPECT_THAT(element->children(), SizeIs(1));
  EXPECT_EQ(element->Get<FrameElementHighlight>(), nullptr);
}

}  // namespace
