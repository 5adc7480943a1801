#include "game/story/talk/Closeup.h"

#include <utility>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/layout/Layout.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/talk/UI_CloseUp.h"
#include "toolkit/components/ModalOverlay.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

COMPONENT(Closeup)
MEMBERS_OF(Closeup, content, dialogTrans, blurImage)

namespace {

constexpr const char* LineTemplate = Consts::UI_CloseUp;

}  // namespace

Ref<Closeup> Closeup::Current() { return SingleObject::Get<Closeup>(); }

void Closeup::OnCreate() {
  content->Add<ModalOverlay>()->clickHandler = {this, &Closeup::ContinueIfSeen};
  content->SetActive(false);
  blurImage->Object().SetActive(false);
  home_ = dialogTrans->AnchoredPos().y;
}

void Closeup::ShowById(const std::string& id) {
  DestroyLines();
  if (!CloseupConfig::Current().GetItem(id)) return IsOpen() ? Close() : Hided.Raise();
  Tween::StopAll(blurImage);
  // If another dialogue has just ended, the blurred picture of the town is still visible. Otherwise, fade it
  // in from 0.
  if (!blurImage->Object().ActiveSelf()) blurImage->SetAlpha(0);
  blurImage->Object().SetActive(true);
  Tween::Alpha(blurImage, 1, 0.5f).Ease(Ease::Linear);
  content->SetActive(true);
  TryShowNextDialog(id);
}

void Closeup::TryShowNextDialog(const std::string& id) {
  if (!id.empty()) {
    if (CloseupConfig::Current().GetItem(id)) return ShowTextById(id);
    return Log::Warning("There is no dialogue " + id + ".");
  }
  if (!_item) return;
  const std::string next = _item->nextId;
  // After the last line, `next` is empty. The dialogue also ends if the table has no line with the id `next`.
  if (CloseupConfig::Current().GetItem(next))
    ShowTextById(next);
  else
    Close();
}

void Closeup::ContinueIfSeen() {
  constexpr double SecondsToSee = 0.5;
  if (Clock::UnscaledTime() >= lineTime_ + SecondsToSee) OnClick();
}

void Closeup::Close() {
  if (!std::exchange(_item, nullptr)) return;
  content->SetActive(false);
  UISystem::Instance().IgnoreTapsBriefly();
  Tween::StopAll(blurImage);
  Tween::Alpha(blurImage, 0, 0.3f).Ease(Ease::Linear).OnComplete(this, [this] {
    blurImage->Object().SetActive(false);
  });
  Hided.Raise();
}

void Closeup::ShowTextById(const std::string& id) {
  _item = CloseupConfig::Current().GetItem(id);
  lineTime_ = Clock::UnscaledTime();
  const float before = saveOldDialogList.empty() ? 0 : dialogTrans->Size().y;
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(LineTemplate, dialogTrans);
  const Ref<UI_CloseUp> line = object ? object->Get<UI_CloseUp>() : Ref<UI_CloseUp>();
  if (!line) return;
  for (size_t slot = 0; slot < _item->objectId.size(); ++slot)
    if (!_item->objectId[slot].empty()) line->ShowDialog(id, slot);
  if (!saveOldDialogList.empty() && saveOldDialogList.back()) saveOldDialogList.back()->Darken();
  saveOldDialogList.push_back(line);

  // The new line is added below the others, and the list slides up until it is visible. Start from the
  // current position, since the list may still be moving for the previous line.
  Layout::SettleFor(dialogTrans->Object());
  Tween::StopAll(dialogTrans);
  const Vec2 place = dialogTrans->AnchoredPos();
  dialogTrans->SetAnchoredPos({place.x, place.y - (dialogTrans->Size().y - before)});
  Tween::AnchoredY(dialogTrans, home_, 0.3f).Ease(Ease::OutQuad);
}

void Closeup::DestroyLines() {
  for (const Ref<UI_CloseUp>& line : saveOldDialogList)
    if (line) line->Object().Destroy();
  saveOldDialogList.clear();
  Tween::StopAll(dialogTrans);
  dialogTrans->SetAnchoredPos({dialogTrans->AnchoredPos().x, home_});
}

}  // namespace tansy
