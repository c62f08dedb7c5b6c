// The containers that stand about in a location, and those in its houses.

#include <algorithm>
#include <optional>

#include "core/binding/system_registry.h"
#include "core/db/items/drop_containers.h"
#include "core/db/world/location.h"
#include "core/utils/random/random.h"
#include "core/values/lists.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_destroy_service.h"
#include "inventory/container_requests.h"
#include "inventory/drop_container_service.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_entity.h"
#include "types/log.h"
#include "types/text.h"
#include "world/game_entities.h"
#include "world/location/registration.h"
#include "world/location/set_up.h"

namespace Ecs::Game::Systems {
namespace {

using namespace Db::DropContainer;
using ::Game::Models::Container::DropContainerContent;
using ::Game::Models::Container::IDropContainerService;
using ::Game::Models::Location::EContainerID;

// The three tables of containers as one.
class ContainerRecords {
 public:
  INJECT(ContainerRecords(ISimpleDropContainersBase& simple, ILockedDropContainersBase& locked,
                          IComplexDropContainersBase& complex))
      : simple_(simple), locked_(locked), complex_(complex) {}

  // Null when there is none.
  const ADropContainerVo* TryGet(EDropContainerType type, EContainerID id) const {
    // The tables are separate, so one ID can have a record in several of them, and the type alone
    // decides which is read. There is no default case: a value outside the three kinds leaves the
    // switch and ends in the throw, while a known type with an unknown ID gives null.
    switch (type) {
      case EDropContainerType::Simple:
        return simple_.TryGetByID(id);
      case EDropContainerType::Locked:
        return locked_.TryGetByID(id);
      case EDropContainerType::Complex:
        return complex_.TryGetByID(id);
    }
    throw types::ArgumentOutOfRangeError("type", std::to_string(static_cast<int>(type)),
                                         "There is no such type of container");
  }

 private:
  const ISimpleDropContainersBase& simple_;
  const ILockedDropContainersBase& locked_;
  const IComplexDropContainersBase& complex_;
};

// Callers pick from the list by position, so a kind that stood in it twice would be drawn twice as
// often.
struct IHouseService {
  virtual ~IHouseService() = default;
  // The kinds of container that can stand on any place of a house, complex or locked; each once.
  virtual const std::vector<EContainerID>& AvailableContainerIDs() = 0;
};

// Builds the list at the first call and returns the same vector from then on. Records that reach
// the tables after that call do not change it.
class HouseService final : public Implements<IHouseService> {
 public:
  INJECT(HouseService(IComplexDropContainersBase& complex, ILockedDropContainersBase& locked))
      : complex_(complex), locked_(locked) {}

  const std::vector<EContainerID>& AvailableContainerIDs() override {
    if (ids_) return *ids_;
    // The optional is filled before the loop, so a result without entries is kept as well and is
    // not worked out again.
    std::vector<EContainerID>& ids = ids_.emplace();
    for (const ComplexDropContainerVo& record : complex_.DropContainers()) {
      // With locked records present, an ID must be in both tables, because the draw does not know
      // whether its place will be complex or locked. With no locked records at all, the complex
      // table alone decides. For example, complex 1, 2, 2, 3 and locked 2, 3 give 2, 3; with an
      // empty locked table they give 1, 2, 3.
      const bool isAvailable = locked_.DropContainers().empty() || locked_.TryGetByID(record.id);
      if (isAvailable && !std::ranges::count(ids, record.id)) ids.push_back(record.id);
    }
    return ids;
  }

 private:
  const IComplexDropContainersBase& complex_;
  const ILockedDropContainersBase& locked_;
  std::optional<std::vector<EContainerID>> ids_;
};

// Rolls what the container holds, and asks for it to be put in.
void Fill(GameEntity& container, const ADropContainerVo& record, IDropContainerService& service,
          ContainerActionContext& requests) {
  // The content is rolled once and handed both to the service and to the request. A second roll
  // for the request could ask for other items than the service was told of.
  const DropContainerContent content = service.GenerateItemsForDropContainer(container.uid().Value, record);
  service.InitGameContainerWithContent(container, content);
  RequestContent(requests, content);
}

// What enemies have left is simple, and stands on no place.
class RemoveLoadedAiContainersSystem final : public ALocationSetUpSystem {
 public:
  INJECT(RemoveLoadedAiContainersSystem(GameContext& game, ILocationViewHolder& location,
                                        ::Game::Models::Container::IContainerDestroyService& destroyService))
      : ALocationSetUpSystem(game, location, When::LoadedGame), destroyService_(destroyService) {}

 private:
  void SetUp() override {
    // GenerateContainersOnLocationSystem gives its containers an Index, so lacking one rules those
    // out. The containers of houses have none either, and are told apart by their type below.
    const auto placeless =
        GameMatcher::ContainerType().NoneOf(GameMatcher::Index(), GameMatcher::Destroyed());
    // Walks a copy, since destroying a container can take it out of the group during the loop.
    for (GameEntity* container : ecs::Copy(game_.GetGroup(placeless))) {
      // RecordFor refuses simple containers for houses, so a simple one without an Index cannot
      // come from there.
      if (container->containerType().Value == EDropContainerType::Simple)
        destroyService_.DestroyContainer(*container);
    }
  }

