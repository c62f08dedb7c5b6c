/*
 * Makes two core list helpers reachable from this namespace as well, without copying them.
 */
#pragma once

#include "core/values/lists.h"

namespace GrassEngine::Native {
inline namespace NativeUtils {

using ::Core::Utils::Native::NativeUtils::ExtractArrayFromList;
using ::Core::Utils::Native::NativeUtils::ResizeList;

}  // namespace NativeUtils
}  // namespace GrassEngine::Native
