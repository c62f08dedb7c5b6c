#include <benchmark/benchmark.h>

#include "analytics/client/client.h"
#include "analytics/client/models/wire_models.h"
#include "engine/objects/scene_object.h"
#include "ratio.h"
#include "store/sql.h"
#include "web/network.h"

namespace {

using namespace Plugins::MvAnalytics;

constexpr int EventCount = 50;

// Answers at once and keeps nothing.
class NoNetwork final : public web::Transport {
 public:
  void Begin(web::Request, std::shared_ptr<web::Call> call) override { call->Answer(200); }
  void Step() override {}
};

types::ValueMap Parameters() { return {{"object_type", "Axe"}, {"count", 3}, {"source", "Craft"}}; }

// An event with its parameters, from the call to the end of its request, against the two inserts and two
// deletes that it needs, made with prepared statements on a database of the same settings. A numbered event,
// as the game's own are, also has its counter read and written on both sides.
void RecordingAnEvent(benchmark::State& state) {
  const bool isNumbered = state.range(0) != 0;
  engine::Device device;
  device.Part<web::Network>().Use<NoNetwork>();
  const auto object = engine::SceneObject::Create("Client");
  object->SetActive(false);
  auto& client = object->Add<Impl::MvAnalytics>();
  client.Auth.ServerUrl = "https://service.invalid";
  object->SetActive(true);

  store::sql::Connection plain(device.settings().persistentData / "plain.sqlite");
  plain.Execute(
      "PRAGMA locking_mode = EXCLUSIVE; PRAGMA synchronous = OFF; PRAGMA journal_mode = WAL;"
      "CREATE TABLE Events (Id INTEGER PRIMARY KEY, Json TEXT);"
      "CREATE TABLE Segments (Id INTEGER PRIMARY KEY, Json TEXT, EventId INTEGER);"
      "CREATE TABLE Numbers (Id INTEGER PRIMARY KEY, Key TEXT, Number INTEGER);"
      "INSERT INTO Numbers VALUES (1, 'craft', 0)");
  const std::string key = "craft";
  const std::string event = StoredJson(MvEventModel(key, Parameters(), 1, 0));
  const std::string segment = StoredJson(Parameters());
  std::int64_t id = 0;

  Compare(
      state,
      [&] {
        for (int i = 0; i < EventCount; ++i)
          client.Events().RecordEventAsync(key, Parameters(), isNumbered, 1, 0);
        device.Step(0);
      },
      [&] {
        for (int i = 0; i < EventCount; ++i, id += 2) {
          if (isNumbered) {
            plain.Prepare("SELECT Number FROM Numbers WHERE Key = ?").Bind(key).Step();
            plain.Prepare("UPDATE Numbers SET Number = ? WHERE Id = 1").Bind(id).Step();
          }
          plain.Prepare("INSERT INTO Events VALUES (?, ?)").Bind(id).Bind(event).Step();
          plain.Prepare("INSERT INTO Segments VALUES (?, ?, ?)").Bind(id + 1).Bind(segment).Bind(id).Step();
          plain.Prepare("DELETE FROM Events").Step();
          plain.Prepare("DELETE FROM Segments").Step();
        }
      });
}
BENCHMARK(RecordingAnEvent)->ArgName("numbered")->Arg(0)->Arg(1)->UseManualTime();

}  // namespace
