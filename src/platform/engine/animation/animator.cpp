/*
 * Keeps an animator's parameter values and drives its layers. While enabled, the animator stands
 * in a roster of the current device, whose frame hook calls Advance on the members; Advance steps
 * the layer players, which are made from the controller on first need. Values are kept by name
 * hash, and each read or write first passes Require, which checks id and kind against the
 * controller.
 */
#include "engine/animation/animator.h"

#include <algorithm>
#include <map>

#include "engine/animation/layer_player.h"
#include "engine/device/device.h"
#include "engine/objects/name_hash.h"
#include "engine/objects/roster.h"
#include "types/text.h"

namespace engine {
namespace {

// Filled by Hash and read by Require for its error text. As a local static it is made on first
// use, so Hash also works while other statics are being initialised.
std::map<int, std::string>& NamesByHash() {
  static std::map<int, std::string> names;
  return names;
}

}  // namespace

struct Animator::Enabled : Roster<Animator> {
  // The hook's callback holds this, so the roster must stay at the address where it was built.
  explicit Enabled(Device& device)
      : hook(device.frame().On(Moment::Animators, [this] { CallAll(&Animator::Advance); })) {}
  static Enabled& Current() { return Device::Current().Part<Enabled>(); }

  Hook hook;
};

Animator::Animator() = default;
Animator::~Animator() = default;

int Animator::Hash(std::string_view parameter) {
  // A hash that is already known keeps its first name.
  return NamesByHash().try_emplace(NameHash(parameter), parameter).first->first;
}

float Animator::GetFloat(int parameter) const {
  return static_cast<float>(Get({parameter, ParameterKind::Float}));
}
void Animator::SetFloat(int parameter, float value) { Set({parameter, ParameterKind::Float}, value); }
int Animator::GetInt(int parameter) const { return types::Truncate(Get({parameter, ParameterKind::Int})); }
void Animator::SetInt(int parameter, int value) { Set({parameter, ParameterKind::Int}, value); }
bool Animator::GetBool(int parameter) const { return Get({parameter, ParameterKind::Bool}) != 0; }
void Animator::SetBool(int parameter, bool value) { Set({parameter, ParameterKind::Bool}, value); }
void Animator::SetTrigger(int parameter) { Set({parameter, ParameterKind::Trigger}, 1); }

bool Animator::IsInState(std::string_view name) const {
  // Goes by layers_ as it stands, so that asking does not build the players.
  return std::ranges::any_of(layers_, [&](const LayerPlayer& layer) { return layer.IsIn(name); });
}

void Animator::Reset() {
  // Resets the players in place; clearing the list would make Layers() build new ones.
  for (LayerPlayer& layer : layers_) layer.Reset();
  values_.clear();
}

SceneObject* Animator::GetBone(HumanBone bone) const { return object().FindByName(types::EnumName(bone)); }

void Animator::OnEnabled() { Enabled::Current().Join(*this); }

void Animator::OnDisabled() { Enabled::Current().Leave(*this); }

// What is subscribed to the behaviours may hold the animator.
void Animator::OnDestroyed() { layers_.clear(); }

double Animator::Get(const AnimatorController::Parameter& parameter) const {
  Require(parameter);
  const auto found = std::ranges::find(values_, parameter.id, &Value::parameter);
  return found == values_.end() ? 0 : found->number;
}

void Animator::Set(const AnimatorController::Parameter& parameter, double number) {
  Require(parameter);
  // With a controller, Require admits declared ids only, so reserving their number spares later
  // reallocation.
  if (controller_) values_.reserve(controller_->parameters().size());
  const auto found = std::ranges::find(values_, parameter.id, &Value::parameter);
  if (found == values_.end())
    values_.push_back({parameter.id, number});
  else
    found->number = number;
}

void Animator::Require(const AnimatorController::Parameter& parameter) const {
  if (!controller_) return;
  const AnimatorController::Parameter* declared = controller_->FindParameter(parameter.id);
  if (declared && declared->kind == parameter.kind) return;
  // An id that did not come from Hash has no name here and is shown as a number.
  const auto name = NamesByHash().find(parameter.id);
  throw types::ArgumentError(types::Format(
      "The controller '{0}' of {1} has no {2} parameter '{3}'", controller_->name(), object().name(),
      parameter.kind, name != NamesByHash().end() ? name->second : std::to_string(parameter.id)));
}

std::vector<LayerPlayer>& Animator::Layers() {
  // The check on IsDestroyed keeps a late call from making new players after OnDestroyed has
  // cleared them.
  if (layers_.empty() && controller_ && !IsDestroyed()) {
    for (const AnimatorController::Layer& layer : controller_->layers()) layers_.emplace_back(*this, layer);
  }
  return layers_;
}

std::vector<StateBehaviour*> Animator::AllBehaviours() {
  std::vector<StateBehaviour*> behaviours;
  for (const LayerPlayer& layer : Layers()) layer.CollectBehaviours(behaviours);
  return behaviours;
}

void Animator::Advance() {
  const float seconds = Device::Current().clock().deltaTime();
  for (LayerPlayer& layer : Layers()) {
    // False ends the loop without touching layers_ again; the layers behind this one do not
    // advance in this call.
    if (!layer.Advance(seconds)) return;
  }
}

}  // namespace engine
