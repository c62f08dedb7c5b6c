#pragma once

#include <memory>

#include "engine/content/assets.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"

namespace Installers {

// The component that the root of one of an installer's templates must have.
template <class T>
T& ComponentOf(const std::shared_ptr<engine::Template>& original) {
  T* const component = original ? original->Root().Get<T>() : nullptr;
  if (!component) throw types::NullReferenceError("The installer has no template of " + types::TypeName<T>());
  return *component;
}

// Copies that component's object below the installer's own, so that it stays and goes with the context.
template <class T>
T& MakeBelow(const inject::Installer& installer, const std::shared_ptr<engine::Template>& original) {
  return engine::Instantiate(ComponentOf<T>(original), {.parent = &installer.object()});
}

}  // namespace Installers
