#include "game/story/bubbles/Bubble.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "base/Overlap.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/widgets/effects/UIElementEffectActions.h"

namespace tansy {

MEMBERS_OF(BubbleBase, content, isCache, _offset)

namespace {

/// Minimum distances between a bubble and the edges of the canvas. On the left and right, the distance is
/// `side`. If the bubble's tail can't reach the speaker from there, the distance is only `edge`.
struct Margins {
  float top, bottom, side, edge;
};
constexpr Margins OpenPicture{150, 100, 280, 30};
/// The margins of bubbles while the buttons and cards of the town's screen are visible.
constexpr Margins UnderButtons{290, 310, 280, 30};
/// Minimum distance between a speaker and the left and right end of their bubble. More than the
/// `_offset` of the bubble's tail, which would be hidden if the speaker were closer to the end.
constexpr float FromCorner = 60;
/// While the buttons and cards of the town's screen are visible, characters who are closer than this to the
/// edge of the canvas show no bubbles, because the tail of a bubble wouldn't reach them.
constexpr float NearEdge = 60;
/// Height of a character, in units of the map.
constexpr float Height = 1;
/// Width of a character at the usual distance of the camera, in units of the canvas.
constexpr float Width = 50;
/// Minimum distance between a bubble's background and the areas that it must not cover. Includes the width of
/// the bubble's frame.
constexpr float Around = 18;
/// Maximum distance by which a bubble is moved to avoid other bubbles and buttons. If it were moved farther,
/// the player would not know who is speaking.
constexpr float FarthestAside = 260;
/// How quickly a bubble moves to a free position. A higher value is faster.
constexpr float Haste = 9;

RunState<int> turns;

/// Whether all bubbles are hidden because a tutorial is running, or because the player decorates the town or
/// chooses the look of an object.
bool AreAllSilent() {
  const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current();
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  return TutorialManager::IsGuiding() || (looks && looks->IsShow()) || (town && town->IsDecorating());
}

/// Limits `value` to the range from `low` to `high`. Returns `low` if `high` is less than `low`.
float Within(float value, float low, float high) {
  return value < low ? low : std::min(value, std::max(low, high));
}

/// Returns the position nearest to `wanted` at which a bubble of `size` overlaps none of the areas `taken`,
/// or nullopt if there is none nearby. Prefers positions near the current position `now`, so that the bubble
/// doesn't jump. Each position is that of the bubble's lower left corner. `room` limits where this corner may
/// be.
std::optional<Vec2> FreeCorner(Vec2 wanted, Vec2 now, Vec2 size, const Area& room,
                               const std::vector<Area>& taken) {
  const auto isFree = [&](Vec2 corner) {
    // A bubble may lie directly beside an area. Rounding errors can then make them overlap slightly, so an
    // overlap of up to half a unit is allowed.
    return std::ranges::none_of(taken, [&](const Area& one) {
      return Overlap({corner.x, corner.y, size.x, size.y}, one) > 0.5f;
    });
  };
  if (isFree(wanted)) return wanted;
  // The nearest free position always lies directly beside, above or below one of the areas in `taken`, so
  // only such positions are tried.
  std::vector<float> columns{wanted.x}, rows{wanted.y};
  for (const Area& one : taken) {
    columns.insert(columns.end(), {one.x - size.x, one.Right()});
    rows.insert(rows.end(), {one.y - size.y, one.Top()});
  }
  std::optional<Vec2> best;
  float shortest = FarthestAside;
  for (const float x : columns)
    for (const float y : rows) {
      const Vec2 corner(x, y);
      const float way = glm::length(corner - wanted) + glm::length(corner - now) / 4;
      if (way >= shortest || x < room.x || x > room.Right() || y < room.y || y > room.Top() ||
          !isFree(corner))
        continue;
      shortest = way;
      best = corner;
    }
  return best;
}

}  // namespace

// --- The pool -----------------------------------------------------------------------------

void BubbleExtension::SetBubbleParent(Ref<Node> parent, const Ref<Canvas>& canvas) {
  *bubbleParent = parent;
  *canvasRectTransform = canvas ? canvas->GetRect() : Ref<Rect>();
}

Ref<BubbleBase> BubbleExtension::Find(const Ref<SceneObject>& target,
                                      const std::function<bool(const BubbleBase&)>& isOne,
                                      const std::string& templateName) {
  if (!*bubbleParent || !target) return {};
  std::erase_if(*_bubbles, [](const Ref<BubbleBase>& one) { return !one; });
  const auto bubbleOf = [&](const Ref<SceneObject>& speaker) {
    const auto found = std::ranges::find_if(
        *_bubbles, [&](const Ref<BubbleBase>& one) { return isOne(*one) && one->Target() == speaker; });
    return found == _bubbles->end() ? Ref<BubbleBase>() : *found;
  };
  Ref<BubbleBase> bubble = bubbleOf(target);
  if (!bubble) bubble = bubbleOf(nullptr);
  if (!bubble && !templateName.empty()) {
    const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(templateName, *bubbleParent);
    bubble = object ? object->Get<BubbleBase>() : Ref<BubbleBase>();
    if (!bubble) return {};
    object->SetActive(false);
    _bubbles->push_back(bubble);
  }
  if (!bubble || bubble->Target() == target) return bubble;
  bubble->SetTarget(target);
  bubble->GetNode().SetFirst();
  return bubble;
}

// --- One bubble ---------------------------------------------------------------------------

void BubbleBase::OnCreate() {
  const Ref<Node> background = content ? content->GetNode().FindChild("BackgroundImage") : Ref<Node>();
  if (!background) return;
  _backgroundImageRectTransform = background->GetRect();
  _backgroundImagePositionBak = _backgroundImageRectTransform->AnchoredPos();
}

void BubbleBase::SetActive(bool active) {
  if (std::exchange(_isActive, active) == active) return;
  _delayTime = _showTime = Never;
  _pause = false;
  waitsForRoom_ = leaves_ = false;
  offsetAside_.reset();
  if (active) turn_ = ++*turns;
  Object().SetActive(active);
  if (!active && !isCache) Object().Destroy();
}

void BubbleBase::PauseOrResume(bool pause) {
  if (_isActive) _pause = pause;
}

void BubbleBase::ComeBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve) {
  leaves_ = false;
  turn_ = ++*turns;
  content->GetNode().SetLocalScale(1);
  effect.name = curve;
  effect.StartAction(content->GetNode(), {});
}

