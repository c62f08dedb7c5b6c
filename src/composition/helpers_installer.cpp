/*
 * Binds a manager and a renderer each for immediate GUI and for gizmos.
 */
#include "composition/helpers_installer.h"

#include "core/loop/hook_dispatchers.h"
#include "inject/gui.h"

namespace DiUtil::Installers {

void HelpersInstaller::Install(inject::Container& container) {
  container.Bind<inject::GuiRenderableManager>().Single();
  // NonLazy has the container create the renderer even if nobody asks for it.
  container.Bind<inject::GuiRenderer>().FromNewObject().Single().NonLazy();
  container.Bind<GizmoRenderableManager>().Single();
  container.Bind<GizmoRenderer>().FromNewObject().Single().NonLazy();
}

}  // namespace DiUtil::Installers
