/*
 * Shows one side board as a cell and reacts to its buttons. `OnCreate` connects the taps once;
 * they read `type_` when they happen, so they act on the side board that `SetData` stored last.
 * `SetData` fills in the texts and pictures for the state and then chooses the visible button. A
 * tap on the lock button plays a short hint, and `lockTip_` keeps track of that animation.
 */
#include "game/events/dungeons/DungeonItem.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Sequence.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/dungeons/UIPanelData_Plot.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr const char* MoreTerm = "Obj/Dungeon/ButtonText1";
constexpr const char* LockedTerm = "Obj/Dungeon/DungeonTask/Button1";
constexpr const char* FinishEarlierOneTerm = "Obj/code/Text1";

}  // namespace

COMPONENT(DungeonItem)
MEMBERS_OF(DungeonItem, img_title, img_bg, text_title, text_des, btn_enter, btn_function, btn_lock, btn_plot,
           btn_entText, btn_funText, btn_lockText, btn_no_plot, btn_lockTipsText, img_sprites)

void DungeonItem::OnCreate() {
  btn_enter->Clicked.Add(this, [this] {
    if (hideAction) hideAction();
    MergeLevelManager::Instance().ShowMergePanelByLevelType(type_);
  });
  btn_plot->Clicked.Add(this,
                        [this] { UISystem::Instance().ShowUI(std::make_shared<UIPanelData_Plot>(type_)); });
  btn_lock->Clicked.Add(this, &DungeonItem::PlayLockTip);
}

void DungeonItem::SetData(const DungeonDefinition& definition, DungeonState state) {
  type_ = definition.type;
  text_title->SetText(Texts::Get(definition.GetTitle(state)));
  text_des->SetText(Texts::Get(definition.GetDescription(state)));
  ShowPicture(img_title, definition.GetPhoto(state));
  ShowPicture(img_bg, definition.GetBg(state));
  btn_entText->SetText(Texts::Get(Terms::Play));
  btn_funText->SetText(Texts::Get(MoreTerm));
  btn_lockText->SetText(Texts::Get(LockedTerm));
  btn_lockTipsText->SetText(Texts::Get(FinishEarlierOneTerm));

  // With `conduct` the cell shows the enter button and the photo, with `locked` only the lock
  // button, and with `finished` neither. Each of them is set in both directions because the cell
  // is reused and may have shown another state before.
  btn_enter->Object().SetActive(state == DungeonState::conduct);
  img_title->GetNode().Parent()->Object().SetActive(state == DungeonState::conduct);
  btn_lock->Object().SetActive(state == DungeonState::locked);
  btn_function->Object().SetActive(false);
  btn_plot->Object().SetActive(false);
  btn_no_plot->SetActive(false);
  btn_lockTipsText->Object().SetActive(false);
}

// Leaves the image as it is if no sprite has this name. Null entries in the list are skipped.
void DungeonItem::ShowPicture(const Ref<Image>& image, const std::string& name) const {
  for (const std::shared_ptr<const Sprite>& sprite : img_sprites)
    if (sprite && sprite->name == name) image->SetSprite(sprite);
}

void DungeonItem::PlayLockTip() {
  // Taps during the animation are ignored; otherwise the hint would jump back to its start in the
  // middle of the movement.
  if (lockTip_.IsPlaying()) return;
  const Ref<Text> tip = btn_lockTipsText;
  const Ref<Node> node = &tip->GetNode();
  // The previous run ended at height 0, so the hint has to go back to its start before it becomes
  // active again.
  node->SetLocalPosition({160, -100, 0});
  tip->SetAlpha(0);
  tip->Object().SetActive(true);
  // The hint rises from -100 to -25 in 0.3 seconds while it fades in. It rests until 0.5 seconds,
  // then moves up to 0 and fades out by 0.7 seconds. The fade-in ends at 0.31 seconds, so the two
  // fades don't overlap.
  lockTip_ = Sequence()
                 .Insert(0, Tween::LocalY(node, -25, 0.3f))
                 .Insert(0.01f, Tween::Alpha(tip, 1, 0.3f))
                 .Insert(0.5f, Tween::LocalY(node, 0, 0.2f))
                 .Insert(0.5f, Tween::Alpha(tip, 0, 0.2f))
                 .Call(tip.Get(), [tip] { tip->Object().SetActive(false); });
}

}  // namespace tansy
