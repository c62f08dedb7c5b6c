// The offers that greet a player: products of the store, as long as he has not been shown too many; after a
// purchase a special one; otherwise resources for watching an ad.

#include "core/signals/start_offers.h"

#include "core/binding/resource_substitute.h"
#include "core/db/services/services.h"
#include "core/utils/flow/processor_chain.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/device/device.h"
#include "monetization/shop/registration.h"
#include "monetization/shop/resource_windows.h"
#include "monetization/start_offers_service.h"
#include "rx/scheduler.h"
#include "ui/inbox/inbox_adding_items.h"
#include "windows/window_signals.h"

namespace Game::Services::StartOffers {
namespace {

using namespace Signals::StartOffers;
using namespace Ui::Shop;
using ::Db::StartOffers::EStartOfferType;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;
using Ui::InboxAddingItems::InboxAddingItemsViewController;

// Travels along the chain until a processor of the same kind takes it.
struct StartOffersRequest {
  // The kind of offer that is wanted next.
  EStartOfferType OfferType;
};
// Empty because the chain's interface asks for a type. What the player decides comes back later,
// through the actions given to the windows.
struct StartOffersResponse {};

using Chain = MvUtils::ProcessorChain::IProcessorChain<StartOffersRequest, StartOffersResponse>;
using Processor = MvUtils::ProcessorChain::IProcessor<StartOffersRequest, StartOffersResponse>;

// Moves the chain on from the processor it has reached, with the given kind as the new request. It
// does not start over, which is why an offer just closed is not shown again.
void Continue(Chain& chain, EStartOfferType type) {
  StartOffersResponse response;
  chain.DoProcess({type}, response);
}

// What the offers share: the stored count of store offers shown, and the delayed popup about the
// inbox.
class StartOffersUtils final : public Implements<inject::IDisposable> {
 public:
  INJECT(StartOffersUtils(IPlayerPrefsManager& prefs, InboxAddingItemsViewController& popup))
      : prefs_(prefs), popup_(popup) {}

  // Drops a popup still waiting for its frames, since its function captures this object.
  void Dispose() override { pendingPopup_.Dispose(); }

  // How many offers of the store the player has ever been shown.
  int OffersDisplayed() const { return prefs_.GetValue(Key, 0); }
  // Replaces the count instead of adding to it; the caller passes the new total. Saved at once, so
  // an offer just shown still counts if the game is closed while it is on screen.
  void OffersDisplayed(int count) {
    prefs_.SetValue(Key, count);
    prefs_.Save();
  }

  // The popup counts the inbox, so it waits until the rewards have got there.
  void ShowMailboxPopup(std::function<void()> onClose) {
    // A claim passes through several systems before the items lie in the inbox. Showing the popup
    // right away would count the inbox without them.
    constexpr int DeliveryFrames = 3;
    pendingPopup_.Set(engine::Device::Current().scheduler().AfterFrames(
        DeliveryFrames, [this, onClose = std::move(onClose)] { popup_.Show(onClose); }));
  }

 private:
  static constexpr const char* Key = "OffersDisplayed";

  IPlayerPrefsManager& prefs_;
  InboxAddingItemsViewController& popup_;
  rx::SerialSubscription pendingPopup_;
};

// What the offers are shown with.
struct Stage {
  // Open comes first, so the window appears with its rows, price and actions already in place. An
  // empty whenClosed means that closing leads nowhere.
  void OfferProduct(EProductName product, std::function<void()> whenBought,
                    std::function<void()> whenClosed) const {
    resources.Open(product, std::move(whenBought), std::move(whenClosed),
                   {Signals::Iap::EIapSourceType::Offers});
    SimpleUi::OpenWindow<IapPurchaseResourceWindow>(signalBus, SimpleUi::EWindowLayer::Local);
  }

  // References, so the copy in each processor works on the same windows and the same count. All of
  // them must outlive the chains.
  StartOffersUtils& utils;
  IapPurchaseResourcesViewController& resources;
  ResourcesForVideoViewController& video;
  inject::SignalBus& signalBus;
};

// Shows its offer when its kind is wanted, and passes other requests on. The chain then waits for the player.
class AOfferProcessor : public Processor {
 public:
  // While an offer is on screen, DoProcess has long returned. The chain moves again only when one
  // of the actions given to the window calls Continue.
  void DoProcess(StartOffersRequest request, StartOffersResponse& response, Chain& chain) final {
    if (request.OfferType == type_)
      Display(chain);
    else
      chain.DoProcess(request, response);
  }

