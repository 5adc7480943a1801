/*
 * Collects a written suggestion and sends it with the star rating. The rating isn't passed in when
 * the panel opens; `RateBtnClick` reads it from `UIPanel_Evaluate::starNum` at the moment of
 * sending.
 */
#include "game/profile/rating/UIPanel_Suggest.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "game/profile/rating/UIPanel_Evaluate.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

namespace {

constexpr const char* TellUsTerm = "Obj/RateUs/Text3";
constexpr const char* WhatCouldBeBetterTerm = "Obj/RateUs/Text2";

}  // namespace

COMPONENT(UIPanel_Suggest)
DERIVED_MEMBERS_OF(UIPanel_Suggest, UIPanelBase, t_Title, btn_Close, t_Desc, t_Suggest, btn_Rate, t_Rate)

void UIPanel_Suggest::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_Rate->Clicked.Add(this, &UIPanel_Suggest::RateBtnClick);
}

Routine UIPanel_Suggest::OnShowUI() {
  t_Title->SetText(Texts::Get(TellUsTerm));
  t_Rate->SetText(Texts::Get(Terms::Ok));
  t_Desc->SetText(Texts::Get(WhatCouldBeBetterTerm));
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Suggest::RateBtnClick() {
  // Without this check, another tap while the panel is closing would send the same text again.
  if (IsHiding) return;
  if (const std::string& text = t_Suggest->GetText(); !text.empty()) {
    // Building the message as JSON values keeps it valid if the player's text contains quotes or
    // line breaks.
    const Json message = Json::Object{{"rate", UIPanel_Evaluate::starNum->stars}, {"feedback", text}};
    Osprey::KestrelSdk::Instance().CloudFunction("admin-send_rate_feedback", message.Text());
  }
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
