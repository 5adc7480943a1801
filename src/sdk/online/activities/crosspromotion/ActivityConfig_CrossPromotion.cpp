/*
 * Turns the text of the configuration into rewards and a list of games that can be found by their
 * ids. The constructor passes `Read` to `Load`, and `Read` reports success as its last step, after
 * the rewards were checked and the games collected.
 */
#include "sdk/online/activities/crosspromotion/ActivityConfig_CrossPromotion.h"

#include "sdk/online/promotion/PromotedApp.h"

namespace tansy {

namespace {

ActivityConfig_CrossPromotion::CrossPromotionInfo ReadApp(const Json& json) {
  // Names match in any case, so "android_id" is read as well as "Android_ID". A missing entry
  // gives an empty text.
  const auto text = [&json](std::string_view name) {
    const Json* value = json.FindIgnoringCase(name);
    return value ? value->ToText() : "";
  };
  return {.Android_ID = text("Android_ID"),
          .IOS_ID = text("IOS_ID"),
          .name = text("name"),
          .promotion_url = text("promotion_url"),
          .bg = text("bg"),
          .icon = text("icon"),
          .banner = text("banner")};
}

/// Checks the rewards in the configuration. Throws a JsonError if a reward has no name or no count, so that
/// the player never gets less than was intended.
void CheckRewards(const Json& rewards) {
  if (rewards.IsNull()) return;
  for (const Json& reward : rewards.Elements())
    if (!reward.Find("name") || !reward.Find("num"))
      throw JsonError("the reward " + reward.Quoted() + " lacks its name or its number");
}

}  // namespace

ActivityConfig_CrossPromotion::ActivityConfig_CrossPromotion(const std::string& text) {
  Load("The configuration of promoted games", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_CrossPromotion::Read(const Json& json) {
  Duration = Number(json["duration"]);
  // The check comes before the conversion, so a JsonError leaves `InstalledRewards` and the list
  // of games unfilled.
  CheckRewards(json["rewards"]);
  InstalledRewards = Rewards(json["rewards"], "CrossPromotion");
  Texture_url = json["texture_url"].ToText();
  // A game is kept only if `IsPackageName` accepts its Android id; an id for iOS alone is not
  // enough. The other games are skipped without failing the whole configuration.
  if (const Json& apps = json["app_info"]; apps.IsList())
    for (const Json& app : apps.Elements())
      if (CrossPromotionInfo info = ReadApp(app); IsPackageName(info.Android_ID))
        CrossPromotionInfos.push_back(std::move(info));
  // Without a usable game there is nothing to promote, so the state is not set to `Success`.
  if (!CrossPromotionInfos.empty()) LoadState = ActivityModuleState::Success;
}

const ActivityConfig_CrossPromotion::CrossPromotionInfo* ActivityConfig_CrossPromotion::Find(
    std::string_view packageId) const {
  // A game without an id for iOS has an empty `IOS_ID`, which an empty `packageId` would match.
  if (packageId.empty()) return nullptr;
  for (const CrossPromotionInfo& info : CrossPromotionInfos)
    if (info.Android_ID == packageId || info.IOS_ID == packageId) return &info;
  return nullptr;
}

}  // namespace tansy
