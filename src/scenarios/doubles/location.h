/*
 * Lets a case decide what a location holds and what its drop containers contain. The view holder
 * is a plain store: the case fills its public lists, and the overrides hand out references to
 * those same lists, so a later change shows through a reference already taken. The container
 * service answers one call itself, from a preset content, and forwards creation, filling and inner
 * containers to a second service. A case that gives only a content can therefore have content
 * generated, but no container created.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "inventory/drop_container_service.h"
#include "presentation/location_view_holder.h"
#include "types/interfaces.h"

// What a case puts into the location.
namespace Tests::Helpers::Mock {

// Empty until the case adds places, whose objects must stay when scenes change. Without a place to respawn
// at, the player begins at the origin.
class LocationViewHolder final
    : public Implements<Ecs::Views::Linkable::Impl::Location::ILocationViewHolder> {
 public:
  using WayPointView = Ecs::Views::Linkable::Impl::Location::WayPointView;
  using ILinkable = Ecs::Views::Linkable::ILinkable;

  // The braces start it at the enumerator with value zero, so reading it before the case assigns a
  // type is well defined.
  Game::Models::Location::ELocationType locationType{};
  Places<Game::Models::Note::INoteModel> noteModels;
  Places<WayPointView> wayPointViews;
  Places<Game::Location::Spawn::EnemySpawnPointPlace> enemySpawnPointViews;
  Places<Game::Location::Spawn::PlayerRespawnPlace> playerRespawnPointViews;
  Places<Game::Location::LootPlace> lootPlaces;
  // The plain vectors hold their elements by value: adding to one may move them, so don't keep a
  // reference to an element across a push.
  std::vector<Game::Location::DoorPlace> doorPlaces;
  std::vector<Game::Location::SimpleDropContainerPlace> simpleContainerPlaces;
  std::vector<Game::Location::HouseWithContainers> housesWithContainers;
  Places<Game::Location::LocationResourcePlace> locationResourcePlaces;
  Places<ILinkable> waterViews;

  Uid LocationUid() const override { return locationUid_; }
  void LocationUid(Uid uid) override { locationUid_ = uid; }
  const std::string& LocationName() const override { return locationName_; }
  Game::Models::Location::ELocationType LocationType() const override { return locationType; }
  const decltype(noteModels)& NoteModels() const override { return noteModels; }
  const decltype(wayPointViews)& WayPointViews() const override { return wayPointViews; }
  const decltype(enemySpawnPointViews)& EnemySpawnPointViews() const override { return enemySpawnPointViews; }
  const decltype(playerRespawnPointViews)& PlayerRespawnPointViews() const override {
    return playerRespawnPointViews;
  }
  const decltype(lootPlaces)& LootPlaces() const override { return lootPlaces; }
  const decltype(doorPlaces)& DoorPlaces() const override { return doorPlaces; }
  const decltype(simpleContainerPlaces)& SimpleContainerPlaces() const override {
    return simpleContainerPlaces;
  }
  // Not const, unlike the other lists: a reader can alter the houses in place, and the case then
  // finds the change in its own list.
  decltype(housesWithContainers)& HousesWithContainers() override { return housesWithContainers; }
  const decltype(locationResourcePlaces)& LocationResourcePlaces() const override {
    return locationResourcePlaces;
  }
  const decltype(waterViews)& WaterViews() const override { return waterViews; }

 private:
  Uid locationUid_;
  const std::string locationName_ = "TestLocationName";
};

// Fills every drop container with the same content, where it has been given one. All else is left to another
// service; without that, it is an ArgumentError.
class DropContainerService final : public Implements<Game::Models::Container::IDropContainerService> {
 public:
  using Content = Game::Models::Container::DropContainerContent;

  // Replaces any earlier preset. No call takes it away again, so from here on outer containers are
  // no longer generated by the other service.
  void SetContent(Content content) { content_ = std::move(content); }
  // Shares ownership, so the other service lives at least as long as this double holds it. Giving
  // null removes it, and forwarded calls then throw.
  void SetOtherDropContainerService(std::shared_ptr<IDropContainerService> other) {
    other_ = std::move(other);
  }

  Content GenerateItemsForDropContainer(Uid containerUid,
                                        const Db::DropContainer::ADropContainerVo& settings) override;
  // Forwards even when a content is preset, since the preset covers outer containers only.
  Content GenerateItemsForInnerContainer(Uid innerContainerUid,
                                         const Db::DropContainer::ComplexDropContainerVo& settings) override {
    return Other().GenerateItemsForInnerContainer(innerContainerUid, settings);
  }
  ContainerEntity* CreateContainer(const GameEntity& gameContainer) override {
    return Other().CreateContainer(gameContainer);
  }
  ContainerEntity* CreateInnerContainer(const ContainerEntity& mainContainer) override {
    return Other().CreateInnerContainer(mainContainer);
  }
  void InitGameContainerWithContent(GameEntity& gameContainer, const Content& content) override {
    Other().InitGameContainerWithContent(gameContainer, content);
  }
  void InitInnerContainerWithContent(ContainerEntity& innerContainer, const Content& content) override {
    Other().InitInnerContainerWithContent(innerContainer, content);
  }

 private:
  // Never yields a null reference: without another service it throws before the forwarded call is
  // made.
  IDropContainerService& Other() const;

  // No value means nothing was preset. A preset with no items is different: it gives an empty
  // container and doesn't ask the other service.
  std::optional<Content> content_;
  std::shared_ptr<IDropContainerService> other_;
};

}  // namespace Tests::Helpers::Mock
