/*
 * Fills the item panel from a request: the name, window type and optional board item are stored,
 * then the definition and chain are looked up, and the titles and sections are built from them.
 * `m_type` picks most sections from a table, while the recipe and the shop link depend on the item
 * itself. Sections in the scrolling part add their height to `scrollH`, and those below it set
 * `hasBottom`, which lowers the height left for scrolling. Scrolling is decided after the opening
 * animation, and the cells are destroyed after the closing one.
 */
#include "game/board/tips/UIPanel_ShowTip.h"

#include <algorithm>
#include <map>
#include <unicode/uchar.h>
#include <utility>

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/tips/ItemOutputs.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/board/tips/UI_ShowTip_Item.h"
#include "game/board/view/SwallowItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_ShowTip)
DERIVED_MEMBERS_OF(UIPanel_ShowTip, UIPanelBase, btn_Close, lbl_Title, trans_Icon, t_Name, m_ScrollView,
                   m_content, trans_SelfChain, m_ChainRoot, trans_Recipe, trans_Production, t_production,
                   m_ContainRoot, go_NextLvTips, trans_nextLvArrow, trans_Access, t_AccessTitle, t_AccessDesc,
                   trans_From, t_FromDesc, m_SpawnBgGrid, trans_ShopView, btn_shopView, t_Tips)

namespace {

constexpr const char* GivesTerm = "Obj/Main/Illustration/Text5";
constexpr const char* ComesFromTerm = "Obj/Main/Illustration/Text4";

/// Closes all panels that lie in a higher layer than `layer`, beginning with the topmost.
void HideAbove(UIShowLayer layer) {
  UISystem& panels = UISystem::Instance();
  // Asks for the topmost panel anew after each `HideUI`, so the loop relies on a hidden panel no
  // longer being the top one. It also stops at a panel whose data isn't a `UIPanelDataBase`, since
  // its layer can't be read.
  while (const Ref<UISystem::UIBase> top = panels.TopUI()) {
    const auto request = std::dynamic_pointer_cast<UIPanelDataBase>(top->UIPanelData);
    if (!request || request->UIShowLayer <= layer) return;
    panels.HideUI(top);
  }
}

/// Returns the item's description as a sentence. The tables contain it as it stands in the info bar, where it
/// continues the item's name and begins with a small letter.
Wording DescriptionOf(const MergeItemDefinition& item) {
  // The sentence is built inside the function that the `Wording` holds, so it uses the text that
  // is current when this function runs, not the one at the time of this call.
  return Wording([words = item.ItemDescription()] {
    const std::string text = words.CurrentText();
    if (text.empty()) return text;
    size_t rest = 0;
    std::string sentence;
    // `NextCharacter` moves `rest` past the whole first character, which can take several bytes in
    // UTF-8. Changing only the first byte would break a letter such as "é". `u_toupper` maps one
    // code point to one, and leaves characters without such a capital as they are.
    AppendCharacter(sentence,
                    static_cast<char32_t>(u_toupper(static_cast<UChar32>(NextCharacter(text, rest)))));
    return sentence + text.substr(rest);
  });
}

}  // namespace

void UIPanel_ShowTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_shopView->Clicked.Add(this, [] {
    const auto shop = std::make_shared<InternalShopData>(TopResourceType::MainLineItem);
    // Closes all panels that would cover the shop, such as the one from which this panel was opened.
    HideAbove(shop->UIShowLayer);
    UISystem::Instance().ShowUI(shop);
  });
}

