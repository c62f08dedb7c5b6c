#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/object.h"
#include "types/record.h"

namespace engine {

class AssetText;
class SceneObject;

// Something named that content files hold and fields refer to by name. Held by shared_ptr everywhere; loading
// it twice gives the same object. Subclasses describe the fields that files set with RECORD, and are
// registered with RegisterAsset.
class Asset {
 public:
  virtual ~Asset() = default;
  // Names are data: of a locale, say, or of a mission.
  const std::string& name() const { return name_; }
  void name(std::string name) { name_ = std::move(name); }

 private:
  std::string name_;
};

// Assets that the headless engine keeps no more of than it is asked for.
class Sprite final : public Asset {};

class AudioClip final : public Asset {
 public:
  // In seconds.
  float length = 1;

  RECORD(AudioClip, (length))
};

class TextAsset final : public Asset {
 public:
  std::string text;
};

// A configuration asset.
class DataAsset : public Asset {
 public:
  // After a file has filled the fields. What it raises is a mistake in that file.
  virtual void OnLoaded() {}
};

// An asset whose text has a form of its own, which no record describes.
class SelfReadingAsset : public Asset {
 public:
  virtual void Read(const AssetText& text) = 0;
};

// A tree of scene objects to make copies of; see instantiate.h.
class Template final : public Asset {
 public:
  Template() = default;
  // Takes over a free-standing tree.
  explicit Template(Handle<SceneObject> root) : root_(std::move(root)) {}
  ~Template() override;
  // The inactive original; ask it for components without making a copy.
  SceneObject& Root() const { return *root_; }

 private:
  Handle<SceneObject> root_;
};

template <class T>
concept IsAsset = std::derived_from<T, Asset>;

// What files know of a class of assets.
struct AssetClass {
  types::TypeToken type;
  // The caller owns it.
  Asset* (*create)();
  // Null when files only give the name.
  const types::RecordType* (*fields)();
  // Where those fields are, for the functions of the description.
  void* (*record)(Asset& asset);
};

// The closed list of the classes that asset files may name: by the short name, or by the full name where two
// classes share the short one.
class AssetClasses {
 public:
  // Again for the same class is harmless.
  static void Register(const AssetClass& entry);
  // Null when there is no such class; an InvalidOperationError when several share the short name.
  static const AssetClass* Find(std::string_view name);
};

template <IsAsset T>
void RegisterAsset() {
  static const AssetClass entry{types::TypeOf<T>(), []() -> Asset* { return new T(); },
                                []() -> const types::RecordType* {
                                  if constexpr (requires { typename T::DescribedAs; })
                                    return &types::RecordTypeOf<typename T::DescribedAs>();
                                  else
                                    return nullptr;
                                },
                                [](Asset& asset) -> void* {
                                  if constexpr (requires { typename T::DescribedAs; }) {
                                    return static_cast<typename T::DescribedAs*>(static_cast<T*>(&asset));
                                  } else {
                                    return nullptr;
                                  }
                                }};
  AssetClasses::Register(entry);
}

template <IsAsset... T>
void RegisterAssets() {
  (RegisterAsset<T>(), ...);
}

// How a field refers to an asset: content files give the asset's name.
class AssetReferenceType : public types::ReferenceType {
 public:
  using types::ReferenceType::ReferenceType;
  // Whether the asset is of the class that Target() names.
  virtual bool Accepts(const Asset& asset) const = 0;
  // The asset must be acceptable, or null.
  virtual void Set(void* value, std::shared_ptr<Asset> asset) const = 0;
  virtual std::shared_ptr<Asset> Get(const void* value) const = 0;
};

}  // namespace engine

template <engine::IsAsset T>
struct types::Describe<std::shared_ptr<T>> {
  class Reference final : public types::ValueTypeFor<std::shared_ptr<T>, engine::AssetReferenceType> {
    using Base = types::ValueTypeFor<std::shared_ptr<T>, engine::AssetReferenceType>;

   public:
    using Base::Base;
    types::TypeToken Target() const override { return types::TypeOf<T>(); }
    bool IsEmpty(const void* value) const override { return !Base::As(value); }
    bool Accepts(const engine::Asset& asset) const override {
      return dynamic_cast<const T*>(&asset) != nullptr;
    }
    void Set(void* value, std::shared_ptr<engine::Asset> asset) const override {
      Base::As(value) = std::dynamic_pointer_cast<T>(std::move(asset));
    }
    std::shared_ptr<engine::Asset> Get(const void* value) const override { return Base::As(value); }
  };

  static const Reference& Type() {
    static const Reference type(types::ValueKind::Reference);
    return type;
  }
};
