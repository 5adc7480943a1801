/*
 * Plays the game as a person would, by looking at the scene and moving one finger through
 * ScriptPlayer. `DoSomething` picks a single action per call by trying small functions in order of
 * urgency, and each of them returns false to pass the turn on. `PlayToLevel` and `PlayFor` repeat
 * that call, the first with breaks and a check for standstill, the second until its time is over.
 * What customers want and what lies on the board comes from SeenBoard. Every touch ends in a wait,
 * so that the next look finds the result of the last action.
 */
#include "play/FingerPlayer.h"

#include <algorithm>
#include <array>

#include "base/Format.h"
#include "base/Utf.h"
#include "engine/core/Screen.h"
#include "engine/play/Eye.h"
#include "engine/ui/controls/Button.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeItem.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/tasks/TaskNeeds.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy {

namespace {

using Category = MergeItemCategoryType;

/// Panels that the player doesn't have to close, because they are always open or close automatically.
constexpr std::array Surroundings{"UIPanel_LevelSelect", "UIPanel_Merge", "UI_TopResource",
                                  "UIPanel_TransitionAnimation"};
/// Parts of the names of buttons that confirm or close a panel. The player taps the first one that the panel
/// has.
constexpr std::array Answers{"Claim", "Collect", "Get",     "complete", "Continue",
                             "OK",    "Open",    "FixSell", "Close"};
/// If the player makes no progress in this many actions, the game is stuck.
constexpr int MostInVain = 200;

bool IsOnBoard() { return !Eye::FindAll("UIPanel_Merge").empty(); }

// Returns null if the board isn't open or the cell is empty, so callers can test the result alone.
SeenBoard::ItemRef ItemAt(Osprey::IntVector2 cell) {
  const SeenBoard::ItemRef* const item = IsOnBoard() ? SeenBoard::Board().itemDataDict.Find(cell) : nullptr;
  return item ? *item : nullptr;
}

// This is the middle of a screen of 1080 by 1920 units. A place is either the name of an object
// or, with an empty name, a point.
const ScriptPlayer::Place Middle{"", {540, 960}};

ScriptPlayer::Place PlaceOf(const SceneObject& object) {
  // The eye measures in pixels, but places are given in units. At 2 pixels per unit, pixel 1080
  // becomes 540.
  return {"", Eye::MiddleOf(object) / Screen::PixelsPerUnit()};
}

ScriptPlayer::Place PlaceOf(const SeenBoard::ItemRef& item) {
  for (const Ref<MergeItem>& view : Scene::FindAll<MergeItem>())
    if (view->ItemData == item) return PlaceOf(view->Object());
  // An item may have no view at the moment. The finger then goes to the middle of the screen.
  return Middle;
}

/// Returns the topmost panel that the player has to confirm or close, or null if there is none.
Ref<SceneObject> OpenPanel() {
  Ref<SceneObject> panel;
  for (const Ref<Osprey::UI::UIBase>& shown : Scene::FindAll<Osprey::UI::UIBase>()) {
    const Node& node = shown->GetNode();
    // The search starts at the parent, so that a panel doesn't count as a part of itself.
    const bool isPartOfAnother = node.Parent()->Object().GetInParents<Osprey::UI::UIBase>() != nullptr;
    // Later panels overwrite earlier ones, so the last one found wins.
    if (!isPartOfAnother && std::ranges::count(Surroundings, node.Name()) == 0) panel = node.Object();
  }
  return panel;
}

/// Returns a text that changes whenever the player makes progress.
std::string Progress() {
  return Format("{0} {1} {2} {3}", GameManager::Instance()->playerData->UnCollectedExp(), Currencies::Coins(),
                Currencies::Energy(), UI_TutorManager::GetCurrentRunningDataIndex());
}

}  // namespace

std::string FingerPlayer::PlayToLevel(int32_t level) {
  std::string before;
  for (int inVain = 0; TaskOrderSystem::CurrentLevel() < level;) {
    if (!DoSomething()) ComeBackLater();
    const std::string now = Progress();
    // Only actions in a row count: a single change of experience, coins, energy or lesson sets the
    // count back to 0. The first round always counts as progress, because `before` is still empty.
    inVain = now == before ? inVain + 1 : 0;
    before = now;
    if (inVain < MostInVain) continue;
    // The picture is taken before returning, while the screen still shows what the player is stuck
    // at.
    hand_.TakePicture("stuck.png");
    const Ref<SceneObject> panel = OpenPanel();
    return Format("Nothing goes on at level {0}, after {1:f0} s. Open is {2}; see {3}.",
                  TaskOrderSystem::CurrentLevel(), hand_.Played(), panel ? panel->Path() : "no panel",
                  hand_.PathOf("stuck.png"));
  }
  return {};
}

void FingerPlayer::PlayFor(double seconds) {
  const double end = hand_.Played() + seconds;
  // The time is checked only between actions, so the last one may run a little past the end.
  while (hand_.Played() < end && DoSomething()) {
  }
}