 protected:
  AOfferProcessor(EStartOfferType type, const Stage& stage) : stage_(stage), type_(type) {}

  virtual void Display(Chain& chain) = 0;

  Stage stage_;

 private:
  EStartOfferType type_;
};

// One product of the store. Buying it leads to the special offer, closing it to the next product,
// and too many offers shown in the past to the videos.
class DisplayIapOfferProcessor final : public AOfferProcessor {
 public:
  DisplayIapOfferProcessor(const Stage& stage, int number, EProductName product, int countThreshold)
      : AOfferProcessor(EStartOfferType::Iap, stage),
        number_(number),
        product_(product),
        countThreshold_(countThreshold) {}

 private:
  void Display(Chain& chain) override {
    const int count = stage_.utils.OffersDisplayed();
    // The threshold itself still passes: with 2, the offer is shown at counts 0, 1 and 2 and
    // skipped at 3. The request for Video then runs past the remaining products and the special
    // offer, as their kinds differ.
    if (count > countThreshold_) return Continue(chain, EStartOfferType::Video);
    stage_.signalBus.Fire(SignalStartOfferDisplayed{number_});
    // Counts showing, not buying, so closed offers use up the allowance too.
    stage_.utils.OffersDisplayed(count + 1);

    // Runs when the popup is closed, not when the payment ends, so the purchase signal and the
    // special offer wait for the player. The chain is held by reference and must still exist by
    // then; StartOffersService keeps it.
    const auto afterPopup = [this, &chain] {
      stage_.signalBus.Fire(SignalStartIapOfferPurchased{number_});
      Continue(chain, EStartOfferType::Special);
    };
    // The local function is captured by copy, because Display has returned by the time the
    // purchase completes. Closing asks for Iap again, which the next product takes, if there is
    // one.
    stage_.OfferProduct(
        product_, [this, afterPopup] { stage_.utils.ShowMailboxPopup(afterPopup); },
        [&chain] { Continue(chain, EStartOfferType::Iap); });
  }

  int number_;
  EProductName product_;
  int countThreshold_;
};

// Reached only after a purchase, as nothing else asks for Special. It does not continue the chain,
// bought or closed, so a player who has bought something sees no video offers in this round.
class DisplaySpecialOfferProcessor final : public AOfferProcessor {
 public:
  DisplaySpecialOfferProcessor(const Stage& stage, EProductName product)
      : AOfferProcessor(EStartOfferType::Special, stage), product_(product) {}

 private:
  void Display(Chain&) override {
    const auto afterPopup = [this] { stage_.signalBus.Fire(SignalStartSpecialOfferPurchased{}); };
    stage_.OfferProduct(
        product_, [this, afterPopup] { stage_.utils.ShowMailboxPopup(afterPopup); }, nullptr);
  }

  EProductName product_;
};

// Who has closed all offers of the store goes on to the videos.
class SetDisplayVideoOfferProcessor final : public Processor {
 public:
  void DoProcess(StartOffersRequest request, StartOffersResponse&, Chain& chain) override {
    // Works by its place, after the products and before the videos. An Iap request that gets this
    // far found no product left and becomes Video; a Video request from a player over the
    // threshold passes unchanged.
    Continue(chain, request.OfferType == EStartOfferType::Iap ? EStartOfferType::Video : request.OfferType);
  }
};

// Resources for an ad. Taking them ends the chain, while closing the window or declining the ad
// leads to the next video offer, if any.
class DisplayVideoOfferProcessor final : public AOfferProcessor {
 public:
  DisplayVideoOfferProcessor(const Stage& stage, int number, Rewards rewards)
      : AOfferProcessor(EStartOfferType::Video, stage), number_(number), rewards_(std::move(rewards)) {}