void BubbleBase::GoBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve) {
  const auto go = [this] { BubbleBase::HideAnim(); };
  leaves_ = true;
  effect.name = curve;
  // If the exit animation can't start, it never calls `go`. Call `go` here instead, so that the bubble is
  // removed.
  if (!content->ActiveInScene() || effect.StartAction(content->GetNode(), {this, go}) <= 0) go();
}

void BubbleBase::OnFrame() {
  if (!target) return SetActive(false);
  if (_pause) return content->SetActive(false);
  if (_delayTime > 0) {
    _delayTime -= Clock::Dt();
    if (_delayTime > 0) return content->SetActive(false);
    ShowAnim();
  }
  UpdateViews();
  content->SetActive(IsTargetSeen() && !waitsForRoom_ && !AreAllSilent());
  if (_showTime <= 0) return;
  _showTime -= Clock::Dt();
  if (_showTime > 0) return;
  _showTime = Never;
  HideAnim();
}

void BubbleBase::UpdateViews() {
  UpdatePosition();
  UpdateBackgroundImagePosition();
}

Vec2 BubbleBase::TargetScreenPosition(float below) const {
  const Ref<Rect> canvas = BubbleExtension::CanvasRect();
  const Ref<Camera> camera = Camera::Main();
  if (!canvas || !camera || !target) return {0, 0};
  return Vec2(camera->WorldToViewport(target->GetNode().Position() - Vec3(0, below, 0))) * canvas->Size();
}

bool BubbleBase::IsTargetSeen() const {
  const Ref<Rect> canvas = BubbleExtension::CanvasRect();
  const Vec2 place = TargetScreenPosition();
  const float edge = *BubbleExtension::IsUnderButtons ? NearEdge : 0;
  return !canvas || (place.x >= edge && place.y >= edge && place.x <= canvas->Size().x - edge &&
                     place.y <= canvas->Size().y - edge);
}

