/*
 * Answers for an outer drop container from a preset template when there is one, and otherwise
 * finds the service to ask instead.
 */
#include "scenarios/doubles/location.h"

#include "core/db/items/drop_containers.h"

namespace Tests::Helpers::Mock {

DropContainerService::Content DropContainerService::GenerateItemsForDropContainer(
    Uid containerUid, const Db::DropContainer::ADropContainerVo& settings) {
  if (!content_) return Other().GenerateItemsForDropContainer(containerUid, settings);
  // A copy, so the preset stays as given and one preset can serve many containers, each under its
  // own type and uid.
  Content content = *content_;
  content.Type = settings.ContainerType();
  for (Game::Models::Container::ItemData& item : content.Items) item.ContainerUid = containerUid;
  return content;
}

Game::Models::Container::IDropContainerService& DropContainerService::Other() const {
  if (!other_) throw types::ArgumentError("Require to init content or other service");
  return *other_;
}

}  // namespace Tests::Helpers::Mock
