/*
 * Plays a real game against a loopback server and checks that the events of its start and of a
 * purchase arrive there over curl.
 */
#include "analytics/client/client.h"
#include "analytics_journey.h"
#include "analytics_settings.h"
#include "loopback_server.h"
#include "monetization/shop/product_windows.h"
#include "tap.h"
#include "ui/generated/signal_context.h"
#include "web/curl_transport.h"

namespace {

using Purchase::Services::EProductName;
using testing::HasSubstr;
using Client = Plugins::MvAnalytics::Impl::MvAnalytics;

TEST_F(AnalyticsEvents, OfARealGameReachARealServer) {
  const LoopbackServer server(LoopbackServer::Reply{.body = R"({"user_uid":42,"location_uid":7})"});
  SwitchOn();
  device_->Part<web::Network>().Use<web::CurlTransport>();
  AnalyticsSettings<Client>("MvAnalytics").Auth.ServerUrl = server.url();
  FinishLoading();
  Play(2);

  GameScene().Resolve<SignalContext>().CreateEntity()->AddSignalOpenIap({EProductName::CoinsPack1, {}});
  device_->Step();
  Tap(GameScene().Resolve<Game::Ui::Shop::IapPurchaseView>().ButtonBuy);
  Play(3);

  // IsSupersetOf leaves the order and further requests open.
  const auto expected = testing::IsSupersetOf(
      {HasSubstr("game_started{mode:Regular}#"), HasSubstr("purchase_success{pid:CoinsPack1"),
       HasSubstr("game.firstpurchase{level:0,product_id:CoinsPack1,"), HasSubstr(",s:InAppPurchase")});
  Texts arrived;
  StepInRealTimeUntil([&] {
    // The server keeps its requests, so the list is built anew in each round instead of growing by
    // repeats.
    arrived.clear();
    for (const LoopbackServer::Request& request : server.requests())
      arrived.push_back(Summary(request.path, request.body));
    return testing::Value(arrived, expected);
  });
  EXPECT_THAT(arrived, expected);
  EXPECT_EQ(log_.troubles, Texts{});
  // The device goes first because server is a local of this test and would otherwise be destroyed
  // while the device still exists.
  device_.reset();
}

}  // namespace