Routine UIPanel_ShowTip::OnShowUI() {
  t_Tips->SetText(Texts::Get("Script/Container/Upgrade_NewItem"));
  // Keeps the list still while the panel opens. `ShowTween` decides later whether it may scroll.
  m_ScrollView->SetEnabled(false);
  if (const auto request = RequestAs<UIPanelData_ShowTip>()) {
    prefabName = request->prefabName;
    m_type = request->m_type;
    item = request->item;
  }
  // Both lookups must come before `ShowTitles` and `ShowSections`, which read their results. For
  // an unknown name both are null, and the panel opens without an icon, an item name or the
  // sections of the table.
  itemDefinition = MergeItemDefinition::Find(prefabName);
  itemChain = itemDefinition ? itemDefinition->ChainObj() : nullptr;
  if (itemDefinition) m_icon.ShowLater(prefabName, trans_Icon);
  ShowTitles();
  ShowSections();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ShowTip::ShowTitles() {
  // The title is the name of the item's chain, and the text below it is the name of the item. For the window
  // type `tool`, the title is the name of the item, and the text below it describes the item. For the type
  // `nochain` and for items without a chain, there is only the item's name.
  const bool isTool = m_type == MergeItemWindowType::tool;
  const bool hasChain =
      itemDefinition && itemDefinition->HasChain() && !isTool && m_type != MergeItemWindowType::nochain;
  Wording title, name;
  if (itemDefinition) {
    title = Texts::Get(hasChain ? itemDefinition->ChainName() : itemDefinition->ItemName());
    name = isTool ? DescriptionOf(*itemDefinition) : Texts::Get(itemDefinition->ItemName());
  }
  // If a feature such as a task needs the item, adds a line that tells the player what for. The line begins
  // with the sign that marks such items on the board.
  if (const Wording purpose = Wisher::PurposeOf(prefabName); !purpose.empty())
    name = name + "<br><size=75%><sprite=🏠> " + purpose + "</size>";
  lbl_Title->SetText(title);
  t_Name->SetText(name);
  t_Name->Object().SetActive(isTool || hasChain);
}

void UIPanel_ShowTip::ShowSections() {
  using Section = void (UIPanel_ShowTip::*)();
  using enum MergeItemWindowType;
  // Decides by window type which sections appear. Types that aren't listed, such as `tool` and
  // `none`, get only the recipe and the shop link, if these apply. The methods in this table use
  // `itemDefinition` without a check, so the loop below runs only if there is a definition.
  static const std::map<MergeItemWindowType, std::vector<Section>> Sections{
      {universal, {&UIPanel_ShowTip::ShowChain, &UIPanel_ShowTip::ShowOrigins}},
      {count, {&UIPanel_ShowTip::ShowChain, &UIPanel_ShowTip::ShowProduction, &UIPanel_ShowTip::ShowOrigins}},
      {output, {&UIPanel_ShowTip::ShowChain, &UIPanel_ShowTip::ShowProduction}},
      {special, {&UIPanel_ShowTip::ShowChain}},
      {rare, {&UIPanel_ShowTip::ShowChain, &UIPanel_ShowTip::ShowAccess}},
      {nochain, {&UIPanel_ShowTip::ShowProduction}},
  };

  // The panel object can be shown again for another item, so everything from the last opening is
  // hidden first. The sections that apply switch themselves on again and add to `scrollH` from 0.
  for (const Ref<Node>& section : {trans_Access, trans_From, Ref<Node>(trans_Recipe),
                                   Ref<Node>(trans_Production), Ref<Node>(trans_SelfChain)})
    section->Object().SetActive(false);
  go_NextLvTips->SetActive(false);
  hasBottom = false;
  scrollH = 0;
  // Stands outside the table because it depends on the board item and what it eats, not on the
  // window type. It makes its own checks for null.
  ShowRecipe();
  if (const auto sections = Sections.find(m_type); itemDefinition && sections != Sections.end())
    for (const Section show : sections->second) (this->*show)();
  ShowShopLink();

  // Must come after all sections, since `scrollH` and `hasBottom` are final only now. With a total
  // of 800, a panel without a bottom section gets min(800, 925) + 10 = 810, and one with a bottom
  // section gets min(800, 740) + 10 = 750.
  m_ScrollView->GetRect()->SetSize(Axis::Vertical, std::min(scrollH, MostHeight()) + 10);
  ScrollToTop();
  Vec4 padding = m_content->Padding();
  padding.y = hasBottom ? 46 : 100;
  m_content->SetPadding(padding);
}

void UIPanel_ShowTip::ScrollToTop() { m_content->GetNode().SetLocalPosition(Vec3(0)); }

void UIPanel_ShowTip::MakeRoom(const Ref<Rect>& section, int cells) {
  constexpr int Columns = 5;
  const Ref<GridLayout> grid = section->Object().Get<GridLayout>();
  section->Object().SetActive(grid != nullptr);
  if (!grid) return;
  // Rounds up to whole rows of five: 5 cells give 4 / 5 + 1 = 1 row, and 6 cells give 5 / 5 + 1 =
  // 2. There is one gap fewer than there are rows, so 2 rows add a single spacing to the height.
  const auto rows = static_cast<float>((cells - 1) / Columns + 1);
  const float height =
      grid->CellSize().y * rows + grid->Spacing().y * (rows - 1) + grid->Padding().y + grid->Padding().w;
  section->SetSize(Axis::Vertical, height);
  scrollH += height;
}

void UIPanel_ShowTip::ShowChain() {
  if (!itemChain) return;
  // Counts only the members that exist, so an empty entry in the chain leaves no gap in the
  // numbers on the cells.
  int position = 0;
  for (const auto& member : itemChain->Chain) {
    if (!member) continue;
    const Ref<SceneObject> object =
        AssetSystem::Instance().Instantiate(Consts::UI_ShowTip_Item, m_ChainRoot->GetNode());
    const Ref<UI_ShowTip_Item> cell = object->Get<UI_ShowTip_Item>();
    allCollectionItemList.push_back(cell);
    cell->SetupItemPosition(position, itemChain->ChainSize);
    cell->RefreshChain(*member, position, member->PrefabName == prefabName);
    ++position;
  }
  MakeRoom(trans_SelfChain, itemChain->ChainSize);
}

Ref<UI_ShowTip_Item> UIPanel_ShowTip::AddOutput(const std::string& name) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(Consts::UI_ShowTip_Item, m_ContainRoot);
  // Remembers the cell both for `OnHideUI`, which destroys it, and for `ShowProduction`, which
  // takes the number of cells from this list.
  ItemsInContainList.push_back(object);
  const Ref<UI_ShowTip_Item> cell = object->Get<UI_ShowTip_Item>();
  cell->RefreshContaner(name, itemDefinition->CategoryType == MergeItemCategoryType::boxed);
  return cell;
}

