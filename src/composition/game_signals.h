/*
 * Gives installers one call that declares the game's signals.
 */
#pragma once

namespace inject {
class Container;
}

namespace Installers {

void DeclareGameSignals(inject::Container& container);

}  // namespace Installers
