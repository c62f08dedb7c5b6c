#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "inject/container.h"

// What installers will bind in a container once it is written. The log tells of it when the container begins.
class StillToCome final : public Implements<inject::IInitializable> {
 public:
  INJECT(StillToCome(inject::Container& container)) : container_(container) {}

  // In the order in which they will be bound.
  std::vector<std::string_view> names;

  void Initialize() override;

 private:
  inject::Container& container_;
};

// Holds the place of bindings in an installer. Whoever writes one of these classes puts its binding there.
void ToCome(inject::Container& container, std::initializer_list<std::string_view> names);
