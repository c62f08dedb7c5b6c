/*
 * Turns parsed JSON into filled assets and trees of scene objects. ReadAsset fills one asset in a
 * single call. TreeReader goes in steps: Plan puts the roots on a stack, each BuildNext takes one
 * object off, makes and fills it and pushes its children, and Connect comes last. References to
 * assets are loaded while reading, but those among objects are only noted, as their targets may
 * not be built yet. Mistakes stop the reading at their place in the file, while flaws are gathered
 * as texts and reading goes on.
 */
#include "engine/content/content.h"

#include <algorithm>

#include "engine/content/asset_text.h"
#include "engine/objects/component.h"
#include "engine/objects/instantiate.h"
#include "engine/objects/layers.h"
#include "engine/objects/object_tree.h"

namespace engine {
namespace {

namespace file {

// What a file may say of an object, apart from its parts.
struct SceneObject {
  std::string name;
  std::string tag;
  std::string layer;
  bool active = true;
  types::Vector3 position;
  types::Vector3 rotation;
  types::Vector3 scale{1, 1, 1};

  RECORD(SceneObject, (name), (tag), (layer), (active), (position), (rotation), (scale))
};

}  // namespace file

// The code here handles these members itself, so they are passed to the field reader as names to
// leave alone.
constexpr std::string_view objectParts[] = {"template", "components", "children"};
constexpr std::string_view componentParts[] = {"class", "enabled"};

const std::string& RequireText(const io::JsonDocument& document, const io::JsonNode& node) {
  return Require<std::string>(document, node, "a text");
}

void ReadAssetReference(const io::JsonDocument& document, const io::JsonNode& node,
                        const AssetReferenceType& type, void* value, Resources& resources) {
  // An explicit null empties the reference, which is not the same as naming an asset that does not
  // exist.
  if (node.IsNull()) return type.Set(value, nullptr);
  const std::string& name = RequireText(document, node);
  std::shared_ptr<Asset> asset;
  try {
    asset = resources.Load(name, type);
  } catch (const types::InvalidOperationError& error) {
    // The loader's error is told again with the place of the name in this file.
    document.Fail(node.place, error.what());
  }
  if (!asset) document.Fail(node.place, "There is no " + type.Target().Name() + " '" + name + "'");
  type.Set(value, std::move(asset));
}

// The handlers keep references to both arguments, so these must outlive the reader that gets the
// options.
io::ReadOptions Gathering(Flaws& flaws, const io::JsonDocument& document) {
  io::ReadOptions options;
  options.onFlaw = [&](const io::JsonNode& node, const std::string& reason) {
    // The error is made for its text alone, which holds the file and the place, and is not thrown.
    flaws.emplace_back(io::TextError(document.name(), node.place, reason).what());
  };
  // An image needs no sprite, a source no clip: the engine's classes do without all that they refer to.
  options.needsNoReferences = [](const types::RecordType& type) {
    return type.token().FullName().starts_with("engine.");
  };
  return options;
}

std::string_view NameOf(const SceneObject* object) { return object->name(); }

std::string PathOf(const SceneObject& object) {
  return object.parent() ? PathOf(*object.parent()) + "/" + object.name() : object.name();
}

}  // namespace

// Compares whole parts: "Enemies/Zombie" ends with "Zombie", but "Enemies/BigZombie" does not,
// because the character before the match is 'B' and then 'g' rather than '/'.
bool EndsWithPath(std::string_view path, std::string_view end) {
  if (!path.ends_with(end)) return false;
  return path.size() == end.size() || path[path.size() - end.size() - 1] == '/';
}

void ReadFields(const io::JsonDocument& document, const io::ValueReader& reader, const io::JsonNode& node,
                types::TypeToken type, const types::RecordType* fields, void* record,
                std::span<const std::string_view> others) {
  // Without a description there is nothing to fill, so any member that is not among the others is
  // a mistake.
  if (fields) {
    reader.ReadFields(node, *fields, record, others);
    return;
  }
  for (const io::JsonMember& member : Require<io::JsonNode::Members>(document, node, "an object")) {
    if (std::ranges::find(others, member.name) != others.end()) continue;
    document.Fail(member.place, "There is no field '" + member.name + "' in " + type.Name());
  }
}

Flaws ReadAsset(const io::JsonDocument& document, const io::JsonNode& node, const AssetClass& assetClass,
                Asset& asset, Resources& resources, std::span<const std::string_view> others) {
  Flaws flaws;
  io::ReadOptions options = Gathering(flaws, document);
  options.readReference = [&](const io::JsonNode& given, const types::ReferenceType& type, void* value) {
    const auto* assetType = dynamic_cast<const AssetReferenceType*>(&type);
    // An asset is read apart from any tree, so there are no objects to look a name up in.
    if (!assetType) document.Fail(given.place, "An asset cannot refer to objects of a scene");
    ReadAssetReference(document, given, *assetType, value, resources);
  };
  const io::ValueReader reader(document, std::move(options));
  if (auto* own = dynamic_cast<SelfReadingAsset*>(&asset))
    own->Read({document, reader, node, others});
  else
    ReadFields(document, reader, node, assetClass.type, assetClass.fields(), assetClass.record(asset),
               others);
  return flaws;
}

// Options runs before flaws_ and references_ are constructed. That works because it only binds
// them for later use; it must not read or fill them. The handlers also keep `this`, so a reader
// has to stay where it was made.
TreeReader::TreeReader(const io::JsonDocument& document, Resources& resources)
    : document_(document), resources_(resources), reader_(document, Options()) {}

io::ReadOptions TreeReader::Options() {
  io::ReadOptions options = Gathering(flaws_, document_);
  options.readReference = [this](const io::JsonNode& node, const types::ReferenceType& type, void* value) {
    if (const auto* asset = dynamic_cast<const AssetReferenceType*>(&type)) {
      ReadAssetReference(document_, node, *asset, value, resources_);
    } else {
      // The address of the field is kept until Connect fills it, so the component and any list
      // that holds the field must not move or be resized in between.
      references_.push_back({&node, &dynamic_cast<const ObjectReferenceType&>(type), value, owner_});
    }
  };
  return options;
}

// The whole tree is counted up front, so that Progress has its total before the first object is
// built.
void TreeReader::Plan(const io::JsonNode& object, std::string name) {
  count_ += CountObjects(object);
  planned_.push_back({&object, nullptr, nullptr, std::move(name)});
}

void TreeReader::Plan(Scene& scene) {
  const io::JsonNode* objects = document_.root().Find("objects");
  if (!objects) document_.Fail(document_.root().place, "A scene needs its \"objects\"");
  for (const io::JsonMember& member : *document_.root().As<io::JsonNode::Members>()) {
    // Compared by address, so a second "objects" fails here as well as an unknown name.
    if (&member.value != objects) document_.Fail(member.place, "A scene has no '" + member.name + "'");
  }
  PlanList(*objects, nullptr, &scene);
  // Counts all that is planned, so a scene must be planned on a fresh reader, or earlier trees
  // would count twice.
  for (const Planned& plan : planned_) count_ += CountObjects(*plan.node);
}

// The stack makes the build depth first. For A with a child A1, followed by B, it holds B and A; A
// is taken and pushes A1, so the order is A, A1, B.
void TreeReader::PlanList(const io::JsonNode& list, SceneObject* parent, Scene* scene) {
  const auto& objects = Require<io::JsonNode::List>(document_, list, "a list");
  // Taken from the back, so that objects are made in the order of the file.
  for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
    planned_.push_back({&*object, parent, scene, {}});
  }
}

