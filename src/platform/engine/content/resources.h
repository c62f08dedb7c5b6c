#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/assets.h"

namespace engine {

class Scene;

// The assets of a content folder, each loaded when it is first asked for and shared from then on.
// docs/content.md tells what the files hold and how assets are named. Every mistake in a file is an
// io::TextError that names the file, the place and the reason.
class Resources {
 public:
  explicit Resources(std::filesystem::path content);
  ~Resources();
  Resources(const Resources&) = delete;
  Resources& operator=(const Resources&) = delete;

  // Null when there is no such asset. While a file of many assets is unreadable, its mistake is raised in
  // place of that answer.
  template <IsAsset T>
  std::shared_ptr<T> Load(std::string_view name) {
    return std::static_pointer_cast<T>(Load(name, types::Describe<std::shared_ptr<T>>::Type()));
  }
  std::shared_ptr<Asset> Load(std::string_view name, const AssetReferenceType& wanted);

  // The scene's file; empty when there is none.
  std::filesystem::path FindScene(std::string_view name);
  // In alphabetical order.
  std::vector<std::string> SceneNames();
  // Builds the objects of a scene that exists, for as long as the call lasts. None of them becomes active.
  void InspectScene(const std::string& name, const std::function<void(const Scene&)>& inspect);

  // Loads everything and reads every scene. Returns what is wrong with the files, each mistake once, so that
  // none waits until its asset is needed.
  std::vector<std::string> LoadAll();

  // Forgets the assets that nobody else holds; asked for again, they are loaded anew.
  void ReleaseUnused();

 private:
  struct Entry;
  struct Content;

  std::unique_ptr<Content> content_;
};

}  // namespace engine
