/*
 * Turns the JSON texts of the daily goals into configuration objects: one text has the general
 * settings and the weekly chests, and a separate text for each day has the goals by tier. Simple
 * values are read leniently: if one is missing or can't be parsed, the field keeps its default. A
 * JSON error, in contrast, discards the whole text, so that no half-read configuration is used.
 */
#include "game/goals/daily/DailyTaskConfig.h"

#include <algorithm>
#include <utility>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Numbers.h"

namespace tansy {

namespace {

constexpr int32_t MostGroups = 100;

// These overloads let `Read` choose the parser by the type of the field.
bool Parse(const std::string& text, int32_t& value) { return TryParseInt32(text, value); }
bool Parse(const std::string& text, bool& value) { return TryParseBool(text, value); }
// A time without a zone is taken as UTC. The result is converted to UTC too, as it is later
// compared with the server's UTC time.
bool Parse(const std::string& text, DateTime& value) {
  if (!DateTime::TryParse(text, ZoneIfNone::Utc, value)) return false;
  value = value.ToUtc();
  return true;
}

/// Reads the value for `key` from a JSON object. If the key is missing or its text can't be parsed, returns
/// false and leaves `value` unchanged.
template <class Value>
bool Read(const Json& json, std::string_view key, Value& value) {
  const Json* const found = json.Find(key);
  return found && Parse(found->ToText(), value);
}

// The name has to match exactly, including case. An unknown name gives `none`, and `IsReached`
// never treats such a goal as reached.
dailyTaskType TypeOf(const std::string& objective) {
  static const std::pair<std::string, dailyTaskType> types[] = {{"SpendGem", dailyTaskType::spendGem},
                                                                {"SpendCoin", dailyTaskType::spendCoin},
                                                                {"Merge", dailyTaskType::merge},
                                                                {"GetCoins", dailyTaskType::getCoins}};
  for (const auto& [name, type] : types)
    if (name == objective) return type;
  return dailyTaskType::none;
}

DailyTaskGoal ParseGoalTask(const Json& json) {
  DailyTaskGoal goal;
  goal.goalID = json["GoalID"].ToText();
  goal.objectiveType = TypeOf(json["Objective_Type"].ToText());
  goal.targetCategory = json["Target_Category"].ToText();
  // `Count` is either a number or the word `TaskScore`. With the word, the next line can't parse a
  // number and `needCount` stays 0.
  goal.needTaskScore = json["Count"].ToText() == "TaskScore";
  Read(json, "Count", goal.needCount);
  Read(json, "TaskScore", goal.taskScore);
  goal.taskReward = MergeRewardItem::Parse(json["Reward"].ToText()).value_or(MergeRewardItem());
  Read(json, "Points", goal.weekPoints);
  goal.desc_Key = json["Desc"].ToText();
  // Limits the group index, because `GetShowDailyTask` counts through all indexes up to the
  // visible one. A value of 5000 becomes 100.
  if (Read(json, "ishide", goal.isHide)) goal.isHide = std::min(goal.isHide, MostGroups);
  return goal;
}

DailyTaskDailyConfigItem ReadTier(const Json& json) {
  DailyTaskDailyConfigItem tier;
  if (json["Goals"].IsList())
    for (const Json& entry : json["Goals"].Elements()) {
      // Both maps share this one object, so a lookup by id and one by group give the same goal.
      const auto goal = std::make_shared<const DailyTaskGoal>(ParseGoalTask(entry));
      tier.goals.Set(goal->goalID, goal);
      tier.goalsByIsHide[goal->isHide].push_back(goal);
    }
  MergeRewardItem reward{json["final_reward"]["name"].ToText()};
  // The final reward is set only if it has both a name and a readable number; otherwise it keeps
  // its default.
  if (!reward.name.empty() && Read(json["final_reward"], "num", reward.num))
    tier.finalReward = std::move(reward);
  return tier;
}

}  // namespace

int32_t DailyTaskGoal::GetCount(int32_t lv) const {
  if (!needTaskScore) return needCount;
  // Don't combine these calculations into one: each intermediate result is rounded to float, which can change
  // the target. With a `taskScore` of 100, the target for `lv` 5 is 121, not 120.
  const float growth = static_cast<float>(lv - 1) * 0.05f;
  const float factor = growth + 1;
  const float target = factor * static_cast<float>(taskScore);
  // Rounds up: a `taskScore` of 30 at `lv` 2 gives about 31.5, so the target is 32. At `lv` 1 the
  // growth is 0 and the target is `taskScore` itself.
  return Ceiling(target);
}

DailyTaskDailyConfig DailyTaskDailyConfig::Parse(const std::string& text) {
  DailyTaskDailyConfig config;
  try {
    const Json json = Json::Parse(text);
    if (!json.IsObject()) return config;
    Read(json, "start", config.startTime);
    Read(json, "end", config.endTime);
    Read(json, "cycle", config.cycle);
    if (const Json& daily = json["daily"]; daily.IsObject())
      for (const JsonMember& tier : daily.Members())
        config.dailyDic.Set(Json(tier.name).ToInt(), ReadTier(tier.value));
  } catch (const JsonError& error) {
    Log::Warning("The goals of the day can't be read: " + error.Message());
    // Returns a new object instead of `config`, which may already have a time window but lack some
    // of its tiers.
    return {};
  }
  return config;
}

std::optional<DailyTaskConfig> DailyTaskConfig::Parse(const std::string& text) {
  DailyTaskConfig config;
  try {
    const Json json = Json::Parse(text);
    if (!json.IsObject()) return std::nullopt;
    // Only an explicit false ends the parsing here. If the key is missing, `isOpen` stays false
    // and `RefreshActivity` keeps the goals closed.
    if (Read(json, "IsOpen", config.isOpen) && !config.isOpen) return std::nullopt;
    Read(json, "StartLv", config.startLv);
    Read(json, "start", config.weekStartTime);
    Read(json, "end", config.weekEndTime);
    Read(json, "cycle", config.weekCycle);
    Read(json, "config_count", config.configCount);
    // Without weekly chests no tier is found for the week, so the goals don't open.
    if (json["week"].IsNull()) return config;
    for (const JsonMember& tier : json["week"].Members()) {
      Chests& chests = config.weekConfigDic[Json(tier.name).ToInt()];
      for (const Json& chest : tier.value.Elements()) {
        int32_t score = 0;
        const auto reward = MergeRewardItem::Parse(chest["Reward"].ToText());
        // A chest without a readable score or reward is left out; the others of the tier are kept.
        if (Read(chest, "Score", score) && reward) chests.Set(score, *reward);
      }
    }
  } catch (const JsonError& error) {
    Log::Warning("The goals of the week can't be read: " + error.Message());
    return std::nullopt;
  }
  return config;
}

}  // namespace tansy