void UIPanel_ShowTip::ShowRecipe() {
  // Only an item on the board has a record of what it was fed, so a request without `item` shows
  // no recipe. The same goes for kinds that don't eat and for items with an empty record.
  if (!item || !itemDefinition || !MergeItemKind::Of(itemDefinition->CategoryType).eats ||
      item->curSwallowItemDic.Empty())
    return;
  for (const auto& [dish, count] : item->curSwallowItemDic) {
    dishes.push_back(AssetSystem::Instance().Instantiate("SwallowItem", trans_Recipe));
    dishes.back()->Get<SwallowItem>()->InitWithData(item, dish);
  }
  MakeRoom(trans_Recipe, static_cast<int>(dishes.size()));
}

void UIPanel_ShowTip::ShowProduction() {
  const ItemOutputs outputs = ItemOutputs::Of(*itemDefinition);
  if (outputs.own.empty() && outputs.next.empty()) return;
  t_production->SetText(Texts::Get(GivesTerm));
  // The item's own outputs come first, and those of the next item follow in the same grid. With 4
  // own outputs and 2 of the next item, `MakeRoom` gets 6 cells and reserves two rows.
  for (const std::string& name : outputs.own) AddOutput(name);
  for (const std::string& name : outputs.next)
    AddOutput(name)->IsNextLvProduction([this](Vec3 position) { ToggleNextLevelTip(position); });
  MakeRoom(trans_Production, static_cast<int>(ItemsInContainList.size()));
}

void UIPanel_ShowTip::ToggleNextLevelTip(Vec3 position) {
  constexpr float Above = 0.7f;
  // Each tap flips the bubble, whichever mark was tapped. While it is open, a tap on another mark
  // closes it and doesn't move it there.
  go_NextLvTips->SetActive(!go_NextLvTips->ActiveSelf());
  if (!go_NextLvTips->ActiveSelf()) return;
  Node& bubble = go_NextLvTips->GetNode();
  bubble.SetPosition({bubble.Position().x, position.y + Above, bubble.Position().z});
  // The bubble moves only in height and its arrow only sideways, to point at the tapped mark. The
  // arrow's position is read after the bubble has moved, so that a shift the arrow got from the
  // bubble isn't undone here.
  const Vec3 arrow = trans_nextLvArrow->Position();
  trans_nextLvArrow->SetPosition({position.x, arrow.y, arrow.z});
}