// Counts the objects the file spells out, not those a template brings. Children that are no list
// count as none here; PlanList reports them once their parent is built.
int TreeReader::CountObjects(const io::JsonNode& node) const {
  int count = 1;
  const io::JsonNode* children = node.Find("children");
  const auto* list = children ? children->As<io::JsonNode::List>() : nullptr;
  if (!list) return count;
  for (const io::JsonNode& child : *list) count += CountObjects(child);
  return count;
}

bool TreeReader::BuildNext() {
  if (planned_.empty()) return false;
  // Moved out before the entry goes, since planning the children changes the same vector.
  const Planned plan = std::move(planned_.back());
  planned_.pop_back();
  const io::JsonNode& node = *plan.node;

  file::SceneObject values;
  // Only what the file gives may be applied. The defaults in `values`, such as a scale of 1, would
  // otherwise overwrite what a copied template brought along.
  const std::vector<const types::Field*> given =
      reader_.ReadFields(node, types::RecordTypeOf<file::SceneObject>(), &values, objectParts);
  // Tells a field by its address within `values`, so it must be passed a member of `values` itself
  // and not a copy.
  const auto isGiven = [&](const auto& value) {
    return std::ranges::any_of(given,
                               [&](const types::Field* field) { return field->In(&values) == &value; });
  };

  SceneObject& object = NewObject(plan, values.name);
  ++built_;
  if (isGiven(values.tag)) object.tag(values.tag);
  if (isGiven(values.layer)) {
    try {
      object.layer(Layers::Index(values.layer));
    } catch (const types::KeyNotFoundError& error) {
      document_.Fail(node.Find("layer")->place, error.what());
    }
  }
  if (isGiven(values.active)) ObjectTree::SetActiveSelf(object, values.active);
  if (isGiven(values.scale)) object.localScale(values.scale);
  if (isGiven(values.rotation)) object.localRotation(types::Quaternion::FromEuler(values.rotation));
  if (isGiven(values.position)) object.localPosition(values.position);
  if (const io::JsonNode* components = node.Find("components")) ReadComponents(*components, object);
  // These become new objects below this one, next to any children from the template, and are built
  // by later calls.
  if (const io::JsonNode* children = node.Find("children")) PlanList(*children, &object, nullptr);
  return true;
}

