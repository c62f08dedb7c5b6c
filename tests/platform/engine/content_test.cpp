/*
 * Loads JSON files from a content folder and checks the linked assets, templates and scene objects
 * that come of them, as well as the mistakes reported with file, line and column. A test writes
 * its files first and then asks the fixture's Resources for them, by name or all at once.
 * Templates are turned into live objects with Instantiate, which then use the fixture's device,
 * for example its physics. The component and asset classes named in the files are registered by
 * the fixture before a test body runs.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/canvas/widgets.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/physics.h"
#include "io/json_document.h"
#include "types/log.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::SizeIs;

// Fields that a file leaves out keep their defaults: the "Fist" of the first test has no icon and
// ends up with a null pointer.
struct Weapon {
  std::string name;
  std::shared_ptr<Sprite> icon;
  std::shared_ptr<Template> model;

  RECORD(Weapon, (name), (icon), (model))
};

struct WeaponBase : DataAsset {
  std::vector<Weapon> weapons;

  void OnLoaded() override {
    // Two weapons pass and three do not. The error has no place in the text of its own, so LoadAll
    // is expected to report it at the start of the file, 1:1.
    if (weapons.size() > 2) throw types::Error("Who shall carry all that?");
  }

  RECORD(WeaponBase, (weapons))
};

// Records no fields, so a file that gives it a "speed" is mistaken, although Walker has a field of
// that name.
struct Eye : Component {};

struct Walker : Component {
  void OnCreated() override { seen = eye ? eye->object().name() : "nothing"; }

  float speed = 1;
  Handle<Eye> eye;
  std::shared_ptr<AudioClip> step;
  std::string seen;

  RECORD(Walker, (speed), (eye), (step))
};

class ContentTest : public testing::Test {
 protected:
  // The body runs after the members are built, so the device already exists when the classes are
  // registered.
  ContentTest() {
    RegisterComponent<Eye>();
    RegisterComponent<Walker>();
    RegisterAsset<WeaponBase>();
  }

  // Files of a content folder that lies in the device's own data.
  void Write(const std::string& path, const std::string& text) {
    // The path may name subfolders. They are created first, because an ofstream makes no
    // directories and would silently write nothing.
    const std::filesystem::path file = folder_ / path;
    std::filesystem::create_directories(file.parent_path());
    // The temporary stream is closed at the end of this statement, so the text is in the file
    // before a load can follow.
    std::ofstream(file) << text;
  }

  // Gives "none" if the load succeeds, which then fails the caller's comparison. Exceptions of
  // other types pass through and fail the test.
  std::string MistakeIn(const std::string& name) {
    try {
      resources_.Load<Template>(name);
    } catch (const io::TextError& error) {
      return error.what();
    }
    return "none";
  }

  // The order of these three matters: folder_ reads the device's settings and resources_ is built
  // from folder_. They are destroyed in reverse, so the resources go before the device.
  Device device_;
  std::filesystem::path folder_ = device_.settings().persistentData / "content";
  Resources resources_{folder_};
};

TEST_F(ContentTest, AssetsReferToEachOtherByName) {
  Write("tables/WeaponBase.asset.json", R"({"class": "WeaponBase", "weapons": [
    {"name": "Axe", "icon": "Axe", "model": "weapons/Axe"}, {"name": "Fist"}]})");
  // One file can hold assets of several classes, grouped by class and then by name.
  Write("icons.assets.json", R"({"Sprite": {"Axe": {}}, "AudioClip": {"Step": {"length": 0.25}}})");
  Write("weapons/Axe.template.json", R"({"components": [{"class": "Eye"}]})");
  // A second template called Axe. The weapon still finds its own because it says "weapons/Axe",
  // while the bare name is ambiguous and throws at the end of the test. The Sprite of that name
  // does not clash, being of another class.
  Write("dolls/Axe.template.json", R"({"name": "Toy"})");
  Write("texts/en.json", R"({"btn_start": "Start"})");

  const auto base = resources_.Load<WeaponBase>("WeaponBase");
  ASSERT_TRUE(base);
  EXPECT_EQ(base->name(), "WeaponBase");
  EXPECT_EQ(base->weapons[0].icon, resources_.Load<Sprite>("Axe"));
  EXPECT_NE(base->weapons[0].model->Root().Get<Eye>(), nullptr);
  EXPECT_EQ(base->weapons[1].icon, nullptr);
  // The path without its ending works as a name too, and an asset can be asked for by its base
  // class. Either way it is the same shared object, not a second copy.
  EXPECT_EQ(resources_.Load<DataAsset>("tables/WeaponBase"), base);
  EXPECT_EQ(resources_.Load<AudioClip>("Step")->length, 0.25f);
  EXPECT_EQ(resources_.Load<TextAsset>("en")->text, R"({"btn_start": "Start"})");
  // The name exists, but for a text and not for a Sprite. That gives null, unlike an ambiguous
  // name, which throws.
  EXPECT_EQ(resources_.Load<Sprite>("en"), nullptr);
  EXPECT_THROW(resources_.Load<Template>("Axe"), types::InvalidOperationError);
}

TEST_F(ContentTest, UnusedAssetsAreLoadedAnew) {
  Write("Base.asset.json", R"({"class": "WeaponBase", "weapons": [{"model": "Axe"}]})");
  Write("Axe.template.json", "{}");
  auto base = resources_.Load<WeaponBase>("Base");
  // A weak pointer, so that the test itself does not keep the template in use. The weapon base
  // alone holds it here.
  const std::weak_ptr<Template> model = base->weapons[0].model;
  base->weapons[0].name = "changed";
  resources_.ReleaseUnused();
  // While base is held the same object is given again, with the name changed in memory.
  EXPECT_EQ(resources_.Load<WeaponBase>("Base"), base);
  base = nullptr;
  resources_.ReleaseUnused();
  EXPECT_TRUE(model.expired());
  // The file gives no name, so the change made above is gone once the asset is read afresh.
  EXPECT_EQ(resources_.Load<WeaponBase>("Base")->weapons[0].name, "");
}

TEST_F(ContentTest, TemplatesHoldTreesWithInnerReferencesAndOtherTemplates) {
  Write("Head.template.json", R"({"children": [{"name": "Left", "components": [{"class": "Eye"}]},
                                               {"name": "Right", "components": [{"class": "Eye"}]}]})");
  // The eye is given as a path from the object that holds the Walker, down through its children
  // and into the nested Head template.
  Write("Zombie.template.json", R"({
    "position": [1, 2, 3], "rotation": [0, 90, 0], "layer": "Ignore Raycast", "tag": "Enemy",
    "components": [{"class": "Walker", "enabled": false, "speed": 2.5, "eye": "Front/Left", "step": "Step"}],
    "children": [{"name": "Front", "template": "Head"}, {"name": "Back", "template": "Head", "active": false}]})");
  // Builds on Zombie. Its Walker does not add a second one but changes the inherited one: speed
  // becomes 9, while eye, step and the disabled state stay as Zombie gives them.
  Write("Boss.template.json",
        R"({"name": "Boss", "template": "Zombie", "components": [{"class": "Walker", "speed": 9}]})");
  Write("sounds.assets.json", R"({"AudioClip": {"Step": {}}})");

  const auto boss = resources_.Load<Template>("Boss");
  SceneObject& copy = Instantiate(*boss);
  EXPECT_EQ(copy.name(), "Boss");
  EXPECT_EQ(copy.tag(), "Enemy");
  EXPECT_EQ(copy.layer(), 1);
  EXPECT_EQ(copy.position(), types::Vector3(1, 2, 3));
  // A turn of 90 degrees about y brings forward round to the right.
  EXPECT_EQ(copy.forward(), types::Vector3::Right);
  ASSERT_THAT(copy.components(), SizeIs(1));
  Walker& walker = *copy.Get<Walker>();
  EXPECT_FALSE(walker.enabled());
  EXPECT_EQ(walker.speed, 9);
  EXPECT_EQ(walker.step, resources_.Load<AudioClip>("Step"));
  // The handle must lead to the Eye in this copy, not to the one in the template.
  EXPECT_EQ(walker.eye.Get(), copy.children()[0]->children()[0]->Get<Eye>());
  // There are four eyes in the tree, two in each Head, but Back is inactive and its two are not
  // counted.
  EXPECT_THAT(copy.GetAllInChildren<Eye>(), SizeIs(2));
}

TEST_F(ContentTest, TheEnginesOwnComponentsTakeTheirFieldsFromFiles) {
  // The box spans y 0 to 2 and x and z from -2 to 2. The roof's mesh stands on top of it, at y 2.
  Write("Hut.template.json", R"({
    "components": [{"class": "BoxCollider", "center": [0, 1, 0], "size": [4, 2, 4]}],
    "children": [{"name": "Roof", "position": [0, 2, 0], "components": [{"class": "MeshCollider", "mesh": "Roof"}]}]})");
  Write("Roof.asset.json", R"({"class": "Mesh", "triangles": [0, 1, 2],
                               "vertices": [[-2, 0, -2], [0, 2, 2], [2, 0, -2]]})");
  Write("Hero.template.json", R"({"components": [
    {"class": "CharacterController", "radius": 0.1, "height": 1.8, "center": [0, 0.9, 0], "slopeLimit": 10}]})");
  // The root has no name in the file and goes by the template's name, "Sound", by which both
  // toggles refer to the group above them.
  Write("Sound.template.json", R"({
    "components": [{"class": "ToggleGroup"}],
    "children": [{"name": "On", "components": [{"class": "Toggle", "group": "Sound", "isOn": true}]},
                 {"name": "Off", "components": [{"class": "Toggle", "group": "Sound"}]}]})");

  SceneObject& hut = Instantiate(*resources_.Load<Template>("Hut"));
  const auto struck = [&](float x, float z) {
    return device_.physics().Raycast({{x, 9, z}, types::Vector3::Down});
  };
  // At z 1.9 the roof has narrowed to 0.05 on either side of x 0, so a ray at x 1.9 passes it and
  // strikes the box.
  EXPECT_EQ(&struck(1.9f, 1.9f)->object(), &hut);
  EXPECT_EQ(struck(1.9f, 1.9f)->point.y, 2);
  // The roof rises from 0 at z -2 to 2 at z 2. In the middle it is 1 high, which with its position
  // at y 2 makes 3.
  EXPECT_NEAR(struck(0, 0)->point.y, 3, 1e-5);

  auto& hero = *Instantiate(*resources_.Load<Template>("Hero")).Get<CharacterController>();
  hero.object().position({1.9f, 5, 1.9f});
  // The full move would end at y -4. The box's top at y 2 stops it, and the controller rests its
  // skin width above.
  EXPECT_EQ(hero.Move({0, -9, 0}), CollisionFlags::Below);
  EXPECT_NEAR(hero.object().position().y, 2 + CharacterController::Skin, 1e-4);

  SceneObject& sound = Instantiate(*resources_.Load<Template>("Sound"));
  sound.FindByName("Off")->Get<Toggle>()->isOn(true);
  EXPECT_FALSE(sound.FindByName("On")->Get<Toggle>()->isOn());
}

TEST_F(ContentTest, SmallTemplatesShareAFile) {
  Write("loot.assets.json",
        R"({"Template": {"Loot": {"tag": "Loot"}, "Axe": {"template": "Loot", "layer": "Default"}}})");
  // axe is still held when ReleaseUnused runs, so the second round shows that a release in between
  // does no harm to a template that builds on another of the same file.
  for (int time = 0; time < 2; ++time) {
    const auto axe = resources_.Load<Template>("Axe");
    EXPECT_EQ(axe->Root().name(), "Axe");
    EXPECT_EQ(axe->Root().tag(), "Loot");
    resources_.ReleaseUnused();
  }
}

TEST_F(ContentTest, LoadingAllFindsEveryMistakeOnce) {
  Write("Good.template.json", "{}");
  Write("Bad.template.json", R"({"tga": ""})");
  // This one is wrong only through Bad, whose mistake is expected once and not again under this
  // file's name.
  Write("Worse.template.json", R"({"template": "Bad"})");
  Write("Base.asset.json", R"({"class": "WeaponBase", "weapons": [{}, {}, {}]})");
  // Column 81 is where the quoted 'Goood' begins. The Fire before it is in order.
  Write("Camp.scene.json",
        R"({"objects": [{"name": "Fire", "template": "Good"}, {"name": "Tent", "template": "Goood"}]})");
  EXPECT_THAT(
      resources_.LoadAll(),
      testing::UnorderedElementsAre(EndsWith("Bad.template.json:1:2: There is no field 'tga' in SceneObject"),
                                    EndsWith("Base.asset.json:1:1: Who shall carry all that?"),
                                    EndsWith("Camp.scene.json:1:81: There is no Template 'Goood'")));
}

TEST_F(ContentTest, AnUnreadableFileOfManyGivesNoneOfItsAssets) {
  // Step is well formed and stands before the misspelt class, yet it is not to be had either: the
  // file counts as a whole.
  Write("a.assets.json", R"({"AudioClip": {"Step": {}}, "Spirte": {"Axe": {}}})");
  Write("z.assets.json", R"({"Sprite": {"Saw": {}}})");
  // Refers to the Step of the unreadable file, but adds no mistake of its own to the list.
  Write("Boots.template.json", R"({"components": [{"class": "Walker", "step": "Step"}]})");
  EXPECT_THAT(resources_.LoadAll(),
              ElementsAre(EndsWith("a.assets.json:1:29: There is no asset class 'Spirte'")));
  // Asking for an asset of the unreadable file throws its error again instead of giving null, so
  // the cause is not lost.
  EXPECT_THROW(resources_.Load<AudioClip>("Step"), io::TextError);
  EXPECT_TRUE(resources_.Load<Sprite>("Saw"));
}

TEST_F(ContentTest, NamesGivenTwiceAndBrokenMeshesAreMistakes) {
  // Both files that give the Sprite 'Axe' are reported. The AudioClip 'Axe' is not, as names need
  // to differ only within a class. Of the two Camp scenes just the one under new/ is expected in
  // the list.
  Write("icons.assets.json", R"({"Sprite": {"Axe": {}}, "AudioClip": {"Axe": {}}})");
  Write("Axe.asset.json", R"({"class": "Sprite"})");
  Write("new/Camp.scene.json", R"({"objects": []})");
  Write("old/Camp.scene.json", R"({"objects": []})");
  // The triangle needs vertices 0, 1 and 2, but there is only vertex 0.
  Write("Roof.asset.json", R"({"class": "Mesh", "triangles": [0, 1, 2], "vertices": [[0, 0, 0]]})");
  EXPECT_THAT(resources_.LoadAll(),
              testing::UnorderedElementsAre(HasSubstr("Axe.asset.json:1:1: There is another 'Axe' in "),
                                            HasSubstr("icons.assets.json:1:20: There is another 'Axe' in "),
                                            HasSubstr("new/Camp.scene.json:1:1: There is another 'Camp' in "),
                                            HasSubstr("Roof.asset.json:1:1: A mesh needs triangles")));
}

TEST_F(ContentTest, MistakesNameFilePlaceAndReason) {
  // Lines and columns count from 1. An unknown field is placed at its name (37 for 'sped'), a
  // wrong value at the value (27 for 'Wlaker'). Cases that end after the place leave the wording
  // open. The last text breaks off after its second line, so its mistake lies at 3:1.
  const struct {
    const char* text;
    const char* mistake;
  } cases[] = {
      {R"({"components": [{"class": "Wlaker"}]})", "1:27: There is no component class 'Wlaker'"},
      {R"({"components": [{"class": "Walker", "sped": 1}]})", "1:37: There is no field 'sped' in Walker"},
      {R"({"components": [{"class": "Eye", "speed": 1}]})", "1:34: There is no field 'speed' in Eye"},
      {R"({"components": [{"class": "Walker", "eye": "Eye"}]})", "1:44: There is no object 'Eye'"},
      {R"({"components": [{"class": "Walker", "eye": "."}]})", "1:44: The object itself has no Eye"},
      {R"({"components": [{"class": "Walker", "step": "Stop"}]})", "1:45: There is no AudioClip 'Stop'"},
      {R"({"children": [{}]})", "1:15: An object needs a name"},
      {R"({"children": [], "children": []})", "1:18: 'children' is given twice"},
      {R"({"layer": "Lair"})", "1:11: "},
      {R"({"template": "T"})", "1:14: 'T' contains itself"},
      {"{\n  \"position\": [1, 2]\n}", "2:15: "},
      {"{\n  \"name\": \n", "3:1: "},
  };
  for (const auto& [text, mistake] : cases) {
    // Each round overwrites the same file under the same Resources, so a failed load must not be
    // remembered, or later cases would show the first mistake.
    Write("T.template.json", text);
    EXPECT_THAT(MistakeIn("T"), HasSubstr(std::string("T.template.json:") + mistake)) << text;
  }
}

}  // namespace
}  // namespace engine
