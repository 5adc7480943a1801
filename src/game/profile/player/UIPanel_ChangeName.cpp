#include "game/profile/player/UIPanel_ChangeName.h"

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/text/Scripts.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/settings/UIPanel_Setting.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_ChangeName)
DERIVED_MEMBERS_OF(UIPanel_ChangeName, UIPanelBase, text_Title, inputPlayerName, text_ShowInputName,
                   text_showNewName, btn_Fix, text_Fix, btn_Close, text_des)

namespace {

constexpr const char* NewNameTerm = "Obj/Set/NameButton/Text2";
constexpr const char* ThatIsMeTerm = "Obj/Set/NameButton/Text3";
constexpr const char* LongestNameTerm = "Obj/Set/NameButton/Text4";

constexpr size_t LongestName = 12, CutTo = 11;

/// Shortens a name to `CutTo` UTF-16 code units. Never cuts through a visible character that consists of
/// several code points, such as some emoji, because a different character would remain. Always keeps the
/// first character.
std::string Shortened(const std::string& name) {
  size_t end = EndOfCharacter(name, 0);
  for (size_t next = end;
       next < name.size() && Utf16Length(std::string_view(name).substr(0, next)) <= CutTo;) {
    end = next;
    next = EndOfCharacter(name, next);
  }
  return std::string(Trim(std::string_view(name).substr(0, end)));
}

}  // namespace

void UIPanel_ChangeName::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_Fix->Clicked.Add(this, &UIPanel_ChangeName::OKBtnClock);
  inputPlayerName->Entered.Add(this, &UIPanel_ChangeName::OKBtnClock);
}

Routine UIPanel_ChangeName::OnShowUI() {
  text_Title->SetText(Texts::Get("Obj/Set/NameButton/Title"));
  text_showNewName->SetText(Texts::Get(NewNameTerm));
  text_Fix->SetText(Texts::Get(ThatIsMeTerm));
  text_des->SetText(Texts::Get(LongestNameTerm));
  text_ShowInputName->SetText("");
  inputPlayerName->SetText("");
  co_await UIPanelBase::OnShowUI();
  inputPlayerName->Focus();
}

void UIPanel_ChangeName::OKBtnClock() {
  // Chinese and Japanese keyboards insert ideographic spaces (U+3000). Replace them with normal spaces, which
  // `Trim` removes. Otherwise, a name could consist only of spaces.
  std::string name(Trim(ReplaceAll(inputPlayerName->GetText(), "\u3000", " ")));
  if (Utf16Length(name) > LongestName) name = Shortened(name);
  // `Shortened` always keeps the first character. Refuse the name if that is a letter with a pile of accents.
  if (CanBeSeen(name) && Utf16Length(name) <= LongestCharacter) {
    PlayerData::SetPlayerName(name);
    Ref<UIPanel_Setting> settings;
    if (UISystem::Instance().TryGetUI(Consts::UIPanel_Setting, settings)) settings->ChangePlayerName(name);
  }
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
