/*
 * Lets the player pick a portrait by tapping a button. A tap changes only `selectHead` and the
 * check marks; the choice goes to the settings panel when `Close` runs. Until then, `saveHead`
 * keeps the portrait in use, so that `Close` can tell whether anything has changed.
 */
#include "game/profile/player/UIPanel_ChangeHead.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/settings/UIPanel_Setting.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_ChangeHead)
DERIVED_MEMBERS_OF(UIPanel_ChangeHead, UIPanelBase, btn_Close, titleText, allHeadIcon)

namespace {

/// Returns the name of the portrait that the button shows; empty if the button has no image.
std::string HeadOf(const Button& button) {
  // The portrait is on the child "Face" if there is one, otherwise on the button itself.
  const Ref<Node> face = button.GetNode().FindChild("Face");
  const Ref<Image> picture = face ? face->Get<Image>() : button.Get<Image>();
  return picture && picture->GetSprite() ? picture->GetSprite()->name : "";
}

}  // namespace

void UIPanel_ChangeHead::OnInitUI() {
  UIPanelBase::OnInitUI();
  titleText->SetText(Texts::Get("Obj/Set/AvatarButton/Title"));
  btn_Close->Clicked.Add(this, &UIPanel_ChangeHead::Close);
  saveHead = selectHead = PlayerData::GetLocalPlayerHeadIcon();
  // Each handler keeps its own copy of the name. Buttons without a portrait get no handler, and
  // `ShowCheckMarks` skips them too, so they need no "img_check" child.
  for (const Ref<Button>& button : allHeadIcon)
    if (const std::string head = HeadOf(*button); !head.empty())
      button->Clicked.Add(this, [this, head] { OnChooseHeadIcon(head); });
  ShowCheckMarks();
}

void UIPanel_ChangeHead::OnChooseHeadIcon(const std::string& name) {
  if (name == selectHead) return;
  selectHead = name;
  ShowCheckMarks();
}

void UIPanel_ChangeHead::ShowCheckMarks() {
  for (const Ref<Button>& button : allHeadIcon)
    if (const std::string head = HeadOf(*button); !head.empty())
      button->GetNode().FindChild("img_check")->Object().SetActive(head == selectHead);
}

void UIPanel_ChangeHead::Close() {
  Ref<UIPanel_Setting> settings;
  if (selectHead != saveHead && UISystem::Instance().TryGetUI(Consts::UIPanel_Setting, settings)) {
    saveHead = selectHead;
    settings->OnChooseHeadIcon(selectHead);
  }
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
