/*
 * The stored storeType takes effect only outside the editor, and the platform is asked on each
 * call.
 */
#include "core/db/tables/services.h"

#include "core/utils/device/platform.h"

namespace Db::BuildSetting::Impls {

BuildUtils::EStoreType BuildSetting::StoreType() const {
  return Utils::PlatformUtils::IsEditor() ? BuildUtils::EStoreType::Editor : storeType;
}

}  // namespace Db::BuildSetting::Impls
