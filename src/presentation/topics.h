#pragma once

#include "core/binding/module.h"

// What the topics of this folder hand to its module.
namespace Modules::Presentation {

void RegisterAudioClasses();
void BindAudioManager(inject::Container& container);
void BindSoundFxHelper(inject::Container& container);

void BindGraphics(inject::Container& container);
void BindMarkerService(inject::Container& container);

void BindFxHelper(inject::Container& container);
void BindEffectPools(inject::Container& container);
void BindEnemyPools(inject::Container& container);
void BindObjectPools(inject::Container& container);
// Shares of the two above: what hands out the views of whichever pools are bound.
void BindEnemyRepository(inject::Container& container);
void BindObjectRepositories(inject::Container& container);

void RegisterLinkSystems(SystemRegistry& registry);
void BindSpawning(inject::Container& container);

void RegisterNavMeshClasses();
void BindNavMeshService(inject::Container& container);

void RegisterEnemyViews();
void RegisterObjectViews();
void RegisterPlayerViews();
void RegisterCameraViews();
void RegisterSceneryClasses();

}  // namespace Modules::Presentation
