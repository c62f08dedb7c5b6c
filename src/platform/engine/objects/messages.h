#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/objects/component.h"

// Calls of a component's method by its name, for senders that know no classes: the phone's side of the app,
// and the events of animations. Only what is registered can be called.
namespace engine {

using MessageArgument = std::variant<int, std::string>;

namespace detail {
// Calls the method if the component has it and it takes such an argument, and says whether it did.
using MessageReceiver = std::function<bool(Component& component, const MessageArgument& argument)>;
void RegisterMessage(std::string method, types::TypeToken owner, MessageReceiver receiver);
}  // namespace detail

// RegisterMessage("PlayFootstep", &FootstepHandler::PlayFootstep), for a method that takes an int or a text;
// beside the registration of its class. Again for the same class and name is harmless.
template <std::derived_from<Component> T, class Parameter>
void RegisterMessage(std::string name, void (T::*method)(Parameter)) {
  detail::RegisterMessage(std::move(name), types::TypeOf<T>(),
                          [method](Component& component, const MessageArgument& argument) {
                            T* receiver = dynamic_cast<T*>(&component);
                            const auto* value = std::get_if<std::remove_cvref_t<Parameter>>(&argument);
                            if (receiver && value) (receiver->*method)(*value);
                            return receiver && value;
                          });
}

// Whether some class has registered a method of that name.
bool IsMessage(std::string_view method);

// At once, to all components of this very object that have the method, disabled ones too; false when there is
// none, or when the object is not active. An exception that leaves the method is logged.
bool SendMessage(SceneObject& object, std::string_view method, const MessageArgument& argument);
// To the first active object of that name in the loaded scenes. Warns when nobody receives it.
void SendMessageTo(std::string_view objectName, std::string_view method, const MessageArgument& argument);

}  // namespace engine