bool FingerPlayer::DoSomething() {
  // Dialogues, lessons and panels come first, because they lie over the board and the town and
  // would catch touches meant for these.
  if (ListenToSomebody() || FollowTheGuide() || AnswerAPanel()) return true;
  if (IsOnBoard())
    return GoToTheTown() || LookAtTheGoals() || ServeACustomer() || Merge() || OpenTheRewardBox() ||
           UseAHelper() || TapAGenerator() || MakeRoom();
  // In the town, the result is always true, even after mere waiting. Only the board can report
  // that nothing is left to do, so a player stuck in the town is noticed by the count in
  // `PlayToLevel`.
  if (!MendTheTown() && !Tap("BTN_EnterMerge", 2)) hand_.Wait(0.5);
  return true;
}

// --- Dialogues, lessons and panels ----------------------------------------------------------------

bool FingerPlayer::ListenToSomebody() {
  const std::vector<Ref<SceneObject>> lines = Eye::FindAll("Closeup/Lines");
  // Lines may exist in the scene without being visible. Tapping for them would use up every turn.
  if (lines.empty() || !Eye::Sees(*lines.front())) return false;
  hand_.Tap({"", {540, 300}});
  hand_.Wait(0.9);
  return true;
}

bool FingerPlayer::FollowTheGuide() {
  const Ref<TutorialManager> hints = TutorialManager::Current();
  // Hints on the map are paused while a panel is open.
  const bool isHinted = hints && hints->Tutorial() && !OpenPanel();
  if (!isHinted && !UI_TutorManager::IsTutoring()) return false;
  const ItemRef item = ItemAt(*UI_TutorManager::curMergeDragStartPos),
                other = ItemAt(*UI_TutorManager::curMergeDragEndPos);
  const std::vector<Ref<SceneObject>> hands = Eye::FindAll("TutorHand");
  // A lesson that shows a merge needs a drag, and only works if both cells hold an item. Otherwise
  // the finger follows the hand on the screen, or taps the middle if there is none.
  if (item && other)
    Drag(item, other);
  else if (!Eye::FindAll("TutorHandAtPlus").empty())
    hand_.Tap(ScriptPlayer::Place{"gO_Energy"});
  else
    hand_.Tap(hands.empty() ? Middle : PlaceOf(*hands.front()));
  hand_.Wait(0.8);
  return true;
}

bool FingerPlayer::AnswerAPanel() {
  const Ref<SceneObject> panel = OpenPanel();
  if (!panel) return false;
  std::vector<Ref<Button>> buttons = panel->AllInChildren<Button>();
  // Ignore buttons whose names don't begin with "btn". They only show something, such as a photo of the
  // album.
  std::erase_if(buttons, [](const Ref<Button>& button) {
    return !EqualsIgnoringCase(button->GetNode().Name().substr(0, 3), "btn");
  });
  // The order of the answers outweighs the order of the buttons: a panel with "btn_Close" and
  // "btn_Claim" is claimed, not closed. A button that can't be tapped is passed over for the next
  // match.
  for (const char* const answer : Answers)
    for (const Ref<Button>& button : buttons)
      if (button->GetNode().Name().find(answer) != std::string::npos && Tap(button->Object().Path(), 1))
        return true;
  // A panel without a usable button is left with the back key.
  hand_.PressBack();
  hand_.Wait(1);
  return true;
}

bool FingerPlayer::MendTheTown() { return CanCompleteAny() && Tap("Btn_Next", 2.5); }

/// Leaves the board for the town if a task can be completed.
bool FingerPlayer::GoToTheTown() { return CanCompleteAny() && Tap("btn_Close", 1.5); }

/// Opens the panel of the daily goals if a goal or the prize of the day can be claimed.
bool FingerPlayer::LookAtTheGoals() {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const bool isReached = goals.CanClaimFinishReward() ||
                         std::ranges::any_of(goals.GetShowDailyTask(), [&goals](const auto& goal) {
                           // One goal that can be claimed is enough to open the panel. The
                           // claiming itself is left to `AnswerAPanel` in later turns.
                           return goals.CanClaimDailyReward(goal->goalID);
                         });
  return isReached && Tap("UI_NewDailyTask", 1.5);
}

// --- On the board ---------------------------------------------------------------------------------

bool FingerPlayer::ServeACustomer() { return Tap("btn_finish", 3.5) || Tap("btn_ToLvUp", 3); }

bool FingerPlayer::Merge() {
  const std::vector<ItemRef> items = FreeItems();
  // The moved item must be free, but its partner may be any item on the board, including a locked
  // one.
  for (const ItemRef& item : items)
    for (const auto& [cell, other] : Board().itemDataDict) {
      if (other == item || other->PrefabName != item->PrefabName || !item->CanMerge() || !other->CanMerge())
        continue;
      const int32_t wanted = Wanted(item->PrefabName);
      // A merge uses up two items, so enough must remain for the customers. If 1 is wanted, 3 are
      // needed, since 3 - 2 = 1. Locked partners are exempt from this.
      if (!other->IsLocked && wanted > 0 && Board().CountItems(item->PrefabName) < wanted + 2) continue;
      Drag(item, other);
      return true;
    }
  return false;
}