void UIPanel_ShowTip::ShowOrigins() {
  if (itemDefinition->originList.empty()) return;
  t_FromDesc->SetText(Texts::Get(ComesFromTerm));
  for (const std::string& origin : itemDefinition->originList) {
    const Ref<SceneObject> cell =
        AssetSystem::Instance().Instantiate(Consts::UI_CommomItemBg2, m_SpawnBgGrid->GetNode());
    containBgList.push_back(cell);
    // The template must have children with these two names, because both are used without a check.
    // The picture of the origin goes into `bg`, and the info button gets the origin's name
    // together with this panel.
    const Ref<Node> ground = cell->GetNode().FindChild("bg"), info = cell->GetNode().FindChild("ShowInfoBtn");
    for (const Ref<Node>& part : {ground, info}) part->Object().SetActive(true);
    AssetSystem::Instance().Instantiate(origin, ground);
    info->Object().Get<ShowItemInfo>()->RefreshPrefabName(origin, this);
  }
  trans_From->Object().SetActive(true);
  // This section lies below the scrolling part, so it adds nothing to `scrollH`. Instead,
  // `MostHeight` leaves `BottomH` free for it.
  hasBottom = true;
}

void UIPanel_ShowTip::ShowAccess() {
  struct Words {
    std::string title, text;
  };
  // Must be declared before `ByChain`, which copies its title when the map is built on the first
  // call.
  static const Words Usual{"Obj/Main/Illustration/Text6", "Obj/Main/Illustration/Text7"};
  static const Words Portal{"Obj/ChristmasPortal/Explain1", "Obj/ChristmasPortal/Explain2"};
  static const std::map<std::string, Words> ByChain{
      {"Obj/Chain/EXP", {Usual.title, "Obj/Main/Illustration/Text8"}},
      {"Obj/Chain/Love", {Usual.title, "Obj/Get/Love"}},
      {"Obj/Name/ChristmasPortal", Portal},
      {"Obj/Name/ChristmasPortalOut", Portal},
  };
  // Looks up the words by the ID of the item's chain, so all items of a chain share them. Chains
  // without an entry get the usual words.
  const auto found = ByChain.find(itemDefinition->ChainID());
  const Words& words = found == ByChain.end() ? Usual : found->second;
  t_AccessTitle->SetText(Texts::Get(words.title));
  t_AccessDesc->SetText(Texts::Get(words.text));
  trans_Access->Object().SetActive(true);
  hasBottom = true;
}

void UIPanel_ShowTip::ShowShopLink() {
  Ref<UIPanelBase> shop;
  // Offers no link while the shop panel can already be found, even if the item is sold there.
  const bool isSold =
      Around->isSold(prefabName) && !UISystem::Instance().TryGetUI(Consts::UI_InternalShop, shop);
  trans_ShopView->Object().SetActive(isSold);
  // The link lies in the scrolling part, so its height has to be added before `ShowSections` sets
  // the size of the view.
  if (isSold) scrollH += trans_ShopView->Size().y;
}

Routine UIPanel_ShowTip::ShowTween() {
  co_await UIPanelBase::ShowTween();
  // Runs after the opening animation of the base class. Lets the player scroll only if the
  // sections are higher than the view may become: a total of 800 scrolls with a bottom section
  // (limit 740), but not without one (limit 925).
  m_ScrollView->SetEnabled(scrollH > MostHeight());
  ScrollToTop();
}

Routine UIPanel_ShowTip::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // Waits until the base class has finished hiding, so that the cells don't vanish from a panel
  // that is still visible. `std::exchange` leaves each list empty, which the next opening needs
  // because it takes cell counts from `dishes` and `ItemsInContainList`.
  for (const Ref<UI_ShowTip_Item>& cell : std::exchange(allCollectionItemList, {})) cell->Object().Destroy();
  for (auto* const list : {&containBgList, &dishes, &ItemsInContainList})
    for (const Ref<SceneObject>& cell : std::exchange(*list, {})) cell->Destroy();
}

}  // namespace tansy
