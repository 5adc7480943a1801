#include "sdk/online/activities/cyclegift2/ActivityConfig_CycleGift2.h"

#include "base/Guard.h"

namespace tansy {

using Osprey::RewardPacks::RewardPackContainer;

namespace {

int32_t Number(const Json& json) { return json.IsNull() ? 0 : json.ToInt(); }

bool TryReadDate(const Json& json, DateTime& date) {
  return DateTime::TryParse(json.ToText(), ZoneIfNone::Utc, date);
}

Cycle2Pack ReadPack(const Json& json) {
  constexpr const char* source = "cycle_pack";
  return {.type = json["type"].ToText(),
          .payID = Number(json["pay_id"]),
          .cost = Number(json["cost"]),
          .rewards = RewardPackContainer::JArrayToContainer(json["rewards"], source)
                         .value_or(RewardPackContainer(source, ""))};
}

}  // namespace

ActivityConfig_CycleGift2::ActivityConfig_CycleGift2(const std::string& text) {
  LoadState = ActivityModuleState::Closed;
  if (!text.empty() && !RunGuarded("The configuration of the cycle gift", [&] { Read(text); }))
    LoadState = ActivityModuleState::Error;
}

void ActivityConfig_CycleGift2::Read(const std::string& text) {
  const Json json = Json::Parse(text);
  json.Members();  // Anything but an object is an error.
  if (!TryReadDate(json["start"], StartDate) || !TryReadDate(json["end"], EndDate)) return;
  NoticeDate = StartDate;
  TryReadDate(json["notice"], NoticeDate);
  Cycle = Number(json["cycle"]);
  OpenLevel = Number(json["open_lv"]);
  title = json["title"].ToText();
  desc = json["desc"].ToText();
  if (const Json* packages = json.Find("packages"))
    for (const Json& pack : packages->Elements()) GiftPacks.push_back(ReadPack(pack));
  LoadState = ActivityModuleState::Success;
}

}  // namespace tansy
