#include "game/book/UI_BookToggle_Item.h"

#include "base/OrderedMap.h"

namespace tansy {

COMPONENT(UI_BookToggle_Item)
MEMBERS_OF(UI_BookToggle_Item, icon, redPoint)

namespace {

/// The icons of the bookmarks. The key is the kind of items on the bookmark's page; the value is the name of
/// the item that is shown as the icon.
const OrderedMap<std::string, std::string> pairs = {{"Type_1", "A_a1"},   {"Type_2", "ConD_1"},
                                                    {"Type_3", "F_a1"},   {"Type_4", "ConI_1"},
                                                    {"Type_5", "ConJ_1"}, {"Type_Other", "Gems"}};

}  // namespace

bool UI_BookToggle_Item::IsPage(const std::string& type) { return pairs.Has(type); }

void UI_BookToggle_Item::Info(const std::string& type) {
  if (const std::string* const thing = pairs.Find(type)) shown_.Show(*thing, icon);
}

}  // namespace tansy
