/*
 * Finds the files of a content folder and turns them into shared assets and short-lived scenes.
 * The first request indexes the folder: the end of a file's name decides its kind, and entries are
 * kept by the last part of their path. Resources::Load compares candidates by path and by a sample
 * of their class, then Content::Load reads the chosen one and keeps it in its entry. Reading gets
 * the Resources itself, so one load may lead to another, and the isLoading flag stops circles.
 * Mistakes are exceptions; flaws are messages kept beside an asset that loaded all the same.
 */
#include "engine/content/resources.h"

#include <algorithm>
#include <exception>
#include <map>
#include <typeinfo>

#include "engine/content/content.h"
#include "engine/content/scenes.h"
#include "engine/objects/object_tree.h"
#include "io/files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view SceneFile = ".scene.json";
constexpr std::string_view TemplateFile = ".template.json";
constexpr std::string_view AssetFile = ".asset.json";
constexpr std::string_view ManyAssetsFile = ".assets.json";
// An asset's own file names its class in this member, beside the fields. ReadAsset gets the list
// for such files alone, since in a file of many the class is the key around the asset.
constexpr std::string_view assetParts[] = {"class"};

// Without a slash, rfind gives npos, and npos + 1 is 0, so the whole path is the last part.
std::string LastPart(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

const AssetClass& FindClass(const io::JsonDocument& document, io::Place place, const std::string& name) {
  const AssetClass* found = nullptr;
  try {
    found = AssetClasses::Find(name);
  } catch (const types::InvalidOperationError& error) {
    document.Fail(place, error.what());
  }
  if (!found) document.Fail(place, "There is no asset class '" + name + "'");
  return *found;
}

}  // namespace

// One asset, loaded or not.
struct Resources::Entry {
  enum class Source { Text, Template, Asset };

  Source source;
  fs::path file;
  // Below the content folder, without the file's extensions.
  std::string path;
  // Whether it shares its file with others, which is then kept open.
  bool isOneOfMany = false;
  // Where the asset is described, and its class; for a file of its own, as soon as its class is asked for.
  std::shared_ptr<const io::JsonDocument> document = nullptr;
  // Points into the document, so it may be used only while that is open. Open sets both together.
  const io::JsonNode* node = nullptr;
  const AssetClass* assetClass = nullptr;
  // An empty asset of the same class.
  std::shared_ptr<const Asset> sample = nullptr;
  std::shared_ptr<Asset> asset = nullptr;
  // Kept from the load, so that LoadAll can still tell them when the asset was loaded long before.
  Flaws flaws = {};
  bool isLoading = false;
};

struct Resources::Content {
  explicit Content(Resources& owner, fs::path contentFolder)
      : resources(owner), folder(std::move(contentFolder)) {}

  Resources& resources;
  fs::path folder;
  bool isIndexed = false;
  // By the last part of the path.
  std::multimap<std::string, Entry, std::less<>> entries;
  // Two files may have the same key here; FindScene raises that when the name is asked for.
  std::multimap<std::string, fs::path, std::less<>> scenes;
  // Of the files of many assets that could not be read; none of their assets is among the entries.
  std::vector<std::exception_ptr> unreadable;

  void Index() {
    if (isIndexed) return;
    std::vector<fs::path> files;
    if (!folder.empty()) {
      for (const auto& item : fs::recursive_directory_iterator(folder)) {
        if (item.is_regular_file()) files.push_back(item.path());
      }
    }
    // A directory is listed in no particular order. Sorting makes the order of entries with equal
    // keys, and which unreadable file comes first, the same on each run.
    std::ranges::sort(files);
    for (const fs::path& file : files) Index(file);
    isIndexed = true;
  }

  void Index(const fs::path& file) {
    // The generic form has '/' on each platform, which LastPart and the comparison with asked
    // names rely on.
    const std::string path = file.lexically_relative(folder).generic_string();
    const auto without = [&](std::string_view extension) {
      return path.substr(0, path.size() - extension.size());
    };
    if (path.ends_with(SceneFile)) {
      scenes.emplace(LastPart(without(SceneFile)), file);
    } else if (path.ends_with(TemplateFile)) {
      // "Items/Sword.template.json" becomes the path "Items/Sword", kept under the key "Sword".
      Add({Entry::Source::Template, file, without(TemplateFile)});
    } else if (path.ends_with(AssetFile)) {
      Add({Entry::Source::Asset, file, without(AssetFile)});
    } else if (path.ends_with(ManyAssetsFile)) {
      try {
        // The file's own name plays no part: "Sword" in "Items/All.assets.json" becomes
        // "Items/Sword". EntriesIn returns the whole list before the first Add, so a file that
        // fails halfway adds nothing.
        for (Entry& entry : EntriesIn(file, path.substr(0, path.rfind('/') + 1))) Add(std::move(entry));
      } catch (const types::Error&) {
        unreadable.push_back(std::current_exception());
      }
    } else {
      // Whatever has none of the endings above is text, other .json files included. Only the last
      // extension goes: "Notes/a.b.txt" becomes "Notes/a.b".
      Add({Entry::Source::Text, file, without(file.extension().string())});
    }
  }

