#pragma once

// What the HUD shows of the player's experience.
namespace Tests::Playable::Gameplay::Skills {

// 0 when the label shows no level.
int UiLevel();
float UiExperienceFillAmount();

}  // namespace Tests::Playable::Gameplay::Skills
