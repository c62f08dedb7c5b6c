/*
 * Declares the controllers of the crafting screens. A recipe grid controller holds a pointer to
 * the controller of its start panel and closes that panel when the grid hides, so the two work as
 * a pair inside one window. Station slots and the offer of missing ingredients have controllers of
 * their own. Several of them are filled through an Open method before their window shows, since
 * OnShow takes no arguments and can work only with what was stored earlier. The shared behaviour
 * of the grids and the panels sits in two templates, which by-hand and station crafting
 * instantiate with their own views.
 */
#pragma once

#include <optional>
#include <vector>

#include "core/db/items/objects.h"
#include "core/values/complete_action_source_type.h"
#include "crafting/craft_requests.h"
#include "crafting/craft_service.h"
#include "crafting/receipt_service.h"
#include "monetization/ads_service.h"
#include "monetization/rewarded_ad_listener.h"
#include "presentation/camera_holders.h"
#include "ui/craft/slot_views.h"
#include "ui/craft/views.h"
#include "ui/signals/container_listeners.h"

// Forward declarations are enough because this header uses the contexts by pointer or reference
// alone; code that calls into them has to include their generated headers.
class ContainerContext;
class CraftActionContext;
class CraftSlotContext;
class GameContext;

namespace Game::Models::Container {
struct IContainerService;
}

