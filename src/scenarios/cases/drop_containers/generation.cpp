/*
 * Checks that containers made at the start of a game hold the content that the service double was
 * given. The shared base sets up that double and offers the checks; one derived case adds a
 * complex container in a house, the other uses a simple container of the scene. Both load the game
 * first and then read the entities, since the containers appear with the load. The complex case
 * also opens its container on the screen.
 */
#include <algorithm>

#include "core/generated/object_type_component.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/drop_containers/common.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/location.h"
#include "scenarios/harness/case.h"
#include "ui/containers/views.h"

namespace Tests::Playable::Gameplay::Container::DropContainer {
namespace {

using Db::EObjectType;
using Db::DropContainer::EDropContainerType;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
using namespace Game::Models::Container;

// A new game fills its containers with what the service hands out, here a key and some ore.
class AContainersGenerationPlayableTest : public UiTest {
 public:
  // The double gets the fixed content and, besides it, the game's own service. That service is
  // built here, anew for each case, because it is tied to the contexts of the running case.
  void SubstituteResources() override {
    mockContainerService_ = Substitute<IDropContainerService, Mock::DropContainerService>();
    mockContainerService_->SetContent(Content);
    mockContainerService_->SetOtherDropContainerService(CreateDefaultService());
    SubstitutePrefs();
    GameplayUtils::MakeTutorialCompleted();
  }

 protected:
  // Gives borrowed pointers to the entities of the context, or an empty list when no container has
  // the type. Callers check the count before they use an element.
  static std::vector<const GameEntity*> ContainersOfType(EDropContainerType type) {
    std::vector<const GameEntity*> found;
    for (const GameEntity* container :
         Contexts::sharedInstance().game().GetGroup(GameMatcher::ContainerType())) {
      if (container->containerType().Value == type) found.push_back(container);
    }
    return found;
  }

  // Free means no price in coins or keys and no lock on the container itself. A complex container
  // passes too, since its lock and price sit on the compartment.
  static void AssertIsFree(const GameEntity& container) {
    Assert::IsFalse(container.hasCoins());
    Assert::IsFalse(container.hasKeys());
    Assert::IsFalse(container.isLocked());
  }

  // By kinds; the number of stacks rules out that there is more.
  void AssertHoldsContent(const GameEntity& container) const {
    const auto items = ItemsIn(container.uid().Value);
    // Size and kinds together suffice because the kinds in Content differ: two stacks among which
    // both a key and ore are found can be nothing else. With a kind listed twice this would no
    // longer hold. The number of items in a stack is not compared.
    Assert::AreEqual(Content.Items.size(), items.size());
    for (const ItemData& expected : Content.Items) {
      const auto isExpected = [&](const ContainerItemEntity* item) {
        return item->objectType().Value == expected.ObjectType;
      };
      if (std::none_of(items.begin(), items.end(), isExpected))
        throw types::Error("Expected item wasn't found in container");
    }
  }

 private:
  // Initialised with the object, so it is ready when SubstituteResources() passes it on. Keep the
  // kinds distinct, as AssertHoldsContent() relies on it.
  const DropContainerContent Content{.Items = {{.ObjectType = EObjectType::DropContainerKey, .Count = 1},
                                               {.ObjectType = EObjectType::Ore, .Count = 1}}};
  std::shared_ptr<Mock::DropContainerService> mockContainerService_;
};

class HouseContainersGenerationPlayableTest final : public AContainersGenerationPlayableTest {
 public:
  // Runs the base first and then adds the location double, which the case needs before it can
  // place its container.
  void SubstituteResources() override {
    AContainersGenerationPlayableTest::SubstituteResources();
    viewHolder_ = Substitute<ILocationViewHolder, Mock::LocationViewHolder>();
  }

  Routine Complex_Containers_Have_Expected_Items() {
    // Has to come before the load, which turns the place into a container entity.
    CreateNonSimpleContainer(*viewHolder_, EDropContainerType::Complex, {0, 1, 1});
    co_await GameplayUtils::Load();
    co_await Seconds(1);

    const std::vector<const GameEntity*> containers = ContainersOfType(EDropContainerType::Complex);
    // Guards front() below, which must not be called on an empty list.
    Assert::AreEqual(1, containers.size());
    const GameEntity& container = *containers.front();
    AssertIsFree(container);
    // The main part is free while its compartment is locked, so the two need separate checks.
    AssertHasLockedCompartment(container.uid().Value);
    AssertHoldsContent(container);

    // From here on the case goes through the screen: the container just checked must open in the
    // view for complex ones.
    co_await GameplayUtils::FakeTouchDown(400);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(1.5);
    co_await AssertUiViewActive<Game::Ui::Container::DropContainer::ComplexDropContainerView>();
    co_await Seconds(2);
  }

 private:
  std::shared_ptr<Mock::LocationViewHolder> viewHolder_;
};

CASE(HouseContainersGenerationPlayableTest, Complex_Containers_Have_Expected_Items);

// Plays on the places of the location's own scene.
class LocationContainersGenerationPlayableTest final : public AContainersGenerationPlayableTest {
 public:
  // Adds nothing to the substitutes of the base, so the container must come from the scene; the
  // message of the count check says what to do if it is not there.
  Routine Simple_Containers_Have_Expected_Items() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);

    const std::vector<const GameEntity*> containers = ContainersOfType(EDropContainerType::Simple);
    Assert::AreEqual(1, containers.size(), "If this is false, add simple container view to testLocation");
    for (const GameEntity* container : containers) {
      AssertIsFree(*container);
      AssertHoldsContent(*container);
    }
    co_await Seconds(2);
  }
};

CASE(LocationContainersGenerationPlayableTest, Simple_Containers_Have_Expected_Items);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::DropContainer
