/*
 * Draws the heading of one area in one of three ways: open area of the town, closed area of the
 * town, or dungeon. `Refresh` looks the area up, switches the layouts and hands over to one of the
 * three private methods, which fill in texts and pictures. An unknown id leaves the heading as it
 * was.
 */
#include "game/tasks/lists/TaskGroupItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/controls/Button.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/TopPopupData.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(TaskGroupItem)
MEMBERS_OF(TaskGroupItem, MainLineBg, MainLineBgLocked, MainLineTaskGO, MainLineUnLocked, MainLineLocked,
           t_MainLineName, t_MainLineDescription, t_MainLineDescriptionLocked, t_Show, t_FinishCount,
           btn_showLocked, s_progress, trans_group, DungeonTaskGO, t_DungeonName, t_DungeonDescription,
           img_title, spritesContainer, img_bg, DungeonLockedMask, DungeonLockedIcon)

void TaskGroupItem::Refresh(const std::string& areaId, bool Unlocked) {
  const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
  if (!area) return;
  const bool isDungeon = areaId.starts_with("Map_Dungeon");
  MainLineTaskGO->SetActive(!isDungeon);
  DungeonTaskGO->SetActive(isDungeon);
  if (isDungeon) return ShowDungeon(*area, Unlocked);
  MainLineUnLocked->SetActive(Unlocked);
  MainLineLocked->SetActive(!Unlocked);
  MainLineBg->Object().SetActive(Unlocked);
  t_MainLineName->SetText(Texts::Get(area->key_Title));
  if (Unlocked)
    ShowOpenArea(*area);
  else
    ShowNewArea(*area);
}

void TaskGroupItem::ShowOpenArea(const AreaItem& area) {
  MainLineBg->SetSprite(spritesContainer->GetSprite(area.id));
  t_MainLineDescription->SetText(Texts::Get(area.key_Desc_Task));
  const auto* const tasks = TaskConfig::Current().tasksOfOneMapDic.Find(area.id);
  if (!tasks) return;
  const size_t finished = GameManager::Instance()->User->GetTasks(area.id, {TaskStatus::Finish}).size();
  // With 3 of 12 tasks finished the slider gets 0.25, and the label is made from the slider's
  // value as "25%".
  s_progress->SetValue(static_cast<float>(finished) / static_cast<float>(tasks->size()));
  t_FinishCount->SetText(Format("{0:#0}%", s_progress->Value() * 100));
}

void TaskGroupItem::ShowNewArea(const AreaItem& area) {
  if (const OpenedArea* const opened = OpenedArea::Find(area.id))
    MainLineBgLocked->SetSprite(spritesContainer->GetSprite(opened->picture));
  t_Show->SetText(Texts::Get(Terms::Show));
  // `Refresh` can run many times for one heading, and each run for a closed area adds the handler
  // again. Without clearing, one tap would run it several times.
  btn_showLocked->Clicked.Clear();
  btn_showLocked->Clicked.Add(this, [] {
    UISystem::Instance().HideUI(Consts::UIPanel_AllTask);
    UISystem::Instance().ShowUI(std::make_shared<TopPopupData>(TopResourceType::Exp));
  });
}

void TaskGroupItem::ShowDungeon(const AreaItem& area, bool isOpen) {
  // This picture is switched on its own in `Refresh`, which returns early for dungeons, so it has
  // to be hidden here.
  MainLineBg->Object().SetActive(false);
  DungeonLockedIcon->SetActive(!isOpen);
  DungeonLockedMask->SetActive(!isOpen);
  const Wording name = Texts::Get(area.key_Title);
  t_DungeonName->SetText(name);
  t_DungeonDescription->SetText(isOpen ? Texts::Get(area.key_Desc_Task)
                                       : name + Texts::Get("Obj/Dungeon/code/Text"));
  // `Refresh` calls this only for ids that start with "Map_Dungeon", so the prefix can be cut off:
  // "Map_Dungeon2" becomes "Dungeon2", with the sprites "Dungeon2Photo" and "Dungeon2Bright".
  const std::string dungeon = area.id.substr(std::string_view("Map_").size());
  img_title->SetSprite(spritesContainer->GetSprite(dungeon + "Photo"));
  img_bg->SetSprite(spritesContainer->GetSprite(dungeon + "Bright"));
}

}  // namespace tansy
