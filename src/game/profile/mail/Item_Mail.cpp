/*
 * Fills a mailbox row with its texts, picture and date, and passes a tap on its button to the
 * panel, which does the claiming.
 */
#include "game/profile/mail/Item_Mail.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/profile/mail/UIPanel_Mail.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "sdk/online/mail/MailData.h"

namespace tansy {

COMPONENT(Item_Mail)
MEMBERS_OF(Item_Mail, t_Desc, btn_Claim, t_Claim, t_Time, img_Scene, spritesContainer)

namespace {

constexpr const char* SomethingForYouTerm = "Obj/MailBox/SendMessage/Text1";
constexpr const char* SentTerm = "Obj/MailBox/Tip/Text2";

// The month is looked up by its number, so March uses the text "Time/Month/3".
Wording DayText(const DateTime& time) {
  const Wording month = Texts::Get("Time/Month/" + std::to_string(time.Month()));
  return Format(Texts::Get("Time/Day"), time.Day(), month, time.Year());
}

}  // namespace

void Item_Mail::Refresh(Ref<UIPanel_Mail> panel, std::shared_ptr<Osprey::Mail::MailData> data) {
  t_Desc->SetText(Texts::Get(SomethingForYouTerm));
  t_Claim->SetText(Texts::Get("Obj/Eliminate/Level/Button"));
  // Without a mail, the row keeps its general texts, but its button gets no handler.
  if (!data) return;
  // Adds a handler on each call, so a second `Refresh` would make one tap claim twice.
  btn_Claim->Clicked.Add(this, [this, panel, data] { panel->ClaimMail(data, this); });
  // A mail without a subtype counts as a gift.
  const bool isGift = data->subtype.empty() || data->subtype == "gift";
  img_Scene->SetSprite(spritesContainer->GetSprite(isGift ? "GiftBox" : "Envelop"));
  t_Time->SetText(Texts::Get(SentTerm) + DayText(data->CreateTime()));
}

}  // namespace tansy