// The name in the file wins over the planned one. If both are empty, a copy keeps its template's
// name, while a plain object is refused.
SceneObject& TreeReader::NewObject(const Planned& plan, const std::string& name) {
  const auto start = [&](SceneObject& object) -> SceneObject& {
    // Connect searches from the roots alone, so each object without a parent has to be noted here.
    if (!plan.parent) roots_.push_back(&object);
    return object;
  };
  const std::string& ownName = name.empty() ? plan.name : name;
  if (const io::JsonNode* original = plan.node->Find("template")) {
    std::shared_ptr<Template> found;
    ReadAssetReference(document_, *original, types::Describe<std::shared_ptr<Template>>::Type(), &found,
                       resources_);
    if (!found) document_.Fail(original->place, "This needs the name of a template");
    SceneObject& copy = start(BuildCopy(found->Root(), plan.parent, plan.scene));
    if (!ownName.empty()) copy.name(ownName);
    return copy;
  }
  if (ownName.empty()) document_.Fail(plan.node->place, "An object needs a name");
  return start(ObjectTree::NewObject(ownName, plan.parent, plan.scene));
}

// Each entry fills a component of its class that is already there and not yet used by an earlier
// entry, or else adds one. With one BoxCollider from a template and two in the file, the first
// entry changes the existing one and the second adds another.
void TreeReader::ReadComponents(const io::JsonNode& list, SceneObject& object) {
  // References noted while the fields are read take this as their owner, which "." stands for.
  owner_ = &object;
  std::vector<const Component*> given;
  for (const io::JsonNode& node : Require<io::JsonNode::List>(document_, list, "a list")) {
    const io::JsonNode* name = node.Find("class");
    if (!name) document_.Fail(node.place, "A component needs a class");
    Component* component = nullptr;
    try {
      const ComponentClass* componentClass = ComponentClasses::Find(RequireText(document_, *name));
      if (!componentClass)
        document_.Fail(name->place, "There is no component class '" + *name->As<std::string>() + "'");
      // One that came with the template, or that another component required.
      const auto present = std::ranges::find_if(object.components(), [&](const Component* other) {
        return &other->Class() == componentClass && std::ranges::find(given, other) == given.end();
      });
      component = present != object.components().end() ? *present
                                                       : &ObjectTree::AddComponent(object, *componentClass);
    } catch (const types::InvalidOperationError& error) {
      document_.Fail(name->place, error.what());
    }
    // Keeps a later entry of the same class from filling this component again.
    given.push_back(component);
    if (const io::JsonNode* enabled = node.Find("enabled")) {
      component->enabled(Require<bool>(document_, *enabled, "true or false"));
    }
    const ComponentClass& own = component->Class();
    // The component's own class entry gives both the description and the address of the record
    // that it fits.
    ReadFields(document_, reader_, node, own.type, own.fields(), own.record(*component), componentParts);
  }
}

void TreeReader::Connect() {
  if (references_.empty()) return;
  std::vector<SceneObject*> objects;
  // Takes in the children too, so that objects copied from templates can be referred to by name.
  // The lambda gets itself as an argument in order to recurse.
  const auto gather = [&](const auto& self, SceneObject& object) -> void {
    objects.push_back(&object);
    for (SceneObject* child : object.children()) self(self, *child);
  };
  for (SceneObject* root : roots_) gather(gather, *root);
  // The lookup by name is a binary search and depends on this order.
  std::ranges::stable_sort(objects, {}, NameOf);
  for (const Reference& reference : references_) Connect(reference, objects);
}

// The objects are sorted by name.
void TreeReader::Connect(const Reference& reference, std::span<SceneObject* const> objects) const {
  const io::JsonNode& node = *reference.node;
  if (node.IsNull()) return reference.type->Clear(reference.value);
  const std::string& path = RequireText(document_, node);
  const std::string wanted = reference.type->Target().Name();
  // The object itself is offered first, then its components in order; the first that the reference
  // type accepts is taken.
  const auto connect = [&](SceneObject& object) {
    if (reference.type->Set(reference.value, &object)) return true;
    return std::ranges::any_of(object.components(), [&](Component* component) {
      return reference.type->Set(reference.value, component);
    });
  };
  if (path == ".") {
    if (!connect(*reference.owner)) document_.Fail(node.place, "The object itself has no " + wanted);
    return;
  }
  // For "Zombie/Head" the last slash is at 6, so the name starts at 7: "Head". Without a slash
  // rfind gives npos, and adding 1 wraps to 0, which takes the whole text.
  const std::string_view name = std::string_view(path).substr(path.rfind('/') + 1);
  bool isFound = false;
  bool isConnected = false;
  for (SceneObject* object : std::ranges::equal_range(objects, name, {}, NameOf)) {
    // A bare name has already matched in full; only a longer path needs the parents compared.
    if (name != path && !EndsWithPath(PathOf(*object), path)) continue;
    isFound = true;
    // An object of the right name without the wanted component does not count, so two objects of
    // one name clash only when both fit.
    if (!connect(*object)) continue;
    if (isConnected)
      document_.Fail(node.place,
                     "Several objects answer to '" + path + "'; put their parents' names before it");
    isConnected = true;
  }
  if (isConnected) return;
  // Tells a wrong path from a right one whose objects lack what the field wants.
  document_.Fail(node.place,
                 isFound ? "'" + path + "' has no " + wanted : "There is no object '" + path + "'");
}

}  // namespace engine
