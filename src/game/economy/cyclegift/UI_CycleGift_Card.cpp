#include "game/economy/cyclegift/UI_CycleGift_Card.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/economy/packs/PackGrant.h"
#include "game/shell/names/Terms.h"
#include "game/shell/services/AdManager.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/services/AnalyticsUtils.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

namespace tansy {

using Osprey::Analytics::AnalyticsUtils;

COMPONENT(UI_CycleGift_Card)
MEMBERS_OF(UI_CycleGift_Card, item1GO, item2GO, itemRoot1, itemRoot2, tmp_count1, tmp_count2, tip1, tip2,
           t_More, btn_buy, bgGreen, bgPurple, tmp_buy, tmp_ad, icon_Lock, frame, bg1, bg2, floor1, floor2)

namespace {

constexpr const char* Label = "cyclegift2";
/// Position of the reward cells, relative to the middle of the card. `Height` is their y. If there are two
/// cells, `Aside` is how far each is to the left or right; a single cell is in the middle.
constexpr float Aside = 108, Height = 25;

bool IsVideo(const Cycle2Pack& pack) { return pack.type == "ad" || pack.type == "ads"; }
/// Returns whether the player has to watch a video to take the pack. A pack is free if this version of the
/// game knows none of its rewards. The player then gets nothing, but can go on to the next pack.
bool CostsVideo(const Cycle2Pack& pack) { return IsVideo(pack) && !RewardsOf(pack.rewards).empty(); }
bool IsSold(const Cycle2Pack& pack) { return pack.type == "pay"; }

void Track(int32_t index, int32_t last) {
  if (index == 0) AnalyticsUtils::TrackActivityStart(Label, "");
  AnalyticsUtils::TrackActivityStep(Label, index + 1);
  if (index == last) AnalyticsUtils::TrackActivityEnd(Label);
}

}  // namespace

struct UI_CycleGift_Card::Place {
  Ref<SceneObject> object;
  Ref<Node> root;
  Ref<Text> count;
  Ref<ShowItemInfo> tip;
};

void UI_CycleGift_Card::OnBegin() { btn_buy->Clicked.Add(this, &UI_CycleGift_Card::Buy); }

void UI_CycleGift_Card::Refresh(int32_t current, int32_t index, int32_t last, const Cycle2Pack& pack,
                                std::function<void()> claimed) {
  currentIndex = current;
  cardIndex = index;
  lastIndex_ = last;
  cyclePackInfo = pack;
  onClaimed_ = std::move(claimed);
  const bool isNext = index == current, isVideo = CostsVideo(pack), isSold = IsSold(pack);
  icon_Lock->SetActive(!isNext);
  frame->SetActive(isNext);
  btn_buy->SetInteractable(true);
  bgGreen->SetActive(!isVideo);
  bgPurple->SetActive(isVideo);
  tmp_ad->SetText(Texts::Get(Terms::Free));
  tmp_buy->SetText(Texts::Get(isSold ? "Offers/Take" : Terms::Free));
  for (const Ref<Image>& ground : {bg1, bg2}) ground->SetSprite(isSold ? floor2 : floor1);
  ShowRewards();
}

void UI_CycleGift_Card::ShowRewards() {
  const std::vector<MergeRewardItem> rewards = RewardsOf(cyclePackInfo.rewards);
  const bool areTwo = rewards.size() > 1;
  Show({item1GO, itemRoot1, tmp_count1, tip1}, icons_[0], rewards.empty() ? nullptr : &rewards[0],
       areTwo ? -Aside : 0);
  Show({item2GO, itemRoot2, tmp_count2, tip2}, icons_[1], areTwo ? &rewards[1] : nullptr, Aside);
  if (!t_More) return;
  const auto more = static_cast<int32_t>(rewards.size()) - 2;
  ShowTag(t_More, more > 0 ? Format("+{0}", more) : "");
}

void UI_CycleGift_Card::Show(const Place& place, IconSlot& icon, const MergeRewardItem* reward, float x) {
  place.object->SetActive(reward);
  if (!reward) return;
  place.object->GetNode().SetLocalPosition({x, Height, 0});
  const std::string shown = reward->ShowRewardPrefabName();
  if (!icon.Shows(shown)) icon.Show(shown, place.root);
  place.count->SetText(IconSlot::CountText(reward->num));
  place.tip->Object().SetActive(!reward->IsCurrency());
  if (!reward->IsCurrency()) place.tip->RefreshPrefabName(shown);
}

void UI_CycleGift_Card::Buy() {
  if (!Activity_CycleGift2::Instance().CanBuy(cardIndex) || !rest_.AcceptTap()) return;
  // The player gets the pack even if the panel was closed during the video.
  const auto take = [self = Ref<UI_CycleGift_Card>(this), index = cardIndex,
                     rewards = RewardsOf(cyclePackInfo.rewards)] {
    GrantPack(rewards, "CycleGift");
    Activity_CycleGift2::Instance().ClaimReward(index);
    if (self && self->onClaimed_) self->onClaimed_();
  };
  if (CostsVideo(cyclePackInfo))
    AdManager::PlayAd(btn_buy->GetNode().Position(), AdManager::ADTag::CycleGift, take);
  else if (IsVideo(cyclePackInfo) || IsSold(cyclePackInfo) || cyclePackInfo.type == "free")
    take();
  Track(cardIndex, lastIndex_);
}

}  // namespace tansy
