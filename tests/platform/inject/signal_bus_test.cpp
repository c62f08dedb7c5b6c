/*
 * Checks how signals find their subscribers in a tree of buses, with a project bus above the buses
 * of scenes. A signal goes to the nearest declaration: on the bus itself, else above it, else on
 * the buses below. Subscribers write what they hear into a list, and a captured log shows what the
 * bus complains about. Declarations come first, then subscriptions, then firing.
 */
#include "inject/signal_bus.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "captured_log.h"
#include "types/errors.h"

namespace {

using inject::SignalBus;
using testing::ElementsAre;
using testing::IsEmpty;

enum class Layer { Local, Project };

struct Opened {
  std::string window;
};

class SignalBusTest : public testing::Test {
 protected:
  // Takes the name by value and moves it into the subscriber, which may be called long after this
  // returns.
  auto Note(std::string who) {
    return
        [this, who = std::move(who)](const Opened& opened) { heard.push_back(who + ": " + opened.window); };
  }

  std::vector<std::string> heard;
  CapturedLog log;

  // Declared before the menu, which keeps a pointer to it and is therefore destroyed first.
  SignalBus project;
  SignalBus menu{&project};
};

TEST_F(SignalBusTest, ReachesTheNearestDeclaration) {
  SignalBus game(&project);
  menu.Declare<Opened>();
  game.Declare<Opened>();
  menu.Subscribe<Opened>(Note("menu"));
  game.Subscribe<Opened>(Note("game"));

  game.Fire(Opened{"Hud"});
  // The project declares nothing itself yet, so the signal goes down to both scenes, in the order
  // in which their buses were made.
  project.Fire(Opened{"Loading"});
  EXPECT_THAT(heard, ElementsAre("game: Hud", "menu: Loading", "game: Loading"));

  heard.clear();
  // From here the project's own declaration is the nearest one. "Empty" stops there, though the
  // game still declares the type, and "Alert" climbs up since the ended menu has no declaration
  // left.
  project.Declare<Opened>();
  project.Subscribe<Opened>(Note("project"));
  menu.End();
  menu.Fire(Opened{"Alert"});
  project.Fire(Opened{"Empty"});
  EXPECT_THAT(heard, ElementsAre("project: Alert", "project: Empty"));
}

TEST_F(SignalBusTest, IdsKeepStreamsApart) {
  menu.Declare<Opened>();
  menu.Declare<Opened>({.id = Layer::Local});
  menu.Subscribe<Opened>(Note("plain"));
  menu.Subscribe<Opened>(Note("local"), Layer::Local);
  // The subscription by runtime type receives an untyped pointer and shares the stream of the
  // typed one.
  menu.Subscribe(
      types::TypeOf<Opened>(), [&](const void*) { heard.push_back("by type"); }, Layer::Local);
  menu.Fire(Opened{"A"});
  menu.Fire(Opened{"B"}, Layer::Local);
  EXPECT_THAT(heard, ElementsAre("plain: A", "local: B", "by type"));
  // Two other ids of the type are declared, but neither stands in for a missing one. Declaring the
  // same type and id twice fails too.
  EXPECT_THROW(menu.Fire(Opened{"C"}, Layer::Project), types::InvalidOperationError);
  EXPECT_THROW(menu.Declare<Opened>(), types::InvalidOperationError);
}

TEST_F(SignalBusTest, SubscribersMayComeGoAndFireWhileOneIsDelivered) {
  menu.Declare<Opened>();
  rx::Subscription second;
  // Removing itself before firing again keeps this subscriber from calling itself without end. The
  // inner signal reaches third and late; the outer one then skips second, which is disposed, and
  // late, which joined after it was fired.
  rx::Subscription first = menu.Subscribe<Opened>([&] {
    first.Dispose();
    second.Dispose();
    menu.Subscribe<Opened>(Note("late"));
    menu.Fire(Opened{"inner"});
  });
  second = menu.Subscribe<Opened>(Note("second"));
  menu.Subscribe<Opened>(Note("third"));
  menu.Fire(Opened{"outer"});
  EXPECT_THAT(heard, ElementsAre("third: inner", "late: inner", "third: outer"));
}

TEST_F(SignalBusTest, SubscribersSeeACopyOrTheRaisersOwnObject) {
  menu.Declare<Opened>();
  Opened mine{"Chest"};
  // Copied while the window is still "Chest", so later changes to the other object do not touch
  // it.
  const auto shared = std::make_shared<Opened>(mine);
  std::vector<const Opened*> seen;
  menu.Subscribe<Opened>([&](const Opened& opened) {
    mine.window = "changed";
    seen.push_back(&opened);
  });
  menu.Subscribe<Opened>(Note("second"));
  // Fired by value, the signal is a copy: the first subscriber alters the original, yet the second
  // still hears "Chest". Fired as a shared pointer, subscribers see that very object, which the
  // addresses prove.
  menu.Fire(mine);
  menu.Fire(shared);
  EXPECT_THAT(heard, ElementsAre("second: Chest", "second: Chest"));
  EXPECT_EQ(seen.back(), shared.get());
}

TEST_F(SignalBusTest, WarnsOrFailsWhereNobodyDeclares) {
  menu.TryFire(Opened{});
  EXPECT_THAT(log.troubles, IsEmpty());
  EXPECT_THROW(menu.Fire(Opened{}), types::InvalidOperationError);
  menu.Subscribe<Opened>(Note("nobody"));
  EXPECT_EQ(log.troubles.size(), 1u);
  // A declaration made afterwards does not pick up the earlier subscriber.
  menu.Declare<Opened>();
  menu.Fire(Opened{});
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(SignalBusTest, TellsOnceOfATypeThatNobodyHears) {
  menu.Declare<Opened>({.id = Layer::Local, .needsSubscriber = false});
  menu.Fire(Opened{}, Layer::Local);
  EXPECT_THAT(log.lines, IsEmpty());

  SignalBus game(&project);
  // Four signals on two buses lead to one line, and to an ordinary one rather than a trouble.
  for (SignalBus* scene : {&menu, &game}) {
    scene->Declare<Opened>();
    scene->Fire(Opened{});
    scene->Fire(Opened{});
  }
  EXPECT_THAT(log.lines, ElementsAre("Nobody is subscribed to Opened, which was fired"));
  EXPECT_THAT(log.troubles, IsEmpty());
}

TEST_F(SignalBusTest, AScenesSubscribersHearNothingOfTheProjectOnceItHasEnded) {
  project.Declare<Opened>({.needsSubscriber = false});
  // The menu declares nothing, so this subscribes to the project's declaration. Ending the menu
  // must undo that, although the project lives on.
  menu.Subscribe<Opened>(Note("menu"));
  project.Fire(Opened{"before"});
  menu.End();
  project.Fire(Opened{"after"});
  EXPECT_THAT(heard, ElementsAre("menu: before"));
}

TEST_F(SignalBusTest, ListsItsOwnDeclarationsFirstAndNoneOfThoseBelow) {
  struct Closed {};
  project.Declare<Closed>();
  menu.Declare<Opened, Closed>({.id = Layer::Local});
  menu.Declare<Opened>();
  // Compares type and id and ignores the third field; without an id it expects the empty one.
  const auto is = [](types::TypeToken type, inject::Id id = {}) {
    return testing::FieldsAre(type, id, testing::_);
  };
  const auto opened = types::TypeOf<Opened>(), closed = types::TypeOf<Closed>();
  EXPECT_THAT(menu.Declarations(),
              ElementsAre(is(opened, Layer::Local), is(closed, Layer::Local), is(opened), is(closed)));
  EXPECT_THAT(project.Declarations(), ElementsAre(is(closed)));
  menu.End();
  EXPECT_THAT(menu.Declarations(), ElementsAre(is(closed)));
}

}  // namespace
