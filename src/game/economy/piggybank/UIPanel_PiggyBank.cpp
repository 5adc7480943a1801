/*
 * Shows the piggy bank and leads the player from unlocking it to taking the gems. `btn_Buy` and
 * `btn_GetReward` both work through `TakeBy`, so a successful tap ends the offer before its
 * handler runs. Unlocking opens the offer again, while taking the gems leaves it ended and closes
 * the panel. `RefreshUI` redraws everything from `PiggyBankManager` and has to be called after
 * each change there.
 */
#include "game/economy/piggybank/UIPanel_PiggyBank.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/piggybank/PiggyBankDefinition.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/piggybank/UIPanel_ShowPiggyBankTip.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_PiggyBank)
DERIVED_MEMBERS_OF(UIPanel_PiggyBank, UIPanelBase, t_Title, t_Desc, btn_ShowTip, btn_Close, t_GemNum, btn_Buy,
                   btn_GetReward, t_GetReward, btn_NoGetReward, t_NoGetReward, t_AlreadyExpired, fullGem)

namespace {

constexpr const char* PiggyIsFullTerm = "Obj/PiggyBank/Describe2";

// The names have to match those used elsewhere: `GetRewardBtnClick` raises "RefreshBankRedPoint",
// and `TryAddGemToPiggyBank` sends its effect to "PigBank". The 300 equals `maxNum` in the
// definition, so both have to change together.
const AddMapEntry PiggyBankEntry({.button = "BTN_PiggyBank",
                                  .tap = MapEntry::Opens(Consts::UIPanel_PiggyBank, UIShowLayer::Popup),
                                  .hasNews = [] { return PiggyBankManager::Instance().curGemNum >= 300; },
                                  .refreshedBy = "RefreshBankRedPoint",
                                  .effect = "PigBank"});

}  // namespace

void UIPanel_PiggyBank::OnInitUI() {
  UIPanelBase::OnInitUI();
  canvasGroup = Get<CanvasGroup>();
  HideBy(btn_Close);
  btn_ShowTip->Clicked.Add(this, &UIPanel_PiggyBank::ShowTipBtnClick);
  TakeBy(btn_Buy, [this] { BuyBtnClock(); });
  TakeBy(btn_GetReward, [this] { GetRewardBtnClick(); });
}

Routine UIPanel_PiggyBank::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  // The contents are set before `Open`, so the player can't take anything from a panel that isn't
  // filled yet.
  RefreshUI();
  Open();
}

void UIPanel_PiggyBank::RefreshUI() {
  const PiggyBankDefinition& definition = *PiggyBankDefinition::PiggyBankDef;
  const PiggyBankManager& bank = PiggyBankManager::Instance();
  // With a maximum of 300, a count of 0 shows the cover over the button, 300 shows the full bank
  // instead of the number, and anything between shows just the number.
  const bool isEmpty = bank.curGemNum <= 0, isFull = bank.curGemNum >= definition.maxNum;
  t_Title->SetText(Texts::Get(definition.title_Key));
  t_Desc->SetText(Texts::Get(definition.describe_Key));
  t_GemNum->SetText(Format("{0:n0}", bank.curGemNum));
  t_NoGetReward->SetText(Texts::Get("Obj/PiggyBank/Button"));
  t_AlreadyExpired->SetText(Texts::Get(PiggyIsFullTerm));

  btn_NoGetReward->SetActive(isEmpty);
  t_GemNum->GetNode().Parent()->Object().SetActive(!isFull);
  t_AlreadyExpired->Object().SetActive(isFull);
  fullGem->SetActive(isFull);
  btn_Buy->Object().SetActive(!bank.hasBuyPiggyBank);
  btn_GetReward->Object().SetActive(bank.hasBuyPiggyBank);
  t_GetReward->SetText(Texts::Get("Obj/Eliminate/Level/Button"));

  // If the pack isn't defined, `m_PayDefinition` is null, and `BuyBtnClock` neither grants
  // anything nor unlocks the bank.
  const auto* const pack = PayPackDefinition::DefinitionMap->Find(definition.SaveID);
  m_PayDefinition = pack ? *pack : nullptr;
}

void UIPanel_PiggyBank::BuyBtnClock() {
  PiggyBankManager& bank = PiggyBankManager::Instance();
  if (m_PayDefinition && !bank.hasBuyPiggyBank) {
    GrantPack(m_PayDefinition->RewardItems, m_PayDefinition->SaveID);
    bank.BuyPiggyBank();
    // Has to follow `BuyPiggyBank`, because `hasBuyPiggyBank` decides which of the two buttons is
    // visible.
    RefreshUI();
    // `btn_GetReward` appears at the place of `btn_Buy`.
    UISystem::Instance().IgnoreTapsBriefly();
  }
  // The tap on `btn_Buy` has ended the offer. Start it again, so that the player can take the gems with
  // `btn_GetReward`.
  Open();
}

void UIPanel_PiggyBank::GetRewardBtnClick() {
  PiggyBankManager::Instance().TryGetReward();
  RefreshUI();
  // The bank is empty by now, so the map entry's `hasNews` returns false when this event refreshes
  // it.
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshBankRedPoint");
  // The offer stays ended during the delay, so more taps on the button only play the sound.
  HideAfter(1.5f);
}

void UIPanel_PiggyBank::ShowPanel(bool show) {
  if (!canvasGroup) return;
  // The tip can be closed within the half second of the fade. Without this, the old and the new
  // fade would both change the alpha.
  Tween::StopAll(*canvasGroup);
  Tween::Alpha(canvasGroup, show ? 1 : 0, 0.5f).Ease(Ease::Linear);
}

void UIPanel_PiggyBank::ShowTipBtnClick() {
  // `UIPanel_ShowPiggyBankTip` reverses this fade when it is deactivated, for which it gets a
  // reference to this panel in the request.
  ShowPanel(false);
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_ShowPiggyBankTip>(this));
}

}  // namespace tansy
