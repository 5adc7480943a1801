/*
 * Converts mails from and to JSON, and decides when a mail ends and which app versions it is for.
 * `ReadJson` copies the members that are present, shortens the texts and reads the gift last, so
 * that an error in the gift doesn't cost the rest of the mail. `WriteJson` writes the same member
 * names, with the gift as a list that `ReadGift` accepts.
 */
#include "sdk/online/mail/MailData.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/text/RichText.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy::Osprey::Mail {

using RewardPacks::RewardPackContainer;

namespace {

void Take(const Json& json, std::string& field) { field = json.ToText(); }
void Take(const Json& json, int64_t& field) {
  // Unreadable text counts as 0. For `expired_time`, this means that the mail ends by the
  // three-day rule.
  if (!TryParseInt64(json.ToText(), field)) field = 0;
}
void Take(const Json& json, bool& field) {
  if (!TryParseBool(json.ToText(), field)) field = false;
}

RewardPackContainer ReadGift(const Json& json) {
  RewardPackContainer gift("mail", "");
  // The gift may be a list or a text that contains one as JSON.
  const Json list = json.IsText() ? Json::Parse(json.ToText()) : json;
  for (const Json& pack : list.Elements()) {
    int32_t count = 0;
    pack.Members();  // Throws if `pack` is not an object.
    // A pack without a name or with an unreadable count is skipped, and the other packs still
    // count.
    if (pack.Find("name") && TryParseInt32(pack["num"].ToText(), count))
      gift.AddReward({pack["name"].ToText(), count, "", pack["target"].ToText()});
  }
  return gift;
}

}  // namespace

DateTime MailData::EndTime() const {
  // For example, a mail with `record_time` 86400000 (one day) and `expired_time` 0 ends at
  // 345600000 (four days).
  return expired_time >= 1 ? DateTime::FromUnixMilliseconds(expired_time)
                           : CreateTime() + TimeSpan::FromDays(3);
}

bool MailData::IsExpired() const { return Timer::TimerSystem::UtcNow() > EndTime(); }

bool MailData::IsParaConform() const {
  if (!IsSystem()) return false;
  // Any other `para1`, or an empty `para2`, means that the mail is for all versions.
  if ((para1 != "version" && para1 != "update") || para2.empty()) return true;
  const std::vector<std::string> versions = Split(para2, ",");
  const std::string own = KestrelSdk::Instance().AppVersion();
  // Versions must match exactly: "1.2,1.3" admits 1.3 but not 1.3.1.
  return std::find(versions.begin(), versions.end(), own) != versions.end();
}

MailData MailDataJsonConverter::ReadJson(const Json& json) {
  json.Members();  // Throws if `json` is not an object.
  MailData mail;
  const auto take = [&json](const char* name, auto& field) {
    // A missing member keeps its default, so `type` stays "default".
    if (const Json* const value = json.Find(name)) Take(*value, field);
  };
  take("id", mail.id);
  take("type", mail.type);
  take("record_time", mail.record_time);
  take("expired_time", mail.expired_time);
  take("is_read", mail.is_read);
  take("is_delete", mail.is_delete);
  take("subtype", mail.subtype);
  take("title", mail.title);
  take("content", mail.content);
  take("link", mail.link);
  take("received", mail.received);
  take("para1", mail.para1);
  take("para2", mail.para2);
  mail.title = ShortText(mail.title);
  mail.content = ShortText(mail.content);
  try {
    // If one pack throws, `mail.gift` isn't assigned, so the packs before it are dropped, too.
    if (!json["gift"].ToText().empty()) mail.gift = ReadGift(json["gift"]);
  } catch (const JsonError& error) {
    mail.isGiftUnreadable = true;
    Log::Warning("The gift of mail " + mail.ID() + " can't be read: " + error.Message());
  }
  return mail;
}

Json MailDataJsonConverter::WriteJson(const MailData& mail) {
  Json gift = Json::List();
  for (const RewardPacks::RewardPack& pack : mail.gift.Rewards()) {
    Json one = Json::Object{{"name", pack.Name}, {"num", pack.Num}};
    if (!pack.Target().empty()) one.Set("target", pack.Target());
    gift.Append(std::move(one));
  }
  return Json::Object{{"type", mail.type},
                      {"id", mail.id},
                      {"record_time", mail.record_time},
                      {"expired_time", mail.expired_time},
                      {"is_read", mail.is_read},
                      {"is_delete", mail.is_delete},
                      {"subtype", mail.subtype},
                      {"title", mail.title},
                      {"content", mail.content},
                      {"link", mail.link},
                      {"received", mail.received},
                      {"gift", std::move(gift)},
                      {"para1", mail.para1},
                      {"para2", mail.para2}};
}

}  // namespace tansy::Osprey::Mail
