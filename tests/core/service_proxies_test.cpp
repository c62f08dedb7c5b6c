/*
 * Checks the proxies that stand between callers and services, and the event bus that carries
 * results to listeners. A call through a proxy fires a signal, runs the service and, if that
 * returns, fires a second signal; Listen turns both into lines of the global events. The tests of
 * the bus skip the services and give the notifier return messages made by hand, whose values then
 * arrive in fields, widgets and methods that name the same event.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "composition/service_proxies.h"
#include "core/binding/proxy_view_binding.h"
#include "core/proxies/event_bus.h"
#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "inject/signal_bus.h"
#include "types/log.h"

namespace {

using namespace Proxifier;
using namespace Game::Models::Craft;
using namespace Game::Models::Placement;
using Core::Utils::CompleteActionSourceType;
using Db::EObjectType;
using DiUtil::Test::Extensions::ResourceSubstitute;
using testing::ElementsAre;

// The services write here as well as the listeners, so the list also shows that the service runs
// between the two signals. The fixture empties it for each test.
std::vector<std::string> events;

struct CraftService : Implements<ICraftService> {
  CraftResponse InstantCraft(Uid, EObjectType, CompleteActionSourceType, int) override { return {}; }
  CraftResponse Craft(Uid station, EObjectType type) override {
    // Noted before the check, so that a call that fails leaves a trace too.
    events.push_back("crafting");
    if (type == EObjectType::None) throw types::ArgumentError("No item");
    return {1, station, Db::Stations::StationType::Bonfire, type, 2, 0};
  }
  SpeedUpCraftingItemResponse SpeedUpItem(Uid, CompleteActionSourceType) override { return {}; }
  void TakeItem(Uid) override {}
  bool HasFreeCraftingSlot(Uid) override { return true; }
  Uid GetFreeCraftingSlot(Uid) override { return Uid(7); }
  std::optional<Uid> GetLockedCraftingSlot(Uid station) override {
    return station == Uid(1) ? std::optional(Uid(9)) : std::nullopt;
  }
};

struct PlacementService : Implements<IPlacementService> {
  EObjectType PlacementObject() const override { return placed; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return {}; }
  bool CanPlace() const override { return true; }
  void BeginPlacementItem(EObjectType type) override { placed = type; }
  void BeginPlacementItemById(Uid) override {}
  DoPlacementResponse DoPlacement() override { return {placed, {1, 2, 3}}; }
  void EndPlacement() override { placed = EObjectType::None; }
  EObjectType placed = EObjectType::None;
};
// Begins with a floor where the plain service has None, so the result of DoPlacement tells which
// of the two was asked.
struct PlacementOfFloors final : Extends<PlacementService> {
  PlacementOfFloors() { placed = EObjectType::WoodenFloor; }
};

struct IInnService {
  virtual ~IInnService() = default;
};
struct InnService final : Implements<IInnService> {};

struct IOven {
  virtual ~IOven() = default;
  virtual void Bake() = 0;

  OPERATIONS(IOven, (Bake))
};
struct Oven final : Implements<IOven> {
  // The misspelt proxy must fail before it gets to the service.
  void Bake() override { ADD_FAILURE(); }
};

struct ServiceProxies : testing::Test {
  ServiceProxies() {
    events.clear();
    // Substitutes are kept outside the container, so they are cleared before and after each test,
    // or one test's substitute could reach the next.
    ResourceSubstitute::Clear();
    container.BindInterfaces<ProxySignalNotifier>().Single();
    // Some tests make calls through a proxy without Listen, so a signal without a subscriber must
    // be no error.
    container.signals().Declare<SignalProxyBefore, SignalProxyAfter>({.needsSubscriber = false});
  }
  ~ServiceProxies() override { ResourceSubstitute::Clear(); }

  void Listen() {
    container.signals().Subscribe<SignalProxyBefore>([](const SignalProxyBefore& signal) {
      std::string line = std::string("before ") + signal.MethodMessage->MethodInfo()->name;
      for (const types::Value& argument : signal.MethodMessage->Args()) line += " " + argument.ToText();
      events.push_back(line);
    });
    container.signals().Subscribe<SignalProxyAfter>([](const SignalProxyAfter& signal) {
      // An empty result adds no text. This is the case for a void method and also for an optional
      // without a value.
      const types::Value& result = signal.ReturnMessage->ReturnValue();
      events.push_back(std::string("after ") + signal.ReturnMessage->MethodInfo()->name +
                       (result.IsEmpty() ? "" : " " + result.ToText()));
    });
  }

  inject::Container container;
};

TEST_F(ServiceProxies, AnnounceCallsBeforeAndAfter) {
  BindToProxyAsSingle<ICraftService, CraftService>(container);
  Listen();
  auto& service = container.Resolve<ICraftService>();

  EXPECT_EQ(service.Craft(Uid(1), EObjectType::Rope).ItemType, EObjectType::Rope);
  EXPECT_THROW(service.Craft(Uid(1), EObjectType::None), types::ArgumentError);
  // The second call ends with "crafting": the exception goes through the proxy to the caller, and
  // no signal for the return is fired. The exchange also empties the list for the calls below.
  EXPECT_THAT(std::exchange(events, {}),
              ElementsAre("before Craft Uid #1 Rope", "crafting", "after Craft CraftResponse",
                          "before Craft Uid #1 None", "crafting"));

  service.TakeItem(Uid(3));
  service.GetLockedCraftingSlot(Uid(1));
  service.GetLockedCraftingSlot(Uid(2));
  EXPECT_THAT(events, ElementsAre("before TakeItem Uid #3", "after TakeItem",
                                  "before GetLockedCraftingSlot Uid #1", "after GetLockedCraftingSlot Uid #9",
                                  "before GetLockedCraftingSlot Uid #2", "after GetLockedCraftingSlot"));
}

TEST_F(ServiceProxies, CarryTheAttributesOfTheInterface) {
  BindToProxyAsSingle<ICraftService, CraftService>(container);
  std::string event;
  container.signals().Subscribe<SignalProxyBefore>([&](const SignalProxyBefore& signal) {
    // CraftService sets no attribute itself; the one found here comes with the description of the
    // interface.
    event = signal.MethodMessage->MethodInfo()->attributes.Find<Libs::Analytics::OverrideAttribute>()->Name;
  });
  container.Resolve<ICraftService>().Craft(Uid(1), EObjectType::Rope);
  EXPECT_EQ(event, "craft_item");
}

TEST_F(ServiceProxies, HaveOneServiceBehindClassAndInterface) {
  BindToProxyAsSingle<IPlacementService, PlacementService>(container);
  Listen();
  auto& proxy = container.Resolve<IPlacementService>();
  auto& service = container.Resolve<PlacementService>();
  EXPECT_EQ(&proxy, &container.Resolve<IPlacementService>());

  // Called on the service itself and therefore not announced, yet the proxy sees the new object
  // because it asks the same service.
  service.BeginPlacementItem(EObjectType::Stairs);
  EXPECT_EQ(proxy.PlacementObject(), EObjectType::Stairs);
  EXPECT_TRUE(events.empty());
  proxy.EndPlacement();
  EXPECT_EQ(service.placed, EObjectType::None);
}

TEST_F(ServiceProxies, OfTransientBindingsShareTheService) {
  BindToProxyAsTransient<IPlacementService, PlacementService>(container);
  const auto first = container.ResolveShared<IPlacementService>();
  const auto second = container.ResolveShared<IPlacementService>();
  // Each request gives a new proxy, but what is begun through the first shows in the second, as
  // both pass their calls to one service.
  EXPECT_NE(first, second);
  first->BeginPlacementItem(EObjectType::Stairs);
  EXPECT_EQ(second->PlacementObject(), EObjectType::Stairs);
}

TEST_F(ServiceProxies, StandBeforeASubstituteToo) {
  ResourceSubstitute::AddSubstitute<IPlacementService, PlacementOfFloors>();
  BindToProxyFromSubstituteAsSingle<IPlacementService, PlacementService>(container);
  Listen();
  EXPECT_EQ(container.Resolve<IPlacementService>().DoPlacement().ObjectType, EObjectType::WoodenFloor);
  // One signal before and one after: the substitute is reached through a proxy and not directly.
  EXPECT_EQ(events.size(), 2);
}

TEST_F(ServiceProxies, ServeWindowsToo) {
  engine::Device device;
  const auto original = engine::SceneObject::Create();
  original->Add<engine::Text>();
  BindProxyUiView<PlacementService, IPlacementService, engine::Text>(
      container, std::make_shared<engine::Template>(original), nullptr);
  // The window is made from the template and starts switched off.
  EXPECT_FALSE(container.Resolve<engine::Text>().object().ActiveSelf());
  // The interface leads to the proxy and the class to the service, so the two addresses differ.
  EXPECT_NE(&container.Resolve<IPlacementService>(), &container.Resolve<PlacementService>());
}

TEST_F(ServiceProxies, AreMissedByName) {
  BindToProxyAsSingle<IInnService, InnService>(container);
  try {
    container.Resolve<IInnService>();
    ADD_FAILURE();
  } catch (const types::NullReferenceError& error) {
    // The name in the message lacks both capital letters at the start of IInnService, the prefix
    // as well as the first letter of Inn.
    EXPECT_STREQ(error.what(), "[ProxifierBindingExtensions] Can't find proxy type for class: nnService");
  }
}

TEST_F(ServiceProxies, RefuseOperationsThatTheInterfaceDoesNotDescribe) {
  struct MisspeltProxy final : Proxifier::AServiceProxy<IOven> {
    using AServiceProxy::AServiceProxy;
    // The operation is looked up by its text when the call is made, so the compiler accepts
    // "Brake" beside &IOven::Bake and the error comes only at run time.
    void Bake() override { Call("Brake", &IOven::Bake); }
  };
  Oven oven;
  EXPECT_THROW(MisspeltProxy(oven, container.Resolve<INotifier>()).Bake(), types::KeyNotFoundError);
}

// --- the event bus

struct Kitchen {
  // No Kitchen is ever made and the bodies do not run; the tests use only the description below.
  int Cook(int count, std::string) { return count; }
  void Clean(int) {}
  bool Heat(int) { return true; }

  // An attribute with just a name publishes the result of the call, and one with Parameter
  // publishes the argument at that index, counted from 0. For Cook, index 1 is the dish, while
  // index 2 lies beyond its two arguments and leads to an error.
  OPERATIONS(Kitchen,
             (Cook, PublisherAttribute{"cooked"},
              PublisherAttribute{"dish", PublisherValuePlace::Parameter, 1},
              PublisherAttribute{"guest", PublisherValuePlace::Parameter, 2}),
             (Clean, PublisherAttribute{"cooked"}),
             (Heat, PublisherAttribute{"hot"},
              PublisherAttribute{"level", PublisherValuePlace::Parameter, 0}))
};

class Menu final : public AEventListener<Menu> {
 public:
  double cooked = 0;
  std::string dish;
  // Listens for "Dish" with a capital letter. Names of events are compared exactly, so this field
  // must keep its value.
  std::string otherCase = "untouched";
  engine::Handle<engine::Text> label{&engine::SceneObject::Create()->Add<engine::Text>()};
  engine::Handle<engine::Slider> slider{&engine::SceneObject::Create()->Add<engine::Slider>()};
  engine::Handle<engine::Slider> level{&engine::SceneObject::Create()->Add<engine::Slider>()};
  engine::Handle<engine::Toggle> hot{&engine::SceneObject::Create()->Add<engine::Toggle>()};

  void Hear(float count) { heard.push_back(count); }
  // This and HearText listen for "cooked" but cannot take its number, one for having two
  // parameters and the other for wanting a text. They must be reported and not called.
  void HearTwo(int, int) { ADD_FAILURE(); }
  void HearText(std::string) { ADD_FAILURE(); }
  std::vector<float> heard;

  // The same event may feed several members: "cooked" goes to a number and a label here, and to
  // methods as well. The slider listens for "dish", which is a text and does not suit it.
  RECORD(Menu, (cooked, ListenerAttribute{"cooked"}), (dish, ListenerAttribute{"dish"}),
         (otherCase, ListenerAttribute{"Dish"}), (label, ListenerAttribute{"cooked"}),
         (slider, ListenerAttribute{"dish"}), (level, ListenerAttribute{"level"}),
         (hot, ListenerAttribute{"hot"}))
  OPERATIONS(Menu, (Hear, ListenerAttribute{"cooked"}), (HearTwo, ListenerAttribute{"cooked"}),
             (HearText, ListenerAttribute{"cooked"}))
};

TEST_F(ServiceProxies, PublishValuesToListeners) {
  engine::Device device;
  container.BindSelfAndInterfaces<Menu>().Single();
  container.BindSelfAndInterfaces<EventBus>().Single();
  container.Initialize();
  std::vector<std::string> errors;
  const auto listening = types::Log::Listen([&](const types::LogEntry& entry) {
    if (entry.kind == types::LogKind::Error) errors.push_back(entry.message);
  });
  const auto announce = [&](const char* name, std::vector<types::Value> args, types::Value result) {
    const auto* method = types::FindOperation(Kitchen::DescribeOperations(), name);
    // Tells the notifier of a finished call that did not take place, so arguments and result can
    // be chosen freely.
    container.Resolve<INotifier>().After(std::make_shared<ReturnMessage>(method, args, result));
  };
  const Menu& menu = container.Resolve<Menu>();

  // The result 3 reaches the field, the label as "3" and Hear as a float, while argument 1 becomes
  // the dish.
  announce("Cook", {1, "Soup"}, 3);
  EXPECT_EQ(menu.cooked, 3);
  EXPECT_EQ(menu.dish, "Soup");
  EXPECT_EQ(menu.otherCase, "untouched");
  EXPECT_EQ(menu.label->text(), "3");
  EXPECT_THAT(menu.heard, ElementsAre(3));
  // Each unsuitable listener and the index out of range give one error, and none of them keeps the
  // values from the other listeners.
  EXPECT_THAT(errors,
              ElementsAre("HearTwo should contain only one parameter if you want to use it as listener",
                          "HearText has parameter not castable from Int32",
                          "Slider should subscribe on parameter of types int or float",
                          "Publish attribute has param index =  2 but method Cook args count = 2. Method "
                          "should have at least 3 args"));

  // Switched off first, so that the true returned by Heat makes a visible change. The slider takes
  // argument 0, which is 1.
  menu.hot->isOn(false);
  announce("Heat", {1}, true);
  EXPECT_EQ(menu.level->value(), 1);
  EXPECT_TRUE(menu.hot->isOn());

  // Clean publishes "cooked" too, but its result is empty, so Hear is not called.
  announce("Clean", {1}, {});
  container.Resolve<EventBus>().Dispose();
  // After Dispose the bus passes nothing on: the 4 does not arrive, and the list still holds only
  // the 3 of the first call.
  announce("Cook", {1, "Stew"}, 4);
  EXPECT_THAT(menu.heard, ElementsAre(3));
}

}  // namespace
