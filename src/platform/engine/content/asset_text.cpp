/*
 * Gives an asset that reads its own text checked access to its JSON node. Names that belong to the
 * file are left out at the asset's top node only; in nested objects they are ordinary members.
 */
#include "engine/content/asset_text.h"

#include <algorithm>

#include "engine/content/content.h"

namespace engine {

void AssetText::ReadFields(const io::JsonNode& object, types::TypeToken type, const types::RecordType* fields,
                           void* record, std::initializer_list<std::string_view> parts) const {
  std::vector<std::string_view> skipped(parts);
  if (&object == &node_) skipped.insert(skipped.end(), others_.begin(), others_.end());
  engine::ReadFields(document_, reader_, object, type, fields, record, skipped);
}

std::vector<const io::JsonMember*> AssetText::Members(const io::JsonNode& object) const {
  std::vector<const io::JsonMember*> members;
  for (const io::JsonMember& member : Require<io::JsonNode::Members>(document_, object, "an object")) {
    if (&object == &node_ && std::ranges::find(others_, member.name) != others_.end()) continue;
    // Find gives one value per name, so of two members sharing a name, at least one has another
    // address.
    if (object.Find(member.name) != &member.value)
      document_.Fail(member.place, "'" + member.name + "' is given twice");
    members.push_back(&member);
  }
  return members;
}

std::span<const io::JsonNode> AssetText::List(const io::JsonNode& object, std::string_view name) const {
  const io::JsonNode* list = object.Find(name);
  // A list left out is empty, but a member of another kind is a mistake.
  if (!list) return {};
  return Require<io::JsonNode::List>(document_, *list, "a list");
}

}  // namespace engine