void BubbleBase::UpdatePosition() { GetRect()->SetAnchoredPos(TargetScreenPosition() + _offset); }

void BubbleBase::UpdateBackgroundImagePosition() {
  if (!_backgroundImageRectTransform) return;
  waitsForRoom_ = false;
  const Vec2 own = GetRect()->AnchoredPos();
  Vec2 wanted = own + _backgroundImagePositionBak;
  const bool isUnderButtons = *BubbleExtension::IsUnderButtons;
  if (const Ref<Rect> canvas = BubbleExtension::CanvasRect(); canvas && (_usePadding || isUnderButtons)) {
    const Margins& free = isUnderButtons ? UnderButtons : OpenPicture;
    const Vec2 size = _backgroundImageRectTransform->Size(), room = canvas->Size() - size;
    wanted = {Within(wanted.x, free.side, room.x - free.side),
              Within(wanted.y, free.bottom, room.y - free.top)};
    const float corner = std::min(FromCorner, size.x / 2);
    const float left = Within(own.x + corner - size.x, free.edge, room.x - free.edge),
                right = Within(own.x - corner, free.edge, room.x - free.edge);
    wanted.x = Within(wanted.x, left, right);
    // If there is no room above the speaker, the bubble hangs at their feet, so that it doesn't cover their
    // face.
    if (wanted.y < TargetScreenPosition().y)
      wanted.y = std::min(wanted.y, TargetScreenPosition(Height).y - size.y);
    if (isUnderButtons)
      wanted =
          MakeWay(wanted, {free.edge, free.bottom, room.x - 2 * free.edge, room.y - free.top - free.bottom});
  }
  _backgroundImageRectTransform->SetAnchoredPos(wanted - own);
}

Vec2 BubbleBase::MakeWay(Vec2 wanted, const Area& room) {
  if (leaves_) return wanted + offsetAside_.value_or(Vec2(0));
  const std::optional<Vec2> place = FreeCorner(wanted, wanted + offsetAside_.value_or(Vec2(0)),
                                               _backgroundImageRectTransform->Size(), room, AreasToAvoid());
  waitsForRoom_ = !place;
  if (!place) {
    offsetAside_.reset();
    return wanted;
  }
  const Vec2 aside = *place - wanted;
  offsetAside_ =
      offsetAside_ ? *offsetAside_ + (aside - *offsetAside_) * std::min(Haste * Clock::Dt(), 1.0f) : aside;
  return wanted + *offsetAside_;
}

std::vector<Area> BubbleBase::AreasToAvoid() const {
  std::vector<Area> taken;
  const auto add = [&taken](const Area& one) {
    taken.push_back({one.x - Around, one.y - Around, one.width + 2 * Around, one.height + 2 * Around});
  };
  const float unit = Screen::PixelsPerUnit();
  for (const Area& one : *BubbleExtension::KeptFree)
    add({one.x / unit, one.y / unit, one.width / unit, one.height / unit});
  for (const Ref<BubbleBase>& other : BubbleExtension::All()) {
    const Ref<Rect> words = other ? other->_backgroundImageRectTransform : Ref<Rect>();
    if (!words || other->turn_ >= turn_ || other->leaves_ || !words->Object().ActiveInScene()) continue;
    const Vec2 corner = other->GetRect()->AnchoredPos() + words->AnchoredPos();
    // `add` leaves room for the frame of this bubble. The other bubble has a frame, too, so leave room for
    // both.
    add({corner.x - Around, corner.y - Around, words->Size().x + 2 * Around, words->Size().y + 2 * Around});
  }
  // Don't cover the speaker's body. The blocked area ends one unit of the canvas below the top of the head
  // and one unit above the feet, so that the bubble can touch both.
  const Vec2 head = TargetScreenPosition(), feet = TargetScreenPosition(Height);
  taken.push_back({head.x - Width / 2, feet.y + 1, Width, head.y - feet.y - 2});
  return taken;
}

Vec2 BubbleBase::DirectionToTarget() const {
  return TargetScreenPosition() - (GetRect()->AnchoredPos() + _backgroundImageRectTransform->AnchoredPos() +
                                   _backgroundImageRectTransform->Size() * 0.5f);
}

}  // namespace tansy
