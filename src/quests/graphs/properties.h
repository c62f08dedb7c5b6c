#pragma once

#include <memory>
#include <string>

#include "core/db/presentation/marker.h"
#include "graph/node.h"
#include "types/field_limits.h"

namespace Game::Models::Mission::Quests::Properties {

class APropertyNode : public graph::Node {
 protected:
  APropertyNode() = default;
};

// The step stops its quest unless the game is played in this location.
class LocationProperty final : public APropertyNode {
 public:
  std::string locationName;

  LocationProperty() { DeclareOutputs({"locationName"}); }

  RECORD(LocationProperty, (locationName))
};

// How the step marks its entities of interest.
class MarkerProperty final : public APropertyNode {
 public:
  ::Db::EObjectType objectType = ::Db::EObjectType::None;
  ::Db::Marker::EMarkerType type{};
  std::shared_ptr<engine::Sprite> sprite;
  types::Vector3 offset;
  ::Db::Marker::EMarkerApplyType markerApplyType{};

  MarkerProperty();

  // Made at its first use, and the same for all quests: it names none.
  const ::Db::Marker::MarkerInfo& MarkerInfo() const;

  RECORD(MarkerProperty, (objectType), (type), (sprite, types::MayBeEmpty{}), (offset), (markerApplyType))

 private:
  mutable std::optional<::Db::Marker::MarkerInfo> markerInfo_;
};

// Each of these gives the sum of its values, at whichever port.
namespace Progress {

class ProgressPropertyOneOutput final : public APropertyNode {
 public:
  int val1 = 0;

  ProgressPropertyOneOutput() { DeclareOutputs({"output", "val1"}); }

  types::Value GetValue(const graph::Port&) const override { return val1; }

  RECORD(ProgressPropertyOneOutput, (val1))
};

class ProgressPropertyTwoOutputs final : public APropertyNode {
 public:
  int val1 = 0;
  int val2 = 0;

  ProgressPropertyTwoOutputs() { DeclareOutputs({"output", "val1", "val2"}); }

  types::Value GetValue(const graph::Port&) const override { return val1 + val2; }

  RECORD(ProgressPropertyTwoOutputs, (val1), (val2))
};

class ProgressPropertyThreeOutputs final : public APropertyNode {
 public:
  int val1 = 0;
  int val2 = 0;
  int val3 = 0;

  ProgressPropertyThreeOutputs() { DeclareOutputs({"output", "val1", "val2", "val3"}); }

  types::Value GetValue(const graph::Port&) const override { return val1 + val2 + val3; }

  RECORD(ProgressPropertyThreeOutputs, (val1), (val2), (val3))
};

}  // namespace Progress
}  // namespace Game::Models::Mission::Quests::Properties
