/*
 * Saves the parameters of the nodes that have some as XML attributes, and reads them back. Each
 * pair of methods must use the same attribute names, since a name that is not found quietly reads
 * as zero. Reading overwrites the fields' defaults, so these hold only for nodes that are newly
 * made.
 */
#include "ai/designer/task_nodes.h"

#include "io/xml.h"

namespace Game::Models::Ai::Tasks {
namespace {

// T follows from the parser that is passed. Only a FormatError counts as unreadable; other
// exceptions pass through. For an enum, T{} is the value 0, whichever enumerator that is.
template <class T>
T ReadOrZero(const io::XmlElement& element, std::string_view attribute, T (*parse)(std::string_view)) {
  const std::string* text = element.FindAttribute(attribute);
  try {
    return text ? parse(*text) : T{};
  } catch (const types::FormatError&) {
    return T{};
  }
}

}  // namespace

void FindRandomPointActionScriptable::Serialize(io::XmlElement& element) const {
  element.SetAttribute("minOffset", std::to_string(minOffset));
  element.SetAttribute("maxOffset", std::to_string(maxOffset));
}

void FindRandomPointActionScriptable::Deserialize(const io::XmlElement& element) {
  minOffset = ReadOrZero(element, "minOffset", types::ParseInt);
  maxOffset = ReadOrZero(element, "maxOffset", types::ParseInt);
}

void IsRemainingDistanceLowConditionScriptable::Serialize(io::XmlElement& element) const {
  element.SetAttribute("threshold", threshold);
  element.SetAttribute("distanceType", types::EnumName(distanceType));
}

void IsRemainingDistanceLowConditionScriptable::Deserialize(const io::XmlElement& element) {
  threshold = ReadOrZero(element, "threshold", types::ParseFloat);
  distanceType = ReadOrZero(element, "distanceType", ReadRemainingDistanceType);
}

void WaitTimeActionScriptable::Serialize(io::XmlElement& element) const {
  element.SetAttribute("minWaitTime", minWaitTime);
  element.SetAttribute("maxWaitTime", maxWaitTime);
}

// With no minWaitTime attribute the field becomes 0, not its default of 2.
void WaitTimeActionScriptable::Deserialize(const io::XmlElement& element) {
  minWaitTime = ReadOrZero(element, "minWaitTime", types::ParseFloat);
  maxWaitTime = ReadOrZero(element, "maxWaitTime", types::ParseFloat);
}

void Default::SuccessWithChanceScriptable::Serialize(io::XmlElement& element) const {
  element.SetAttribute("chance", std::to_string(chance));
  element.SetAttribute("outOf", std::to_string(outOf));
}

void Default::SuccessWithChanceScriptable::Deserialize(const io::XmlElement& element) {
  chance = ReadOrZero(element, "chance", types::ParseInt);
  outOf = ReadOrZero(element, "outOf", types::ParseInt);
}

}  // namespace Game::Models::Ai::Tasks
