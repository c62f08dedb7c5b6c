#pragma once

#include <string>
#include <vector>

#include "core/scenes/scene_loading_manager.h"
#include "journey.h"

// The whole game, and what its analytics services get to hear.
class AnalyticsEvents : public Journey {
 protected:
  using Texts = std::vector<std::string>;

  // The requests that carry one event or one balance, as "craft{item:Axe}#", where # stands for its number in
  // the session, and as "balance{vc:Coins,d:1,s:Shop}". Empty for others.
  static std::string Summary(const std::string& url, const std::string& body);
  // What AppMetrica got since the last call, as "craft{item:Axe}".
  Texts MetricaEvents();
  void ChangeScene(void (ISceneLoadingManager::*change)());
};
