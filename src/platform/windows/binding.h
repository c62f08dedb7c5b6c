#pragma once

#include <initializer_list>
#include <memory>
#include <string_view>

#include "engine/content/assets.h"
#include "engine/objects/component.h"
#include "inject/container.h"
#include "windows/windows_controller.h"

namespace SimpleUi {

// What installers of screens bind. The windows themselves are bound as single objects by themselves and their
// interfaces.
inline namespace UiBindExtensions {

// Declares the window signals of a layer.
void BindUiSignals(inject::Container& container, EWindowLayer layer);

// T: WindowsController, or another class in its place. It listens before anybody else is initialised, so that
// they can open windows then.
template <class T>
void BindWindowsController(inject::Container& container, EWindowLayer layer) {
  container.BindInterfaces<T>().InitializeOrder(-1000).WithArguments(layer).Single().NonLazy();
  const auto state = std::make_shared<WindowState>();
  container.BindInterfaces<WindowState>().FromInstance(state).Single();
  container.Bind<WindowState>().FromInstance(state).template WhenInjectedInto<T>().Single();
}

// The view is made from its template below the parent, hidden, when it is first needed.
void BindHiddenView(inject::Container& container, const inject::Class& view,
                    const std::shared_ptr<engine::Template>& original, engine::SceneObject* parent);

// Such a view with its controller.
void BindUiView(inject::Container& container, const inject::Class& controller, const inject::Class& view,
                const std::shared_ptr<engine::Template>& original, engine::SceneObject* parent);

template <class TController, class TView>
void BindUiView(inject::Container& container, const std::shared_ptr<engine::Template>& original,
                engine::SceneObject* parent) {
  BindUiView(container, inject::ClassOf<TController>(), inject::ClassOf<TView>(), original, parent);
}

}  // namespace UiBindExtensions

// Lets templates name the view, and installers bind it by the name of its class.
void RegisterView(const inject::Class& controller, const inject::Class& view);
template <class TController, class TView>
void RegisterView() {
  engine::RegisterComponent<TView>();
  RegisterView(inject::ClassOf<TController>(), inject::ClassOf<TView>());
}

// Binds these views with their controllers, which begin in this order. Each is made from the template that is
// called like it; an error when there is none, or when nobody has registered the view.
void BindViews(inject::Container& container, engine::SceneObject& canvas,
               std::initializer_list<std::string_view> names);

}  // namespace SimpleUi
