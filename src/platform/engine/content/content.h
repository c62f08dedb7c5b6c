#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"
#include "io/json_document.h"
#include "io/value_reader.h"

// Reads what content files describe; docs/content.md tells their form. For the engine's own sources.
namespace engine {

// The node's value as that kind, which `wanted` names: "a list".
template <class T>
const T& Require(const io::JsonDocument& document, const io::JsonNode& node, const char* wanted) {
  const T* value = node.As<T>();
  if (!value) document.Fail(node.place, std::string("This needs ") + wanted + ", not " + node.KindName());
  return *value;
}

// Whether the last parts of a path, as in "Zombie/Head" of "Enemies/Zombie/Head", are those given.
bool EndsWithPath(std::string_view path, std::string_view end);

// Fills a record of a class that may have no fields at all; members named in `others` are left to the caller.
void ReadFields(const io::JsonDocument& document, const io::ValueReader& reader, const io::JsonNode& node,
                types::TypeToken type, const types::RecordType* fields, void* record,
                std::span<const std::string_view> others);

// What is beyond the limits of types/field_limits.h, each told like a mistake.
using Flaws = std::vector<std::string>;

// Fills the fields of an asset; members named in `others` are left to the caller.
Flaws ReadAsset(const io::JsonDocument& document, const io::JsonNode& node, const AssetClass& assetClass,
                Asset& asset, Resources& resources, std::span<const std::string_view> others = {});

// Builds trees of objects from a document, one object after the other. Nothing becomes active.
class TreeReader {
 public:
  // Both must outlive the reader.
  TreeReader(const io::JsonDocument& document, Resources& resources);

  // A single free-standing tree; the name counts where the file gives none.
  void Plan(const io::JsonNode& object, std::string name);
  // All that the document of a scene holds.
  void Plan(Scene& scene);
  // Builds one of the planned objects; false when none is left.
  bool BuildNext();
  // Fills the references among the objects, when all are built.
  void Connect();

  // From 0 to 1, of the objects that are planned.
  float Progress() const { return static_cast<float>(built_) / static_cast<float>(std::max(count_, 1)); }
  const std::vector<SceneObject*>& roots() const { return roots_; }
  const Flaws& flaws() const { return flaws_; }

 private:
  struct Planned {
    const io::JsonNode* node;
    SceneObject* parent;
    Scene* scene;
    std::string name;
  };
  struct Reference {
    const io::JsonNode* node;
    const ObjectReferenceType* type;
    void* value;
    SceneObject* owner;
  };

  io::ReadOptions Options();
  void PlanList(const io::JsonNode& list, SceneObject* parent, Scene* scene);
  int CountObjects(const io::JsonNode& node) const;
  SceneObject& NewObject(const Planned& plan, const std::string& name);
  void ReadComponents(const io::JsonNode& list, SceneObject& object);
  void Connect(const Reference& reference, std::span<SceneObject* const> objects) const;

  const io::JsonDocument& document_;
  Resources& resources_;
  io::ValueReader reader_;
  std::vector<Planned> planned_;
  int count_ = 0;
  int built_ = 0;
  std::vector<SceneObject*> roots_;
  // The object whose components are being read.
  SceneObject* owner_ = nullptr;
  std::vector<Reference> references_;
  Flaws flaws_;
};

}  // namespace engine
