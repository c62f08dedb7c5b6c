// Who makes the navigation meshes that enemies walk on.

#include <chrono>
#include <cmath>

#include "game_model/generated/bake_nav_mesh_listener.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/nav_mesh_area_mask_component.h"
#include "game_model/generated/nav_mesh_area_mask_listener.h"
#include "inject/container.h"
#include "presentation/enemies/nav_mesh_baker.h"
#include "presentation/enemies/registration.h"
#include "presentation/linking/object_view.h"
#include "presentation/nav_mesh_service.h"
#include "types/log.h"
#include "types/text.h"
#include "world/game_entities.h"

namespace Ecs::Views::Linkable::Impl::Ai {

// Bakes its surface whenever its entity is flagged BakeNavMesh.
class NavMeshAreaView final : public ObjectView,
                              public IBakeNavMeshListener,
                              public INavMeshAreaMaskListener {
 public:
  engine::Handle<engine::NavMeshSurface> meshSurface;

  void Link(ecs::Entity* entity, ecs::AnyContext& context) override {
    ObjectView::Link(entity, context);
    GameEntity* const own = LinkedEntity();
    own->AddBakeNavMeshListener(this);
    own->AddNavMeshAreaMaskListener(this);
    // A mask that the entity carries already is applied by hand, so the surface gets its area even
    // if no change of the mask follows.
    if (own->hasNavMeshAreaMask()) OnNavMeshAreaMask(own, own->navMeshAreaMask().Value);
  }

  void OnNavMeshAreaMask(GameEntity* /*entity*/, int areaIndex) override {
    meshSurface->defaultArea = areaIndex;
  }

  void OnBakeNavMesh(GameEntity* entity) override {
    // Cleared before the bake, so that one flagging leads to one bake and setting the flag again
    // asks for another.
    entity->isBakeNavMesh(false);
    meshSurface->BuildNavMesh();
  }

  void EditorBakeNavMesh() { meshSurface->BuildNavMesh(); }

  RECORD(NavMeshAreaView, (meshSurface))
};

}  // namespace Ecs::Views::Linkable::Impl::Ai

namespace Game::Services::NavMesh {
namespace {

// The registration loop below and the service share this limit, so every number that the service
// hands out, 1 to 25, has an area registered under its name.
constexpr int MAX_NAVIGATION_ZONES = 25;
constexpr const char* NAVIGATION_ZONE_NAME = "Zone";

std::string ZoneName(int number) { return NAVIGATION_ZONE_NAME + std::to_string(number); }

class NavMeshService final : public Implements<INavMeshService> {
 public:
  INJECT(NavMeshService(GameContext& game)) : game_(game) {}

  GameEntity* CreateNavMeshBaker() override {
    // The counter holds the number of the last zone handed out. After 25 calls it stands at the
    // limit, and from the 26th on the caller gets an error in the log and a null, which it must
    // expect.
    if (currentNavigationZoneNumber_ == MAX_NAVIGATION_ZONES) {
      types::Log::Error(types::Format("[{0}] Navigation bakers limit reached. Current limit value {1}.",
                                      "NavMeshService", MAX_NAVIGATION_ZONES));
      return nullptr;
    }
    // Counts up first, so the first baker gets Zone1, just as the registration starts from 1.
    // Numbers are not given back: the limit counts the bakers made, not those still alive.
    const int area = engine::NavMeshAreas::Index(ZoneName(++currentNavigationZoneNumber_));
    return GameExtensions::CreateNavMeshBaker(game_, area);
  }

  std::optional<engine::NavMeshHit> SamplePosition(const types::Vector3& source, float maxDistance,
                                                   int areaMask) override {
    return engine::NavMesh::SamplePosition(source, maxDistance, areaMask);
  }

 private:
  GameContext& game_;
  int currentNavigationZoneNumber_ = 0;
};

}  // namespace

namespace Behaviours {

void NavMeshBaker::BuildNavMesh() {
  std::vector<engine::NavMeshSource> sources;
  for (const auto& surface : surfaces)
    std::ranges::move(surface->CollectSources(), std::back_inserter(sources));
  // The second value is half the size, and a negative side counts by its length: a size of (-10,
  // 10, 10) gives (5, 5, 5).
  const types::Bounds bounds{center,
                             types::Vector3{std::abs(size.x), std::abs(size.y), std::abs(size.z)} / 2};
  auto data =
      engine::NavMeshData::Build(BuildSettings(), sources, bounds, object().position(), object().rotation());
  if (!data) return;

  data->name = object().name();
  // The old instance has to go first. AddData places nothing while instance_ is valid, so the new
  // data would be held here while the old mesh stayed in use.
  RemoveData();
  navMeshData = std::move(data);
  // On an inactive or disabled component the new data waits in navMeshData until AddData is
  // called.
  if (IsActiveAndEnabled()) AddData();
}

engine::NavMeshBuildSettings NavMeshBaker::BuildSettings() const {
  if (const auto settings = engine::NavMeshBuildSettings::OfAgentType(agentTypeID)) return *settings;
  // An unknown agent type does not stop the bake, which goes on with default settings that carry
  // just the ID.
  types::Log::Warning("No build settings for agent type ID " + std::to_string(agentTypeID), object().name());
  return {.agentTypeID = agentTypeID};
}

void NavMeshBaker::AddData() {
  // The pose is noted even when nothing gets placed, be it because an instance is valid already or
  // because there is no data.
  lastPosition_ = object().position();
  lastRotation_ = object().rotation();
  if (!instance_.IsValid() && navMeshData) instance_ = {*navMeshData, lastPosition_, lastRotation_};
}

void NavMeshBaker::EditorBakeAll() {
  // The game's own clock stands still within a frame.
  const auto start = std::chrono::steady_clock::now();
  BuildNavMesh();
  // Comes before the second reading of the clock, so that its time counts towards the logged
  // figure.
  instance_.Finish();
  const auto taken =
      std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
  types::Log::Info(types::Format("[{0}] {1}", "NavMeshBaker", static_cast<int>(taken.count())));
}

}  // namespace Behaviours
}  // namespace Game::Services::NavMesh

namespace Modules::Presentation::Enemies {

void RegisterNavMeshClasses() {
  using namespace Game::Services::NavMesh;
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Ai::NavMeshAreaView>();
  engine::RegisterComponent<Behaviours::NavMeshBaker>();
  for (int number = 1; number <= MAX_NAVIGATION_ZONES; ++number) engine::NavMeshAreas::Add(ZoneName(number));
}

void BindNavMeshService(inject::Container& container) {
  container.BindInterfaces<Game::Services::NavMesh::NavMeshService>().Single();
}

}  // namespace Modules::Presentation::Enemies
