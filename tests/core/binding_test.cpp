/*
 * Checks which object a container serves for IWind when ResourceSubstitute offers a replacement
 * for the default, and how the other binding helpers treat factories, match modes and bound
 * values. A test registers substitutes first, binds next and resolves last, then tells the winner
 * by its From() text or by its address. The substitutes are reached through static calls, so they
 * are shared by the whole process and not by one container.
 */
#include <gtest/gtest.h>

#include "core/binding/common_bindings.h"
#include "core/binding/resource_substitute.h"

namespace {

using DiUtil::Test::Extensions::ResourceSubstitute;
using inject::Container;

struct IWind {
  virtual ~IWind() = default;
  virtual std::string From() = 0;
};
struct ISky {
  virtual ~ISky() = default;
};

struct Named : Implements<IWind> {
  explicit Named(std::string from) : from(std::move(from)) {}
  std::string From() override { return from; }
  std::string from;
};
// ISky adds nothing but a second interface, which lets a test see whether binding the class also
// bound its other interfaces. Named alone lacks it.
struct NorthWind final : Extends<Named, ISky> {
  NorthWind() : Extends("north") {}
};
struct SouthWind final : Extends<Named, ISky> {
  SouthWind() : Extends("south") {}
};
struct WindFactory final : Implements<inject::IFactory<std::unique_ptr<Named>>> {
  std::unique_ptr<Named> Create() override { return std::make_unique<NorthWind>(); }
};

struct Binding : testing::Test {
  Binding() { ResourceSubstitute::Clear(); }
  // The destructor body runs before the members are destroyed, so a substitute that refers to
  // given is dropped while given still exists.
  ~Binding() override { ResourceSubstitute::Clear(); }

  std::string From() { return container.Resolve<IWind>().From(); }

  // Declared before the container and so destroyed after it, because containers here may be bound
  // to this very object.
  Named given{"elsewhere"};
  Container container;
};

TEST_F(Binding, TakesTheDefaultWithoutSubstitutes) {
  ResourceSubstitute::BindFromSubstitute<IWind, NorthWind>(container).Single();
  EXPECT_EQ(From(), "north");
  EXPECT_TRUE(container.IsBound<ISky>());

  Container other;
  ResourceSubstitute::BindFromSubstitute<IWind>(other, given).Single();
  // Comparing addresses proves that the instance itself is served and not a copy.
  EXPECT_EQ(&other.Resolve<IWind>(), &given);
}

TEST_F(Binding, PrefersTheKindOfSubstituteThatItAsksForFirst) {
  ResourceSubstitute::AddSubstitute<IWind, SouthWind>();
  ResourceSubstitute::AddSubstitute<IWind>(std::make_shared<Named>("above"));

  // Both kinds are registered under IWind. This call takes the object, a plain Named, so ISky
  // stays unbound; the default NorthWind would have bound it.
  ResourceSubstitute::BindFromSubstitute<IWind, NorthWind>(container).Single();
  EXPECT_EQ(From(), "above");
  EXPECT_FALSE(container.IsBound<ISky>());

  Container second;
  // The same two substitutes are still registered, but this call looks for a class first and gets
  // SouthWind.
  ResourceSubstitute::BindSubstituteInterfacesTo<IWind, NorthWind>(second).Single();
  EXPECT_EQ(second.Resolve<IWind>().From(), "south");
}

TEST_F(Binding, TakesAClassThenAnObjectThenWhatTheFactoryMakes) {
  // Each call builds its own container, so only the registered substitutes change between the
  // results. The text is returned by value because the container ends with the call.
  const auto from = [] {
    Container container;
    ResourceSubstitute::BindSubstituteInterfacesToFromFactory<IWind, NorthWind, WindFactory>(container)
        .Single();
    return container.Resolve<IWind>().From();
  };
  EXPECT_EQ(from(), "north");
  ResourceSubstitute::AddSubstitute<IWind>(given);
  EXPECT_EQ(from(), "elsewhere");
  // The object added above stays registered. A class and an object are kept apart under one key,
  // so this does not throw as a second class would.
  ResourceSubstitute::AddSubstitute<IWind, SouthWind>();
  EXPECT_EQ(from(), "south");
}

TEST_F(Binding, ServesEachObjectOfAListByItsClass) {
  NorthWind north, otherNorth;
  SouthWind south;
  // The key is the concrete class, so otherNorth replaces north in the list, while south has no
  // substitute and is served itself.
  ResourceSubstitute::AddSubstitute<NorthWind>(otherNorth);
  ResourceSubstitute::BindFromSubstitutions(container, north, south);
  EXPECT_EQ(&container.Resolve<NorthWind>(), &otherNorth);
  EXPECT_EQ(&container.Resolve<SouthWind>(), &south);
}

TEST_F(Binding, KeepsOneSubstituteOfAKind) {
  ResourceSubstitute::AddSubstitute<IWind, SouthWind>();
  // The extra parentheses keep the comma between the template arguments from splitting the macro's
  // arguments.
  EXPECT_THROW((ResourceSubstitute::AddSubstitute<IWind, NorthWind>()), types::DuplicateKeyError);
  ResourceSubstitute::ReplaceSubstitute<IWind, NorthWind>();
  EXPECT_EQ(ResourceSubstitute::GetSubstituteType<IWind>(), &inject::ClassOf<NorthWind>());

  EXPECT_TRUE(ResourceSubstitute::RemoveSubstitute<IWind>());
  EXPECT_EQ(ResourceSubstitute::GetSubstituteType<IWind>(), nullptr);
  EXPECT_FALSE(ResourceSubstitute::RemoveSubstitute<IWind>());
}

TEST_F(Binding, ServesAFactoryByItsInterface) {
  using IWindFactory = inject::IFactory<std::unique_ptr<Named>>;
  DiUtil::Extensions::BindFactoryInterface<WindFactory, std::unique_ptr<Named>>(container);
  EXPECT_EQ(container.Resolve<IWindFactory>().Create()->From(), "north");
  EXPECT_EQ(&container.Resolve<IWindFactory>(), &container.Resolve<IWindFactory>());
}

TEST_F(Binding, FollowsTheMatchMode) {
  using Core::Models::MatchMode::EMatchMode;
  // The last mode is neither Regular nor Sandbox and falls back to the first class.
  const std::pair<EMatchMode, const char*> cases[] = {
      {EMatchMode::Regular, "north"}, {EMatchMode::Sandbox, "south"}, {EMatchMode{7}, "north"}};
  for (const auto& [mode, from] : cases) {
    Container container;
    DiUtil::Extensions::BindInterfacesTo<NorthWind, SouthWind>(container, mode).Single();
    EXPECT_EQ(container.Resolve<IWind>().From(), from) << types::EnumName(mode);
  }
}

TEST_F(Binding, KeepsTheBoundValueUnlessAFactoryHasAnother) {
  struct Factory final : inject::IFactory<std::shared_ptr<IWind>> {
    std::shared_ptr<IWind> Create() override { return product; }
    std::shared_ptr<IWind> product;
  };
  Factory factory;
  container.Bind<IWind>().FromInstance(given);
  // The product is still null here, which leaves the earlier binding in place.
  DiUtil::Extensions::RebindValue<IWind>(container, factory);
  EXPECT_EQ(From(), "elsewhere");

  factory.product = std::make_shared<SouthWind>();
  DiUtil::Extensions::RebindValue<IWind>(container, factory);
  EXPECT_EQ(From(), "south");
}

}  // namespace
