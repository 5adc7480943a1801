/*
 * Plays one animation at a time on a node, relative to the position and scale that it had in
 * `OnCreate`. `PlayAnim` first calls `Recover`, which stops the running action or tween and puts
 * the node back at rest. The named effects then move or scale the node itself, and other names go
 * to the skeletal animations.
 */
#include "game/map/skins/MapSkinAnim.h"

#include <cmath>
#include <vector>

#include "base/Utf.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "toolkit/actions/CompositeActions.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/CustomActionManager.h"
#include "toolkit/actions/IntervalActions.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

using namespace Tamsinkit::Actions;

COMPONENT(MapSkinAnim)

void MapSkinAnim::OnCreate() {
  _pos = GetNode().LocalPosition();
  _scale = GetNode().LocalScale();
}

void MapSkinAnim::Recover() {
  CustomActionManager::StopAction(std::exchange(_animActionState, nullptr));
  leap_.Stop();
  _animName.clear();
  GetNode().SetLocalPosition(_pos);
  GetNode().SetLocalScale(_scale);
}

// `loop` and `startTime` affect only skeletal animations. An empty name just ends the current
// animation.
void MapSkinAnim::PlayAnim(const std::string& name, bool loop, float startTime) {
  Recover();
  _animName = name;
  if (EqualsIgnoringCase(name, "shake")) return Shake();
  if (EqualsIgnoringCase(name, "change")) return Change();
  if (EqualsIgnoringCase(name, "dressup")) return Leap();
  if (!name.empty()) CustomExtension::ShowSkeletalAnim(Object(), name, loop, startTime);
}

void MapSkinAnim::Shake() {
  _animActionState = CustomActionExtension::RunActions(
      Object(),
      {Make<PymScaleTo>(0.1333f, _scale * Vec3(1.041f, 0.935f, 1)), Make<PymScaleTo>(0.1833f, _scale)});
}

void MapSkinAnim::Change() {
  struct Step {
    float seconds;
    /// Distance of the object from its resting position, in world units.
    Vec2 offset;
    Vec2 scale;
  };
  // Steps four and six return to the resting pose; the whole animation takes about 0.47 seconds.
  static constexpr Step steps[] = {
      {0.1333f, {0.021f, 0.219f}, {0.983f, 0.972f}},  {0.05f, {0.0065f, 0.219f}, {0.995f, 0.955f}},
      {0.0333f, {0.005f, 0.0365f}, {0.996f, 0.929f}}, {0.05f, {0, 0}, {1, 1}},
      {0.1f, {-0.0045f, -0.158f}, {1.037f, 0.923f}},  {0.1f, {0, 0}, {1, 1}},
  };
  std::vector<FiniteAction> actions;
  // Move and scale of one step run together. Under a parent with scale 2, the offset 0.219 becomes
  // 0.1095 local units.
  for (const Step& step : steps)
    actions.push_back(Make<PymSpawn>({
        Make<PymMoveTo>(step.seconds, _pos + Vec3(step.offset, 0) / WorldUnit(), false),
        Make<PymScaleTo>(step.seconds, _scale * Vec3(step.scale, 1)),
    }));
  _animActionState = CustomActionExtension::RunActions(Object(), actions);
}

void MapSkinAnim::Leap() {
  constexpr float height = 0.1f, seconds = 0.2f;
  leap_ = Sequence()
              .Append(Tween::LocalY(GetNode(), _pos.y + height / WorldUnit(), seconds))
              .Append(Tween::LocalY(GetNode(), _pos.y, seconds));
}

float MapSkinAnim::WorldUnit() const {
  const Ref<Node> parent = GetNode().Parent();
  // The callers divide by this value, so a mirrored parent must count as positive and a scale of 0
  // falls back to 1.
  const float unit = parent ? std::abs(parent->WorldScale().y) : 1;
  return unit > 0 ? unit : 1;
}

}  // namespace tansy
