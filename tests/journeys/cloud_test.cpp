/*
 * Saves to the cloud, restores from it and deletes there, and follows each step by the windows of
 * the project: a loading window while it runs and an alert with the outcome. The cloud file lies
 * among the test's own files, so failures are brought about by what is put in its place.
 */
#include "core/signals/game.h"
#include "io/files.h"
#include "persistence/cloud_persistence_service.h"
#include "quests/mission_entities.h"
#include "saved_game.h"
#include "ui/menu/menu_windows.h"
#include "windows/window_signals.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

class Cloud : public SavedGame {
 protected:
  // Also closes the alert, so the next one expected cannot be this one left over.
  void ExpectAlert(const char* text) {
    EXPECT_EQ(WindowOf(Project()), "Alert");
    EXPECT_THAT(Screen().texts, Contains(HasSubstr(text)));
    SimpleUi::BackWindow(Project().signals(), SimpleUi::EWindowLayer::Project);
    EXPECT_EQ(WindowOf(Project()), "Empty");
  }
  void Confirm(double seconds) {
    Press("Button - Confirm");
    // Looks 0.3 seconds before the end, when loading must still show, and then goes 0.1 beyond it:
    // for 2 seconds that is at 1.7 and 2.1.
    Play(seconds - 0.3);
    EXPECT_EQ(WindowOf(Project()), "Load");
    Play(0.4);
  }
  static auto& Service() {
    return Project().Resolve<Game::Models::CloudPersistenceService::ICloudPersistenceService>();
  }
};

TEST_F(Cloud, TakesACopyInThePausedGameAndGivesItBackInTheMenu) {
  Restart();
  io::WriteText(File("gameState"), R"({"Environment":{"TimeTotalSeconds":42}})");
  bool isPaused = false;
  GameScene().signals().Subscribe<Game::Signals::SignalPause>(
      [&](const Game::Signals::SignalPause& signal) { isPaused = signal.IsPaused; });
  Press("Button - Menu");
  // This flag is global and has to be reset, or it would block later saves.
  Ecs::Mission::TutorialRunning = true;
  Press("Save in cloud");
  Ecs::Mission::TutorialRunning = false;
  ExpectAlert("during tutorial");
  Press("Save in cloud");
  EXPECT_EQ(WindowOf(Project()), "Load");
  Play(1.1);
  EXPECT_EQ(WindowOf(Project()), "Empty");
  EXPECT_TRUE(isPaused);
  Service().ShowCloudSaveFile();
  ExpectAlert("Save file app version: 1.2.3");

  // With the local file gone, the 42 can only come back out of the cloud.
  io::DeleteFile(File("gameState"));
  Restart();
  ChangeScene(&ISceneLoadingManager::LoadMenuFromGame);
  SimpleUi::OpenWindow<SubmenuWindow>(MenuScene().signals(), SimpleUi::EWindowLayer::Local);
  Press("Restore");
  Confirm(2);
  ExpectAlert("successfully restored");
  EXPECT_THAT(io::ReadText(File("gameState")), HasSubstr(R"("TimeTotalSeconds":42)"));
  EXPECT_EQ(io::ReadText(File("gameState.sandbox")), "null");

  MenuScene().Resolve<MainSubmenuViewController>().DeleteSaveFile();
  Confirm(1);
  ExpectAlert("have been removed");
  EXPECT_FALSE(MenuScene().Resolve<MainSubmenuView>().buttonRestoreSavingsFromFile->object().ActiveSelf());
  // With nothing saved the callback must not run; an alert comes instead.
  Service().CheckSavedGames([] { FAIL(); });
  ExpectAlert("No saving file.");
}

TEST_F(Cloud, TellsOfFailuresAndDoesOnlyTheLastOfTwoSteps) {
  Restart();
  // A directory under the name of the save file makes both writing and removing fail.
  std::filesystem::create_directory(File("velkaro.save"));
  Service().SaveGame();
  Play(1.1);
  ExpectAlert("could not be saved");
  Service().DeleteSaveFile([] { FAIL(); });
  Confirm(1);
  ExpectAlert("could not be removed");
  std::filesystem::remove(File("velkaro.save"));
  // Not valid JSON, so this save fails on what it reads.
  io::WriteText(File("gameState"), "{");
  Service().SaveGame();
  Play(1.1);
  ExpectAlert("could not be saved");
  EXPECT_EQ(TakeTroubles().size(), 3u);

  io::WriteText(File("gameState"), "null");
  Service().SaveGame();
  Play(1.1);
  Service().RestoreSavingsFromFile();
  Press("Button - Confirm");
  // Begun while the restore is still waiting, this save replaces it. A restore would have written
  // the sandbox file.
  Service().SaveGame();
  Play(2.5);
  EXPECT_EQ(WindowOf(Project()), "Empty");
  EXPECT_FALSE(io::FileExists(File("gameState.sandbox")));
}

}  // namespace
