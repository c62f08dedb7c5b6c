#pragma once

#include <memory>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/content/assets.h"
#include "engine/objects/name_hash.h"

namespace engine {

class Texture;

// The values that a surface is drawn with. A property is named by the number that PropertyId makes of its
// name; one that was never set, or is of another kind, reads as 0 or as nothing.
class Material final : public SelfReadingAsset {
 public:
  struct Vector {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    friend bool operator==(const Vector&, const Vector&) = default;
    RECORD(Vector, (x), (y), (z), (w))
    RECORD_ATTRIBUTES(types::GivenAsList{})
  };

  static constexpr int PropertyId(std::string_view name) { return NameHash(name); }

  // With the same name and values, for its holder to change.
  std::shared_ptr<Material> Copy() const;
  bool IsCopy() const { return isCopy_; }

  float GetFloat(int property) const;
  void SetFloat(int property, float value);
  Vector GetVector(int property) const;
  void SetVector(int property, const Vector& value);
  std::shared_ptr<Texture> GetTexture(int property) const;
  void SetTexture(int property, std::shared_ptr<Texture> texture);

  void Read(const AssetText& text) override;

 private:
  struct Property {
    int id;
    std::variant<float, Vector, std::shared_ptr<Texture>> value;
  };

  template <class T>
  T Get(int property) const;
  template <class T>
  void Set(int property, T value);

  std::vector<Property> properties_;
  bool isCopy_ = false;
};

}  // namespace engine
