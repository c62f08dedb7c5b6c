/*
 * Builds a small world of one location and a game canvas in which tests can play missions. The
 * constructor registers the modules and fakes; Begin then composes the scene, hooks a recorder to
 * the signal bus and starts the game. After that a test turns quest texts into a graph with
 * MissionOf, hands it over with Take and feeds it with Deliver, while the recorder keeps a line
 * for each mission or quest signal it hears.
 */
#include "quests_test.h"

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/rendering/camera.h"
#include "game_canvas.h"

namespace {

struct UiCamera final : Game::Models::Camera::IUiCameraHolder {
  engine::Handle<engine::Camera> camera;
  engine::Camera* GetCamera() const override { return camera.Get(); }
};

}  // namespace

QuestsTest::QuestsTest() {
  using namespace Ecs::Views::Linkable::Impl::Location;
  UseSurvival();
  Use(Modules::Quests::RegisterSystems, Modules::Quests::BindMissionsAndQuests,
      Modules::Quests::BindTutorial);

  location_ = &engine::SceneObject::Create("Location")->Add<LocationView>();
  location_->locationName = "Bay";
  Fake<ILocationViewHolder>(*location_);

  canvas_ = &MakeGameCanvas();
  const auto holder = std::make_shared<UiCamera>();
  holder->camera = canvas_->GetInChildren<engine::Camera>();
  Fake<Game::Models::Camera::IUiCameraHolder>(holder);
}

void QuestsTest::Begin() {
  using namespace Game::Signals::MissionsAndQuests;
  Compose();
  CreateLocation(contexts().game(), *location_);
  inject::SignalBus& bus = GameScene().signals();
  // Each listener copies tell by [=], and with it the pointer to this fixture, so tell may go out
  // of scope when Begin returns. They subscribe before Start and so hear what is fired while the
  // game starts.
  const auto tell = [this](std::string line) { told_.push_back(std::move(line)); };
  bus.Subscribe<SignalMissionCreated>([=](const SignalMissionCreated& s) { tell(s.Name + " created"); });
  bus.Subscribe<SignalMissionStarted>([=](const SignalMissionStarted& s) {
    tell(s.Name + " started" + (s.PreviousMission ? " after " + *s.PreviousMission : ""));
  });
  bus.Subscribe<SignalMissionStopped>([=](const SignalMissionStopped& s) { tell(s.Name + " stopped"); });
  bus.Subscribe<SignalMissionCompleted>(
      [=](const SignalMissionCompleted& s) { tell(s.Name + " completed"); });
  bus.Subscribe<SignalMissionQuestStarted>(
      [=](const SignalMissionQuestStarted& s) { tell(s.QuestName + " started"); });
  bus.Subscribe<SignalMissionQuestCompleted>(
      [=](const SignalMissionQuestCompleted& s) { tell(s.QuestName + " completed"); });
  Start();
}

// Numbers the quests from 1 and lets each name the next as the output of its CompleteQuestNode.
// MissionOf("A", {x, y}) makes node 1, titled A1, with output ["2"], and node 2, titled A2, with
// output []. The list must not be empty, as the graph starts at node 1.
QuestsTest::Graph QuestsTest::MissionOf(const std::string& name, const std::vector<std::string>& quests) {
  std::string nodes;
  for (std::size_t number = 1; number <= quests.size(); ++number) {
    const std::string next = number < quests.size() ? fmt::format(R"("{}")", number + 1) : "";
    nodes += fmt::format(
        R"({4}"{0}": {{"class": "QuestInfoNode", "title": "{1}{0}", "descriptionLocKey": "task_1", "ports": {{"output":
        {{"class": "StartStepNode", "ports": {{"children": [{2}], "output":
          {{"class": "CompleteQuestNode", "ports": {{"output": [{3}]}}}}}}}}}}}})",
        number, name, quests[number - 1], next, number > 1 ? "," : "");
  }
  return ReadAsset<Game::Models::Mission::MissionGraph>(
      name, R"({"firstStartQuestInfo": "1", "nodes": {)" + nodes + "}}");
}

// The text in ports is pasted between the braces of the node's ports, so it takes JSON members
// without braces of their own.
std::string QuestsTest::Obtain(int amount, EObjectType type, const std::string& ports) {
  return fmt::format(R"({{"class": "ObtainItemsOfSameTypeQuestStepNode", "title": "Get", "amount": {},
                         "objectType": "{}", "source": "Harvest", "ports": {{{}}}}})",
                     amount, types::EnumName(type), ports);
}

void QuestsTest::Take(const Graph& graph) {
  contexts().missionAction().CreateEntity()->AddCreateMission(graph);
  Step(3);
}

// Fires the signal alone and puts nothing into a container itself.
void QuestsTest::Deliver(int count, EObjectType type, std::optional<Source> source, bool isInventory) {
  Game::Signals::Container::SignalAddItemInContainer signal;
  signal.ObjectType = type;
  signal.AddedCount = count;
  signal.Source = source;
  signal.IsInventoryOrInbox = isInventory;
  GameScene().signals().Fire(signal);
  Step(4);
}
