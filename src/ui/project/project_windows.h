#pragma once

#include "core/scenes/scene_loading_manager.h"
#include "engine/canvas/widgets.h"
#include "windows/window.h"
#include "windows/window_signals.h"

// The windows that stay when scenes change.

class EmptyView final : public SimpleUi::UiView {};

class EmptyController final : public SimpleUi::UiController<EmptyView> {};

// Lies below all other windows of the project, so that they always cover something.
class EmptyWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Empty"; }

 protected:
  void AddControllers() override { AddController<EmptyController>(); }
};

class LoadingView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> TextLoading;
  engine::Handle<engine::Slider> LoadingProgressSlider;

  RECORD(LoadingView, (TextLoading), (LoadingProgressSlider))
};

// Shows how far the change of scenes is.
class LoadingController final : public Extends<SimpleUi::UiController<LoadingView>, inject::ITickable> {
 public:
  INJECT(LoadingController(ISceneLoadingManager& sceneLoadingManager))
      : sceneLoadingManager_(sceneLoadingManager) {}

  void Tick() override;

 private:
  ISceneLoadingManager& sceneLoadingManager_;
};

class LoadingWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Loading"; }

 protected:
  void AddControllers() override { AddController<LoadingController>(); }
};

// Opens the first window of the project.
class ProjectWindowManager final : public Implements<inject::IInitializable> {
 public:
  INJECT(ProjectWindowManager(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override {
    SimpleUi::OpenWindow<EmptyWindow>(signalBus_, SimpleUi::EWindowLayer::Project);
  }

 private:
  inject::SignalBus& signalBus_;
};
