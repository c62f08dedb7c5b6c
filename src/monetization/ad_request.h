#pragma once

#include <map>
#include <optional>
#include <string>
#include <variant>

#include "types/enums.h"
#include "types/record.h"
#include "types/weak_ref.h"

// How an ad is asked for, and how whoever asked hears what became of it.
namespace Libs::AdWrapper {

ENUM(EAdState, (None, 0), (Preload, 1), (Fail, 2), (FailToPlay, 3), (Loaded, 4), (Open, 5), (Close, 6),
     (Complete, 7), (Clicked, 8), (Forbidden, 9), (Expire, 10))

// Video is the kind that the player is rewarded for.
ENUM(EAdType, (Banner, 0), (Interstitial, 1), (Video, 2))

// Where in the game an ad is offered, such as "AfterClose".
struct AdPlace {
  using Event = std::variant<std::string, std::map<std::string, std::string>>;

  std::string Place;

  // "a" stands for itself, "a.b" for the event a with the value b. An error for more parts.
  Event GetEvent() const;
  std::string ToString() const { return "Place: " + Place; }
  friend bool operator==(const AdPlace&, const AdPlace&) = default;

  RECORD(AdPlace, (Place))
};

class AdRequest;

// Who offers a rewarded ad grants the reward on Complete, and on a failure that was not the network's. On
// Close and Forbidden he takes the offer back. A listener that has been freed is passed over.
inline namespace StateListeners {

struct IStateListener : virtual types::Mortal {
  virtual ~IStateListener() = default;
};

struct IAdPreloadListener : virtual IStateListener {
  virtual void HandlePreload() = 0;
};

struct IAdFailListener : virtual IStateListener {
  virtual void HandleFail(bool networkOrHttpError) = 0;
};

struct IAdFailToPlayListener : virtual IStateListener {
  virtual void HandleFailToPlay(bool networkOrHttpError) = 0;
};

struct IAdLoadedListener : virtual IStateListener {
  virtual void HandleLoaded() = 0;
};

struct IAdOpenListener : virtual IStateListener {
  virtual void HandleOpen() = 0;
};

// Only for an ad that was closed before its end.
struct IAdCloseListener : virtual IStateListener {
  virtual void HandleClose() = 0;
};

// The player did not consent to ads.
struct IAdForbiddenListener : virtual IStateListener {
  virtual void HandleForbidden() = 0;
};

struct IAdCompleteListener : virtual IStateListener {
  virtual void HandleComplete() = 0;
};

// Hears all of the above, each after its own listener.
struct IAdStateChangedListener : virtual IStateListener {
  virtual void HandleChangeState(EAdState newState, const AdRequest& adRequest) = 0;
};

struct Listener {
  types::WeakRef<IAdPreloadListener> PreloadListener = nullptr;
  types::WeakRef<IAdFailListener> FailListener = nullptr;
  types::WeakRef<IAdFailToPlayListener> FailToPlayListener = nullptr;
  types::WeakRef<IAdLoadedListener> LoadedListener = nullptr;
  types::WeakRef<IAdOpenListener> OpenListener = nullptr;
  types::WeakRef<IAdCloseListener> CloseListener = nullptr;
  types::WeakRef<IAdForbiddenListener> ForbiddenListener = nullptr;
  types::WeakRef<IAdCompleteListener> CompleteListener = nullptr;
  types::WeakRef<IAdStateChangedListener> StateChangedListener = nullptr;

  // Puts the object, which may be null, into every slot whose interface it implements.
  static Listener Create(IStateListener* object);
};

}  // namespace StateListeners

class AdRequest {
 public:
  // Without a place and without listeners: for loads that nobody asked for.
  static const AdRequest Empty;

  static AdRequest Create(std::string place, IStateListener* stateListener = nullptr);
  static AdRequest Create(AdPlace place, IStateListener* stateListener = nullptr);

  const std::optional<AdPlace>& GetPlace() const { return place_; }
  const Listener& GetListener() const { return listener_; }
  // For the log; empty without a place.
  std::string PlaceText() const { return place_ ? place_->ToString() : ""; }

 private:
  std::optional<AdPlace> place_;
  Listener listener_;
};

// What services, wrappers and managers of ads have in common.
struct IAdBasic {
  virtual ~IAdBasic() = default;
  // Not to be polled: asking may report states, and these may start an ad.
  virtual bool IsLoaded(const AdRequest& request) = 0;
  virtual void Preload(const AdRequest& request) = 0;
  virtual void Show(const AdRequest& request) = 0;
};

}  // namespace Libs::AdWrapper
