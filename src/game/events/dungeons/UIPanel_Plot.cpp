/*
 * Shows the unlocked plots of one dungeon type as pages with dots and two arrows. Opening loads
 * the list and picks the first page; the arrows then go through `TurnPages`, which wraps the index
 * and leaves the drawing to `ShowPage`. Both rely on `plotDefinitionList` staying as it was
 * loaded.
 */
#include "game/events/dungeons/UIPanel_Plot.h"

#include "engine/assets/Texts.h"
#include "engine/ui/controls/Button.h"
#include "game/events/dungeons/PlotManager.h"
#include "game/events/dungeons/UIPanelData_Plot.h"
#include "game/shell/assets/ImageSpritesContainer.h"

namespace tansy {

COMPONENT(UIPanel_Plot)
DERIVED_MEMBERS_OF(UIPanel_Plot, UIPanelBase, Btn_Close, Btn_TweenLeft, Btn_TweenRight, t_Title, t_Name,
                   t_Desc, tipItemBgs, tipItems, img_icon, ImageSprites)

void UIPanel_Plot::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(Btn_Close);
  Btn_TweenLeft->Clicked.Add(this, [this] { TurnPages(-1); });
  Btn_TweenRight->Clicked.Add(this, [this] { TurnPages(1); });
}

Routine UIPanel_Plot::OnShowUI() {
  // Without a request, the type from the last opening stays in use.
  if (const auto request = RequestAs<UIPanelData_Plot>()) dungeonType = request->dungeonType;
  plotDefinitionList = PlotManager::Instance().TryGetPlotDataByDungeonType(dungeonType);
  // With 5 dots and 3 plots, the first three dots are shown.
  for (size_t i = 0; i < tipItemBgs.size(); ++i) tipItemBgs[i]->SetActive(i < plotDefinitionList.size());
  for (const Ref<Button>& arrow : {Btn_TweenLeft, Btn_TweenRight})
    arrow->Object().SetActive(plotDefinitionList.size() > 1);
  ShowPage(plotDefinitionList.empty() ? -1 : 0);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Plot::TurnPages(int32_t pages) {
  const int32_t count = static_cast<int32_t>(plotDefinitionList.size());
  // Adding `count` keeps the sum from going below zero: of 3 pages, back from 0 gives (0 - 1 + 3)
  // % 3 = 2, and on from 2 gives (2 + 1 + 3) % 3 = 0.
  if (count > 0) ShowPage((curIndex + pages + count) % count);
}

void UIPanel_Plot::ShowPage(int32_t index) {
  curIndex = index;
  for (size_t i = 0; i < tipItems.size(); ++i) tipItems[i]->SetActive(static_cast<int32_t>(i) == index);
  // Index -1 means no page: all highlights are off by now, and texts and picture stay as they
  // were.
  if (index < 0) return;
  const PlotDefinition& plot = plotDefinitionList[static_cast<size_t>(index)];
  t_Title->SetText(Texts::Get(plot.plotTitle));
  t_Name->SetText(Texts::Get(plot.plotName));
  t_Desc->SetText(Texts::Get(plot.plotDesc));
  // If no picture is found, the image keeps its previous one.
  if (const auto picture = ImageSprites ? ImageSprites->GetSprite(plot.pic) : nullptr)
    img_icon->SetSprite(picture);
}

}  // namespace tansy
