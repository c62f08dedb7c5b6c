/*
 * Builds ad requests from a place and a listener object, which may be null, and turns a place into
 * the event it stands for.
 */
#include "monetization/ad_request.h"

#include <utility>

#include "types/errors.h"
#include "types/text.h"

namespace Libs::AdWrapper {

AdPlace::Event AdPlace::GetEvent() const {
  std::vector<std::string_view> parts = types::Split(Place, '.');
  // Empty parts go before the count, so "shop..gold" still has two and becomes the map {shop:
  // gold}, while ".shop" has one and comes back as the unchanged text.
  std::erase(parts, "");
  if (parts.size() > 2) throw types::Error("[AdPlace] Event keys more 2! Event: " + Place);
  if (parts.size() < 2) return Place;
  return std::map<std::string, std::string>{{std::string(parts[0]), std::string(parts[1])}};
}

Listener Listener::Create(IStateListener* object) {
  // A cast gives null for an interface that the object lacks, and a null object gives null
  // throughout. The order must match the fields of Listener.
  return {dynamic_cast<IAdPreloadListener*>(object),     dynamic_cast<IAdFailListener*>(object),
          dynamic_cast<IAdFailToPlayListener*>(object),  dynamic_cast<IAdLoadedListener*>(object),
          dynamic_cast<IAdOpenListener*>(object),        dynamic_cast<IAdCloseListener*>(object),
          dynamic_cast<IAdForbiddenListener*>(object),   dynamic_cast<IAdCompleteListener*>(object),
          dynamic_cast<IAdStateChangedListener*>(object)};
}

const AdRequest AdRequest::Empty;

AdRequest AdRequest::Create(std::string place, IStateListener* stateListener) {
  return Create(AdPlace{std::move(place)}, stateListener);
}

AdRequest AdRequest::Create(AdPlace place, IStateListener* stateListener) {
  AdRequest request;
  request.place_ = std::move(place);
  request.listener_ = Listener::Create(stateListener);
  return request;
}

}  // namespace Libs::AdWrapper
