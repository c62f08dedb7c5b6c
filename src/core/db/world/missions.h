#pragma once

#include <memory>
#include <string_view>

namespace Game::Models::Mission {
class MissionGraph;
}

namespace Db::Mission {

struct IMissionBase {
  virtual ~IMissionBase() = default;
  virtual const std::shared_ptr<::Game::Models::Mission::MissionGraph>& GetTutorial() const = 0;
  // An error for a name that no mission has. The tutorial is not among them unless the table lists it too.
  virtual const std::shared_ptr<::Game::Models::Mission::MissionGraph>& GetMissionByName(
      std::string_view name) const = 0;
};

}  // namespace Db::Mission