  ::Game::Models::Container::IContainerDestroyService& destroyService_;
};

// Pairs the places of the scene with entities. It runs on loaded games too, because the views have
// to be linked again even when the entities come from the save. Only a place without a saved
// entity gets a new, freshly filled one.
class GenerateContainersOnLocationSystem final : public ALocationSetUpSystem {
 public:
  INJECT(GenerateContainersOnLocationSystem(GameContext& game, ILocationViewHolder& location,
                                            ContainerActionContext& requests,
                                            ISimpleDropContainersBase& records,
                                            IDropContainerService& service,
                                            Utils::ILinkedEntityRepository& repository))
      : ALocationSetUpSystem(game, location, When::EveryStart),
        requests_(requests),
        records_(records),
        service_(service),
        repository_(repository) {}

 private:
  using Place = ::Game::Location::SimpleDropContainerPlace;

  void SetUp() override {
    const std::map<int, GameEntity*> saved = FindSaved(GameMatcher::DropContainer());
    for (const Place& place : location_.SimpleContainerPlaces()) {
      const auto found = saved.find(place.index);
      // A saved container is linked as it is and not filled again. With places 0, 1 and 2 and
      // saved indices 0 and 2, only place 1 goes through Create, but all three are linked.
      Link(found != saved.end() ? *found->second : Create(place), place.containerView, repository_);
    }
  }

  GameEntity& Create(const Place& place) {
    // Looked up before the entity is made, so a missing record throws without leaving a half-built
    // container in the game.
    const ADropContainerVo* const record = records_.TryGetByID(place.id);
    if (!record) {
      throw types::Error(types::Format(
          "[GenerateContainersOnLocationSystem] Can't create simple container for {0}", place.id));
    }
    GameEntity& container = *CreateDropContainerForLink(game_);
    // Before the ID, which the Container entity of a simple one does not share.
    service_.CreateContainer(container);
    container.AddContainerID(place.id);
    // The key by which SetUp finds this container again after a load. Without it the place would
    // get a second container, and RemoveLoadedAiContainersSystem would destroy the first.
    container.AddIndex(place.index);
    Fill(container, *record, service_, requests_);
    return container;
  }

  ContainerActionContext& requests_;
  const ISimpleDropContainersBase& records_;
  IDropContainerService& service_;
  Utils::ILinkedEntityRepository& repository_;
};

// Rolls a number of containers for a house, shuffles its places, chooses the kinds and then
// matches the two lists by position. The shuffle reorders the location's own list, not a copy.
class GenerateContainersInHouseSystem final : public ALocationSetUpSystem {
 public:
  INJECT(GenerateContainersInHouseSystem(
      GameContext& game, ILocationViewHolder& location, ContainerActionContext& requests,
      Db::Location::IHouseSettingsBase& houses, IHouseService& houseService, ContainerRecords& records,
      IDropContainerService& service, MvUtils::RandomProvider::IRandomProvider& random))
      : ALocationSetUpSystem(game, location, When::NewGame),
        requests_(requests),
        houses_(houses),
        houseService_(houseService),
        records_(records),
        service_(service),
        random_(random) {}

 private:
  void SetUp() override {
    for (::Game::Location::HouseWithContainers& house : location_.HousesWithContainers()) {
      const Db::Location::HouseVo& settings = houses_.GetValues(house.housePlace->houseType);
      // The upper end of Range is exclusive, hence the + 1: a minimum of 2 and a maximum of 4 call
      // Range(2, 5), which gives 2, 3 or 4.
      const int count = random_.Range(settings.minContainersCount, settings.maxContainersCount + 1);
      ::Utils::ListExtensions::Shuffle(house.containerPlaces);
      const std::vector<EContainerID> ids = ChooseIDs(settings, count);
      // ChooseIDs returns at least one ID, so the numbers differ only when the count is below 1. A
      // count of 0 logs "1 != 0", and the loop then creates nothing.
      if (std::ssize(ids) != count) {
        types::Log::Error(types::Format("[GenerateContainersInHouseSystem] {0} != {1}",
                                        static_cast<int>(ids.size()), count));
      }
      // The smaller of the two numbers ends the loop. A count of 5 with 3 places uses the first
      // three IDs, so the house's own kind, at index 0, is among them.
      for (int i = 0; i < count && i < std::ssize(house.containerPlaces); ++i)
        Create(*house.containerPlaces[i], ids[i]);
    }
  }

