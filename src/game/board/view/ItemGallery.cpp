/*
 * Fills a scene with one place for each entry of a fixed table, and shows an item there in the
 * state that the entry describes. Show creates the item's data, gives it its own definition, lets
 * the entry change both, and only then passes the data to a new view. The marks for orders are set
 * directly on the cell and the view, so no open orders are needed.
 */
#include "game/board/view/ItemGallery.h"

#include <functional>
#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(ItemGallery)

namespace {

using Category = MergeItemCategoryType;

// An entry of the table. `change` may alter the definition as well as the item, since Show passes
// it a copy. The defaults let an entry leave out the order and the mark for double energy.
struct Sample {
  const char* title;
  const char* item;
  Category category;
  std::function<void(MergeItemData& item, MergeItemDefinition& definition)> change;
  TaskOrderState order = TaskOrderState::None;
  bool takesTwice = false;
};

DateTime In(double seconds) { return Osprey::Timer::TimerSystem::UtcNow().AddSeconds(seconds); }
void KeepUnchanged(MergeItemData& /*item*/, MergeItemDefinition& /*definition*/) {}

// The end times are set inside the functions, not in the table itself. So they count from the
// moment when an item is shown, not from the start of the program.
const Sample Samples[] = {
    {"Locked", "A_a7", Category::simple, [](auto& item, auto&) { item.IsLocked = true; }},
    {"Box", "A_a1", Category::simple, [](auto& item, auto&) { item.IsInBox = true; }},
    {"Box for level 14", "A_a1", Category::simple,
     [](auto& item, auto&) {
       item.IsInBox = true;
       item.OpenBoxLimit = 14;
     }},
    {"Recharging", "ConA_4", Category::container,
     [](auto& item, auto&) {
       item.totalChargedCount = 0;
       item.ChargeFinishDate = In(84);
     }},
    {"Needs energy", "ConA_4", Category::container, [](auto& item, auto&) { item.totalChargedCount = 1; }},
    {"Fully charged", "ConA_4", Category::container, KeepUnchanged},
    {"Double energy", "ConA_4", Category::container, KeepUnchanged, TaskOrderState::None, true},
    {"Wanted", "A_b5", Category::simple, KeepUnchanged, TaskOrderState::PartlyComplete},
    {"Order ready", "A_b5", Category::simple, KeepUnchanged, TaskOrderState::Completed},
    {"Bubble", "A_a6", Category::simple,
     [](auto& item, auto& definition) {
       // With 40 of 60 seconds left, the bubble appears with a third of its time already over.
       item.IsInBubble = true;
       item.bubbleDieTime = In(40);
       definition.DieTime = 60;
       definition.BubbleUnlockCost = 8;
     }},
    {"Timer", "ToolBox_1", Category::simple, [](auto& item, auto&) { item.dieEndTime = In(45); }},
    {"Timed booster", "ConG_2", Category::nocdbuff, [](auto& item, auto&) { item.dieEndTime = In(750); }},
    {"Better orders", "Gem_4", Category::giftbuff, [](auto& item, auto&) { item.dieEndTime = In(5400); }},
    {"Speeds up", "Energy_4", Category::booster, [](auto& item, auto&) { item.boosterDieTime = In(30); }},
    {"Speeded up", "ConA_4", Category::container,
     [](auto& item, auto&) {
       item.totalChargedCount = 0;
       item.ChargeFinishDate = In(150);
       item.boosterAffectEndTime = In(30);
     }},
    {"Hungry", "B_a4", Category::swallowT, [](auto& item, auto&) { item.curSwallowItemDic.Set("A_b4", 2); }},
};

void Show(const Sample& sample, const Ref<Node>& place) {
  const auto item = MergeItemData::Create(sample.item, {0, 0});
  // If the scene was opened without the game's tables, there are no items to show.
  if (!item) return;
  // Copies the definition, so that the category and the changes of the sample apply to this item
  // alone.
  const auto definition = std::make_shared<MergeItemDefinition>(*item->Definition);
  definition->CategoryType = sample.category;
  item->Definition = definition;
  // Has to run after the item has its own definition, and before InitItemInfo passes the item to
  // the view.
  sample.change(*item, *definition);
  place->FindChild("Title")->Get<Text>()->SetText(sample.title);
  const Ref<Node> cell = place->FindChild("Cell");
  const auto grid = cell->Get<MergeGrid>();
  grid->SetActiveTaskFinishPartlyIcon(sample.order == TaskOrderState::PartlyComplete);
  grid->SetActiveTaskFinishIcon(sample.order == TaskOrderState::Completed);
  const Ref<MergeItem> view = AssetSystem::Instance().SpawnMergeItem(sample.item, cell);
  view->Object().SetActive(true);
  view->InitItemInfo({}, {}, item);
  view->ShowOrderState(sample.order);
  if (!sample.takesTwice) return;
  // Shows the mark for double energy without switching double energy on, since this would change the player's
  // own setting. The view hides the mark each time it updates itself. So this waits for the first update,
  // shows the mark, and disables the view.
  view->CallLater(0.1f, [view] {
    view->SetActiveChargeWidget(false);
    view->SetActiveDoubleEnergyWidget(true);
    view->SetEnabled(false);
  });
}

}  // namespace

void ItemGallery::OnBegin() {
  const Ref<Node> first = GetNode().Child(0);
  // The template is the first child and is taken before any copies are added. It is hidden only
  // after the last copy, so that the copies are made from a visible object.
  for (const Sample& sample : Samples) Show(sample, first->Object().Copy(sample.title, GetNode())->GetNode());
  first->Object().SetActive(false);
}

}  // namespace tansy
