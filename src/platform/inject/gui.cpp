/*
 * Runs the GUI hooks one after another, logging what a hook throws so that those after it still
 * render.
 */
#include "inject/gui.h"

#include "inject/container.h"
#include "types/log.h"

namespace inject {

void GuiRenderableManager::Render() {
  for (IGuiRenderable* renderable : renderables_) {
    try {
      renderable->GuiRender();
    } catch (...) {
      types::Log::CurrentException();
    }
  }
}

void GuiRenderer::Inject(Container& container) { container.Fill(manager_); }

}  // namespace inject
