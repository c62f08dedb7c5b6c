/*
 * Checks subscriptions, subjects and what is built on them: filtered streams, reactive values,
 * commands and observable lists. A subscriber is a callback, and the subscription it gets can end
 * it from anywhere, even from inside the callback. Most of the cases change the set of
 * subscribers, or destroy the source, while a value is being delivered. Dropping a returned
 * subscription does not end it; only Dispose(), a completion or the end of the source does.
 */
#include <gmock/gmock.h>

#include <optional>

#include "rx/observable_list.h"
#include "rx/reactive_value.h"
#include "rx/subject.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Subscription, EndsOnceAlsoThroughCopiesAndGroups) {
  int ended = 0;
  rx::Subscription subscription([&] { ++ended; });
  rx::Subscription copy = subscription;
  rx::SubscriptionGroup group;
  group.Add(subscription);
  EXPECT_TRUE(copy);
  // Copies share one state, so ending one through the group ends them all, and the Dispose() after
  // it does not count again. Clear() leaves the group usable, while Dispose() makes it end
  // whatever is added later.
  group.Clear();
  copy.Dispose();
  EXPECT_FALSE(subscription);
  EXPECT_EQ(ended, 1);

  group.Dispose();
  group.Add(rx::Subscription([&] { ++ended; }));
  EXPECT_EQ(ended, 2) << "a disposed group ends what comes later";
}

TEST(Subscription, SerialEndsTheLastWhenTheNextComes) {
  std::vector<int> ended;
  rx::SerialSubscription serial;
  serial.Set(rx::Subscription([&] { ended.push_back(1); }));
  serial.Set(rx::Subscription([&] { ended.push_back(2); }));
  EXPECT_THAT(ended, ElementsAre(1));
  serial.Dispose();
  // After Dispose() a new subscription is ended as soon as it is set.
  serial.Set(rx::Subscription([&] { ended.push_back(3); }));
  EXPECT_THAT(ended, ElementsAre(1, 2, 3));
}

TEST(Subject, DeliversInOrderWhileSubscribersChange) {
  rx::Subject<int> subject;
  std::vector<std::string> heard;
  const auto hear = [&](std::string name) {
    return [&heard, name](int value) { heard.push_back(name + std::to_string(value)); };
  };
  rx::Subscription own, later;
  own = subject.Subscribe([&](int value) {
    hear("own")(value);
    // From here on the callback runs although its subscription has ended, so the subject must not
    // destroy it yet. The one called "ended" misses the value 1 that is under way, and "new" first
    // hears 2.
    own.Dispose();
    later.Dispose();
    subject.Subscribe(hear("new"));
  });
  subject.Subscribe(hear("kept"));
  later = subject.Subscribe(hear("ended"));
  subject.Next(1);
  EXPECT_THAT(heard, ElementsAre("own1", "kept1"));
  subject.Next(2);
  EXPECT_THAT(heard, ElementsAre("own1", "kept1", "kept2", "new2"));
}

TEST(Subject, MayBeDestroyedByItsSubscriber) {
  auto subject = std::make_optional<rx::Subject<>>();
  auto held = std::make_shared<int>();
  // The callback destroys the subject that is calling it. The delivery may not touch the subject
  // afterwards, yet must let go of the callback and its share of the pointer.
  const rx::Subscription subscription = subject->Subscribe([&subject, held] { subject.reset(); });
  EXPECT_EQ(held.use_count(), 2);
  subject->Next();
  EXPECT_FALSE(subscription);
  EXPECT_EQ(held.use_count(), 1) << "what the callback held is let go";
}

TEST(Subject, CompletesOnceAndTellsLateSubscribers) {
  rx::Subject<int> subject;
  int completed = 0, values = 0;
  const auto subscription = subject.Subscribe([&](int) { ++values; }, [&] { ++completed; });
  subject.Complete();
  subject.Complete();
  subject.Next(1);
  EXPECT_FALSE(subscription);
  EXPECT_EQ(completed, 1);
  // Whoever subscribes after the completion is told of it at once and gets no subscription that
  // could wait for ever.
  subject.Subscribe([&](int) { ++values; }, [&] { ++completed; });
  EXPECT_EQ(completed, 2);
  EXPECT_EQ(values, 0);
}

