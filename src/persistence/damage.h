#pragma once

namespace Db::Objects {
struct IObjectsSettingBase;
}

namespace Ecs::Access {

struct GeneralState;

// A file has no checksum, so garbled bytes show only in their values. This raises an error for a snapshot
// that no game can have left, and that the rules or the screens could not start with. What merely looks odd
// passes: a wrong verdict costs the player his game.
void RequireUndamaged(const GeneralState& state, const ::Db::Objects::IObjectsSettingBase& objects);

}  // namespace Ecs::Access
