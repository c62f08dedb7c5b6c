#pragma once

#include <array>
#include <cstddef>
#include <span>

#include "core/db/items/constructions.h"
#include "core/values/construction_place.h"
#include "types/maths.h"

// Which cells hold up which, and how pieces turn. There are no rules for pillars: asking for them is a
// NotImplementedError.
namespace Db::Constructions::ConstructionPlaceUtils {

// Between two rotation places, in degrees.
inline constexpr int Angle30 = 30;
inline constexpr int Angle90 = 90;
inline constexpr int Angle180 = 180;

inline constexpr int FurnitureRotationPlaceMax = 11;
inline constexpr int FloorRotationPlaceMax = 3;
inline constexpr int WallRotationPlaceMax = 1;

inline constexpr auto AllSections = static_cast<ESectionType>(-1);

// The answer of a table. It has room of its own for the longest, since placing asks in every frame.
class Places {
 public:
  void Add(const ConstructionPlace& place) { places_.at(size_++) = place; }
  void AddOffsets(const ConstructionPlace& origin, std::span<const ConstructionPlace> offsets) {
    for (const ConstructionPlace& offset : offsets) Add(origin + offset);
  }

  const ConstructionPlace* begin() const { return places_.data(); }
  const ConstructionPlace* end() const { return places_.data() + size_; }

 private:
  // All that a floor on the ground can hold.
  std::array<ConstructionPlace, 4 + 25 + 4> places_;
  std::size_t size_ = 0;
};

bool IsValidPlace(ESectionType sectionType, const ConstructionPlace& place);

// Where a piece that holds up this one would stand.
Places GetSupportPoints(ESectionType sectionType, const ConstructionPlace& place, int rotationPlace);
// Where this piece holds up others of the sections in the set.
Places GetSupportedPointsBySection(ESectionType current, const ConstructionPlace& place,
                                   ESectionType supported, int rotationPlace);
Places GetSupportedPointsBySection(ESectionType current, const ConstructionPlace& place,
                                   ESectionType supported, const types::Quaternion& rotation);

// From a rotation place to its rotation, and back. A wall lies along its edge.
types::Quaternion GetRotationBySection(ESectionType section, const ConstructionPlace& place,
                                       int rotationPlace);
int GetRotationFromQuaternion(ESectionType section, const ConstructionPlace& place,
                              const types::Quaternion& rotation);
// The next one, all the way round.
int RotatePlace(ESectionType section, int rotationPlace, bool toRight);

}  // namespace Db::Constructions::ConstructionPlaceUtils
