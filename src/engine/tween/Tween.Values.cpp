#include <algorithm>
#include <cmath>

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "base/Random.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Camera.h"
#include "engine/core/Node.h"
#include "engine/tween/TweenRun.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

Tween Tween::Start(Component& target, const TweenProperty& property, const Vec4& to, float seconds) {
  TweenRun& run = Tweens::New();
  run.property = &property;
  run.target = target;
  run.to = to;
  run.duration = seconds > 0 ? seconds : 0;
  return Tween(run);
}

// --- Values of components ------------------------------------------------------------

Tween Tween::Position(Ref<Node> node, Vec3 to, float seconds) {
  return Of<&Node::Position, &Node::SetPosition>(node, to, seconds);
}
