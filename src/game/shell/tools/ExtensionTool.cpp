/*
 * Stateless helpers, apart from the button atlas, which is kept after it has been loaded. Parsers
 * return whether they succeeded and write the outcome to a reference argument, which they reset
 * first, so that no old value survives a failure. The date functions convert to UTC or take the
 * current time from `TimerSystem`: the device's clock for single dates, the server's clock for the
 * rest of the day. The functions for looks map enum values to sprite names and colours, and so
 * depend on the order of the enumerators.
 */
#include "game/shell/tools/ExtensionTool.h"

#include <algorithm>
#include <array>

#include "base/Bytes.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/core/App.h"
#include "engine/ui/layout/Layout.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* ButtonAtlas = "ProfileBtnSprite";
constexpr size_t ComparedParts = 4;

constexpr std::pair<std::string_view, std::string_view> ShownNames[] = {
    {"gems", "Diamonds"}, {"gem", "Diamonds"},          {"diamonds", "Diamonds"}, {"coins", "Coins"},
    {"coin", "Coins"},    {"taskcoins", "Coins"},       {"taskcoin", "Coins"},    {"energy", "Energy"},
    {"exp", "exp"},       {"battlepass", "Battlepass"},
};

// The third name is misspelt here because the sprite in the atlas has this name.
constexpr std::array ButtonSprites = {
    "BtnPurple1", "BtnPurple2", "BtnPerple3", "BtnGrey1", "BtnGrey2", "BtnGrey3", "BtnGreen1", "BtnGreen2",
    "BtnGreen3",  "BtnBlue0",   "BtnBlue1",   "BtnBlue2", "BtnBlue3", "BtnRed1",  "BtnRed2",   "BtnRed3"};

// Scales each channel from 0-255 to 0-1, so 255 becomes 1.
constexpr Color FromBytes(int red, int green, int blue) {
  return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255};
}

}  // namespace

// --- Rewards ----------------------------------------------------------------------------------

bool ExtensionTool::TryParseMergeRewardItem(std::string_view text, MergeRewardItem& reward) {
  reward = MergeRewardItem::StringToItem(text);
  // An empty name marks a failed parse. The reset also clears other fields that the parser may
  // have filled.
  if (reward.name.empty()) reward = {};
  return !reward.name.empty();
}

bool ExtensionTool::TryParseMergeRewardItemPool(const std::string& poolID, std::string_view text,
                                                MergeRewardItemPool& pool) {
  // The pool is replaced before the text is checked, so an empty text still leaves a new pool with
  // this id.
  pool = MergeRewardItemPool(poolID);
  if (text.empty()) return false;
  for (const std::string& piece : Split(text, ";")) {
    // The number in an entry is its weight, not an amount: "Wood_1,10" adds one Wood_1 with weight
    // 10.
    if (const auto entry = MergeRewardItem::Parse(piece))
      pool.TryAddMergeRewardItem({{entry->name, 1, ""}, entry->num});
    else
      Log::Error("data error！" + std::string(text));
  }
  return true;
}

// Compares whole names, ignoring case: "GEM" gives "Diamonds", while a name that isn't in the
// table, such as "Wood_1", is returned unchanged.
std::string ExtensionTool::GetShowPrefabName(std::string_view name) {
  for (const auto& [word, shown] : ShownNames)
    if (EqualsIgnoringCase(name, word)) return std::string(shown);
  return std::string(name);
}
std::string ExtensionTool::GetShowPrefabName(const MergeRewardItem& reward) {
  return GetShowPrefabName(reward.name);
}

// --- Days and times -----------------------------------------------------------------------------

bool ExtensionTool::IsDateToday(const DateTime& date, const DateTime& now) {
  return date.UtcDate() == now.UtcDate();
}
bool ExtensionTool::IsDateBeforeToday(const DateTime& date, const DateTime& now) {
  return date.UtcDate() < now.UtcDate();
}
bool ExtensionTool::IsTheSameMonth(const DateTime& date, const DateTime& now) {
  // Both dates are converted before their parts are read, since near midnight the month can differ
  // between time zones. The year is compared too, so that March of two different years doesn't
  // match.
  const DateTime a = date.ToUtc(), b = now.ToUtc();
  return a.Year() == b.Year() && a.Month() == b.Month();
}

// A date that equals the current time counts as passed.
bool ExtensionTool::IsDateSmallerThanNow(const DateTime& date) { return date <= TimerSystem::UtcNow(); }
TimeSpan ExtensionTool::RemainTime(const DateTime& date) { return date - TimerSystem::UtcNow(); }

int ExtensionTool::RemainSecondToday() {
  const DateTime now = TimerSystem::ServerUtcNow().ToUtc();
  // At 23:59:30 this is 86400 - 82800 - 3540 - 30 = 30; at midnight it is the full 86400.
  return 86400 - 3600 * now.Hour() - 60 * now.Minute() - now.Second();
}

