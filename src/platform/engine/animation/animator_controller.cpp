/*
 * Reads a controller file into parameters and layers, and fails at the node concerned when a value
 * is out of range or a name is unknown. Parameters come first, since conditions look them up while
 * the layers are read. Within a layer all states come before the transitions, which name states
 * but store indices into the state list. A transition is copied into each state that it leaves.
 * Behaviour::Copy later gives a new behaviour the field values that the file gave the original.
 */
#include "engine/animation/animator_controller.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <sstream>

#include "engine/content/asset_text.h"
#include "engine/objects/messages.h"
#include "engine/objects/name_hash.h"
#include "types/field_limits.h"
#include "types/text.h"

namespace engine {
namespace {

using io::JsonNode;
using Comparison = AnimatorController::Comparison;

// What a file may say, apart from the lists.
namespace file {

struct State {
  std::string name;
  float length = 1;
  float speed = 1;
  bool loops = false;

  RECORD(State, (name, types::Required{}), (length), (speed, types::Within{0, 100}), (loops))
};

struct Event {
  float at = 0;
  std::string method;
  int argument = 0;

  RECORD(Event, (at, types::Required{}), (method, types::Required{}), (argument))
};

struct Transition {
  std::string to;
  float after = 0;

  RECORD(Transition, (to, types::Required{}), (after))
};

}  // namespace file

// Nothing when the sign does not suit the kind: "==" on a Float parameter ends in the error of
// ReadCondition.
std::optional<Comparison> ComparisonOf(std::string_view sign, ParameterKind kind) {
  if (sign == "<") return Comparison::Less;
  if (sign == ">") return Comparison::Greater;
  if (kind != ParameterKind::Int) return std::nullopt;
  if (sign == "==") return Comparison::Equal;
  if (sign == "!=") return Comparison::NotEqual;
  return std::nullopt;
}

// ReadCondition puts the parameter's name in for {0}. The forms must agree with what it and
// ComparisonOf accept.
const char* ConditionForms(ParameterKind kind) {
  switch (kind) {
    case ParameterKind::Float:
      return R"("{0} < 0.5" or "{0} > 0.5")";
    case ParameterKind::Int:
      return R"("{0} == 1", "{0} != 1", "{0} < 1" or "{0} > 1")";
    case ParameterKind::Bool:
      return R"("{0}" or "!{0}")";
    case ParameterKind::Trigger:
      return R"("{0}")";
  }
  types::ThrowUnhandled(kind);
}

// Reads one layer and is then used up: Read moves states_ out, and is therefore callable on an
// rvalue only. The text and the controller are held by reference and must outlive the reader.
class LayerReader {
 public:
  LayerReader(const AssetText& text, const AnimatorController& controller)
      : text_(text), controller_(controller) {}

  AnimatorController::Layer Read(const JsonNode& node) && {
    text_.ReadFields(node, types::TypeOf<AnimatorController::Layer>(), nullptr, nullptr,
                     {"states", "transitions"});
    for (const JsonNode& state : text_.List(node, "states")) states_.push_back(ReadState(state));
    if (states_.empty()) text_.Fail(node, "A layer needs a state");
    for (const JsonNode& transition : text_.List(node, "transitions")) ReadTransition(transition);
    return {std::move(states_)};
  }

 private:
  using State = AnimatorController::State;