  // The house's own comes first, even for a count of 0.
  std::vector<EContainerID> ChooseIDs(const Db::Location::HouseVo& house, int count) {
    const EContainerID own = AsContainerID(house.houseType);
    std::vector<EContainerID> ids{own};
    // How many different IDs the list holds so far; the house's own is the first.
    int distinct = 1;
    while (std::ssize(ids) < count) {
      const auto percent = static_cast<float>(random_.Range(0, 100));
      // The percent is a whole number from 0 to 99, so a chance of 30 wins for 0 to 29, which is
      // 30 cases in 100. Once the limit of different kinds is reached, the rest are the house's
      // own: with a limit of 2, the list can go own, other, own, own, but the other kind is not
      // drawn again.
      const bool isOwn = house.chanceOfMainContainerID > percent || distinct >= house.maxUniqueContainerID;
      // The draw may return the house's own ID or one chosen before. It returns nothing when no
      // kind is available, and then the house's own stands in.
      const EContainerID id = isOwn ? own : DrawID().value_or(own);
      // Has to come before the push, after which the ID would be found in the list and not be
      // counted as new.
      if (!std::ranges::count(ids, id)) ++distinct;
      ids.push_back(id);
    }
    return ids;
  }

  std::optional<EContainerID> DrawID() {
    const std::vector<EContainerID>& available = houseService_.AvailableContainerIDs();
    if (available.empty()) return std::nullopt;
    return available[random_.Range(0, static_cast<int>(available.size()))];
  }

  // Makes the entity, then its container, then the content. A complex container gets an inner one
  // as well, with content of its own.
  void Create(const ::Game::Location::AContainerPlace& place, EContainerID id) {
    // Throws before anything is created if the type and ID have no usable record.
    const ADropContainerVo& record = RecordFor(place.ContainerType(), id);
    GameEntity& entity = *CreateDropContainer(game_, place.object().position(), place.object().rotation());
    entity.AddContainerID(id);
    const ContainerEntity& container = *service_.CreateContainer(entity);
    Fill(entity, record, service_, requests_);

    // The record's class, not the place's type, decides here: only a complex record can describe
    // what the inner container holds, so a locked one is finished at this point.
    const auto* complex = dynamic_cast<const ComplexDropContainerVo*>(&record);
    if (!complex) return;
    ContainerEntity& inner = *service_.CreateInnerContainer(container);
    // Rolled for the Uid of the inner container, apart from the outer content, and therefore
    // requested separately below.
    const DropContainerContent content = service_.GenerateItemsForInnerContainer(inner.uid().Value, *complex);
    service_.InitInnerContainerWithContent(inner, content);
    RequestContent(requests_, content);
  }

  const ADropContainerVo& RecordFor(EDropContainerType type, EContainerID id) const {
    // The next load would take a simple one for what an enemy has left.
    if (type == EDropContainerType::Simple) {
      throw types::ArgumentOutOfRangeError("ContainerType", types::Format("{0}", type),
                                           "No house holds that type of container");
    }
    if (const ADropContainerVo* record = records_.TryGet(type, id)) return *record;
    throw types::Error(
        types::Format("[GenerateContainersOnLocationSystem] Can't create house container for {0}", id));
  }

  ContainerActionContext& requests_;
  const Db::Location::IHouseSettingsBase& houses_;
  IHouseService& houseService_;
  const ContainerRecords& records_;
  IDropContainerService& service_;
  MvUtils::RandomProvider::IRandomProvider& random_;
};

// Gives the location's containers, new or loaded, what no saved game holds: the time that a search takes, and
// the location as their parent, by which quests find them.
class ConfigureContainersByTypeSystem final : public ALocationSetUpSystem {
 public:
  INJECT(ConfigureContainersByTypeSystem(GameContext& game, ILocationViewHolder& location,
                                         ContainerRecords& records))
      : ALocationSetUpSystem(game, location, When::EveryStart), records_(records) {}

 private:
  void SetUp() override {
    // Without a transform on the location the parent stays untouched, but the search times are
    // still set.
    const bool standsInScene = GetLocation(game_, location_).hasTransform();
    const auto typed = GameMatcher::AllOf(GameMatcher::ContainerType(), GameMatcher::ContainerID())
                           .NoneOf(GameMatcher::Destroyed());
    // The group can be walked without a copy, because Parent and InspectionTime are not part of
    // its matcher and replacing them moves no container in or out.
    for (GameEntity* container : game_.GetGroup(typed)) {
      if (standsInScene) container->ReplaceParent(location_.LocationUid());
      const EDropContainerType type = container->containerType().Value;
      const EContainerID id = container->containerID().Value;
      // A missing record is only logged here, so one outdated container does not keep the others
      // from being set up.
      if (const ADropContainerVo* record = records_.TryGet(type, id))
        container->ReplaceInspectionTime(record->inspectionTimeS);
      else
        types::Log::Error(
            types::Format("[ConfigureContainersByTypeSystem] Settings are null {0} / {1}", type, id));
    }
  }

  const ContainerRecords& records_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Location::BindHouseService(inject::Container& container) {
  // One instance for all, so the list of available IDs is built once and shared.
  container.BindInterfaces<Ecs::Game::Systems::HouseService>().Single();
  container.Bind<Ecs::Game::Systems::ContainerRecords>().Single();
}

void Modules::World::Location::RegisterContainers(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  // ConfigureContainersByTypeSystem is last because its SetUp handles just the containers it
  // finds, and those include what the two generating systems make.
  registry.Add<RemoveLoadedAiContainersSystem, GenerateContainersOnLocationSystem,
               GenerateContainersInHouseSystem, ConfigureContainersByTypeSystem>();
}
