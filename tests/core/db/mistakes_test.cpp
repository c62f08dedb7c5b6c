/*
 * Writes small broken tables into the device's persistent folder and checks the list of mistakes
 * that engine::Resources reports on loading it. Both tests overwrite a single file for each case
 * and build new Resources over the folder, so a case meets only its own table. The first compares
 * whole messages, the second only the part that names the installer.
 */
#include <gmock/gmock.h>

#include "composition/game_classes.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "io/files.h"

namespace {

// Each of these would otherwise go unnoticed until somebody plays far enough.
TEST(MistakesInTables, AreToldWithFilePlaceAndReason) {
  const struct {
    const char* table;
    const char* fields;
    const char* mistake;
  } cases[] = {
      {"WeaponBase", R"("weapons": [{"type": "Axe", "Sprad": 1}])",
       "2:29: There is no field 'Sprad' in WeaponVo"},
      {"WeaponBase", R"("weapons": [{"type": 800}])", "2:22: There is no 800 in EObjectType"},
      {"NoiseSettingsBase", R"("Noises": [{"Radius": 5}])", "2:12: NoiseVo needs 'Type'"},
      {"ObjectsSettingBase", R"("objectSettings": [{"type": "Axe"}])",
       "2:20: ObjectSettingVo needs 'ObjectGroup'"},
      {"ScriptableCameraBase", R"("Settings": null)", "1:1: ScriptableCameraBase needs 'Settings'"},
      {"PrefabsBase", R"("prefabs": [{"Name": "Well", "Template": null}])", "2:13: Prefab needs 'Template'"},
      {"ObjectBase", R"("objects": [{"type": "Axe", "Prefabs": ["Axe"]}])",
       "2:41: There is no Template 'Axe'"},
      {"ObjectBase", R"("objects": [{"type": "Axe", "Prefabs": [null]}])",
       "2:41: A list has no empty places"},
      {"ObjectBase", R"("objects": [{"type": "Axe", "Prefabs": []}])", "1:1: Axe needs a template"},
      {"LocalizationTable", R"("locales": ["de"])", "1:1: de:1:13: 'btn_end' needs a text"},
  };
  RegisterGameClasses();
  engine::Device device;
  const std::filesystem::path file = device.settings().persistentData / "content/Table.asset.json";
  io::MakeFolderOf(file);
  // Serves the LocalizationTable case: the number 1 stands at column 13, hence the inner de:1:13.
  // The file stays for the other cases too, which must still report exactly one mistake.
  io::WriteText(file.parent_path() / "de.json", R"({"btn_end": 1})");
  for (const auto& [table, fields, mistake] : cases) {
    io::WriteText(file, std::string(R"({"class": ")") + table + "\",\n" + fields + "}");
    EXPECT_THAT(engine::Resources(file.parent_path()).LoadAll(),
                testing::ElementsAre(file.string() + ":" + mistake));
  }
}

TEST(MistakesInTables, IncludeATableThatTheProjectLeavesOut) {
  RegisterGameClasses();
  engine::Device device;
  const std::filesystem::path file = device.settings().persistentData / "content/Project.template.json";
  io::MakeFolderOf(file);
  for (const std::string installer : {"ProjectPrefabsInstaller", "PlayerProjectPrefabsInstaller",
                                      "SoundPrefabInstaller", "ProjectDebugPrefabsInstaller"}) {
    io::WriteText(file, R"({"components": [{"class": ")" + installer + R"("}]})");
    EXPECT_THAT(engine::Resources(file.parent_path()).LoadAll(),
                testing::ElementsAre(testing::HasSubstr(installer + " needs '")));
  }
}

}  // namespace
