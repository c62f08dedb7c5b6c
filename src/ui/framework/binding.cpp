/*
 * Declares the signals of one window layer and binds views to the container as single instances,
 * hidden from the start, with or without a controller.
 */
#include "ui/framework/binding.h"

#include "engine/objects/scene_object.h"

namespace SimpleUi {

void UiBindExtensions::BindUiSignals(inject::Container& container, EWindowLayer layer) {
  inject::SignalBus& signals = container.signals();
  signals.Declare<SignalOpenWindow, SignalOpenRootWindow, SignalBackWindow>({.id = layer});
  // These announcements may go unheard, unlike the requests declared above without that leave.
  signals.Declare<SignalShowWindow, SignalActiveWindow, SignalFocusWindow, SignalCloseWindow>(
      {.id = layer, .needsSubscriber = false});
}

void UiBindExtensions::BindHiddenView(inject::Container& container, const inject::Class& view,
                                      const std::shared_ptr<engine::Template>& original,
                                      engine::SceneObject* parent) {
  // The callback switches the new object off, so the view stays unseen until something activates
  // it.
  container.BindSelfAndInterfaces(view)
      .FromTemplate(original, parent, [](engine::SceneObject& made) { made.SetActive(false); })
      .Single();
}

void UiBindExtensions::BindUiView(inject::Container& container, const inject::Class& controller,
                                  const inject::Class& view,
                                  const std::shared_ptr<engine::Template>& original,
                                  engine::SceneObject* parent) {
  // The controller is bound by itself; the template is for the view alone.
  container.BindSelfAndInterfaces(controller).Single();
  BindHiddenView(container, view, original, parent);
}

}  // namespace SimpleUi
