#include "game/book/UI_BookToggle_Item.h"

#include "base/OrderedMap.h"

namespace tansy {

COMPONENT(UI_BookToggle_Item)
MEMBERS_OF(UI_BookToggle_Item, icon, redPoint)

namespace {

/// The item whose icon a bookmark shows, by the kind of items on its page.
const OrderedMap<std::string, std::string> pairs = {{"Type_1", "A_a1"},   {"Type_2", "ConD_1"},
                                                    {"Type_3", "F_a1"},   {"Type_4", "ConI_1"},
                                                    {"Type_5", "ConJ_1"}, {"Type_Other", "Gems"}};

}  // namespace

bool UI_BookToggle_Item::IsPage(const std::string& type) { return pairs.Has(type); }

void UI_BookToggle_Item::Info(const std::string& type) {
  if (const std::string* const thing = pairs.Find(type)) shown_.Show(*thing, icon);
}

}  // namespace tansy
