/*
 * Checks the arithmetic of the building grid: positions become whole-numbered places, places
 * become positions again, and rotations become numbered turns and back. Horizontally a place
 * counts half units, so x 6 lies at 3.0; levels count half storeys, a storey being 3 high. Each
 * section has its own spacing and its own way to round, so a case holds only for the section it
 * names.
 */
#include "crafting/building_grid.h"

#include <gmock/gmock.h>

#include "core/utils/storage/json_converters.h"
#include "crafting/building/support_tables.h"
#include "io/json.h"

namespace {

using namespace Db::Constructions;
using namespace ConstructionPlaceUtils;
using Place = ConstructionPlace;
using Section = ESectionType;
using types::Vector3;

TEST(Grid, PositionsSnapToTheCellsOfTheirSection) {
  // Floors lie 6 places apart and walls 3. A floor at -1.51 is at place -3.02, just past the
  // border at -3, and so goes to -6. Heights do not round at the middle: a floor at 2.2 is still
  // on level 0, one at 2.3 on level 2. Stairs have odd levels, with a middle height going to the
  // storey nearer zero, so 1.5 and -1.5 both give 1.
  const std::tuple<Section, Vector3, Place> cases[] = {
      {Section::Floor, {1.5f, 0, 4.5f}, {0, 0, 6}},  // borders go to the cell nearer the origin
      {Section::Floor, {-1.51f, 2.2f, -4.51f}, {-6, 0, -12}},
      {Section::Floor, {0, 2.3f, 0}, {0, 2, 0}},
      {Section::Floor, {0, -1.6f, 0}, {0, 0, 0}},
      {Section::Wall, {0.75f, 3, -0.76f}, {0, 2, -3}},
      {Section::None, {0.25f, 0, 0.75f}, {0, 1, 2}},  // halves go to the even cell
      {Section::None, {0, 1.5f, 0}, {0, 2, 0}},
      {Section::Stairs, {3, 0, 0}, {6, 1, 0}},
      {Section::Stairs, {0, 1.5f, 0}, {0, 1, 0}},
      {Section::Stairs, {0, 3, 0}, {0, 3, 0}},
      {Section::Stairs, {0, -1.5f, 0}, {0, 1, 0}},
      {Section::Stairs, {0, -3, 0}, {0, -1, 0}},
      {Section::Stairs, {0, -4.5f, 0}, {0, -1, 0}}};
  for (const auto& [section, position, place] : cases)
    EXPECT_EQ(ToClosestPlace(position, section).ToString(), place.ToString()) << position.ToString();
  EXPECT_THROW(ToClosestPlace({}, AllSections), types::ArgumentOutOfRangeError);
}

TEST(Grid, OddLevelsStandOnTheEvenOneTowardsZero) {
  // Halving drops the fraction towards zero: level -3 gives storey -1 and height -3.0, where
  // rounding down would give -6.0.
  for (const auto& [level, height] : {std::pair{1, 0.0f}, {3, 3.0f}, {-1, 0.0f}, {-3, -3.0f}})
    EXPECT_EQ(ToVector3({3, level, -1}), (Vector3{1.5f, height, -0.5f}));
}

TEST(Grid, EachRotationPlaceIsFoundAgainFromItsRotation) {
  const std::tuple<Section, Place, int> kinds[] = {{Section::None, {0, 1, 0}, 12},
                                                   {Section::Stairs, {0, 1, 0}, 4},
                                                   {Section::Wall, {3, 0, 0}, 2},
                                                   {Section::Wall, {0, 0, -3}, 2}};
  for (const auto& [section, place, count] : kinds) {
    for (int turn = 0; turn < count; ++turn) {
      EXPECT_EQ(GetRotationFromQuaternion(section, place, GetRotationBySection(section, place, turn)), turn);
      // The last turn is followed by 0, and a step back from 0 gives the last turn again.
      EXPECT_EQ(RotatePlace(section, turn, true), (turn + 1) % count);
      EXPECT_EQ(RotatePlace(section, (turn + 1) % count, false), turn);
    }
  }
  EXPECT_NEAR(GetRotationBySection(Section::Wall, {3, 0, 0}, 1).ToEuler().y, 270, 0.01);
  // 359 degrees is nearest to a full circle, which must count as turn 0 and not as a fifth one.
  EXPECT_EQ(GetRotationFromQuaternion(Section::Stairs, {}, types::Quaternion::FromEuler({0, 359, 0})), 0);
  EXPECT_THROW(RotatePlace(Section::Pillar, 0, true), types::NotImplementedError);
}

TEST(Grid, ACellIsOneTextInJson) {
  const io::JsonSettings settings{
      .converters = {std::make_shared<MvUtils::Json::ConstructionPlaceJsonConverter>()}};
  EXPECT_EQ(io::ToJson(Place{12, 0, -6}, settings), R"("12|0|-6")");
  EXPECT_EQ(io::FromJson<Place>(R"("12|0|-6|9")", settings), (Place{12, 0, -6}));
  // Too few parts, a fraction, and a number beyond the 32-bit limit of 2147483647 are refused,
  // while a surplus fourth part is ignored above.
  for (const char* broken : {R"("1|2")", R"("1|2|0.5")", R"("1|2|4000000000")"})
    EXPECT_THROW(io::FromJson<Place>(broken, settings), types::FormatError) << broken;
}

}  // namespace
