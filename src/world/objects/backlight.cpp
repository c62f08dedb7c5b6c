// Highlights renderers with materials from two pools.

#include <algorithm>
#include <memory>
#include <vector>

#include "core/db/presentation/looks.h"
#include "engine/rendering/renderers.h"
#include "inject/factory.h"
#include "inject/memory_pool.h"
#include "world/backlight_service.h"
#include "world/objects/registration.h"

namespace Game::Services {
namespace {

using Material = std::shared_ptr<engine::Material>;
using IMaterialsPool = inject::IMemoryPool<Material>;

// Worked out from the name at compile time, so lighting a renderer needs no lookup by text.
constexpr int MainTexture = engine::Material::PropertyId("_MainTex");

// Both pools hold the same type of material, so each has an interface of its own; by
// IMaterialsPool alone the service could not ask for one or the other.
struct IWhiteBacklightMaterialsPool : Implements<IMaterialsPool> {};
struct IGreenBacklightMaterialsPool : Implements<IMaterialsPool> {};
class WhiteBacklightMaterialsPool final
    : public Extends<inject::MemoryPool<Material>, IWhiteBacklightMaterialsPool> {};
class GreenBacklightMaterialsPool final
    : public Extends<inject::MemoryPool<Material>, IGreenBacklightMaterialsPool> {};

// Makes copies of the material of that name.
class BacklightMaterialFactory final : public Implements<inject::IFactory<Material>> {
 public:
  INJECT(BacklightMaterialFactory(Db::Prefabs::IMaterialsBase& materials, std::string materialName))
      : materials_(materials), materialName_(std::move(materialName)) {}

  // A copy is needed because Backlight sets a texture on it; the material in the table is shared
  // and must stay as it is.
  Material Create() override { return materials_.Get(materialName_)->Copy(); }

 private:
  const Db::Prefabs::IMaterialsBase& materials_;
  std::string materialName_;
};

// Keeps one record for each lit renderer, with its former material and the pooled one shown in its
// place. Backlight adds the record; RemoveBacklight or a change of colour ends it through Restore,
// which puts the former material back and returns the other to its pool.
class BacklightService final : public Implements<IBacklightService> {
 public:
  INJECT(BacklightService(IWhiteBacklightMaterialsPool& white, IGreenBacklightMaterialsPool& green))
      : white_(white), green_(green) {}

  void Backlight(engine::Renderer& renderer, EBacklightColor color) override {
    // Chosen before anything else, so that an unknown colour throws while the renderer and the
    // list are still unchanged.
    IMaterialsPool& pool = PoolOf(color);
    if (const auto lit = Find(renderer); lit != lit_.end()) {
      // Going on here would record the backlight material as the default one, and the real default
      // would be lost.
      if (lit->color == color) return;
      // The former material must be back on the renderer before sharedMaterial is read below;
      // otherwise the old backlight would be taken for the default.
      Restore(lit);
    }
    ForgetDestroyed();
    // The default material is read here, before the renderer gets the new one. The reference into
    // the list holds because nothing is added or erased in the rest of the method.
    const BacklightObject& lit =
        lit_.emplace_back(BacklightObject{&renderer, renderer.sharedMaterial(), pool.Spawn(), color});
    // The backlight takes over the object's own texture. It is set each time, even to null,
    // because a material from the pool may still bear the texture of its last renderer.
    lit.backlightMaterial->SetTexture(
        MainTexture, lit.defaultMaterial ? lit.defaultMaterial->GetTexture(MainTexture) : nullptr);
    renderer.material(lit.backlightMaterial);
  }

  void RemoveBacklight(engine::Renderer& renderer) override {
    // A renderer that is not lit is left as it is.
    if (const auto lit = Find(renderer); lit != lit_.end()) Restore(lit);
  }

 private:
  struct BacklightObject {
    engine::Handle<engine::Renderer> renderer;
    Material defaultMaterial;
    Material backlightMaterial;
    EBacklightColor color;
  };
  // Only what is near the player is lit, so a list serves; unlike a map it allocates nothing once it is warm.
  using List = std::vector<BacklightObject>;

  // Yellow is served by the green pool. Both spawning and despawning go through here, so a
  // material returns to the pool it came from as long as the record keeps its colour.
  IMaterialsPool& PoolOf(EBacklightColor color) {
    switch (color) {
      case EBacklightColor::White:
        return white_;
      case EBacklightColor::Yellow:
        return green_;
    }
    // Reached only by a value outside the two colours, such as a number cast to the enum.
    throw types::ArgumentOutOfRangeError("backlightColor", std::to_string(static_cast<int>(color)),
                                         "[BacklightService] There is no such colour");
  }

  List::iterator Find(const engine::Renderer& renderer) {
    return std::ranges::find(lit_, &renderer, [](const BacklightObject& lit) { return &*lit.renderer; });
  }

  // Erasing comes last, since the record holds the material and the colour that names its pool.
  // The result points to the next record, so that a loop can go on although the old iterator is no
  // longer valid.
  List::iterator Restore(List::iterator lit) {
    lit->renderer->material(lit->defaultMaterial);
    PoolOf(lit->color).Despawn(lit->backlightMaterial);
    return lit_.erase(lit);
  }

  void ForgetDestroyed() {
    for (auto lit = lit_.begin(); lit != lit_.end();) lit = lit->renderer ? lit + 1 : Restore(lit);
  }

  IMaterialsPool& white_;
  IMaterialsPool& green_;
  List lit_;
};

// Binds a pool whose items come from a BacklightMaterialFactory with this name. The lambda keeps
// only the pointer, so the text has to outlive it, as the literals below do.
template <class Pool>
void BindMaterialsPool(inject::Container& container, const char* materialName) {
  inject::BindPool<Pool>(container).template ItemsFromFactory<BacklightMaterialFactory>(
      [materialName](inject::Binder& factory) { factory.WithArguments(materialName); });
}

}  // namespace
}  // namespace Game::Services

void Modules::World::Objects::BindBacklight(inject::Container& container) {
  using namespace Game::Services;
  // The factory looks these names up in the table of materials whenever it makes an item, so they
  // must match the entries there.
  BindMaterialsPool<WhiteBacklightMaterialsPool>(container, "Backlight_White");
  BindMaterialsPool<GreenBacklightMaterialsPool>(container, "Backlight_Green");
  container.BindInterfaces<BacklightService>().Single();
}
