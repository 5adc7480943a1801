/*
 * Shows, hides and slides one button of a bar, and reports each change to `entryGroup`. The button
 * is either a child that exists from the start or is made from a template when first needed. A
 * slide starts in `SetTargetPosX`, and `OnFrame` carries it on until the target is reached.
 */
#include "game/map/buttons/MapButtonEntry.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/ui/controls/Button.h"
#include "game/shell/assets/AssetUtility.h"

namespace tansy {

COMPONENT(MapButtonEntry)
MEMBERS_OF(MapButtonEntry, buttonPrafebName)

void MapButtonEntry::OnCreate() {
  objectName = Name();
  // The entry has to lie under a group, because showing, hiding and sliding use `entryGroup`
  // without a check.
  entryGroup = Object().GetInParents<MapButtonEntryGroup>();
  if (GetNode().ChildCount() == 0) return;
  SetContent(GetNode().Child(0));
  _content->Object().SetActive(false);
  GetNode().SetLast();
}

void MapButtonEntry::SetContent(Ref<Node> content) {
  _content = content;
  _button = content->Get<Button>();
  if (_button) _button->Clicked.Add(this, &MapButtonEntry::OnClick);
}

// On failure `_content` stays null and `ShowContent` leaves the state at `Hide`, so a later `Show`
// tries again.
bool MapButtonEntry::CreateContentIfContentNull() {
  if (_content) return true;
  const Ref<SceneObject> made = AssetUtility::InstantiatePrefab(buttonPrafebName);
  if (!made) return false;
  made->SetName("Content");
  made->SetParent(Object(), Keep::Local);
  Node& node = made->GetNode();
  node.SetLocalScale(1);
  node.SetLocalRotation({1, 0, 0, 0});
  made->MakeRect().SetAnchoredPos3({0, 0, 0});
  SetContent(node);
  return true;
}

// --- Shown and hidden --------------------------------------------------------------------

bool MapButtonEntry::ShowContent() {
  if (!CreateContentIfContentNull()) return false;
  _state = State::Showing;
  _content->Object().SetActive(true);
  GetNode().SetFirst();
  return true;
}

void MapButtonEntry::Show() {
  if (_state == State::Hide && ShowContent()) entryGroup->OnItemShow(*this);
}

void MapButtonEntry::ForceShow() {
  if (ShowContent()) entryGroup->ForceShow();
}

// `_content` exists here, since `ShowContent` sets `Showing` only after the button was found or
// made.
void MapButtonEntry::Hide(bool /*notRemoveFromList*/) {
  if (_state == State::Hide) return;
  _state = State::Hide;
  _content->Object().SetActive(false);
  entryGroup->OnItemHide(*this);
}

int32_t MapButtonEntry::CompareTo(const Ref<MapButtonEntry>& comparePart) const {
  if (!comparePart) return -1;
  if (_state == State::Hide) return 1;
  return comparePart->_state == State::Hide ? -1 : 0;
}

// --- Position ----------------------------------------------------------------------------

void MapButtonEntry::SetTargetPosX(float posX) {
  // Starting from the current place lets a new target replace a slide under way without a jump.
  _timePointBeforeMove = Clock::RealTime();
  _posXBeforeMove = GetRect()->AnchoredPos().x;
  _targetPosX = posX;
  SetEnabled(true);
}

void MapButtonEntry::OnFrame() {
  const Vec2 place = GetRect()->AnchoredPos();
  if (place.x == _targetPosX) return SetEnabled(false);
  constexpr double MoveTime = 0.6;
  const auto share =
      static_cast<float>(std::clamp((Clock::RealTime() - _timePointBeforeMove) / MoveTime, 0.0, 1.0));
  // For a slide from 0 to 100, 0.3 seconds give a share of 0.5; if the curve is 0.7 there, the
  // button is at 70.
  const float way = (_targetPosX - _posXBeforeMove) * entryGroup->containerCurveGroupExpand().Evaluate(share);
  // At the end the target itself is set, so that the exact comparison above holds in the next
  // frame and disables the component.
  GetRect()->SetAnchoredPos({share < 1 ? _posXBeforeMove + way : _targetPosX, place.y});
}

}  // namespace tansy
