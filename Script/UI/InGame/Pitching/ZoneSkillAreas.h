#pragma once
// What skills draw on the strike zone. One row for each of its objects, drawn while that is active.

namespace engine {
class Canvas;
}

namespace ZoneSkillAreas {

void Draw(engine::Canvas& canvas);

}  // namespace ZoneSkillAreas