TEST(Stream, FiltersAndTakesTheFirst) {
  rx::Subject<int> subject;
  const auto even = subject.Filter([](int value) { return value % 2 == 0; });
  std::vector<int> all, first;
  int completed = 0;
  even.Subscribe([&](int value) { all.push_back(value); });
  const auto subscription =
      even.First().Subscribe([&](int value) { first.push_back(value); }, [&] { ++completed; });
  for (int value : {1, 2, 3, 4}) subject.Next(value);
  subject.Complete();
  // First() completes by itself after the 2, so the later completion of the subject must not count
  // a second time.
  EXPECT_THAT(all, ElementsAre(2, 4));
  EXPECT_THAT(first, ElementsAre(2));
  EXPECT_FALSE(subscription);
  EXPECT_EQ(completed, 1);
}

TEST(ReactiveValue, DeliversThePresentValueThenChanges) {
  rx::ReactiveValue<int> value(1);
  std::vector<int> heard, first;
  value.Subscribe([&](int now) {
    heard.push_back(now);
    // Sets the value from inside its own delivery: 2 is noted first, then the nested change
    // delivers 3.
    if (now == 2) value.value(3);
  });
  value.First().Subscribe([&](int now) { first.push_back(now); });
  // Setting the present value again tells nobody, while SetAndNotify() does so even without a
  // change.
  value.value(1);
  EXPECT_THAT(heard, ElementsAre(1));
  value.SetAndNotify(1);
  value.value(2);
  EXPECT_THAT(heard, ElementsAre(1, 1, 2, 3));
  EXPECT_THAT(first, ElementsAre(1));
}

TEST(Command, TellsWhetherItRan) {
  rx::Command<int> command;
  int sum = 0;
  command.Subscribe([&](int value) { sum += value; });
  EXPECT_TRUE(command.Execute(2));
  command.Complete();
  EXPECT_FALSE(command.Execute(3));
  EXPECT_EQ(sum, 2);
}

TEST(ObservableList, TellsItsChanges) {
  rx::ObservableList<std::string> list;
  std::vector<std::pair<rx::ListChange, int>> changes;
  list.Changes().Subscribe([&](rx::ListChange change, int index) { changes.emplace_back(change, index); });
  list.Add("a");
  list.Add("b");
  list.Replace(1, "c");
  EXPECT_EQ(list.FindIndex([](const std::string& text) { return text == "c"; }), 1);
  EXPECT_EQ(list.FindIndex([](const std::string& text) { return text == "b"; }), -1);
  list.RemoveAt(0);
  // One element is left, so index 1 is out of range. The failed call must not be announced either,
  // and the list of changes below has no entry for it.
  EXPECT_THROW(list.RemoveAt(1), types::ArgumentOutOfRangeError);
  EXPECT_EQ(list[0], "c");
  list.Clear();
  using enum rx::ListChange;
  EXPECT_THAT(changes, ElementsAre(std::pair(Added, 0), std::pair(Added, 1), std::pair(Replaced, 1),
                                   std::pair(Removed, 0), std::pair(Cleared, 0)));
  EXPECT_THAT(std::vector(list.begin(), list.end()), IsEmpty());
}

TEST(ReactiveValue, DoesNotKeepASubscriberThatFailsOnThePresentValue) {
  rx::ReactiveValue<int> value(1);
  const auto failing = [](int) { throw std::runtime_error("no"); };
  EXPECT_THROW(value.Subscribe(failing), std::runtime_error);
  // The subscriber threw on the value 1 during Subscribe(). Had it been kept, this change would
  // call it again.
  EXPECT_NO_THROW(value.value(2));
}

}  // namespace
