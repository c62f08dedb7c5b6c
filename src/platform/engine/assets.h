#pragma once

#include <memory>
#include <string>

#include "engine/object.h"
#include "types/record.h"

namespace engine {

class SceneObject;

// Something named that content files hold and fields refer to by name. Held by shared_ptr everywhere; loading it twice
// gives the same object.
class Asset {
 public:
  virtual ~Asset() = default;
  const std::string& name() const { return name_; }
  void name(std::string name) { name_ = std::move(name); }

 private:
  std::string name_;
};

// Assets that the headless engine keeps no more of than it is asked for.
class Sprite final : public Asset {};
class Texture final : public Asset {};
class Material final : public Asset {};

class AudioClip final : public Asset {
 public:
  float length = 1;
};

class TextAsset final : public Asset {
 public:
  std::string text;
};

// A configuration asset: subclasses describe their fields with RECORD and are registered with RegisterDataAsset.
class DataAsset : public Asset {};

// A tree of scene objects to make copies of.
class Template final : public Asset {
 public:
  explicit Template(Handle<SceneObject> root) : root_(std::move(root)) {}
  // The inactive original; ask it for components without making a copy.
  SceneObject& Root() const { return *root_; }

 private:
  Handle<SceneObject> root_;
};

template <class T>
concept AssetClass = std::derived_from<T, Asset>;

// How a field refers to an asset: content files give the asset's name.
class AssetReferenceType : public types::ReferenceType {
 public:
  using types::ReferenceType::ReferenceType;
  // The asset must be of the class that Target() names, or null.
  virtual void Set(void* value, std::shared_ptr<Asset> asset) const = 0;
  virtual std::shared_ptr<Asset> Get(const void* value) const = 0;
};

}  // namespace engine

template <engine::AssetClass T>
struct types::Describe<std::shared_ptr<T>> {
  class Reference final : public types::ValueTypeFor<std::shared_ptr<T>, engine::AssetReferenceType> {
    using Base = types::ValueTypeFor<std::shared_ptr<T>, engine::AssetReferenceType>;

   public:
    using Base::Base;
    types::TypeToken Target() const override { return types::TypeOf<T>(); }
    bool IsEmpty(const void* value) const override { return !Base::As(value); }
    void Set(void* value, std::shared_ptr<engine::Asset> asset) const override {
      Base::As(value) = std::dynamic_pointer_cast<T>(std::move(asset));
    }
    std::shared_ptr<engine::Asset> Get(const void* value) const override { return Base::As(value); }
  };

  static const types::ValueType& Type() {
    static const Reference type(types::ValueKind::Reference);
    return type;
  }
};
