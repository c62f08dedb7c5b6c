#pragma once

// Lets content files name the windows' views and what else stands on canvases.
void RegisterUiClasses();
