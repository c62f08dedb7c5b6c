#include "windows/binding.h"

#include <map>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace SimpleUi {
namespace {

struct ViewClasses {
  const inject::Class* controller;
  const inject::Class* view;
};

std::map<std::string_view, ViewClasses>& RegisteredViews() {
  static std::map<std::string_view, ViewClasses> views;
  return views;
}

}  // namespace

void UiBindExtensions::BindUiSignals(inject::Container& container, EWindowLayer layer) {
  inject::SignalBus& signals = container.signals();
  signals.Declare<SignalOpenWindow, SignalOpenRootWindow, SignalBackWindow>({.id = layer});
  signals.Declare<SignalShowWindow, SignalActiveWindow, SignalFocusWindow, SignalCloseWindow>(
      {.id = layer, .needsSubscriber = false});
}

void UiBindExtensions::BindHiddenView(inject::Container& container, const inject::Class& view,
                                      const std::shared_ptr<engine::Template>& original,
                                      engine::SceneObject* parent) {
  container.BindSelfAndInterfaces(view)
      .FromTemplate(original, parent, [](engine::SceneObject& made) { made.SetActive(false); })
      .Single();
}

void UiBindExtensions::BindUiView(inject::Container& container, const inject::Class& controller,
                                  const inject::Class& view,
                                  const std::shared_ptr<engine::Template>& original,
                                  engine::SceneObject* parent) {
  container.BindSelfAndInterfaces(controller).Single();
  BindHiddenView(container, view, original, parent);
}

void RegisterView(const inject::Class& controller, const inject::Class& view) {
  RegisteredViews().try_emplace(view.type.Name(), ViewClasses{&controller, &view});
}

void BindViews(inject::Container& container, engine::SceneObject& canvas,
               std::initializer_list<std::string_view> names) {
  for (const std::string_view name : names) {
    const auto found = RegisteredViews().find(name);
    if (found == RegisteredViews().end())
      throw types::KeyNotFoundError("[SimpleUi] Nobody has registered the view " + std::string(name));
    const auto original = engine::Device::Current().resources().Load<engine::Template>(name);
    if (!original) throw types::KeyNotFoundError("[SimpleUi] There is no template " + std::string(name));
    BindUiView(container, *found->second.controller, *found->second.view, original, &canvas);
  }
}

}  // namespace SimpleUi