  State ReadState(const JsonNode& node) const {
    const auto given = text_.ReadRecord<file::State>(node, {"behaviours", "events"});
    // states_ holds the states read so far, so of two equal names the second is reported.
    if (std::ranges::count(states_, given.name, &State::name) > 0)
      text_.Fail(*node.Find("name"), "There is another state '" + given.name + "' in this layer");
    // The defaults pass this check and the ones below, so a value that fails was given in the file
    // and Find has a node to point at.
    if (!std::isfinite(given.length) || given.length < 0 || (given.loops && given.length == 0))
      text_.Fail(*node.Find("length"), "A state's length is 0 or more, and above 0 when it loops");
    // Every lap sends its events.
    if (given.loops && given.length < 0.01f)
      text_.Fail(*node.Find("length"), "A loop lasts 0.01 seconds at least");
    // The record's own range for speed starts at 0; this also rules out 0 itself.
    if (!std::isfinite(given.speed) || given.speed <= 0)
      text_.Fail(*node.Find("speed"), "A state's speed is above 0");

    // Its transitions stay empty until ReadTransition hands them out.
    State state{given.name, given.length, given.speed, given.loops};
    for (const JsonNode& item : text_.List(node, "behaviours"))
      state.behaviours.push_back(ReadBehaviour(item));
    for (const JsonNode& item : text_.List(node, "events")) state.events.push_back(ReadEvent(item));
    // Stable, so events at the same point keep the order of the file: A at 0.5, B at 0.2 and C at
    // 0.5 become B, A, C.
    std::ranges::stable_sort(state.events, {}, &AnimatorController::Event::at);
    return state;
  }

  AnimatorController::Behaviour ReadBehaviour(const JsonNode& node) const {
    const JsonNode* name = node.Find("class");
    if (!name) text_.Fail(node, "A state behaviour needs a class");
    const auto className = text_.Read<std::string>(*name);
    const StateBehaviourClass* type = nullptr;
    // Find can throw as well as return null; both end as a failure at the node of the class name.
    try {
      type = StateBehaviourClasses::Find(className);
    } catch (const types::InvalidOperationError& error) {
      text_.Fail(*name, error.what());
    }
    if (!type) text_.Fail(*name, "There is no state behaviour class '" + className + "'");
    // The file's values are written into this instance, which stays with the layer as the pattern
    // for Copy.
    std::shared_ptr<StateBehaviour> original = type->create();
    text_.ReadFields(node, type->type, type->fields ? &type->fields() : nullptr,
                     type->record ? type->record(*original) : nullptr, {"class"});
    return {type, std::move(original)};
  }

  AnimatorController::Event ReadEvent(const JsonNode& node) const {
    const auto given = text_.Read<file::Event>(node);
    // Written as a negated range so that NaN, for which both comparisons are false, is refused
    // too.
    if (!(given.at >= 0 && given.at <= 1)) text_.Fail(*node.Find("at"), "An event lies between 0 and 1");
    if (!IsMessage(given.method))
      text_.Fail(*node.Find("method"), "No component takes the message '" + given.method + "'");
    return {given.at, given.method, given.argument};
  }

  void ReadTransition(const JsonNode& node) {
    const auto given = text_.ReadRecord<file::Transition>(node, {"from", "except", "when"});
    if (!std::isfinite(given.after) || given.after < 0)
      text_.Fail(*node.Find("after"), "A transition comes after 0 or more");
    AnimatorController::Transition transition{StateNamed(*node.Find("to")), given.after, {}};
    for (const JsonNode& item : OneOrMore(node, "when")) transition.conditions.push_back(ReadCondition(item));
    // Asks for the node and not the value: a written "after" of 0 counts as given, the default 0
    // does not.
    if (transition.conditions.empty() && !node.Find("after"))
      text_.Fail(node, "A transition needs 'when' or 'after'");

    // Without "from" every state leaves except the target; a state leads to itself only if "from"
    // names it. "except" is applied last and wins. With states A, B and C, a transition to C
    // without "from" starts from A and B, and with "except" A from B alone.
    std::vector<bool> leaves(states_.size(), !node.Find("from"));
    leaves[transition.to] = false;
    for (const JsonNode& name : OneOrMore(node, "from")) leaves[StateNamed(name)] = true;
    for (const JsonNode& name : OneOrMore(node, "except")) leaves[StateNamed(name)] = false;
    for (std::size_t i = 0; i < states_.size(); ++i) {
      if (leaves[i]) states_[i].transitions.push_back(transition);
    }
  }

