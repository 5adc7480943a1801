/*
 * Reads the dates, the texts and the gifts of a repeated activity. The state becomes `Success`
 * only at the end of `Read`.
 */
#include "sdk/online/activities/cyclegift2/ActivityConfig_CycleGift2.h"

namespace tansy {

ActivityConfig_CycleGift2::ActivityConfig_CycleGift2(const std::string& text) {
  Load("The configuration of the cycle gift", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_CycleGift2::Read(const Json& json) {
  // Both dates are required. Without them, nothing else is read and the state is not set to
  // `Success`.
  if (!TryReadDate(json["start"], StartDate) || !TryReadDate(json["end"], EndDate)) return;
  // The announcement is optional, so the result of the next call is ignored.
  NoticeDate = StartDate;
  TryReadDate(json["notice"], NoticeDate);
  Cycle = Number(json["cycle"]);
  OpenLevel = Number(json["open_lv"]);
  title = json["title"].ToText();
  desc = json["desc"].ToText();
  if (const Json* packages = json.Find("packages"))
    for (const Json& pack : packages->Elements())
      GiftPacks.push_back({.type = pack["type"].ToText(),
                           .payID = Number(pack["pay_id"]),
                           .cost = Number(pack["cost"]),
                           .rewards = Rewards(pack["rewards"], "cycle_pack")});
  LoadState = ActivityModuleState::Success;
}

}  // namespace tansy
