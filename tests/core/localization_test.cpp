/*
 * Looks texts up both in the shipped content and in small locales written by hand. Tests with
 * texts of their own fill table_ through AddLocale and then call Initialize, which hands the table
 * to the static Localizer; Loc and the localized scene objects read from that shared state
 * afterwards. The tests of the shipped texts load their table from the device's resources instead.
 * What the code reports along the way is gathered in log_ and compared line by line.
 */
#include <gmock/gmock.h>

#include "captured_log.h"
#include "composition/game_classes.h"
#include "core/localization/localized_objects.h"
#include "core/localization/localized_texts.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "engine/objects/scene_object.h"
#include "project_root.h"
#include "scenarios/harness/fresh_process.h"

namespace {

using engine::SceneObject;
using Localization::LocalizationExtensions::SetLocalizationParameters;
using MvLocalization::LocalizationTable;
using MvLocalization::Localizer;
using Utils::Localization::ELocalizationKey;
using Utils::Localization::LocalizationKeyToIntCodeConverter;
using Utils::Localization::Lu::Loc;

class LocalizationTest : public testing::Test {
 protected:
  // The members are built before this body runs, so the classes are registered after the device
  // exists but before a test loads its first resource.
  LocalizationTest() { RegisterGameClasses(); }

  void AddLocale(const char* name, const char* json) {
    const auto file = std::make_shared<engine::TextAsset>();
    file->name(name);
    file->text = json;
    table_.AddTextAsset(file);
  }
  // May be called again once more locales were added; the lookups that follow use the table as it
  // was at the latest call.
  void Initialize(const char* locale) {
    Localizer::Initialize(table_, LocalizationKeyToIntCodeConverter(), locale);
  }

  SceneObject& MakeMenu() {
    return engine::Instantiate(*device_.resources().Load<engine::Template>("MainMenuView"));
  }

