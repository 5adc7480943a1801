/*
 * Asks the player to choose between two saved games, each described by its level and, where
 * possible, its age. The opening request brings both descriptions and the callbacks: the download
 * callback is copied into the panel when it shows, while the stay callback is read from the
 * request on the tap. The flag `isAccepted_` ties the steps together: once OK sets it, further
 * taps on either answer have no effect, and hiding the panel doesn't open the tutor again.
 */
#include "game/profile/cloud/UI_NewFiling.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/profile/account/AgeText.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/TapShield.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UI_NewFiling)
DERIVED_MEMBERS_OF(UI_NewFiling, UIPanelBase, t_Title, t_Desc, t_OK, t_Cancel, t_Here, t_InCloud, btn_OK,
                   btn_Cancel, btn_Close)

namespace {

Wording Describe(const UIPanelData_NewFiling::Town& town) {
  const Wording level = Format(Texts::Get("Cloud/Level"), town.level);
  // Negative if the save is later than the server's clock. At 12:00, a save from 12:02 gives -2
  // minutes and shows only the level; one from 12:00:30 gives -30 seconds and keeps its age line.
  const TimeSpan age = Osprey::Timer::TimerSystem::ServerUtcNow() - town.saved;
  // Don't show the age of a save whose time is more than a minute in the future, because one of the phones
  // has a wrong clock. Smaller differences between clocks are normal.
  const bool isInFuture = age < TimeSpan::FromMinutes(-1);
  return town.saved == DateTime::Min || isInFuture ? level : level + "\n" + AgeText(age);
}

}  // namespace

void UI_NewFiling::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  HideBy(btn_Cancel);
  btn_OK->Clicked.Add(this, &UI_NewFiling::OnBtnOKClicked);
  btn_Cancel->Clicked.Add(this, [this] {
    const auto request = RequestAs<UIPanelData_NewFiling>();
    if (!isAccepted_ && request && request->StayCB) request->StayCB();
  });
  UI_TutorManager::CloseTutor();
}

Routine UI_NewFiling::OnShowUI() {
  // Not awaited, so the texts are filled in and the panel appears while the answers are still
  // disabled.
  Start(KeepFromAccidents());
  if (const auto request = RequestAs<UIPanelData_NewFiling>()) {
    DownloadDataCB = request->DownloadDataCB;
    t_Here->SetText(Describe(request->Here));
    t_InCloud->SetText(Describe(request->InCloud));
  }
  t_Title->SetText(Texts::Get("Obj/Chain/CunDangTitle"));
  t_Desc->SetText(Texts::Get("Obj/Chain/CunDangDescribe"));
  t_OK->SetText(Texts::Get("Obj/Chain/CunDangButton"));
  t_Cancel->SetText(Texts::Get(Terms::Stay));
  co_await UIPanelBase::OnShowUI();
}

Routine UI_NewFiling::KeepFromAccidents() {
  const auto listen = [this](bool on) {
    // `btn_Close` is left out, because closing the panel chooses neither saved game.
    for (const Ref<Button>& answer : {btn_OK, btn_Cancel}) answer->SetInteractable(on);
  };
  listen(false);
  co_await TapShield::UntilTapsEnd(/*pause=*/1.2, /*longest=*/3);
  listen(true);
}

void UI_NewFiling::OnBtnOKClicked() {
  if (std::exchange(isAccepted_, true)) return;
  // The local copy stays valid even if hiding the panel destroys it.
  const std::function<void()> download = DownloadDataCB;
  UISystem::Instance().HideUI(this);
  if (download) download();
}

Routine UI_NewFiling::OnHideUI() {
  if (!isAccepted_) UI_TutorManager::OpenTutor();
  co_await UIPanelBase::OnHideUI();
}

}  // namespace tansy
