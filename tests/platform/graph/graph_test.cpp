/*
 * Checks how node graphs are read from JSON, connected and asked for values. Lamp has inputs and a
 * readable field but computes nothing, while Dial computes a value for each of its two outputs.
 * Read registers both classes, wraps the nodes' text into a whole file and gives back the Circuit,
 * whose nodes the tests then reach by index.
 */
#include "graph/graph.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "read_asset.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Lamp final : graph::Node {
  int watts = 0;

  Lamp() {
    DeclareInputs({"input", "watts"});
    DeclareOutputs({"output"});
  }

  RECORD(Lamp, (watts))
};

struct Dial final : graph::Node {
  Dial() { DeclareOutputs({"number", "text"}); }

  types::Value GetValue(const graph::Port& port) const override {
    return port.name() == "number" ? types::Value(7) : types::Value("seven");
  }
};

struct Circuit final : graph::NodeGraph {
  void ReadOwn(const graph::GraphText&) override {}
  // The index counts null nodes as well. A node of another class makes the cast throw
  // std::bad_cast.
  const Lamp& LampAt(int index) const { return dynamic_cast<const Lamp&>(*nodes().at(index)); }
};

std::shared_ptr<Circuit> Read(const std::string& nodes) {
  graph::RegisterNodes<Lamp, Dial>();
  return ReadAsset<Circuit>("Circuit", "{\"nodes\": {\n" + nodes + "}}");
}

TEST(Graphs, OrderAPortsOwnConnectionsBeforeThoseWrittenElsewhere) {
  // A bare node name stands for the port on the opposite side: "Hub" under an input means its
  // output, and "Late" under an output means its input.
  const auto circuit = Read(R"(
    "Early": {"class": "Lamp", "watts": 1, "ports": {"input": "Hub"}},
    "Gone": null,
    "Hub": {"class": "Lamp", "ports": {"output": ["Late", {"class": "Lamp", "watts": 2}]}},
    "Late": {"class": "Lamp", "watts": 3})");
  // A node given as null keeps its place in the list, so Hub has index 2.
  EXPECT_EQ(circuit->nodes()[1], nullptr);
  const Lamp& hub = circuit->LampAt(2);
  std::vector<int> watts;
  for (const graph::Port* port : hub.GetOutputPort("output").connections()) {
    watts.push_back(dynamic_cast<const Lamp&>(port->node()).watts);
    EXPECT_EQ(port->Connection(), &hub.GetOutputPort("output"));
  }
  // Hub's own list comes first, with Late (3) and the lamp written in place (2). Early (1) follows
  // although it stands first in the file, because that connection is written at Early's end.
  EXPECT_THAT(watts, ElementsAre(3, 2, 1));
  EXPECT_FALSE(hub.GetInputPort("input").IsConnected());
  EXPECT_THROW(hub.GetInputPort("output"), types::KeyNotFoundError);
}

TEST(Graphs, GiveAnInputItsFallbackOnlyWhileItIsNotConnected) {
  const CapturedLog log;
  const auto circuit = Read(R"(
    "Alone": {"class": "Lamp"},
    "Number": {"class": "Lamp", "ports": {"watts": ["Dial.number", "Dial.text"]}},
    "Text": {"class": "Lamp", "ports": {"watts": "Dial.text"}},
    "Nothing": {"class": "Lamp", "ports": {"watts": "Alone"}},
    "Dial": {"class": "Dial"})");
  std::vector<int> watts;
  for (int lamp = 0; lamp < 4; ++lamp) watts.push_back(circuit->LampAt(lamp).GetInputValue("watts", 40));
  // Alone is not connected and gets the fallback 40. Number takes 7 from the first of its two
  // connections. Text gets "seven", which is no number, and Nothing is joined to a lamp that
  // computes nothing; both give 0 because they are connected. The last one also logs the trouble.
  EXPECT_THAT(watts, ElementsAre(40, 7, 0, 0));
  EXPECT_THAT(log.troubles, ElementsAre(HasSubstr("Lamp computes no value")));
}

TEST(Graphs, TellTheirMistakesWithFileAndPlace) {
  const std::pair<const char*, const char*> cases[] = {
      {R"("A": {})", "2:6: A node needs a class"},
      {R"("A": {"class": "Bell"})", "2:16: There is no node class 'Bell'"},
      {R"("A": {"class": "Lamp", "volts": 1})", "2:24: There is no field 'volts' in Lamp"},
      {R"("A": {"class": "Dial", "volts": 1})", "2:24: There is no field 'volts' in Dial"},
      {R"("A": {"class": "Lamp", "ports": {"plug": "A"}})", "2:42: There is no port 'plug' in Lamp"},
      {R"("A": {"class": "Lamp", "ports": {"input": "A.plug"}})", "2:43: There is no port 'plug' in Lamp"},
      {R"("A": {"class": "Lamp", "ports": {"input": "B"}}, "B": null)", "2:43: There is no node 'B'"},
      {R"("A": {"class": "Lamp", "ports": {"input": "A.watts"}})", "2:43: A connection joins an input and"},
      {R"("A": {"class": "Lamp", "ports": {"input": "A", "output": "A"}})",
       "2:58: This connection is written"},
      {R"("A": null, "A": null)", "2:1: 'A' is given twice"},
  };
  for (const auto& [nodes, mistake] : cases) {
    // The expected texts are just beginnings of the messages, hence the search for a substring.
    EXPECT_THAT([text = nodes] { Read(text); },
                testing::ThrowsMessage<io::TextError>(HasSubstr(std::string("Circuit.json:") + mistake)));
  }
}

}  // namespace