 private:
  void Display(Chain& chain) override {
    stage_.signalBus.Fire(std::make_shared<SignalStartVideoOfferDisplayed>(number_));
    // Called before the claims are made, so the popup depends on its delay to find the items.
    // Nothing follows the popup, hence the empty action.
    const auto whenTaken = [this] {
      stage_.signalBus.Fire(SignalStartVideoOfferCompleted{number_});
      stage_.utils.ShowMailboxPopup(nullptr);
    };
    stage_.video.Open(rewards_, whenTaken, [&chain] { Continue(chain, EStartOfferType::Video); });
    // It is still open when the player has declined the ad of the offer before.
    SimpleUi::OpenWindowOnce<ResourcesForVideoWindow>(stage_.signalBus, stage_.video,
                                                      SimpleUi::EWindowLayer::Local);
  }

  int number_;
  Rewards rewards_;
};

class StartOffersProcessorChainFactory final {
 public:
  INJECT(StartOffersProcessorChainFactory(int offersDisplayedCountThreshold,
                                          ::Db::StartOffers::IStartOffersBase& table, StartOffersUtils& utils,
                                          IapPurchaseResourcesViewController& resources,
                                          ResourcesForVideoViewController& video,
                                          inject::SignalBus& signalBus))
      : countThreshold_(offersDisplayedCountThreshold),
        table_(table),
        stage_{utils, resources, video, signalBus} {}

  // The order of adding is the order of offers. Two products and one video give: product 1,
  // product 2, special, switch to videos, video 1. A player who closes both products passes the
  // special offer and gets the video; one who buys product 1 skips product 2 and gets the special
  // offer.
  std::unique_ptr<Chain> Create() const {
    auto chain = std::make_unique<
        MvUtils::ProcessorChain::Impl::ProcessorChain<StartOffersRequest, StartOffersResponse>>();
    // Raised before use, so the first offer reports itself as 1.
    int number = 0;
    for (const EProductName product : table_.GetStartOfferProductIds())
      chain->AddProcessor(
          std::make_shared<DisplayIapOfferProcessor>(stage_, ++number, product, countThreshold_));
    chain->AddProcessor(
        std::make_shared<DisplaySpecialOfferProcessor>(stage_, table_.GetSpecialOfferProductId()));
    chain->AddProcessor(std::make_shared<SetDisplayVideoOfferProcessor>());
    // Videos are numbered from 1 again, apart from the products.
    number = 0;
    for (const ::Db::StartOffers::VideoOfferVo& offer : table_.GetVideoOffers())
      chain->AddProcessor(std::make_shared<DisplayVideoOfferProcessor>(stage_, ++number, offer.Rewards));
    return chain;
  }

 private:
  int countThreshold_;
  ::Db::StartOffers::IStartOffersBase& table_;
  Stage stage_;
};

class StartOffersService final : public Implements<IStartOffersService> {
 public:
  INJECT(StartOffersService(StartOffersProcessorChainFactory& factory)) : factory_(factory) {}

  // Each call builds a new chain, as a used one has already moved on. Processors keep references
  // to their chain; these stay valid when the vector grows, because only the owning pointers move.
  // With no products in the table, the Iap request goes straight through to the videos.
  void Display() override { Continue(*chains_.emplace_back(factory_.Create()), EStartOfferType::Iap); }

 private:
  StartOffersProcessorChainFactory& factory_;
  // Earlier ones too: a window or the popup may still hold their next step.
  std::vector<std::unique_ptr<Chain>> chains_;
};

}  // namespace
}  // namespace Game::Services::StartOffers

void Modules::Monetization::Shop::BindStartOffers(inject::Container& container,
                                                  int offersDisplayedCountThreshold) {
  using namespace Game::Services::StartOffers;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  container.signals()
      .Declare<SignalStartOfferDisplayed, SignalStartIapOfferPurchased, SignalStartSpecialOfferPurchased,
               SignalStartVideoOfferDisplayed, SignalStartVideoOfferCompleted>();
  // The threshold reaches the factory as a plain argument, and from there each processor of a
  // product.
  container.BindSelfAndInterfaces<StartOffersProcessorChainFactory>()
      .WithArguments(offersDisplayedCountThreshold)
      .Single();
  ResourceSubstitute::BindFromSubstitute<IStartOffersService, StartOffersService>(container).Single();
  // Bound with its interfaces too, so that the container can dispose it and a waiting popup goes
  // with the scene.
  container.BindSelfAndInterfaces<StartOffersUtils>().Single();
}