// These only show, and send requests: what a craft takes and gives is up to the rules.
namespace Game::Ui::Craft {

// --- the panel of the selected recipe

template <std::derived_from<ACraftStartView> TView>
class ACraftStartViewController
    : public Extends<SimpleUi::UiController<TView>, ICraftStartViewController, inject::IInitializable> {
 public:
  using Items = std::vector<::Db::Receipts::ItemVo>;

  void Inject(inject::Container& container) override;
  void Initialize() override;

  // Stores the uid and nothing more; a panel that is already showing is not refreshed from here.
  void SetStationUid(Uid uid) { currentStationUid_ = uid; }
  void SetInstantCraftOnly(bool isInstantOnly) override { immediatelyCraft_ = isInstantOnly; }
  // Takes both lists by value, so a caller can move them in and the panel keeps its own. It is
  // virtual because the station's view has a text for the remaining time that the shared view
  // lacks.
  virtual void Open(Items incomeItems, Items outcomeItems, int craftingTimeS);
  void UpdateView() override;
  void Close();
  // Asks for a craft of the first result.
  void Start();

 protected:
  ::Db::Objects::IObjectsSettingBase* objectsSettingBase_ = nullptr;

 private:
  void ShowIngredients();
  void ShowResult(const ::Db::Receipts::ItemVo& item);

  // These pointers start as null and the class declares no constructor that could set them, so
  // nothing may use them before Inject has run.
  ContainerContext* container_ = nullptr;
  CraftActionContext* craftAction_ = nullptr;
  ::Db::Icons::IIconsDatabase* iconsDatabase_ = nullptr;
  Models::Container::IContainerService* containerService_ = nullptr;
  Items incomeItems_;
  // None while the panel is closed.
  Items outcomeItems_;
  // Stays Uid::Empty until SetStationUid is called.
  Uid currentStationUid_ = Uid::Empty;
  bool immediatelyCraft_ = false;
};

// While it is shown, it tells of everything that the player has crafted by hand.
class BlueprintCraftStartViewController final
    : public Extends<ACraftStartViewController<BlueprintCraftStartView>, inject::IDisposable> {
 public:
  INJECT(BlueprintCraftStartViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  // Dispose ends the subscription for good, together with the controller. OnHide uses Clear
  // instead, so that the same member can serve the next time the panel is shown.
  void Dispose() override { results_.Dispose(); }

 private:
  void OnShow() override;
  void OnHide() override { results_.Clear(); }

  inject::SignalBus& signalBus_;
  rx::SerialSubscription results_;
};

class StationCraftStartViewController final : public ACraftStartViewController<StationCraftStartView> {
 public:
  // Replaces the shared Open for stations; the by-hand panel keeps the inherited one.
  void Open(Items incomeItems, Items outcomeItems, int craftingTimeS) override;
};

// --- the recipes

template <class TContainerView, class TStartController>
class ACraftContainerViewController : public Container::AContainerViewController<TContainerView> {
 public:
  void Inject(inject::Container& container) override;
  // Before the window opens. The first recipe is selected.
  void Open(Uid stationUid, ::Db::Stations::StationType stationType);

 protected:
  void SlotSelect(Container::ContainerItemView& slot) override;
  // Also when a window that covered this one has closed.
  void OnShow() override;
  // Uses the panel's controller without a null check, so injection must have set it before the
  // grid can hide. A subclass that overrides OnHide replaces this closing step unless it calls
  // this version.
  void OnHide() override { craftStartViewController_->Close(); }

 private:
  TStartController* craftStartViewController_ = nullptr;
  Ecs::Game::Services::IReceiptService* receiptService_ = nullptr;
  ::Db::Stations::StationType stationType_{};
  engine::Handle<Container::ContainerItemView> selected_;
};

// Adds its own cell update and its own steps on show and hide to the shared grid, which is why it
// needs the object settings and the camera holder.
class BlueprintsContainerViewController final
    : public ACraftContainerViewController<BlueprintCraftContainerView, BlueprintCraftStartViewController> {
 public:
  INJECT(BlueprintsContainerViewController(::Db::Objects::IObjectsSettingBase& objectsSettingBase,
                                           Models::Camera::IPlayerCameraHolder& playerCameraHolder))
      : objectsSettingBase_(objectsSettingBase), playerCameraHolder_(playerCameraHolder) {}

 private:
  void UpdateSlot(Container::ContainerItemView& slot, const ::Db::Receipts::ItemVo& item) override;
  void OnShow() override;
  void OnHide() override;

  const ::Db::Objects::IObjectsSettingBase& objectsSettingBase_;
  Models::Camera::IPlayerCameraHolder& playerCameraHolder_;
};

// Adds nothing to the shared grid; the template arguments alone tie it to the station's view and
// start panel.
class StationCraftContainerViewController final
    : public ACraftContainerViewController<StationCraftContainerView, StationCraftStartViewController> {};

// --- a station's slots

class StationCraftSlotsViewController final : public SimpleUi::UiController<StationCraftSlotsView> {
 public:
  INJECT(StationCraftSlotsViewController(GameContext& game, CraftSlotContext& slots,
                                         CraftActionContext& craftAction))
      : game_(game), slots_(slots), craftAction_(craftAction) {}

  // Before the window opens.
  void Open(Uid stationUid);

 private:
  void OnShow() override;
  void OnHide() override { Release(); }
  void Release();
  void SubscribeButtons(CraftSlotItemView& cell);

  // The game context is const here, so this controller can read game entities but not change them
  // through it.
  const GameContext& game_;
  CraftSlotContext& slots_;
  CraftActionContext& craftAction_;
  rx::SubscriptionGroup presses_;
  // Empty until Open stores a station. OnShow gets no uid, so Open has to come first.
  Uid stationUid_ = Uid::Empty;
  bool isLinked_ = false;
};

// --- the offer of missing ingredients

class FrictionlessCraftViewController final
    : public Extends<SimpleUi::UiController<FrictionlessCraftView>, inject::IInitializable>,
      public Libs::AdWrapper::ARewardedAdListener {
 public:
  static constexpr const char* AdPlace = "FrictionlessCraft";

  // Keeps all five arguments as references, so each has to outlive this controller.
  INJECT(FrictionlessCraftViewController(CraftActionContext& craftAction,
                                         ::Db::Icons::IIconsDatabase& iconsDatabase,
                                         Models::Craft::ICraftService& craftService,
                                         IRewardVideoService& adsService, inject::SignalBus& signalBus))
      : craftAction_(craftAction),
        iconsDatabase_(iconsDatabase),
        craftService_(craftService),
        adsService_(adsService),
        signalBus_(signalBus) {}

  void Initialize() override;
  void Open(const Models::Craft::FrictionlessCraftRequest& request);

 private:
  // A rewarded ad and a broken one both lead to AddItems with Ads as the source. They differ in
  // closeWhenCrafted, which is true after a reward and false after a broken ad; a declined ad goes
  // to Decline and adds nothing from here.
  void OnAdRewarded() override { AddItems(::Core::Utils::CompleteActionSourceType::Ads, true); }
  void OnAdBroken() override { AddItems(::Core::Utils::CompleteActionSourceType::Ads, false); }
  void OnAdDeclined() override { Decline(); }

  // False when the player has to unlock one first.
  bool EnsureSlot();
  void AddItems(::Core::Utils::CompleteActionSourceType source, bool closeWhenCrafted);
  void Decline();
  void Close();

  CraftActionContext& craftAction_;
  const ::Db::Icons::IIconsDatabase& iconsDatabase_;
  Models::Craft::ICraftService& craftService_;
  IRewardVideoService& adsService_;
  inject::SignalBus& signalBus_;
  // The ad callbacks carry no arguments, so the offer they answer has to be kept here from Open
  // on. It starts out empty.
  std::optional<Models::Craft::FrictionlessCraftRequest> request_;
};

// No window has it.
class StationUpgradeViewController final : public SimpleUi::UiController<StationUpgradeView> {};

// These stop each including file from instantiating the templates itself. The bodies of Inject,
// Open and others are not in this header, so a further view type needs a line here and a matching
// explicit instantiation beside those bodies, or linking fails.
extern template class ACraftStartViewController<BlueprintCraftStartView>;
extern template class ACraftStartViewController<StationCraftStartView>;
extern template class ACraftContainerViewController<BlueprintCraftContainerView,
                                                    BlueprintCraftStartViewController>;
extern template class ACraftContainerViewController<StationCraftContainerView,
                                                    StationCraftStartViewController>;

}  // namespace Game::Ui::Craft
