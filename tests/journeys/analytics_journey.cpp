/*
 * Turns the requests and records of the analytics services into short texts that the tests can
 * compare, and changes scenes.
 */
#include "analytics_journey.h"

#include "io/json.h"
#include "kits/app_metrica.h"

namespace {

std::string Unquoted(std::string json) {
  std::erase(json, '"');
  return json;
}

}  // namespace

std::string AnalyticsEvents::Summary(const std::string& url, const std::string& body) {
  // Cutting at the time also takes off the end of the JSON, which is why a balance gets its brace
  // back.
  std::string text = Unquoted(body.substr(0, body.find(R"(,"ts":)")));
  if (url.find("/balances/") != url.npos) return "balance" + text + '}';
  if (url.find("/events/") == url.npos) return {};
  const auto replace = [&](const std::string& part, const std::string& by) {
    if (const auto at = text.find(part); at != text.npos) text.replace(at, part.size(), by);
  };
  replace("[{key:", "");
  replace(",count:1,sum:0.0", "");
  replace(",seg:", "");
  // craft{item:Axe,numberInSameSession:1} loses its tail from the comma on and becomes
  // craft{item:Axe}#; with no other segment the opening brace stays and gives craft{}#.
  if (const auto number = text.find("numberInSameSession"); number != text.npos)
    text.replace(text[number - 1] == ',' ? number - 1 : number, text.npos, "}#");
  return text;
}

AnalyticsEvents::Texts AnalyticsEvents::MetricaEvents() {
  Texts texts;
  for (const auto& [name, parameters] : std::exchange(device_->Part<kits::FakeAppMetrica>().events, {}))
    texts.push_back(name + (parameters ? Unquoted(io::ToJson(*parameters)) : ""));
  return texts;
}

void AnalyticsEvents::ChangeScene(void (ISceneLoadingManager::*change)()) {
  (Project().Resolve<ISceneLoadingManager>().*change)();
  FinishLoading();
}
