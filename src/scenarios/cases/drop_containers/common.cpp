/*
 * Prepares and checks drop containers for the cases that share them. It builds the game's service
 * together with the objects that the service refers to, puts a place for a container into a house
 * of the location double, and finds the locked compartment of a container. The place belongs in
 * the location before the game is loaded, while the compartment can be looked up only afterwards.
 */
#include "scenarios/cases/drop_containers/common.h"

#include "core/db/tables/containers.h"
#include "core/find_entities.h"
#include "core/utils/random/random_providers.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/loot/loot_services.h"
#include "runner/checks.h"
#include "scenarios/harness/search.h"

namespace Tests::Playable::Gameplay::Container::DropContainer {

using Db::DropContainer::EDropContainerType;
using Plugins::UITest::CreateKeptObject;

std::shared_ptr<Game::Models::Container::IDropContainerService> CreateDefaultService() {
  // The service only borrows what it works with.
  struct WithItsNeeds {
    // Members are initialised in the order of their declaration, so settings and random must stay
    // above service, which takes both in its constructor.
    std::shared_ptr<Db::Container::IGlobalContainerSettingsBase> settings =
        Plugins::UITest::LoadAsset<Db::Container::Impls::GlobalContainerSettingsBase>(
            "Settings/Game/Containers/GlobalContainerSettingsBase");
    MvUtils::RandomProvider::Impl::EngineRandomProvider random;
    Game::Models::Container::Impl::DropContainerService service{Contexts::sharedInstance().container(),
                                                                random, *settings};
  };
  const auto whole = std::make_shared<WithItsNeeds>();
  // The pointer returned points at the service but shares ownership of the whole struct. The
  // settings and the random provider therefore live as long as someone holds the service.
  return {whole, &whole->service};
}

void CreateNonSimpleContainer(Helpers::Mock::LocationViewHolder& location, EDropContainerType type,
                              const types::Vector3& position) {
  using namespace Game::Location;

  // Other types are refused before an object is created, so a wrong call leaves scene and location
  // unchanged.
  if (type != EDropContainerType::Locked && type != EDropContainerType::Complex)
    throw types::Error(types::TextOf(type));
  engine::SceneObject& object = CreateKeptObject("[Test] Container", position);
  engine::Handle<AContainerPlace> place;
  if (type == EDropContainerType::Locked) {
    place = &object.Add<LockedContainerPlace>();
  } else {
    place = &object.Add<ComplexContainerPlace>();
  }

  // House and place are separate objects; only the record added below links them.
  auto& house = CreateKeptObject("").Add<HousePlace>();
  house.houseType = Game::Models::Location::EHouseType::Clothing;
  location.HousesWithContainers().push_back({.housePlace = &house, .containerPlaces = {place}});
}

// The reference is to the live entity, so a caller can hold it and watch the lock go. The count is
// checked before First() is dereferenced, which an empty result would not survive.
const ContainerEntity& AssertHasLockedCompartment(Uid containerUid) {
  const ContainerContext& containers = Contexts::sharedInstance().container();
  const auto owned = GetEntitiesWithOwner(containers, GetContainer(containers, containerUid).uid().Value);
  runner::Assert::AreEqual(1, owned.size());
  const ContainerEntity& compartment = *owned.First();
  runner::Assert::IsTrue(compartment.hasCoins());
  runner::Assert::IsTrue(compartment.isLocked());
  return compartment;
}

}  // namespace Tests::Playable::Gameplay::Container::DropContainer
