#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "io/value_reader.h"

namespace io {

// Reads a list of objects of several classes. Each names its class in the member "$type" as
// "Namespace.Class", which ", Assembly" may follow. Only the classes given here are ever made; any other name
// is a TextError, like every mistake; the objects are read strictly. The name of the text only serves
// messages.
template <class Base, class... Classes>
std::vector<std::shared_ptr<Base>> FromTaggedJson(std::string_view text, std::string textName = "JSON") {
  const JsonDocument document(text, std::move(textName));
  const ValueReader reader(document, {.onFlaw = [&](const JsonNode& node, const std::string& reason) {
                             document.Fail(node.place, reason);
                           }});
  constexpr std::string_view classMember = "$type";
  const auto* list = document.root().As<JsonNode::List>();
  if (!list) document.Fail(document.root().place, "The text is no list");
  std::vector<std::shared_ptr<Base>> objects;
  for (const JsonNode& node : *list) {
    const JsonNode* tag = node.Find(classMember);
    const auto* given = tag ? tag->As<std::string>() : nullptr;
    if (!given) document.Fail(node.place, "The object does not name its class in \"$type\"");
    const std::string name = given->substr(0, given->find(','));
    const auto make = [&]<class T>(std::type_identity<T>) {
      if (name != types::FullTypeName<T>()) return false;
      auto object = std::make_shared<T>();
      reader.ReadFields(node, types::RecordTypeOf<T>(), object.get(), std::span(&classMember, 1));
      objects.push_back(std::move(object));
      return true;
    };
    if (!(make(std::type_identity<Classes>()) || ...))
      document.Fail(tag->place, "No object of class '" + name + "' may stand here");
  }
  return objects;
}

}  // namespace io
