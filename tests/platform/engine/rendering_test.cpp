/*
 * Checks how renderers share materials, how mesh bounds and texture pixels are worked out, how a
 * camera's picture runs through its effects, and how jobs treat destroyed objects. The material
 * and texture cases write JSON assets through the fixture's Load and then fetch them by name from
 * resources_; the others build their objects directly in code.
 */
#include "engine/rendering/camera.h"
#include "engine/rendering/camera_effects.h"
#include "engine/rendering/jobs.h"
#include "engine/rendering/renderers.h"
#include "engine/rendering/texture.h"
#include "stage_test.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

constexpr int Alpha = Material::PropertyId("_Alpha");

using RenderingTest = StageTest;

TEST_F(RenderingTest, ARendererChangesItsOwnMaterialOnly) {
  ASSERT_THAT(
      Load(
          R"({"Material": {"Bark": {"_Alpha": 1, "_MainTex": "Bark", "_Wind": [1, 2, 3, 4]}, "Ghost": {"_Alpha": 0.5}},
    "Texture": {"Bark": {}},
    "Template": {"Tree": {"components": [{"class": "MeshRenderer", "material": "Bark"}]}}})"),
      IsEmpty());
  auto& tree = Make<MeshRenderer>("Tree");
  const std::shared_ptr<Material> own = tree.material();
  own->SetFloat(Alpha, 0);
  EXPECT_EQ(own->GetTexture(Material::PropertyId("_MainTex")), resources_->Load<Texture>("Bark"));
  EXPECT_EQ(own->GetVector(Material::PropertyId("_Wind")), (Material::Vector{1, 2, 3, 4}));
  // A copy of the renderer still sees alpha 1 although the first one's own material now has 0, so
  // the write reached neither the Bark asset nor the copy.
  EXPECT_EQ(Instantiate(tree).sharedMaterial()->GetFloat(Alpha), 1);

  const auto ghost = resources_->Load<Material>("Ghost");
  tree.material(ghost);
  tree.material()->SetFloat(Alpha, 0.25f);
  // Once material() has been asked for, sharedMaterial() gives the renderer's own copy, hence 0.25
  // here while the Ghost asset keeps 0.5.
  EXPECT_EQ(tree.sharedMaterial()->GetFloat(Alpha), 0.25f);
  EXPECT_EQ(ghost->GetFloat(Alpha), 0.5f);
  tree.material(own);
  EXPECT_EQ(tree.material(), own);
}

TEST_F(RenderingTest, AMeshsBoundsNeedNotHoldTheOrigin) {
  Mesh mesh;
  mesh.vertices = {{1, -2, 5}, {3, -6, 5}, {2, -4, 9}};
  // The corners are (1, -6, 5) and (3, -2, 9), which gives this centre and these half sizes.
  // Bounds grown from a zero vector would wrongly start at x = 0.
  EXPECT_EQ(mesh.ComputeBounds().center, types::Vector3(2, -4, 7));
  EXPECT_EQ(mesh.ComputeBounds().extents, types::Vector3(1, 2, 2));
}

TEST_F(RenderingTest, TexturesAreDrawnTopRowFirstAndKeptBottomRowFirst) {
  EXPECT_THAT(Load(R"({"Texture": {
"Meadow": {"palette": {".": "#00000000", "g": "#00FF0080"}, "rows": ["g..", "..g"]},
"Torn": {"palette": {"g": "#0F0"}, "rows": ["gg", "g"]},
"Stained": {"rows": ["x"]}}})"),
              ElementsAre(EndsWith(":4:22: There is no 'x' in the palette"),
                          EndsWith(":3:51: This row is not as long as the first")));
  const auto meadow = resources_->Load<Texture>("Meadow");
  const Pixel bare, green{0, 255, 0, 128};
  EXPECT_EQ(meadow->height(), 2);
  // The lower row "..g" comes first as bare, bare, green, then the upper row "g.." follows.
  EXPECT_THAT(std::vector(meadow->pixels().begin(), meadow->pixels().end()),
              ElementsAre(bare, bare, green, green, bare, bare));
}

TEST_F(RenderingTest, APicturePassesThroughTheEnabledEffects) {
  struct Tint : ImageEffect {
    void OnPicture(const Picture& source, Picture& target) override { CopyThrough(material, source, target); }
    std::shared_ptr<Material> material = std::make_shared<Material>();
  };
  auto& camera = SceneObject::Create()->Add<Camera>();
  auto& blur = camera.object().Add<BlurEffect>();
  auto& tint = camera.object().Add<Tint>();
  StepFrames(2);
  EXPECT_EQ(camera.picture().blurPasses, 3);
  // Tint is added after the blur and must hand on the blurred picture, so the result shows both
  // the three passes and its own material.
  EXPECT_EQ(camera.picture().material, tint.material);
  blur.enabled(false);
  StepFrames(1);
  EXPECT_EQ(camera.picture().blurPasses, 0);
}

TEST_F(RenderingTest, AJobPassesOverObjectsThatAreGone) {
  struct Job {
    void Execute(int index, SceneObject&) { indices.push_back(index); }
    std::vector<int> indices;
  } job;
  const std::vector crowns{SceneObject::Create(), SceneObject::Create(), SceneObject::Create()};
  Destroy(*crowns[1]);
  RunJob(job, crowns);
  // Indices stay positions in the list: the third crown is still 2, not renumbered to 1.
  EXPECT_THAT(job.indices, ElementsAre(0, 2));
}

}  // namespace
}  // namespace engine