  // Declared first, so it is built before the device, the table and the log, and destroyed after
  // them.
  FreshProcess process_;
  engine::Device device_{{.content = ShippedContent()}};
  LocalizationTable table_;
  CapturedLog log_;
};

TEST_F(LocalizationTest, HasEveryTextInEveryLanguage) {
  const auto table = device_.resources().Load<LocalizationTable>("LocalizationTable");
  Localizer::Initialize(*table, LocalizationKeyToIntCodeConverter(), device_.settings().language);
  EXPECT_GE(table->Locales().size(), 2u);
  for (const auto& locale : table->Locales()) {
    SCOPED_TRACE(locale->name());
    ASSERT_TRUE(Localizer::SwitchCulture(locale->name()));
    for (const ELocalizationKey key : types::EnumValues<ELocalizationKey>()) {
      // One comparison for two rules: a real key must have a text, and none must have an empty
      // one.
      EXPECT_EQ(Loc(key).empty(), key == ELocalizationKey::none) << types::EnumName(key);
    }
    // The texts of these two keys are themselves names of resources, so a locale that names a
    // missing picture or sound fails here.
    EXPECT_TRUE(device_.resources().Load<engine::Sprite>(Loc(ELocalizationKey::img_title)));
    EXPECT_TRUE(device_.resources().Load<engine::AudioClip>(Loc(ELocalizationKey::snd_title)));
  }
}

TEST_F(LocalizationTest, SpeaksTheDefaultLanguageWhereThePlayersIsMissing) {
  EXPECT_THROW(Loc(ELocalizationKey::btn_end), types::InvalidOperationError);
  table_.defaultLocale = "de";
  // With an empty table neither fr nor the default de can be chosen; this does not throw but
  // leaves the current locale without a name.
  Initialize("fr");
  EXPECT_EQ(Localizer::CurrentLocale(), "");
  AddLocale("en", R"({"btn_end": "End"})");
  // Keys are matched without regard to case, so BTN_END answers for btn_end. The entries for none
  // and for an unknown key are no error.
  AddLocale("de", R"({"BTN_END": "Ende", "none": "?", "btn_unheard_of": "?"})");
  Initialize("fr");
  EXPECT_EQ(Loc(ELocalizationKey::btn_end), "Ende");
  EXPECT_EQ(Loc(ELocalizationKey::btn_start), "");

  EXPECT_TRUE(Localizer::SwitchCulture("en"));
  EXPECT_FALSE(Localizer::SwitchCulture("fr"));
  // The refused switch to fr has changed nothing: the text is still the English one and not that
  // of the default language.
  EXPECT_EQ(Loc(ELocalizationKey::btn_end), "End");
  EXPECT_TRUE(Localizer::RevertToDefaultCulture());
  EXPECT_EQ(Localizer::CurrentLocale(), "de");
}

TEST_F(LocalizationTest, RefusesBrokenLocales) {
  // In turn: a list instead of an object, an object that is cut off, a value that is not a string,
  // and two keys that differ only in case.
  for (const char* json : {"[]", "{", R"({"btn_end": 1})", R"({"btn_end": "End", "Btn_End": "Fin"})"}) {
    // Without this the locale of the round before would stay in the table under the same name.
    table_ = {};
    AddLocale("en", json);
    EXPECT_THROW(Initialize("en"), types::FormatError) << json;
  }
  table_ = {};
  AddLocale("en", "{}");
  AddLocale("en", "{}");
  EXPECT_THROW(Initialize("en"), types::DuplicateKeyError);
}

TEST_F(LocalizationTest, StopsAtAKeyWithoutAValue) {
  AddLocale("de", R"({"btn_end": null})");
  AddLocale("en", "{}");
  Initialize("en");
  // The null in de ends the reading with a log line instead of an exception. The locale en is
  // asked for and has no such entry, yet it is not chosen either.
  EXPECT_THAT(log_.lines, testing::ElementsAre("Error parse json, locale: de"));
  EXPECT_EQ(Localizer::CurrentLocale(), "");
}

TEST_F(LocalizationTest, ReachesObjectsThatWereNeverShown) {
  AddLocale("en", "{}");
  Initialize("en");
  const auto label = SceneObject::Create();
  label->SetActive(false);
  label->Add<MvLocalization::LocalizedObjects::LocalizedText>();
  const engine::Text& text = *label->Get<engine::Text>();
  SetLocalizationParameters(text, {1});
  EXPECT_EQ(text.text(), "<color=red>0</color>");
}

TEST_F(LocalizationTest, ObjectsFollowTheLanguage) {
  const auto table = device_.resources().Load<LocalizationTable>("LocalizationTable");
  SceneObject& early = MakeMenu();
  EXPECT_THAT(log_.lines, testing::Contains("Cannot localize, the localizer is not initialised!"));
  // Drops the message of the early menu, so that the check for an empty log at the end covers only
  // what happens from here on.
  log_.lines.clear();
  Localizer::Initialize(*table, LocalizationKeyToIntCodeConverter(), "en");
  SceneObject& menu = MakeMenu();
  const engine::Text& play = *menu.GetInChildren<engine::Text>();
  const engine::Image& title =
      *menu.GetInChildren<MvLocalization::LocalizedObjects::LocalizedImage>()->object().Get<engine::Image>();
  EXPECT_EQ(play.text(), "Play");
  EXPECT_EQ(title.sprite()->name(), "TitleEnglish");

  engine::Destroy(early);
  device_.Step();
  Localizer::SwitchCulture("de");
  EXPECT_EQ(play.text(), "Spielen");
  EXPECT_EQ(title.sprite()->name(), "TitleGerman");

  // A locale without texts.
  Localizer::CurrentLocale("fr");
  // Both objects are refreshed by explicit calls here. Without a text the label shows a number in
  // red, and the picture loses its sprite; neither is logged.
  menu.GetInChildren<MvLocalization::LocalizedObjects::LocalizedText>()->ApplyLocalization();
  SetLocalizationParameters(title, {1});
  EXPECT_EQ(play.text(), "<color=red>2</color>");
  EXPECT_EQ(title.sprite(), nullptr);
  EXPECT_THAT(log_.lines, testing::IsEmpty());
}

TEST_F(LocalizationTest, FillsPlaceholders) {
  AddLocale("en", R"({"btn_start": "{0} of {1}"})");
  AddLocale("de", R"({"btn_start": "{0} von {1}"})");
  Initialize("en");
  const engine::Text& play = *MakeMenu().GetInChildren<engine::Text>();
  // One parameter for two placeholders: the formatting fails, the raw pattern stays visible and a
  // single line names the object.
  SetLocalizationParameters(play, {1});
  EXPECT_EQ(play.text(), "{0} of {1}");
  EXPECT_THAT(log_.lines,
              testing::ElementsAre(testing::StartsWith("FormatException thrown by ButtonLabel: ")));
  SetLocalizationParameters(play, {1, "two"});
  // The parameters stay with the label, so the German pattern is filled with the same 1 and "two"
  // without being given them again.
  Localizer::SwitchCulture("de");
  EXPECT_EQ(play.text(), "1 von two");
}

}  // namespace
