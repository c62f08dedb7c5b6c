/*
 * Checks the match mode, the handing out of nicknames and the shipped list of names. The mode is
 * written to a preferences store that outlives the single service, while nicknames are drawn from
 * a list that a data object supplies.
 */
#include <gtest/gtest.h>

#include <set>

#include "composition/game_classes.h"
#include "core/models/match_mode_service.h"
#include "core/models/nickname_service.h"
#include "core/models/player_name_settings.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "project_root.h"

namespace {

using Core::Models::MatchMode::EMatchMode;

TEST(MatchMode, IsRegularUntilAnotherIsSet) {
  MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager prefs;
  Core::Models::MatchMode::Impl::MatchModeService service(prefs);
  EXPECT_EQ(service.CurrentMode(), EMatchMode::Regular);
  service.SetMode(EMatchMode::Sandbox);
  // A second service on the same store reads the mode back, so the value is not held in the first
  // service alone.
  EXPECT_EQ(Core::Models::MatchMode::Impl::MatchModeService(prefs).CurrentMode(), EMatchMode::Sandbox);
}

using namespace Core::Models::Nickname;
using Core::Models::Nickname::Impl::LocalStorageNicknameDao;
using Core::Models::Nickname::Impl::NicknameService;

// Supplies a fixed list. Even an empty one is returned as a present value and not as nullopt.
struct FewNicknames final : INicknameDao {
  FewNicknames(std::vector<std::string> names) : names(std::move(names)) {}
  std::optional<NicknamesVo> GetAllNicknames() override { return NicknamesVo{names}; }
  std::vector<std::string> names;
};

TEST(Nicknames, ComeAgainOnlyWhenAllWereGiven) {
  engine::Device device;
  // Ash is listed twice, so there are four entries but three names. A round of three draws must
  // give three different ones, which fails if the second Ash counts as a name of its own.
  FewNicknames dao({"Ash", "Birch", "Cedar", "Ash"});
  NicknameService service(dao);
  service.Initialize();
  for (int round = 0; round < 3; ++round) {
    std::set<std::string> given;
    for (int i = 0; i < 3; ++i) given.insert(service.GetRandomNickname());
    EXPECT_EQ(given.size(), 3);
  }
}

TEST(Nicknames, CannotBeGivenWithoutAList) {
  engine::Device device;
  FewNicknames dao({});
  NicknameService service(dao);
  // An empty list is accepted here; the error comes with the first request for a name.
  service.Initialize();
  EXPECT_THROW(service.GetRandomNickname(), types::InvalidOperationError);
}

TEST(Nicknames, OfTheGameAreDifferentAndFitIntoAPlayersName) {
  RegisterGameClasses();
  engine::Device device({.content = ShippedContent()});
  const auto list = LocalStorageNicknameDao().GetAllNicknames();
  ASSERT_TRUE(list);
  const auto settings = device.resources().Load<PlayerNameSettings>("PlayerNameSettings");
  std::set<std::string> names;
  for (const std::string& name : list->names) {
    // The insertion reports false for a name that is already in the set, which reveals a
    // duplicate.
    EXPECT_TRUE(names.insert(name).second) << name;
    EXPECT_LE(std::ssize(name), settings->PlayerNameMaxCharactersCount()) << name;
  }
}

}  // namespace
