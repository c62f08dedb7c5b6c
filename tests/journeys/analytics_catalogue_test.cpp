/*
 * Fires signals, calls faked services and works view controls one at a time, and compares the
 * events that reach the web service and AppMetrica with a table of expected texts. Building the
 * table has side effects: fire notes the signal's type in a set, and use copies a view and binds
 * it in the test's container. The table must therefore be complete before the back ends are bound.
 * The set is checked both ways against the types that the back ends hear, so a heard signal
 * without a row fails the test, as does a fired one that nobody hears.
 */
#include <functional>
#include <unordered_set>

#include "analytics/client/client.h"
#include "analytics/module.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "analytics_journey.h"
#include "analytics_settings.h"
#include "core/signals/container.h"
#include "core/signals/crafting.h"
#include "core/signals/game.h"
#include "core/signals/hints.h"
#include "core/signals/location.h"
#include "core/signals/missions.h"
#include "core/signals/start_offers.h"
#include "engine/objects/instantiate.h"
#include "kits/app_metrica.h"
#include "monetization/ad_signal.h"
#include "monetization/app_review_service.h"
#include "monetization/purchase_signals.h"
#include "monetization/shop/product_windows.h"
#include "proxied_fakes.h"
#include "quests/tutorial/signals.h"
#include "web/network.h"
#include "windows/windows_controller.h"

namespace {

using namespace Game::Signals;
using namespace Libs::AdWrapper;
using namespace Purchase::Services;
using Db::EObjectType;
using Db::Stations::StationType;
using Game::Models::Craft::SpeedUpCraftingItemResponse;
using Libs::Analytics::IAnalyticable;
using Plugins::MvAnalytics::IMvAnalytics;
using Client = Plugins::MvAnalytics::Impl::MvAnalytics;
using Paid = Core::Utils::CompleteActionSourceType;

// An ad kit's reply with one filled argument and one without a value. The first row of the
// catalogue expects network:Net and no mention of unset, so an argument without a value must be
// left out of the events.
struct KitResponse final : IAdResponse {
  Arguments GetArguments() const override { return {{"network", "Net"}, {"unset", {}}}; }
};

// Something that happens, and the events that our own service and AppMetrica get of it.
struct Row {
  using Events = std::initializer_list<const char*>;

  // Copies the C strings into std::string at once. An initializer_list does not keep its elements
  // alive beyond the call, and use passes a pointer into a local string that is gone when the row
  // is run.
  Row(std::function<void()> happening, Events own, Events metrica)
      : happening(std::move(happening)),
        own(own.begin(), own.end()),
        metrica(metrica.begin(), metrica.end()) {}

