/*
 * Checks the trees that divide ground into rectangles, the job that scatters blades over
 * triangles, and the engine that uses them around a moving target. The plain tests call the trees
 * and the job directly. The Meadow tests build a scene, move the player, let frames pass and read
 * the blades back from the particle system. In the ground's rectangles, y stands for the world's
 * z.
 */
#include <gmock/gmock.h>

#include "engine/content/mesh.h"
#include "engine/debug/gizmos.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "presentation/grass/custom_rect_tree.h"
#include "presentation/grass/grass_engine.h"
#include "presentation/grass/native_utils.h"

namespace {

using namespace GrassSystem;
using engine::Pixel;
using engine::SceneObject;
using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;
using types::Rect;
using types::Vector3;

Ground Flat(float width, float depth) { return {types::Bounds::FromMinMax({}, {width, 0, depth}), {}}; }

// So small that it is its own anchor.
Triangle Speck(float x, float z) { return {{x, 0, z}, {x, 0, z}, {x, 0, z}, {}, {}, {}}; }

std::vector<int> LeavesAt(const ChunkTree& tree, const Rect& rect) {
  std::vector<int> leaves;
  tree.FindIntersections(rect, leaves);
  return leaves;
}

TEST(ChunkTree, HasSquareChunksUnderFourRootsOrTwoOverALongGround) {
  struct Case {
    float width, depth;
    int chunks;
    Rect secondRoot;
  };
  // The roots are squares with half the longer side as their edge, so 100 by 30 needs two and 100
  // by 60 four. At depth 6 each holds 1 + 4 + 16 + 64 + 256 + 1024 = 1365 chunks, which makes 2730
  // or 5460.
  for (const Case& ground : {Case{100, 30, 2730, {50, 0, 50, 50}},
                             {50, 100, 2730, {0, 50, 50, 50}},
                             {100, 60, 5460, {0, 50, 50, 50}}}) {
    const ChunkTree tree(Flat(ground.width, ground.depth), 6, 64);
    EXPECT_THAT(tree.chunks(), SizeIs(ground.chunks));
    EXPECT_EQ(tree.chunks()[1].Rect, ground.secondRoot);
    EXPECT_EQ(tree.chunks().back().DataIndex, tree.RootCount() * 1024 - 1);
  }
  EXPECT_THROW(ChunkTree(Flat(8, 8), 1, 64), types::ArgumentOutOfRangeError);
}

TEST(ChunkTree, GivesATriangleOnAnEdgeToTheGreaterSideUntilThatLeafIsFull) {
  Ground ground = Flat(8, 8);
  ground.triangles.assign(70, Speck(2, 1));
  // Takes index 0 and moves the others to 1 to 70. It lies on the outer edge, which has no greater
  // side, so the leaf at 7 stays empty.
  ground.triangles.insert(ground.triangles.begin(), Speck(8, 1));
  const ChunkTree tree(ground, 2, 64);
  const auto trianglesAt = [&](float x) {
    return tree.TrianglesOf(tree.chunks()[LeavesAt(tree, {x, 1, 0, 0})[0]]);
  };
  // Given 64, the tree lets the leaf keep 63 triangles, those numbered 1 to 63; the rest do not
  // spill into the leaf beside it.
  EXPECT_THAT(trianglesAt(3), SizeIs(63));
  EXPECT_EQ(trianglesAt(3).back(), 63);
  EXPECT_THAT(trianglesAt(1), IsEmpty());
  EXPECT_THAT(trianglesAt(7), IsEmpty());
}

TEST(ChunkTree, FindsTheLeavesThatARectangleTouchesUpToItsLimit) {
  const ChunkTree tree(Flat(32, 32), 5, 64);
  for (const Rect& rect : {Rect{14, 14, 4, 4}, {-3, 20.5f, 9, 5}, {40, 0, 5, 5}}) {
    std::vector<int> touched;
    for (int index = 0; index < std::ssize(tree.chunks()); ++index) {
      if (tree.chunks()[index].IsLeaf() && IsIntersect(tree.chunks()[index].Rect, rect))
        touched.push_back(index);
    }
    EXPECT_THAT(LeavesAt(tree, rect), testing::UnorderedElementsAreArray(touched));
  }
  // Leaves are one unit wide and a shared edge counts as touching, so 14 to 18 reaches the six
  // leaves that start at 13 to 18 on each axis, 36 in all. The whole ground has 1024 and is cut
  // off at 64.
  EXPECT_THAT(LeavesAt(tree, {14, 14, 4, 4}), SizeIs(36));
  EXPECT_THAT(LeavesAt(tree, {0, 0, 32, 32}), SizeIs(64));
}

TEST(CustomRectTree, NumbersItsLeavesDepthFirstAndFindsThem) {
  CustomRectTree<int> tree({0, 0, 8, 8}, 2);
  tree.FillRects([](int index) { return index * 10; });
  // Children are numbered along y before x, so the quarter at (4, 0) starts at index 8 and its
  // leaf at (4, 2) is number 9, which holds 90.
  EXPECT_THAT(*tree.GetItemInRectByPoint({4, 2}), testing::FieldsAre(Rect{4, 2, 2, 2}, 90));
  EXPECT_FALSE(tree.GetItemInRectByPoint({8, 2}));
  using Chunk = CustomRectTree<int>::Chunk;
  std::vector<Chunk> found(1);
  tree.GetIntersected({3, 0, 1, 1}, found);
  EXPECT_THAT(found, ElementsAre(Field(&Chunk::Data, 20), Field(&Chunk::Data, 80)));
}

TEST(NativeUtils, ResizesOnlyWithinTheRoomThatAListHas) {
  std::vector<int> list(4);
  ::GrassEngine::Native::ResizeList(list, 1);
  EXPECT_THAT(list, SizeIs(1));
  for (const int size : {-1, 5})
    EXPECT_THROW(::GrassEngine::Native::ResizeList(list, size), types::ArgumentError);
}

// A triangle over the lower left half of the map, ten units long.
std::vector<EmitParticle> Sample(const engine::Texture& map, int density,
                                 const types::Vector2& uvShift = {}) {
  const Triangle triangle{{0, 0, 0},
                          {10, 0, 0},
                          {0, 0, 10},
                          uvShift,
                          uvShift + types::Vector2{1, 0},
                          uvShift + types::Vector2{0, 1}};
  std::array<GrassLayerSettings, LayerCount> settings;
  settings.fill({{1, 2, 1}, {1, 2}, {5, 6}});
  const int leaf[] = {0};
  std::vector<EmitParticle> blades;
  CalculateEmitParamsJob{{&triangle, 1}, leaf, map, settings, density, blades}.Execute(0);
  return blades;
}

TEST(GrassSampling, DrawsTheSameBladesEachTime) {
  // These exact numbers hold as long as the job draws its random values in the same order; one
  // more draw would change them.
  const EmitParticle first = Sample({1, {Pixel{0, 255, 0, 0}}}, 1).at(0);
  EXPECT_EQ(first.Layer, 1);
  EXPECT_LT(types::Distance(*first.EmitParams.position, {4.3259f, 0, 1.7815f}), 1e-3);
  EXPECT_LT(types::Distance(*first.EmitParams.size3D, Vector3{1, 2, 1} * 5.9984f), 1e-3);
}

TEST(GrassSampling, SharesTheBladesAmongTheChannelsOfTheirPixel) {
  int inLayer[LayerCount] = {};
  // The left pixel has no grass at all, which keeps x at 5 or more, and 50 to 150 gives layer 3
  // about three times the blades of layer 2.
  for (const EmitParticle& blade : Sample({2, {Pixel{}, Pixel{0, 0, 50, 150}}}, 4000)) {
    ASSERT_GE(blade.EmitParams.position->x, 5);
    ++inLayer[blade.Layer];
  }
  EXPECT_NEAR(static_cast<float>(inLayer[3]) / inLayer[2], 3, 0.8);
  EXPECT_EQ(inLayer[1], 0);
  // The draw of 0 goes to the first channel.
  EXPECT_LT(inLayer[0], 10);
}

TEST(GrassSampling, SkipsWhatLiesOffTheMapAndStopsAtItsLimit) {
  const engine::Texture map(1, {Pixel{255, 0, 0, 0}});
  // The first four shifts put the triangle just outside one border each. NaN needs its own case
  // because it fails every comparison, so a check for too small or too large would let it in.
  for (const types::Vector2 shift : {types::Vector2{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {NAN, 0}})
    EXPECT_THAT(Sample(map, 100, shift), IsEmpty());
  EXPECT_THAT(Sample(map, 7000), SizeIs(6144));
}

// Sixteen tiles from (0, 0) to (40, 40), one in each leaf, with ten blades on each.
class Meadow : public testing::Test {
 protected:
  static constexpr int BladesOnTile = 10;

  explicit Meadow(engine::Platform platform = engine::Platform::Android) : device_({.platform = platform}) {
    const auto tile = std::make_shared<engine::Mesh>();
    tile->vertices = {{0, 0, 0}, {0, 0, 10}, {10, 0, 0}};
    tile->triangles = {0, 1, 2};
    tile->uvs = {{0, 0}, {0, 0.4f}, {0.4f, 0}};
    for (int index = 0; index < 16; ++index) {
      const auto object = SceneObject::Create("Tile");
      object->position({10.0f * (index % 4), 3, 10.0f * (index / 4)});
      object->Add<engine::MeshFilter>().mesh(tile);
      grass_.meshFilters.push_back(object->Get<engine::MeshFilter>());
    }
    grass_.grassSetting = std::make_shared<GrassSetting>();
    grass_.grassSetting->grassDetailMap =
        std::make_shared<engine::Texture>(1, std::vector{Pixel{255, 0, 0, 0}});
    const auto blades = SceneObject::Create("Blades");
    blades->Add<engine::ParticleSystem>();
    grass_.grassSetting->layerR.particleSystem =
        std::make_shared<engine::Template>(&engine::BuildCopy(*blades, nullptr, nullptr));
    // The tiles, the settings and the slicing are in place before Initialize runs. Depth 2 cuts
    // the 40 by 40 ground into leaves of 10 by 10, one for each tile.
    grass_.sliceDepth = 2;
    grass_.grassDensity = BladesOnTile;
    grass_.visibleRectSize = 4;
    grass_.Initialize();
    grass_.TargetTransform(player_.Get());
  }

  // Moves the player once and then steps. Room for 100 particles is enough, since these tests have
  // at most four leaves of ten blades around the target.
  std::vector<Vector3> BladesAfter(const Vector3& position, int frames = 1) {
    player_->position(position);
    for (int frame = 0; frame < frames; ++frame) device_.Step();
    std::vector<engine::Particle> particles(100);
    particles.resize(grass_.object().GetInChildren<engine::ParticleSystem>()->GetParticles(particles));
    std::vector<Vector3> places;
    for (const engine::Particle& particle : particles) places.push_back(particle.position);
    return places;
  }

  // Comes first because members are built in order and the scene objects below need a device.
  engine::Device device_;
  GrassSystem::GrassEngine& grass_ = SceneObject::Create("Grass")->Add<GrassSystem::GrassEngine>();
  engine::Handle<SceneObject> player_ = SceneObject::Create("Player");
};

TEST_F(Meadow, GrowsALeafAFrameAroundItsTargetAndWithersBehindIt) {
  using testing::Ge;
  // The target began at the origin. One unit of distance is not enough to start the growth and
  // 1.01 is, though the last move was only 0.01, so distance counts from the place last acted on.
  EXPECT_THAT(BladesAfter({1, 0, 0}, 2), IsEmpty());
  const std::vector<Vector3> first = BladesAfter({1.01f, 0, 0}, 2);
  EXPECT_THAT(first, AllOf(SizeIs(BladesOnTile), Each(Field(&Vector3::y, 3))));

  // Two new leaves; the one that was found last comes first.
  EXPECT_THAT(BladesAfter({30, 0, 5}), AllOf(SizeIs(BladesOnTile), Each(Field(&Vector3::x, Ge(30)))));
  EXPECT_THAT(BladesAfter({30, 0, 5}, 3), AllOf(SizeIs(2 * BladesOnTile), Each(Field(&Vector3::x, Ge(20)))));
  EXPECT_THAT(BladesAfter({31.5f, 0, 5}, 3), SizeIs(2 * BladesOnTile));

  // Three of these four are still queued when the target leaves.
  BladesAfter({30, 0, 30});
  // At one leaf a frame, five frames would be enough for the three queued leaves to grow, so
  // equality shows that they were dropped. It also shows that a leaf grows the same blades again.
  EXPECT_EQ(BladesAfter({5, 0, 5}, 5), first);
  grass_.Initialize();
  EXPECT_THAT(grass_.object().children(), SizeIs(1));
  EXPECT_THAT(device_.Part<engine::Gizmos>().Shown(), IsEmpty());
}

struct MeadowInTheEditor : Meadow {
  MeadowInTheEditor() : Meadow(engine::Platform::WindowsEditor) {}
};

TEST_F(MeadowInTheEditor, ShowsCornersLeavesAndTheVisibleSquare) {
  grass_.debugDetailColor = true;
  BladesAfter({5, 0, 5});
  const auto shown = device_.Part<engine::Gizmos>().Shown();
  // Asserted before front and back are read, since both need an element. The 16 are the leaves,
  // and the last shape is centred on the target.
  ASSERT_THAT(shown, SizeIs(3 + 16 + 1 + 1));
  EXPECT_EQ(shown.front().color, types::Color::Red);
  EXPECT_EQ(shown.back().center, (Vector3{5, 0, 5}));
}

}  // namespace
