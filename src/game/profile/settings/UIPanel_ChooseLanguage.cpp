/*
 * Fills a fixed set of buttons with the language names from `LanguageManager` and marks the
 * current one. The position of a button is also the index into `languageList`, so both must keep
 * the same order. A tap stores the new language, moves the mark, and then has the settings panel
 * and the listeners of the language event update their texts.
 */
#include "game/profile/settings/UIPanel_ChooseLanguage.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/profile/settings/UIPanel_Setting.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/LanguageManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

namespace {

constexpr const char* LanguageTerm = "Obj/Set/Button/Text6";

}  // namespace

COMPONENT(UIPanel_ChooseLanguage)
DERIVED_MEMBERS_OF(UIPanel_ChooseLanguage, UIPanelBase, text_Title, btn_Language, btn_Close, img_btn_brown,
                   img_btn_green)

void UIPanel_ChooseLanguage::OnCreate() {
  uiType = UIType::Tip;
  text_Title->SetText(Texts::Get(LanguageTerm));
  btn_Close->Clicked.Add(this, &UIPanel_ChooseLanguage::CloseButtonClick);
  languageList = LanguageManager::GetLanguageToDisplay();
  RefrshText();
  SetButtonState();
}

void UIPanel_ChooseLanguage::RefrshText() {
  for (size_t i = 0; i < btn_Language.size(); ++i) {
    const Ref<Button> button = btn_Language[i];
    button->Clicked.Add(this, [this, i] { ChooseLanguageClick(static_cast<int>(i)); });
    // `ChooseLanguageClick` uses the index without checking it, so a button beyond the end of the
    // list must stay hidden.
    button->Object().SetActive(i < languageList.size());
    if (i >= languageList.size()) continue;
    // Both labels get the name, so it reads the same whichever of them is visible.
    for (const size_t label : {0, 1}) button->GetNode().Child(label)->Get<Text>()->SetText(languageList[i]);
  }
}

void UIPanel_ChooseLanguage::SetButtonState() {
  const auto current = std::ranges::find(languageList, LanguageManager::GetCurrentLanguageName());
  // If the current name isn't in the list, no button is marked and the styles stay as they are.
  if (current != languageList.end()) SetLanguageUI(static_cast<int>(current - languageList.begin()));
}

void UIPanel_ChooseLanguage::SetLanguageUI(int index) {
  for (size_t i = 0; i < btn_Language.size(); ++i) {
    const bool isChosen = static_cast<int>(i) == index;
    btn_Language[i]->Get<Image>()->SetStyle(isChosen ? img_btn_brown : img_btn_green);
    const Node& button = btn_Language[i]->GetNode();
    button.FindChild("text_brown")->Object().SetActive(isChosen);
    button.FindChild("text_green")->Object().SetActive(!isChosen);
  }
}

void UIPanel_ChooseLanguage::ChooseLanguageClick(int index) {
  // Set the language first: the settings panel, refreshed below, reads the current language name
  // from `LanguageManager`.
  LanguageManager::SetNewLanguage(languageList[static_cast<size_t>(index)]);
  SetLanguageUI(index);
  Ref<UIPanel_Setting> settings;
  if (UISystem::Instance().TryGetUI(Consts::UIPanel_Setting, settings)) settings->SetupLanguageText();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshEvent_LanguageChanged");
}

void UIPanel_ChooseLanguage::CloseButtonClick() { UISystem::Instance().HideUI(this); }

}  // namespace tansy
