#pragma once

#include <memory>
#include <string>

#include "engine/content/asset_text.h"

// A self-reading asset from a text that refers to no other. Its mistakes are in the file "NAME.json".
template <class T>
std::shared_ptr<T> ReadAsset(const std::string& name, const std::string& text) {
  const io::JsonDocument document(text, name + ".json");
  const io::ValueReader reader(document);
  auto asset = std::make_shared<T>();
  asset->name(name);
  asset->Read({document, reader, document.root(), {}});
  return asset;
}
