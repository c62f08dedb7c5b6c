#pragma once

// The game itself does not use this.

#include "core/binding/proxy_binding.h"
#include "windows/binding.h"

namespace Proxifier {
inline namespace ProxifierBindingExtensions {

// A window's controller, with the view in a new copy of the template, which starts hidden.
template <class TControllerImpl, class TController, class TView>
inject::Binder BindProxyUiView(inject::Container& container, const std::shared_ptr<engine::Template>& view,
                               engine::SceneObject* parent) {
  SimpleUi::BindHiddenView(container, inject::ClassOf<TView>(), view, parent);
  return BindToProxyAsSingle<TController, TControllerImpl>(container);
}

}  // namespace ProxifierBindingExtensions
}  // namespace Proxifier
