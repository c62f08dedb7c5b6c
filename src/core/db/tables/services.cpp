#include "core/db/tables/services.h"

#include "core/utils/device/platform.h"
#include "types/text.h"

namespace Db::BuildSetting::Impls {

BuildUtils::EStoreType BuildSetting::StoreType() const {
  return Utils::PlatformUtils::IsEditor() ? BuildUtils::EStoreType::Editor : storeType;
}

}  // namespace Db::BuildSetting::Impls

namespace Db::Mission::Impls {

const std::shared_ptr<::Game::Models::Mission::MissionGraph>& MissionBase::GetMissionByName(
    std::string_view name) const {
  const auto found =
      std::ranges::find_if(missions, [&](const auto& mission) { return mission->Name() == name; });
  if (found == missions.end()) throw types::Error("[MissionBase] No mission with name: " + std::string(name));
  return *found;
}

}  // namespace Db::Mission::Impls
