/*
 * Fills a reward cell with an icon and an amount, and gives the listed currencies their own
 * colour, a name below the amount and a special icon.
 */
#include "game/board/tips/UI_NewDailyTaskInfoItem.h"

#include "engine/assets/Texts.h"

namespace tansy {

COMPONENT(UI_NewDailyTaskInfoItem)
MEMBERS_OF(UI_NewDailyTaskInfoItem, text, iconRoot)

void UI_NewDailyTaskInfoItem::Info(const std::string& displayName, const std::string& amount) {
  struct Currency {
    std::string name;
    Color color;
  };
  static const Currency currencies[] = {
      {"Energy", {0.990566f, 0.9514647f, 0.2476415f, 1}},
      {"Diamonds", {0.9528302f, 0.2382075f, 0.4222121f, 1}},
  };
  Color color{1, 1, 1, 1};
  std::string icon = displayName;
  Wording label = amount;
  for (const Currency& currency : currencies)
    if (currency.name == displayName) {
      color = currency.color;
      // For "Energy" with the amount "5", the label is "5" above the chain's name, and the icon is
      // "Energy_Daily".
      label += "\n" + Texts::Get("Obj/Chain/" + displayName);
      icon += "_Daily";
    }
  text->SetText(label);
  text->SetColor(color);
  if (!icon_.Shows(icon)) icon_.Show(icon, iconRoot);
}

}  // namespace tansy
