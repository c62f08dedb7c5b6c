/*
 * Keeps a table from method names to the receivers of the classes that registered them, and offers
 * a message to an object's components in turn. Each receiver tests class and argument type itself,
 * so a component that does not fit simply declines.
 */
#include "engine/objects/messages.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "types/log.h"

namespace engine {
namespace {

struct Method {
  types::TypeToken owner;
  detail::MessageReceiver receive;
};

// std::less<> lets a string_view be looked up without making a string.
auto& RegisteredMethods() {
  static std::map<std::string, std::vector<Method>, std::less<>> methods;
  return methods;
}

// Stops at the first receiver that accepts, so a component whose base class has registered the
// same name too gets the message once. An exception counts as received, since the method was found
// and called.
bool Deliver(const std::vector<Method>& methods, Component& component, const MessageArgument& argument) {
  try {
    return std::ranges::any_of(methods,
                               [&](const Method& each) { return each.receive(component, argument); });
  } catch (...) {
    types::Log::CurrentException(component.object().name());
    return true;
  }
}

}  // namespace

void detail::RegisterMessage(std::string method, types::TypeToken owner, MessageReceiver receiver) {
  std::vector<Method>& methods = RegisteredMethods()[std::move(method)];
  // The first registration of a class for a name stays; later ones are dropped.
  if (std::ranges::count(methods, owner, &Method::owner) == 0)
    methods.push_back({owner, std::move(receiver)});
}

bool IsMessage(std::string_view method) { return RegisteredMethods().contains(method); }

bool SendMessage(SceneObject& object, std::string_view method, const MessageArgument& argument) {
  const auto found = RegisteredMethods().find(method);
  if (found == RegisteredMethods().end() || !object.ActiveInHierarchy()) return false;
  bool received = false;
  // By position: a receiver may add components.
  for (std::size_t i = 0, count = object.components().size(); i < count; ++i) {
    // The count was taken before the loop, so components added by a receiver do not get this
    // message.
    Component& component = *object.components()[i];
    if (!component.IsDestroyed() && Deliver(found->second, component, argument)) received = true;
  }
  return received;
}

void SendMessageTo(std::string_view objectName, std::string_view method, const MessageArgument& argument) {
  SceneObject* object = Device::Current().scenes().FindObject(objectName);
  if (object && SendMessage(*object, method, argument)) return;
  types::Log::Warning("No object \"" + std::string(objectName) + "\" takes the message " +
                      std::string(method));
}

}  // namespace engine