  static std::vector<Entry> EntriesIn(const fs::path& file, const std::string& prefix) {
    const auto document = std::make_shared<const io::JsonDocument>(io::ReadText(file), file.string());
    const auto members = [&](const io::JsonNode& node) -> const io::JsonNode::Members& {
      return Require<io::JsonNode::Members>(*document, node, "an object");
    };
    std::vector<Entry> found;
    for (const io::JsonMember& kind : members(document->root())) {
      const bool isTemplate = kind.name == "Template";
      const AssetClass* assetClass = isTemplate ? nullptr : &FindClass(*document, kind.place, kind.name);
      const auto source = isTemplate ? Entry::Source::Template : Entry::Source::Asset;
      for (const io::JsonMember& asset : members(kind.value)) {
        // The entries share the document, which keeps the nodes they point to alive.
        found.push_back({source, file, prefix + asset.name, true, document, &asset.value, assetClass});
      }
    }
    return found;
  }

  void Add(Entry entry) {
    std::string name = LastPart(entry.path);
    entries.emplace(std::move(name), std::move(entry));
  }

  // Tells the class of an entry without loading it. For an asset in a file of its own this opens
  // the file, since the class stands inside, and raises a mistake if it is missing or unknown.
  // Read relies on the assetClass that is set here.
  const Asset& SampleOf(Entry& entry) {
    static const Template anyTemplate;
    static const TextAsset anyText;
    if (entry.source == Entry::Source::Template) return anyTemplate;
    if (entry.source == Entry::Source::Text) return anyText;
    if (!entry.assetClass) {
      Open(entry);
      const io::JsonNode* name = entry.node->Find("class");
      const auto* text = name ? name->As<std::string>() : nullptr;
      if (!text) entry.document->Fail(entry.node->place, "An asset needs the name of its class");
      entry.assetClass = &FindClass(*entry.document, name->place, *text);
    }
    if (!entry.sample) entry.sample.reset(entry.assetClass->create());
    return *entry.sample;
  }

  void Open(Entry& entry) {
    if (entry.document) return;
    entry.document = std::make_shared<const io::JsonDocument>(io::ReadText(entry.file), entry.file.string());
    entry.node = &entry.document->root();
  }

  // No name could tell two assets of one class with the same path apart.
  void RequireOnlyOne(Entry& entry) {
    const Asset& sample = SampleOf(entry);
    const auto [begin, end] = entries.equal_range(LastPart(entry.path));
    for (auto& [name, other] : std::ranges::subrange(begin, end)) {
      if (&other == &entry || other.path != entry.path) continue;
      if (const Asset& its = SampleOf(other); typeid(its) != typeid(sample)) continue;
      // Only in a file of many does the asset have a place worth naming; otherwise the file itself
      // is the duplicate.
      throw io::TextError(entry.file.string(), entry.isOneOfMany ? entry.node->place : io::Place(),
                          "There is another '" + entry.path + "' in " + other.file.string());
    }
  }

  std::shared_ptr<Asset> Load(Entry& entry) {
    if (entry.asset) return entry.asset;
    RequireOnlyOne(entry);
    // Comes before the guard below, so that the refused inner call leaves the flag of the outer
    // load alone.
    if (entry.isLoading) throw types::InvalidOperationError("'" + entry.path + "' contains itself");
    entry.isLoading = true;
    // Runs on success and on failure. A file of its own is closed again, after which node must not
    // be used until Open sets it anew.
    const std::unique_ptr<Entry, void (*)(Entry*)> end(&entry, [](Entry* loaded) {
      loaded->isLoading = false;
      if (!loaded->isOneOfMany) loaded->document = nullptr;
    });
    // Set only when Read succeeds, so a failed asset is tried again on the next request.
    entry.asset = Read(entry);
    // OnLoaded has already run within Read and cannot count on this name.
    entry.asset->name(LastPart(entry.path));
    return entry.asset;
  }

  std::shared_ptr<Asset> Read(Entry& entry) {
    if (entry.source == Entry::Source::Text) {
      auto asset = std::make_shared<TextAsset>();
      asset->text = io::ReadText(entry.file);
      return asset;
    }
    Open(entry);
    if (entry.source == Entry::Source::Template) return ReadTemplate(entry);
    std::shared_ptr<Asset> asset(entry.assetClass->create());
    entry.flaws = ReadAsset(*entry.document, *entry.node, *entry.assetClass, *asset, resources,
                            entry.isOneOfMany ? std::span<const std::string_view>() : assetParts);
    // Runs once the fields are read. Whatever OnLoaded throws becomes a mistake at the asset's
    // place in its file.
    if (auto* data = dynamic_cast<DataAsset*>(asset.get())) {
      try {
        data->OnLoaded();
      } catch (const std::exception& error) {
        entry.document->Fail(entry.node->place, error.what());
      }
    }
    return asset;
  }