  std::function<void()> happening;
  // Compared as a whole and in order, so a missing, extra or swapped event fails the row, and an
  // empty list demands silence.
  std::vector<std::string> own;
  std::vector<std::string> metrica;
};

// The back ends stand in a container that declares what the game declares, but where nobody else listens.
TEST_F(AnalyticsEvents, AreThoseOfTheCatalogue) {
  SwitchOn();
  web::FakeTransport& network = device_->Part<web::Network>().Use<web::FakeTransport>();
  AnalyticsSettings<Client>("MvAnalytics").Auth.ServerUrl = "https://service.invalid";
  FinishLoading();

  inject::Container scene;
  inject::SignalBus& signals = scene.signals();
  std::vector<std::pair<types::TypeToken, inject::Id>> declared;
  for (const auto& [type, id, record] : GameScene().signals().Declarations()) {
    if (std::ranges::count(declared, std::pair(type, id))) continue;
    declared.emplace_back(type, id);
    signals.Declare(type, record, {.id = id, .needsSubscriber = false});
  }
  auto& windows = GameScene().Resolve<SimpleUi::IWindowsController>();
  // Reset comes before the opening so that front() below is the Gameplay window, whose name the ui
  // and window events are expected to carry. It is opened through the game's own signals, not
  // those of the test's container.
  windows.Reset();
  SimpleUi::OpenWindow(GameScene().signals(), "Gameplay", SimpleUi::EWindowLayer::Local);
  SimpleUi::IWindow* const hud = windows.Windows().front();
  scene.Bind<SimpleUi::IWindowsController>().FromInstance(windows);
  scene.Bind<IMvAnalytics>().FromInstance(Project().Resolve<IMvAnalytics>());
  scene.Bind<kits::IYandexAppMetrica>().FromInstance(Project().Resolve<kits::IYandexAppMetrica>());

  // Holds the types given to fire while the table is built. Rows that call signals.Fire, craft or
  // placement directly add nothing here, which works as long as GetSignalTypes does not list the
  // types they raise.
  std::unordered_set<types::TypeToken> tried;
  // The signal's type is dropped at once: a function object for each type takes long to compile.
  const auto fireAny = [&](types::TypeToken type, const void* signal,
                           void (*destroy)(const void*)) -> std::function<void()> {
    // Noted when the row is built and not when it runs, so the check against the listeners can
    // come before the first signal is fired.
    tried.insert(type);
    // The shared_ptr carries the destroy function for a signal whose type is no longer known, and
    // it keeps the lambda copyable, which std::function requires. Copies of the function, such as
    // the one both makes, share the one signal.
    return [&signals, type, kept = std::shared_ptr<const void>(signal, destroy)] {
      signals.Fire(type, kept.get(), {});
    };
  };
  // Copies the signal to the heap because the temporary in the table dies before the row runs. The
  // captureless lambda still knows the type, so it can delete through the untyped pointer.
  const auto fire = [&]<class Signal>(const Signal& signal) {
    return fireAny(types::TypeOf<Signal>(), new Signal(signal),
                   [](const void* kept) { delete static_cast<const Signal*>(kept); });
  };
  // For events that both receivers get with the same text. Our own service's copy has # added, the
  // mark that Summary puts in place of the session number: pause{is_paused:true} is expected there
  // as pause{is_paused:true}# and unchanged from AppMetrica.
  const auto both = [](const std::function<void()>& happening, const char* event) {
    Row row{happening, {event}, {event}};
    row.own[0] += '#';
    return row;
  };
  // A control on a copy of its view, which has no controller. No scene owns the copies.
  std::vector<std::unique_ptr<engine::Template>> copies;
  // Builds the copy and finds its control now; the row it returns merely operates the control. The
  // template must contain an IAnalyticable, and fieldName must name an object reference field of
  // that component.
  const auto use = [&](const char* templateName, const char* fieldName, const char* parameters) {
    engine::SceneObject& object = engine::BuildCopy(
        device_->resources().Load<engine::Template>(templateName)->Root(), nullptr, nullptr);
    copies.push_back(std::make_unique<engine::Template>(&object));
    IAnalyticable& tagged = *object.GetInChildren<IAnalyticable>(engine::Inactive::Included);
    scene.Bind<IAnalyticable>().FromInstance(engine::Handle<IAnalyticable>(&tagged));
    auto& view = dynamic_cast<engine::Component&>(tagged);
    // The control is looked up by the name of its field, so renaming such a field means changing
    // the table too.
    const types::Field& field = *view.Class().fields()->Find(fieldName);
    engine::Object* const control = static_cast<const engine::ObjectReferenceType&>(field.Type())
                                        .Get(field.In(view.Class().record(view)));
    auto* const toggle = dynamic_cast<engine::Toggle*>(control);
    // Starts the toggle from off, whatever the template holds, so that switching it on in the row
    // is a change and isOn:true can be expected.
    if (toggle) toggle->isOn(false);
    const std::string event = std::string("ui{") + parameters + ",windows::Gameplay}";
    // The pointers are captured by value because the locals are gone when the row runs; copies
    // keeps the objects behind them alive. The empty middle list says that our own service gets no
    // ui events.
    return Row{
        [=] { toggle ? toggle->isOn(true) : dynamic_cast<engine::Button&>(*control).clicked().Next(); },
        {},
        {event.c_str()}};
  };
  ProxiedFakes fakes(signals);
  auto& craft = fakes.craft();
  auto& placement = fakes.placement();

  using namespace MissionsAndQuests;
  using namespace StartOffers;
  using Container::SignalAddItemInContainer;
  using Game::Models::Container::ItemToContainerSource;
  using Game::Models::Location::EContainerID;
  constexpr auto Axe = EObjectType::Axe;
  constexpr auto Smithy = StationType::Smithy;
  constexpr auto Zombie = Db::Ai::EEnemyType::ZombieSimple2;
  // Also the id under which the window signals are fired. SignalActiveWindow gives two AppMetrica
  // events under this id and none under Project.
  constexpr auto Local = SimpleUi::EWindowLayer::Local;
  const Uid uid(5);
  // clang-format off
  const Row catalogue[] = {
      {fire(SignalAd{AdPlace{"Chest"}, EAdType::Video, EAdState::Complete, ESdkType::Yodo1, std::make_shared<KitResponse>(), 2.5}),
       {"ad{ad_type:Video,state:Complete,sdk_type:Yodo1,duration:2.5}#",
        "ad.impression.vast,dur:2.5{type:video,state:Complete,sdk:Yodo1,place:Chest,network:Net}#"},
       {"ad{ad_type:Video,state:Complete,sdk_type:Yodo1,duration:2.5}", "ad.impression.vast",
        "ad{type:video,state:Complete,sdk:Yodo1,place:Chest,network:Net,duration:2.5}"}},
      {fire(SignalAd{{}, EAdType::Interstitial, EAdState::Complete}),
       {"ad{ad_type:Interstitial,state:Complete,sdk_type:Emulator}#",
        "ad.impression.vast{type:interstitial,state:Complete,sdk:Emulator}#"},
       {"ad{ad_type:Interstitial,state:Complete,sdk_type:Emulator}", "ad{type:interstitial,state:Complete,sdk:Emulator}"}},
      {fire(SignalAd{{}, EAdType::Video, EAdState::FailToPlay, ESdkType::Yodo1, {}, {}, "Lost", true}),
       {"ad{ad_type:Video,state:FailToPlay,sdk_type:Yodo1,error:Lost,network_or_http_error:true}#",
        "ad.impression.vast.failtoplay{type:video,state:FailToPlay,error:Lost,networkOrHttpError:true,sdk:Yodo1}#"},
       {"ad{ad_type:Video,state:FailToPlay,sdk_type:Yodo1,error:Lost,network_or_http_error:true}",
        "ad{type:video,state:FailToPlay,error:Lost,networkOrHttpError:true,sdk:Yodo1}"}},
      both(fire(SignalInAppPurchase::Build(EProductName::KeyPack, kits::StoreProduct{}, EPurchaseState::Complete)),
           "in_app_purchase{product_name:KeyPack,state:Complete,error_code:None}"),
      both(fire(SignalInAppPurchase::Fail(EProductName::KeyPack, InAppPurchaseErrorCode::PurchaseFailed,
                                          {{"keys", kits::PurchaseFailureReason::UserCancelled, "No"}})),
           "in_app_purchase{product_name:KeyPack,state:Fail,error_code:PurchaseFailed,product_id:keys,reason:UserCancelled,message:No}"),
      both(fire(Iap::SignalIapSuccessPurchase{EProductName::KeyPack, "Offers"}), "purchase_success{pid:KeyPack,s:Offers}"),
      {fire(AppReview::SignalRateUsState{AppReview::ERateUsState::Click}),
       {"rate_us_state{state:Click}#", "rateus{click:}"}, {"rate_us_state{state:Click}"}},
      {fire(SignalAddItemToFuelSlot{EObjectType::Coal, 3, 1}),
       {}, {"add_item_to_fuel_slot{object_type:Coal,added_count:3,fuel_slot_index:1}"}},
      {fire(SignalChangeVirtualCurrencyBalance{"Coins", -3, {"InstantCraft", "Axe"}}),
       {"change_virtual_currency_balance{currency:Coins,delta:-3,name:InstantCraft,argument:Axe}#",
        "balance{vc:Coins,d:-3,s:InstantCraft,arg:Axe}"},
       {"change_virtual_currency_balance{currency:Coins,delta:-3,name:InstantCraft,argument:Axe}"}},
      both(fire(SignalChangeVirtualCurrencyBalance{"Coins", 2, {}}), "change_virtual_currency_balance{currency:Coins,delta:2}"),
      both(fire(SignalContainerExpand{uid, 2, 12, true, Paid::Coins, 7}),
           "container_expand{added_slots:2,total_slots:12,inventory:true,source_type:Coins,price:7}"),
      {fire(SignalDealDamageEnemy{uid, Axe, Zombie, true, 9}),
       {"kill_enemy{weapon_type:Axe,enemy_type:ZombieSimple2,enemy_killed:true}#"},
       {"kill_enemy{weapon_type:Axe,enemy_type:ZombieSimple2}"}},
      {fire(SignalDealDamageEnemy{uid, Axe, Zombie, false, 9}), {}, {}},
      both(fire(SignalEquipItem{Axe, Db::Objects::EEquipmentType::Weapon}), "equip_item{item_type:Axe,equipment_type:Weapon}"),
      both(fire(SignalFirstPurchase{0, "KeyPack", 0.5, 2, 4}),
           "game.firstpurchase{level:0,product_id:KeyPack,price:0.5,day_of_play:2,ad_offers:4}"),
      both(fire(SignalStart{Core::Models::MatchMode::EMatchMode::Sandbox}), "game_started{mode:Sandbox}"),
      both(fire(SignalNew{}), "game_new{}"),
      {fire(SignalOpenStation{Smithy}), {}, {"open_station{station_type:Smithy}"}},
      both(fire(SignalPause{true}), "pause{is_paused:true}"),
      both(fire(SignalPlayerDead{}), "game.player.death{}"),
      both(fire(SignalPlayerLevelUp{3}), "game.player.levelup{level:3}"),
      both(fire(SignalRevive{}), "revive{}"),
      both(fire(SignalSeekerAppear{}), "seeker_appear{}"),
      both(fire(SignalTakeAllItemsFromContainer{uid, true, false}),
           "take_all_items_from_container{is_drop_container:true,reward_x2:false}"),
      {fire(SignalTakeAllItemsFromContainer{uid, false, true}),
       {}, {"take_all_items_from_container{is_drop_container:false,reward_x2:true}"}},
      {fire(SignalTakeCraftedItem{1, Smithy, Axe, 2}),
       {}, {"take_crafted_item{slot_index:1,station_type:Smithy,item_type:Axe,item_count:2}"}},
      both(fire(SignalUnlockCraftSlot{1, Smithy, 7, Paid::Coins}),
           "unlock_craft_slot{slot_index:1,station_type:Smithy,coin_price:7,action_source_type:Coins}"),
      both(fire(SignalUnlockFuelSlot{1, 7, Paid::Ads}), "unlock_fuel_slot{slot_index:1,coin_price:7,action_source_type:Ads}"),
      both(fire(DropContainer::SignalUnlockDropContainer{Paid::Keys, 1}), "unlock_drop_container{source_type:Keys,price:1}"),
      both(fire(SignalMissionStarted{"B", "A"}), "mission_started{name:B,previous_mission:A}"),
      both(fire(SignalMissionCompleted{"A"}), "mission_completed{name:A}"),
      both(fire(SignalMissionStopped{"A"}), "mission_stopped{name:A}"),
      {fire(SignalMissionCreated{"A"}), {"mission_created{name:A}#"}, {"game.funnel{mission:A}"}},
      both(fire(SignalMissionQuestStarted{"Q", "A"}), "mission_quest_started{name:Q,mission_name:A}"),
      {fire(SignalMissionQuestCompleted{"Q", "A"}),
       {"mission_quest_completed{name:Q,mission_name:A}#"}, {"game.funnel{mission_quest_completed:Q}"}},
      both(fire(Location::SignalEnterLocation{uid, "Bay", "Wet"}), "location_enter{name:Bay,location_description:Wet}"),
      both(fire(Location::SignalExitLocation{"Bay"}), "location_exit{name:Bay}"),
      {fire(Location::SignalLocationDespawned{"Bay", 2}),
       {"location_despawned{name:Bay,counter:2}#"}, {"game.funnel{location_despawned_counter:2}"}},
      both(fire(Hint::SignalAcceptHint{Core::Models::Hint::EHintType::EquipWeapon}), "hint_accepted{type:EquipWeapon}"),
      {fire(Door::SignalDoorInteracted{1, "Bay", true}), {}, {"door_interacted{index:1,loc_name:Bay,open:true}"}},
      both(fire(Door::SignalDoorLocked{1, "Bay"}), "door_locked{index:1,loc_name:Bay}"),
      both(fire(SignalAddItemInContainer{Axe, 2, ItemToContainerSource::Loot, true, "Inventory", "Bay", EContainerID::Car}),
           "game.item.get{object_type:Axe,added_count:2,source:Loot,to_container_name:Inventory,location_name:Bay,container_id:Car}"),
      {fire(SignalAddItemInContainer{Axe, 2, {}, false, "Box", "Bay", {}}),
       {"game.item.get{object_type:Axe,added_count:2,to_container_name:Box,location_name:Bay}#"}, {}},
      both(fire(SpeedUpCraftingItemResponse{1, Smithy, Axe, 2, 7, Paid::Coins}),
           "speedup_crafting_item{slot_index:1,station_type:Smithy,item_type:Axe,item_count:2,coin_price:7,action_source_type:Coins}"),
      {fire(Game::Models::Tutorial::SignalTutorialStepComplete{"Turn"}),
       {"tutorial_step_complete{step_name:Turn}#"}, {"game.funnel{tutorial_step:Turn}"}},
      both(fire(SignalStartOfferDisplayed{1}), "start_offer_displayed{number:1}"),
      both(fire(SignalStartIapOfferPurchased{2}), "start_iap_offer_purchased{number:2}"),
      both(fire(SignalStartSpecialOfferPurchased{}), "start_special_offer_purchased{}"),
      both(fire(SignalStartVideoOfferDisplayed{3}), "start_video_offer_displayed{number:3}"),
      both(fire(SignalStartVideoOfferCompleted{4}), "start_video_offer_completed{number:4}"),

      both([&] { craft.Craft(uid, Axe); },
           "craft_item{slot_index:1,station_type:Smithy,item_type:Axe,item_count:2,price:0,success:true}"),
      both([&] { craft.InstantCraft(uid, Axe, Paid::Coins, 7); },
           "craft_item_instant{slot_index:1,station_type:Smithy,item_type:Axe,item_count:2,action_source_type:Coins,price:7,success:true}"),
      {[&] { craft.Craft(uid, EObjectType::None); craft.SpeedUpItem(uid, Paid::Ads); placement.DoPlacement(); }, {}, {}},
      {[&] { placement.BeginPlacementItem(EObjectType::Bonfire); placement.DoPlacement(); },
       {}, {"place_object{object_type:Bonfire,place_x:1,place_y:2,place_z:3,success:true}"}},

      {[&] { signals.Fire(SimpleUi::SignalActiveWindow{hud}, Local); }, {}, {"active_window{}", "openview{view:Gameplay}"}},
      {[&] { signals.Fire(SimpleUi::SignalCloseWindow{hud}, Local); }, {}, {"close_window{}", "closeview{view:Gameplay}"}},
      {[&] { signals.Fire(SimpleUi::SignalActiveWindow{hud}, SimpleUi::EWindowLayer::Project); }, {}, {}},

      use("Yodo1ConsentDialogView", "ButtonAccept", "button:accept"),
      use("Yodo1ConsentDialogView", "ButtonRefuse", "button:refuse"),
      use("Yodo1ConsentDialogView", "ButtonOpenPrivacy", "button:privacy"),
      use("SettingsView", "MusicToggle", "toggle:music,isOn:true"),
      use("SettingsView", "SoundFxToggle", "toggle:soundFx,isOn:true"),
      use("SettingsView", "VibrationToggle", "toggle:vibration,isOn:true"),
      use("PlacementView", "ButtonInteract", "button:placement_interact"),
      use("PlacementView", "ButtonCancel", "button:placement_cancel"),
      use("MainSubmenuView", "buttonRestoreSavingsFromFile", "button:play_regular"),
      use("MainSubmenuView", "buttonSupport", "button:support"),
      use("MainMenuView", "buttonSandbox", "button:play_sandbox"),
      use("MainMenuView", "buttonRegularPlay", "button:play_regular"),
      use("InteractView", "Button", "button:open_inventory"),
      use("HomeView", "Home", "button:home"),
      use("CoinsView", "ButtonAddCoins", "button:store_buy_coins"),
  };
  // clang-format on
  for (const types::RecordType* heard : Libs::Analytics::SignalTypesGetter::GetSignalTypes(signals))
    EXPECT_TRUE(tried.erase(heard->token())) << "No row fires " << heard->token().Name();
  // What is left was fired by a row but has no listener. With empty lists such a row would pass
  // unnoticed, so it is reported here by name.
  for (const types::TypeToken type : tried) ADD_FAILURE() << "No back end hears " << type.Name();

  // Comes after the table, when the copied views are bound, and before CreateRoots and Initialize.
  // The rows run after all three, so the back ends are listening when the first signal is fired.
  Modules::Analytics::BindBackEnds(scene);
  scene.CreateRoots();
  scene.Initialize();
  // Throws away what loading and opening the window left behind, so the first row is compared with
  // its own events alone.
  MetricaEvents();
  for (const Row& row : catalogue) {
    network.requests.clear();
    // No frame is stepped between the happening and the comparison, so the events have to be out
    // when the call returns.
    row.happening();
    Texts own;
    // A request that is neither event nor balance becomes an empty text in this list, so a stray
    // request fails the row too.
    for (const web::Request& request : network.requests) own.push_back(Summary(request.url, request.body));
    EXPECT_EQ(own, row.own);
    // Reading also empties the record for the next row. EXPECT rather than ASSERT lets the
    // remaining rows run after a failure.
    EXPECT_EQ(MetricaEvents(), row.metrica);
  }
  EXPECT_EQ(log_.troubles, Texts{});
}

}  // namespace
