#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "types/value_map.h"

namespace Plugins::MvAnalytics {

// The parameters of an event: texts, numbers and bools, in their order.
struct SegmentModel : types::ValueMap {
  using ValueMap::ValueMap;
  explicit SegmentModel(types::ValueMap entries) : ValueMap(std::move(entries)) {}

  // Of its row, once it is stored.
  std::int64_t Id = 0;
};

struct MvEventModel {
  static constexpr const char* ViewEvent = "[CLY]_view";
  static constexpr const char* ViewActionEvent = "[CLY]_action";
  static constexpr const char* StarRatingEvent = "[CLY]_star_rating";
  static constexpr const char* PushActionEvent = "[CLY]_push_action";

  // Empty, to be read into.
  MvEventModel() = default;
  // An event that happens now. No count counts 1.
  explicit MvEventModel(std::string key, std::optional<types::ValueMap> segmentation = {},
                        std::optional<int> count = {}, std::optional<double> sum = {},
                        std::optional<double> duration = {});

  // Of its row, once it is stored.
  std::int64_t Id = 0;
  std::string Key;
  std::optional<int> Count;
  std::optional<double> Sum;
  // In seconds.
  std::optional<double> Duration;
  std::optional<SegmentModel> Segmentation;
  // Milliseconds since 1970 in UTC, and how many the local clocks are ahead.
  std::int64_t Timestamp = 0;
  double Timezone = 0;
  std::string AppVersion;
  std::string RuntimePlatform;

  // Adds a segment after the others; the event gets a segmentation when it has none.
  void SetSegment(std::string key, types::Value value);
  std::string ToString() const;
  friend bool operator==(const MvEventModel&, const MvEventModel&) = default;

  RECORD(MvEventModel, (Id, types::NotInJson{}), (Key, types::StoredName{"key"}),
         (Count, types::StoredName{"count"}), (Sum, types::StoredName{"sum"}),
         (Duration, types::StoredName{"dur"}), (Segmentation, types::StoredName{"seg"}),
         (Timestamp, types::StoredName{"ts"}), (Timezone, types::StoredName{"tz"}),
         (AppVersion, types::StoredName{"appv"}), (RuntimePlatform, types::StoredName{"rp"}))
};

}  // namespace Plugins::MvAnalytics

template <>
struct std::hash<Plugins::MvAnalytics::MvEventModel> {
  std::size_t operator()(const Plugins::MvAnalytics::MvEventModel& event) const noexcept;
};