  std::shared_ptr<Asset> ReadTemplate(Entry& entry) {
    TreeReader reader(*entry.document, resources);
    reader.Plan(*entry.node, LastPart(entry.path));
    try {
      while (reader.BuildNext()) continue;
      reader.Connect();
    } catch (...) {
      // No scene owns these objects, so a half-built tree has to be discarded by hand before the
      // error goes on.
      for (SceneObject* root : reader.roots()) ObjectTree::Discard(*root);
      throw;
    }
    entry.flaws = reader.flaws();
    return std::make_shared<Template>(reader.roots().front());
  }

  Flaws ReadScene(const std::string& name, const std::function<void(const Scene&)>& inspect) {
    const fs::path file = resources.FindScene(name);
    const io::JsonDocument document(io::ReadText(file), file.string());
    // Owns what the reader builds, and its destructor discards it, also when reading or inspect
    // throws. Nothing here calls Refresh, as the loading of a real scene does in the end.
    Scene scene(name);
    TreeReader reader(document, resources);
    reader.Plan(scene);
    while (reader.BuildNext()) continue;
    reader.Connect();
    inspect(scene);
    return reader.flaws();
  }
};

Resources::Resources(fs::path content) : content_(std::make_unique<Content>(*this, std::move(content))) {}
Resources::~Resources() = default;

// Goes through the entries with the same last part and keeps those whose path fits and whose class
// is wanted. A full path wins at once: "Sword" finds the asset "Sword" even if "Items/Sword" fits
// as well. Without such a match, two that fit are an error.
std::shared_ptr<Asset> Resources::Load(std::string_view name, const AssetReferenceType& wanted) {
  content_->Index();
  const std::string last = LastPart(name);
  Entry* found = nullptr;
  bool isAmbiguous = false;
  const auto [begin, end] = content_->entries.equal_range(last);
  for (auto entry = begin; entry != end; ++entry) {
    const bool isExact = entry->second.path == name;
    if (!isExact && !EndsWithPath(entry->second.path, name)) continue;
    // Checked after the path, so that files are not opened for their class in vain.
    if (!wanted.Accepts(content_->SampleOf(entry->second))) continue;
    if (isExact) return content_->Load(entry->second);
    isAmbiguous = found != nullptr;
    found = &entry->second;
  }
  if (isAmbiguous) {
    throw types::InvalidOperationError("Several assets answer to '" + std::string(name) +
                                       "'; put their folders before it");
  }
  if (found) return content_->Load(*found);
  // The asset may be described in one of those files, so null could be a false answer.
  if (!content_->unreadable.empty()) std::rethrow_exception(content_->unreadable.front());
  return nullptr;
}

// Scenes are known by file name alone, without folders, so the same name in two folders is an
// error as soon as it is asked for.
fs::path Resources::FindScene(std::string_view name) {
  content_->Index();
  const auto [first, end] = content_->scenes.equal_range(name);
  if (first == end) return {};
  if (const auto second = std::next(first); second != end) {
    throw io::TextError(first->second.string(), {},
                        "There is another '" + first->first + "' in " + second->second.string());
  }
  return first->second;
}

std::vector<std::string> Resources::SceneNames() {
  content_->Index();
  std::vector<std::string> names;
  // A name that two files share comes twice.
  for (const auto& [name, file] : content_->scenes) names.push_back(name);
  return names;
}

void Resources::InspectScene(const std::string& name, const std::function<void(const Scene&)>& inspect) {
  // The flaws that ReadScene returns are dropped here; LoadAll is what tells them.
  content_->ReadScene(name, inspect);
}

std::vector<std::string> Resources::LoadAll() {
  std::vector<std::string> mistakes;
  const auto tell = [&](const std::string& mistake) {
    // The same mistake may keep several assets from loading.
    if (std::ranges::find(mistakes, mistake) == mistakes.end()) mistakes.push_back(mistake);
  };
  // Each piece of work has its own catch, so one mistake does not hide those after it.
  const auto attempt = [&](const auto& work) {
    try {
      work();
    } catch (const std::exception& error) {
      tell(error.what());
    }
  };
  attempt([&] { content_->Index(); });
  for (const std::exception_ptr& error : content_->unreadable)
    attempt([&] { std::rethrow_exception(error); });
  for (auto& [name, entry] : content_->entries) {
    attempt([&] { content_->Load(entry); });
    // Also tells the flaws of assets that were loaded earlier, for which Load only returned the
    // kept pointer.
    std::ranges::for_each(entry.flaws, tell);
  }
  for (const std::string& name : SceneNames())
    attempt([&] { std::ranges::for_each(content_->ReadScene(name, [](const Scene&) {}), tell); });
  return mistakes;
}

void Resources::ReleaseUnused() {
  // What goes may have held others.
  for (bool released = true; released;) {
    released = false;
    for (auto& [name, entry] : content_->entries) {
      if (!entry.asset || entry.asset.use_count() > 1) continue;
      entry.asset = nullptr;
      released = true;
    }
  }
}

}  // namespace engine