std::string ExtensionTool::GetFormatTime(TimeSpan span, int strTypeCount) {
  std::string text;
  if (span < TimeSpan()) return text;
  // Adds a unit only if it isn't zero, and counts it in `strTypeCount`, which limits the smaller
  // units below. Starting from 0, 1 day, 5 hours and 3 minutes gives "1d5h", as the count is 2
  // before the minutes. Without the 5 hours it gives "1d3m".
  const auto add = [&](int count, char unit) {
    if (count <= 0) return;
    text += std::to_string(count) + unit;
    ++strTypeCount;
  };
  add(span.Days(), 'd');
  add(span.Hours(), 'h');
  if (strTypeCount <= 1) add(span.Minutes(), 'm');
  // Seconds are left out as soon as there is a full day, even if the count would allow them.
  if (strTypeCount <= 1 && span.Days() == 0) add(span.Seconds(), 's');
  return text;
}

// --- Versions and ids -------------------------------------------------------------------------------

bool ExtensionTool::TryCompareAppVersion(std::string_view first, std::string_view second, int& result) {
  result = 0;
  if (first.empty() || second.empty()) return false;
  const std::vector<std::string> a = Split(first, "."), b = Split(second, ".");
  // Stops at the first difference, so later parts aren't even parsed. Parts are compared as
  // numbers: "1.10" is later than "1.9".
  for (size_t i = 0; i < ComparedParts && i < std::max(a.size(), b.size()) && result == 0; ++i) {
    // If one version has more parts than the other, it counts as the later one, even if its additional parts
    // are 0.
    if (i >= a.size() || i >= b.size()) {
      result = i < a.size() ? 1 : -1;
      break;
    }
    int32_t ours = 0, theirs = 0;
    // `result` is still 0 here, because the loop only continues while all earlier parts are equal.
    if (!TryParseInt32(a[i], ours) || !TryParseInt32(b[i], theirs)) return false;
    result = (ours > theirs) - (ours < theirs);
  }
  return true;
}

std::string ExtensionTool::GenerateUniqueID() {
  // The GUID keeps ids apart that are created in the same millisecond.
  return std::to_string(TimerSystem::UtcNow().UnixMilliseconds()) + NewGuid();
}

std::string ExtensionTool::GetVersionInfo() {
  return App::Platform() + " v" + Osprey::KestrelSdk::Instance().AppVersion();
}

// --- Looks ----------------------------------------------------------------------------------------------

std::string ExtensionTool::GetBtnSpriteName(MergeUIBtnType type) {
  const auto index = static_cast<size_t>(type);
  // `ButtonSprites` must keep the order of `MergeUIBtnType`. A value outside the table gets the
  // green default; a negative one becomes a huge index and ends up there too.
  return index < ButtonSprites.size() ? ButtonSprites[index] : "BtnGreen2";
}

std::shared_ptr<const Sprite> ExtensionTool::GetBtnSprite(MergeUIBtnType type) {
  // While no atlas is stored, each call requests it again; afterwards the stored one is reused.
  if (!*btnSpriteAtlas)
    AssetSystem::Instance().LoadAsset<SpriteAtlas>(
        ButtonAtlas, [](const Asset<SpriteAtlas>& atlas) { *btnSpriteAtlas = atlas; });
  return *btnSpriteAtlas ? (*btnSpriteAtlas)->Find(GetBtnSpriteName(type)) : nullptr;
}

Color ExtensionTool::GetUIBtnLabelEffectColor(MergeUILabelType type) {
  using enum MergeUILabelType;
  // These range checks need the shades of a colour to stay next to each other in the enum. Values
  // that match no case get the last colour.
  if (type >= Purple1 && type <= Purple3) return FromBytes(125, 8, 140);
  if (type >= Grey1 && type <= Grey3) return Color::Black;
  if (type >= Blue0 && type <= Blue3) return FromBytes(8, 89, 140);
  if (type == Brown) return FromBytes(175, 70, 74);
  if (type == Cyan) return FromBytes(83, 101, 131);
  return FromBytes(10, 99, 5);
}

std::shared_ptr<const Sprite> ExtensionTool::Texture2DToSprite(std::shared_ptr<const Texture> texture) {
  return Sprite::Whole(std::move(texture));
}

void ExtensionTool::ForceRebuildLayoutImmediate(Ref<Layout> group) { group->RebuildNow(); }

// --- Texts ----------------------------------------------------------------------------------------

std::string ExtensionTool::GetString(const CustomJSONObject& dictionary, std::string_view key) {
  const CustomJSONObject value = dictionary.isDict() ? dictionary[key] : CustomJSONObject();
  return value ? value.ToString() : "";
}

bool ExtensionTool::IsNumeric(std::string_view text) {
  // The check for an empty text is needed because `all_of` is true for an empty range. Signs and
  // decimal points are rejected, so "-5" and "1.5" aren't numeric.
  return !text.empty() &&
         std::all_of(text.begin(), text.end(), [](char digit) { return digit >= '0' && digit <= '9'; });
}

}  // namespace tansy
