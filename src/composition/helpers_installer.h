#pragma once

#include "inject/context.h"

namespace DiUtil::Installers {

// Lets a scene draw immediate GUI and gizmos.
class HelpersInstaller final : public inject::Installer {
 public:
  static void Install(inject::Container& container);
  void InstallBindings(inject::Container& container) override { Install(container); }
};

}  // namespace DiUtil::Installers
