#pragma once

// The game itself does not use this, GetFirstInactiveOrNull aside.

#include <algorithm>
#include <concepts>
#include <functional>
#include <ranges>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "types/text.h"

// Look-ups in lists of pointers or handles to scene objects, components and assets. They give the first that
// fits, or null.
namespace MvUtils::CollectionExtensions {

template <class R>
concept Texts = std::convertible_to<std::ranges::range_value_t<R>, std::string_view>;

// A component bears its object's name.
template <class T>
const std::string& NameOf(const T& object) {
  if constexpr (requires { object->name(); })
    return object->name();
  else
    return object->object().name();
}

template <class Objects>
std::ranges::range_value_t<Objects> GetFirst(const Objects& objects, auto fits) {
  const auto found = std::ranges::find_if(objects, fits);
  return found == std::ranges::end(objects) ? nullptr : *found;
}

template <class Objects>
auto GetByName(const Objects& objects, std::string_view name) {
  return GetFirst(objects, [&](const auto& object) { return NameOf(object) == name; });
}

template <class Objects>
bool ContainsName(const Objects& objects, std::string_view name) {
  return GetByName(objects, name) != nullptr;
}

// Letter case does not count.
template <class Objects>
auto GetWithName(const Objects& objects, std::string_view name) {
  return GetFirst(objects, [&](const auto& object) { return types::EqualsIgnoreCase(NameOf(object), name); });
}

template <class Objects>
auto GetWithNameContaining(const Objects& objects, std::string_view name) {
  return GetFirst(objects,
                  [&](const auto& object) { return NameOf(object).find(name) != std::string::npos; });
}

// Letter case does not count.
template <class Objects>
bool Contains(const Objects& objects, std::string_view name) {
  return GetWithName(objects, name) != nullptr;
}

template <class Components>
auto GetFirstInactiveOrNull(const Components& components) {
  return GetFirst(components, [](const auto& component) { return !component->object().ActiveSelf(); });
}

template <Texts List>
bool ContainsIgnoreCase(const List& texts, std::string_view element) {
  return std::ranges::any_of(texts, [&](const auto& text) { return types::EqualsIgnoreCase(text, element); });
}

template <Texts List>
bool Contains(const List& texts, std::string_view element) {
  return ContainsIgnoreCase(texts, element);
}

// For a map whose keys are in lower case.
template <class Map>
auto* GetWithCaseInsensitiveNameOrNull(Map& map, std::string_view name) {
  const auto found = map.find(types::ToLower(name));
  return found == map.end() ? nullptr : &found->second;
}

// False when the list has it already.
template <class T>
bool AddIfNotPresent(std::vector<T>& list, T element) {
  if (std::ranges::find(list, element) != list.end()) return false;
  list.push_back(std::move(element));
  return true;
}

template <class T>
std::vector<T> AddAndReturn(std::vector<T> list, const std::vector<T>& addition) {
  list.insert(list.end(), addition.begin(), addition.end());
  return list;
}

}  // namespace MvUtils::CollectionExtensions
