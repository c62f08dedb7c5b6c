#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "inject/id.h"
#include "rx/subscription.h"
#include "types/record.h"
#include "types/type_token.h"

namespace inject {

struct SignalOptions {
  Id id = {};
  // Firing a signal that needs a subscriber and has none is told in the log as information, once for each
  // type.
  bool needsSubscriber = true;
};

struct SignalDeclaration {
  types::TypeToken type;
  Id id;
  // Null for one that describes no fields.
  const types::RecordType* record;
};

// Carries signals, which are plain records, from whoever fires one to all who subscribed to its type. All
// containers share one bus; each has its own face of it, with the signals that are declared there.
//
// Fires and subscriptions go to the nearest declaration: the own container's, else that of a container above.
// Where there is none, a fire reaches the declarations in the containers below, so that the project can tell
// its scenes something.
//
// Delivery happens inside the call, in subscription order, and an exception leaves it. Subscribers may
// subscribe, unsubscribe and fire meanwhile.
class SignalBus {
 public:
  // Faces of one bus form a tree, like their containers.
  explicit SignalBus(SignalBus* above = nullptr);
  ~SignalBus();
  SignalBus(const SignalBus&) = delete;
  SignalBus& operator=(const SignalBus&) = delete;

  // An InvalidOperationError when this container declares the signal with this id already.
  template <class... Signals>
  void Declare(const SignalOptions& options = {}) {
    (Declare(types::TypeOf<Signals>(), RecordOf<Signals>(), options), ...);
  }
  // For a type that is known only at run time.
  void Declare(types::TypeToken signal, const types::RecordType* record, const SignalOptions& options);
  // Those of this container in their order, then those of the containers above.
  std::vector<SignalDeclaration> Declarations() const;
  // Those among them that bear the attribute and have no id, each once.
  template <class Attribute>
  std::vector<const types::RecordType*> DeclaredWith() const {
    std::vector<const types::RecordType*> found;
    for (const SignalDeclaration& declared : Declarations()) {
      const types::RecordType* const record = declared.record;
      if (declared.id == Id() && record && record->attributes().Find<Attribute>() &&
          !std::ranges::count(found, record))
        found.push_back(record);
    }
    return found;
  }

  // An InvalidOperationError when nobody declares the signal.
  template <class Signal>
  void Fire(const Signal& signal, const Id& id = {}) {
    const Signal copy = signal;  // a subscriber may change the one that the raiser holds
    Fire(types::TypeOf<Signal>(), &copy, id);
  }
  // Lets the subscribers see the raiser's own object.
  template <class Signal>
  void Fire(const std::shared_ptr<Signal>& signal, const Id& id = {}) {
    Fire(types::TypeOf<Signal>(), signal.get(), id);
  }
  void Fire(types::TypeToken type, const void* signal, const Id& id);
  // Does nothing when nobody declares the signal.
  template <class Signal>
  void TryFire(const Signal& signal, const Id& id = {}) {
    if (IsDeclared(types::TypeOf<Signal>(), id)) Fire(signal, id);
  }

  // The handler takes the signal, or nothing. Without an id it hears only what is fired without one. When
  // nobody declares the signal, there is a warning and the handler hears nothing.
  template <class Signal, class Handler>
  rx::Subscription Subscribe(Handler handler, const Id& id = {}) {
    return Subscribe(
        types::TypeOf<Signal>(),
        [handler = std::move(handler)](const void* signal) mutable {
          if constexpr (std::is_invocable_v<Handler&, const Signal&>) {
            handler(*static_cast<const Signal*>(signal));
          } else {
            handler();
          }
        },
        id);
  }
  // For a type that is known only at run time.
  rx::Subscription Subscribe(types::TypeToken type, std::function<void(const void* signal)> handler,
                             const Id& id = {});

  // Ends the declarations of this face with their subscriptions, and whatever was subscribed to through it.
  // From then on it ignores fires of what nobody else declares: scene objects on their way out may still say
  // goodbye.
  void End();

 private:
  template <class Signal>
  static const types::RecordType* RecordOf() {
    static_assert(sizeof(Signal) > 0, "Include its definition, which may have attributes");
    if constexpr (types::DescribedRecord<Signal>) return &types::RecordTypeOf<Signal>();
    return nullptr;
  }

  struct Channel;
  using Types = std::unordered_set<types::TypeToken>;

  bool IsDeclared(types::TypeToken type, const Id& id) const;
  bool HasEnded() const;
  std::shared_ptr<Channel> FindHere(types::TypeToken type, const Id& id) const;
  std::shared_ptr<Channel> FindHereOrAbove(types::TypeToken type, const Id& id) const;
  void FindBelow(types::TypeToken type, const Id& id, std::vector<std::shared_ptr<Channel>>& found) const;

  SignalBus* above_;
  std::vector<SignalBus*> below_;
  // Those that the log has named as unheard; one set for all faces.
  std::shared_ptr<Types> unheard_;
  std::unordered_map<types::TypeToken, std::vector<std::shared_ptr<Channel>>> channels_;
  std::vector<SignalDeclaration> declarations_;
  // To declarations above, which outlive those who subscribed here.
  rx::SubscriptionGroup subscriptionsAbove_;
  bool ended_ = false;
};

}  // namespace inject
