#pragma once

#include "engine/objects/component.h"
#include "inject/service.h"

namespace inject {

// Calls the GUI hooks of its container. Bound, with its renderer, only where the game shows immediate GUI.
class GuiRenderableManager {
 public:
  INJECT(GuiRenderableManager(OwnList<IGuiRenderable> renderables)) : renderables_(std::move(renderables)) {}
  void Render();

 private:
  OwnList<IGuiRenderable> renderables_;
};

class GuiRenderer final : public Extends<engine::Component, Injected> {
 public:
  void Inject(Container& container) override;
  void OnGui() override { manager_->Render(); }

 private:
  GuiRenderableManager* manager_ = nullptr;
};

}  // namespace inject