bool FingerPlayer::OpenTheRewardBox() {
  // With fewer than three free cells the box stays shut, which leaves some room for merging.
  return FreeCells() >= 3 && !RewardBoxManager::Instance().rewardItemDic[Board().LevelName].empty() &&
         Tap("btn_spawn", 1);
}

bool FingerPlayer::UseAHelper() {
  for (const ItemRef& item : FreeItems()) {
    const Category category = item->Definition->CategoryType;
    // If there is nothing to double, the joker goes through the checks below like any other item.
    if (item->PrefabName == "Joker" && Double(item)) return true;
    const bool isBox = category == Category::finiteContainer;
    // A box that has to be unlocked first is tapped to bring up its button. If the button can't be
    // reached, the search goes on with the next item, because the box doesn't count as open below.
    if (isBox && item->NeedOpenDelay() && MergeController::isCanOpenBox()) {
      Tap(item);
      if (Tap("btn_OpenBox", 0.8)) return true;
    }
    const bool isOpen = isBox && FreeCells() > 0 && !item->NeedOpenDelay() && !item->IsInOpenDelay();
    if (!isOpen && category != Category::consumable && item->PrefabName != "Splitter") continue;
    Tap(item);
    Tap(item);
    return true;
  }
  return false;
}

bool FingerPlayer::Double(const ItemRef& joker) {
  std::vector<ItemRef> things = FreeItems();
  std::erase_if(things,
                [](const ItemRef& item) { return !item->Definition->CanUseTool || !item->CanMerge(); });
  // `max_element` would return the end of an empty list, which must not be dereferenced.
  if (things.empty()) return false;
  Drag(joker,
       *std::ranges::max_element(things, {}, [](const ItemRef& item) { return item->Definition->Level; }));
  return true;
}

bool FingerPlayer::TapAGenerator() {
  // A new item needs a free cell and costs energy. With neither, the turn passes on to `MakeRoom`.
  if (FreeCells() == 0 || Currencies::Energy() == 0) return false;
  std::vector<ItemRef> charged = FreeItems();
  std::erase_if(charged, [](const ItemRef& item) {
    return item->Definition->CategoryType != Category::container || !item->CanSpawnItem_WithClick();
  });
  if (charged.empty()) return false;
  const ItemRef best = MostHelpful(charged);
  // `MostHelpful` may find nothing that serves a customer. Any charged generator will do then.
  Tap(best ? best : charged.front());
  return true;
}

bool FingerPlayer::MakeRoom() {
  // Items are sold only when the board is full.
  if (FreeCells() > 0) return false;
  std::vector<ItemRef> spare = FreeItems();
  std::erase_if(spare, [](const ItemRef& item) {
    return !item->Definition->SellValue || Wanted(item->PrefabName) > 0;
  });
  if (spare.empty()) return false;
  // Sell an item that can't be merged any more, if there are at least two of its kind. Otherwise, sell the
  // item with the lowest level.
  const auto isOneTooMany = [](const ItemRef& item) {
    return !item->CanMerge() && Board().CountItems(item->PrefabName) > 1;
  };
  // Surplus items count as level 0 and so go before all others: a surplus item of level 9 is sold
  // before a single one of level 1. This tap selects the item, and the buttons below act on it.
  Tap(*std::ranges::min_element(spare, {}, [&isOneTooMany](const ItemRef& item) {
    return isOneTooMany(item) ? 0 : item->Definition->Level;
  }));
  return Tap("btn_Sell", 0.8) || Tap("btn_Delete", 0.8);
}

void FingerPlayer::ComeBackLater() {
  constexpr double Hours = 3;
  // The three hours are 10800 s. The wait afterwards gives the game time to come back before the
  // next look.
  hand_.LeaveFor(Hours * 3600);
  hand_.Wait(4);
}

// --- The finger -----------------------------------------------------------------------------------

bool FingerPlayer::Tap(std::string_view name, double pause) {
  const std::vector<Ref<SceneObject>> found = Eye::FindAll(name);
  const auto seen = std::ranges::find_if(found, [](const auto& object) { return Eye::Sees(*object); });
  // Several objects can share a name, so the finger gets the full path of the one that is seen.
  // The hand returns an empty text on success. After a failure there is no pause, and the caller
  // can try something else at once.
  if (seen == found.end() || !hand_.Tap({(*seen)->Path()}).empty()) return false;
  hand_.Wait(pause);
  return true;
}

void FingerPlayer::Tap(const ItemRef& item) {
  hand_.Tap(PlaceOf(item));
  hand_.Wait(0.6);
}

void FingerPlayer::Drag(const ItemRef& item, const ItemRef& onto) {
  // Both places are worked out before the finger moves, while both items still lie in their cells.
  hand_.Drag(PlaceOf(item), PlaceOf(onto));
  hand_.Wait(0.9);
}

}  // namespace tansy