  // "Walk", "!Walk", "Speed > 0.1"
  AnimatorController::Condition ReadCondition(const JsonNode& node) const {
    // Words are split at blanks, so "Speed>0.1" is taken as one name. A fourth word lands in rest
    // and makes a comparison fail.
    std::string name, sign, number, rest;
    std::istringstream(text_.Read<std::string>(node)) >> name >> sign >> number >> rest;
    const bool isNegated = name.starts_with('!');
    if (isNegated) name.erase(0, 1);
    const AnimatorController::Parameter* parameter = controller_.FindParameter(NameHash(name));
    if (!parameter) text_.Fail(node, "There is no parameter '" + name + "'");

    const ParameterKind kind = parameter->kind;
    if (kind == ParameterKind::Bool || kind == ParameterKind::Trigger) {
      // An empty sign means that no later word came either. "Walk" becomes equal to 1 and "!Walk"
      // equal to 0; a trigger cannot be negated.
      if (sign.empty() && !(isNegated && kind == ParameterKind::Trigger))
        return {*parameter, Comparison::Equal, isNegated ? 0.0 : 1.0};
    } else if (const auto comparison = ComparisonOf(sign, kind); comparison && !isNegated && rest.empty()) {
      return {*parameter, *comparison, ReadNumber(node, number, kind)};
    }
    // Whatever did not return above ends here, such as a wrong sign, a surplus word or a negated
    // comparison.
    text_.Fail(node, "A condition on this parameter reads like " + types::Format(ConditionForms(kind), name));
  }

  double ReadNumber(const JsonNode& node, std::string_view number, ParameterKind kind) const {
    try {
      if (kind == ParameterKind::Int) return types::ParseInt(number);
      return types::ParseFloat(number);
    } catch (const types::FormatError& error) {
      text_.Fail(node, error.what());
    }
  }

  // The index stays right because no state is added once transitions are being read.
  int StateNamed(const JsonNode& node) const {
    const auto name = text_.Read<std::string>(node);
    const auto state = std::ranges::find(states_, name, &State::name);
    if (state == states_.end()) text_.Fail(node, "There is no state '" + name + "' in this layer");
    return static_cast<int>(state - states_.begin());
  }

  // A single text stands for the list of it.
  std::span<const JsonNode> OneOrMore(const JsonNode& object, std::string_view name) const {
    const JsonNode* given = object.Find(name);
    // The span covers the node itself, so nothing is copied and it is valid only as long as that
    // node.
    if (given && given->Is<std::string>()) return {given, 1};
    return text_.List(object, name);
  }

  const AssetText& text_;
  const AnimatorController& controller_;
  std::vector<State> states_;
};

}  // namespace

std::unique_ptr<StateBehaviour> AnimatorController::Behaviour::Copy() const {
  std::unique_ptr<StateBehaviour> copy = type->create();
  if (!type->fields) return copy;
  // The concrete class is not known here, so the values go over field by field by way of the
  // type's description. The original is only read, and further copies start from the same values.
  for (const types::Field& field : type->fields().fields())
    field.Type().Assign(field.In(type->record(*copy)), field.In(type->record(*original)));
  return copy;
}

const AnimatorController::Parameter* AnimatorController::FindParameter(int id) const {
  // The pointer leads into parameters_ and holds until that list changes; ReadCondition therefore
  // stores a copy.
  const auto found = std::ranges::find(parameters_, id, &Parameter::id);
  return found == parameters_.end() ? nullptr : &*found;
}

void AnimatorController::Read(const AssetText& text) {
  text.ReadFields(text.node(), types::TypeOf<AnimatorController>(), nullptr, nullptr,
                  {"parameters", "layers"});
  if (const JsonNode* parameters = text.node().Find("parameters")) {
    // The id is the same NameHash that ReadCondition and Animator::Hash compute, which is how a
    // name in code or in a condition finds its parameter.
    for (const io::JsonMember* parameter : text.Members(*parameters))
      parameters_.push_back({NameHash(parameter->name), text.Read<ParameterKind>(parameter->value)});
  }
  // Each layer has a reader of its own, so state names and indices count within one layer only.
  for (const JsonNode& layer : text.List(text.node(), "layers"))
    layers_.push_back(LayerReader(text, *this).Read(layer));
}

}  // namespace engine
