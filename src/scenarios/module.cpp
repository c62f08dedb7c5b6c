#include "scenarios/module.h"

#include "scenarios/ad_scene/ad_scene.h"

void Modules::Scenarios::RegisterClasses() { Tests::Playable::Ads::Utils::RegisterAdScene(); }
