/*
 * Turns rewards into and out of short texts and JSON, and adds up their counts. Both readers leave
 * the choice of the subtype to `UserModel`, so a name means the same in a text and in JSON.
 */
#include "game/story/user/SystemAwardItem.h"

#include "base/Numbers.h"
#include "game/story/user/UserModel.h"

namespace tansy {

SystemAwardItem SystemAwardItem::FromSystemId(std::string_view systemId, int num) {
  SystemAwardItem item;
  UserModel::GetTypeBySystemId(systemId, item.type, item.subType);
  item.num = num;
  return item;
}

SystemAwardItem SystemAwardItem::FromText(std::string_view text, TrackGotSource trackSource) {
  // Only the first two parts of the text matter to this call. The count follows the last hyphen;
  // without a hyphen, `npos + 1` wraps to 0 and the whole text is tried as a number.
  SystemAwardItem item = FromSystemId(text, 0);
  // If the count isn't a number, it stays 0.
  TryParseInt32(text.substr(text.rfind('-') + 1), item.num);
  item.trackSource = trackSource;
  return item;
}

SystemAwardItem SystemAwardItem::FromJson(const CustomJSONObject& json) {
  // The type has to be known first, because it decides whether the subtype is read as a text, as
  // an enum name or as 0.
  const auto type = static_cast<SysteItemType>(json.GetInt("type"));
  return {type, UserModel::GetSystemItemSubtype(type, json.GetString("subType")), json.GetInt("num"),
          static_cast<TrackGotSource>(json.GetInt("trackSource"))};
}

CustomJSONObject SystemAwardItem::SerializeToJson() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Add("type", static_cast<int32_t>(type));
  json.Add("subType", SubtypeText(subType));
  json.Add("num", num);
  json.Add("trackSource", static_cast<int32_t>(trackSource));
  return json;
}

std::string SystemAwardItem::ToString() const {
  return "[SystemAwardItem] type = " + EnumText(type) + ", subType = " + SubtypeText(subType) +
         ", num = " + std::to_string(num);
}

int SystemAwardItem::GetAwardNum(const std::vector<SystemAwardItem>& awardItems, SysteItemType type,
                                 const std::optional<SystemItemSubtype>& subType) {
  int sum = 0;
  for (const SystemAwardItem& item : awardItems)
    if (item.type == type && (!subType || item.subType == *subType)) sum += item.num;
  return sum;
}

}  // namespace tansy
