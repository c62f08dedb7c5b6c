/*
 * Keeps the values of a material in one unsorted list, where the number of a property leads to a
 * float, a vector or a texture. The typed getters share one lookup and the typed setters another.
 * Reading a file goes through the same setters, so a property that comes twice keeps its last
 * value.
 */
#include "engine/rendering/material.h"

#include <algorithm>

#include "engine/content/asset_text.h"
#include "engine/rendering/texture.h"

namespace engine {

template <class T>
T Material::Get(int property) const {
  const auto found = std::ranges::find(properties_, property, &Property::id);
  const T* value = found == properties_.end() ? nullptr : std::get_if<T>(&found->value);
  return value ? *value : T();
}

template <class T>
void Material::Set(int property, T value) {
  // Looks by number alone, so a new kind replaces the old: SetFloat after SetTexture leaves no
  // texture behind.
  const auto found = std::ranges::find(properties_, property, &Property::id);
  if (found == properties_.end())
    properties_.emplace_back(Property{property, {}}).value = std::move(value);
  else
    found->value = std::move(value);
}

std::shared_ptr<Material> Material::Copy() const {
  // Textures stay shared with the original, as only the pointers are copied.
  auto copy = std::make_shared<Material>(*this);
  copy->isCopy_ = true;
  return copy;
}

float Material::GetFloat(int property) const { return Get<float>(property); }
void Material::SetFloat(int property, float value) { Set(property, value); }
Material::Vector Material::GetVector(int property) const { return Get<Vector>(property); }
void Material::SetVector(int property, const Vector& value) { Set(property, value); }

std::shared_ptr<Texture> Material::GetTexture(int property) const {
  return Get<std::shared_ptr<Texture>>(property);
}

void Material::SetTexture(int property, std::shared_ptr<Texture> texture) {
  Set(property, std::move(texture));
}

void Material::Read(const AssetText& text) {
  for (const io::JsonMember* member : text.Members(text.node())) {
    const int property = PropertyId(member->name);
    const io::JsonNode& value = member->value;
    // A null has to be caught here, or it would be read as a number.
    if (value.Is<std::string>() || value.IsNull())
      SetTexture(property, text.Read<std::shared_ptr<Texture>>(value));
    else if (value.Is<io::JsonNode::List>())
      SetVector(property, text.Read<Vector>(value));
    else
      SetFloat(property, text.Read<float>(value));
  }
}

}  // namespace engine
