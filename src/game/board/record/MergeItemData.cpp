#include "game/board/record/MergeItemData.h"

#include <functional>
#include <vector>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/LogUtils.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using Category = MergeItemCategoryType;

namespace {

using Item = MergeItemData;
using Meal = OrderedMap<std::string, int32_t>;

/// One value of the saved record. What has its usual value is left out.
struct Field {
  const char* key;
  std::function<CustomJSONObject(const Item&)> write;
  std::function<void(Item&, const std::string&)> read;
};

Field Flag(const char* key, bool Item::*flag) {
  return {key, [=](const Item& item) { return item.*flag ? CustomJSONObject(true) : CustomJSONObject(); },
          [=](Item& item, const std::string& text) { TryParseBool(text, item.*flag); }};
}

Field Count(const char* key, int32_t Item::*count) {
  return {key,
          [=](const Item& item) { return item.*count ? CustomJSONObject(item.*count) : CustomJSONObject(); },
          [=](Item& item, const std::string& text) { TryParseInt32(text, item.*count); }};
}

/// What is below 0 counts as used up.
Field Store(const char* key, int32_t Item::*count) {
  Field field = Count(key, count);
  field.write = [=](const Item& item) {
    return item.*count > 0 ? CustomJSONObject(item.*count) : CustomJSONObject();
  };
  return field;
}

Field Time(const char* key, DateTime Item::*time, const DateTime& unset) {
  return {
      key,
      [=](const Item& item) {
        return item.*time == unset ? CustomJSONObject() : CustomJSONObject((item.*time).GeneralText());
      },
      [=](Item& item, const std::string& text) { DateTime::TryParse(text, ZoneIfNone::Utc, item.*time); }};
}

/// A JSON text inside the record.
Field Dishes(const char* key, Meal Item::*meal) {
  return {key,
          [=](const Item& item) {
            return (item.*meal).Empty() ? CustomJSONObject() : CustomJSON::Serialize(item.*meal, false);
          },
          [=](Item& item, const std::string& text) {
            for (const auto& [dish, count] : CustomJSON::Deserialize(text, true).Entries())
              (item.*meal).Set(dish, count.i());
          }};
}

const std::vector<Field>& Fields() {
  static const std::vector<Field> fields = {
      Flag("lock", &Item::IsLocked),
      Flag("box", &Item::IsInBox),
      Store("boxLimit", &Item::OpenBoxLimit),
      Flag("bubble", &Item::IsInBubble),
      Time("dieDate", &Item::bubbleDieTime, DateTime::Max),
      Store("remainUse", &Item::chargeRemainUseTimes),
      Store("remainTotal", &Item::totalChargedCount),
      Time("chargeFinish", &Item::ChargeFinishDate, DateTime::Max),
      Store("remainUse_auto", &Item::chargeRemainUseTimes_Auto),
      Store("remainTotal_auto", &Item::totalChargedCount_Auto),
      Time("chargeFinish_auto", &Item::ChargeFinishDate_Auto, DateTime::Max),
      Flag("boxOpen", &Item::boxOpenDelayStart),
      Time("boxDelay", &Item::boxOpenDelayEndTime, DateTime::Min),
      Count("spawnCount", &Item::spawnCount),
      Count("autoSpawnCount", &Item::autoSpawnCount),
      Count("poolSpawnCount", &Item::poolSpawnCount),
      Flag("canSwallow", &Item::canSwallow),
      Count("swallowCount", &Item::swallowCount),
      Flag("ISReduceCD", &Item::ISReduceCD),
      Time("modelSwitchStartTime", &Item::modelSwitchStartTime, DateTime::Min),
      Flag("modelSwitchChanged", &Item::modelSwitchChanged),
      Time("boosterDieTime", &Item::boosterDieTime, DateTime::Max),
      Time("boosterAffectEndTime", &Item::boosterAffectEndTime, DateTime::Min),
      Time("boosterAffectLastCheckTime", &Item::boosterAffectLastCheckTime, DateTime::Min),
      Dishes("curSwallowItemDic", &Item::curSwallowItemDic),
      Dishes("swallowedItemDic", &Item::swallowedItemDic),
      Time("dieEndTime", &Item::dieEndTime, DateTime::Max),
  };
  return fields;
}

/// The key's text, whatever kind of value it has; empty for none.
std::string TextOf(const CustomJSONObject& record, const char* key) {
  const CustomJSONObject value = record[key];
  return value.isNull() ? "" : value.ToString();
}

}  // namespace

std::shared_ptr<MergeItemData> MergeItemData::Create(const std::string& templateName,
                                                     Osprey::IntVector2 cell) {
  const auto definition = MergeItemDefinition::Find(templateName);
  if (!definition) return nullptr;
  auto item = std::make_shared<MergeItemData>();
  item->Definition = definition;
  item->PrefabName = templateName;
  item->GridPos = cell;
  item->totalChargedCount = definition->TotalChargeCount;
  item->totalChargedCount_Auto = definition->TotalChargeCount_Auto > 0 ? 1 : 0;
  const Category category = definition->CategoryType;
  if (category == Category::wake)
    item->ChargeFinishDate = TimerSystem::UtcNow().AddSeconds(definition->ChargeLoopCDSecond);
  item->canSwallow = category >= Category::swallowC && category <= Category::swallowF;
  if (definition->dieEndTime >= 1)
    item->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(definition->dieEndTime);
  item->ResetSwallowItem();
  return item;
}

bool MergeItemData::IsInCD() const {
  return Definition && Definition->CategoryType == Category::container && chargeRemainUseTimes <= 0 &&
         totalChargedCount <= 0;
}

void MergeItemData::ResetSwallowItem() {
  const Category category = Definition->CategoryType;
  if (category < Category::swallowC || category > Category::swallowF) return;
  curSwallowItemDic.Clear();
  swallowedItemDic.Clear();
  const auto want = [this](const std::string& dish, int32_t count) {
    if (dish.empty()) return;
    curSwallowItemDic.Set(dish, count);
    swallowedItemDic.Set(dish, 0);
  };
  if (category != Category::swallowT) {
    swallowCount = 0;
    for (size_t i = 0; i < Definition->swallowPondIdList.size(); ++i)
      want(MergeRewardItem::GetRandomName(Definition->swallowPondIdList[i]), Definition->swallowCountList[i]);
    return;
  }
  const auto* const pool = SpecialEatenPropsPondDefinition::PoolDefinitionDict->Find(PrefabName);
  if (!pool || pool->cost.empty()) return;
  for (int32_t budget = pool->MaxCost; budget > 0;) {
    const auto drawn = static_cast<size_t>(Random::Index(pool->cost.size()));
    budget -= pool->cost[drawn];
    const std::string& dish = pool->itemperfabName[drawn];
    const int32_t* const before = curSwallowItemDic.Find(dish);
    if (budget >= 0) want(dish, before ? *before + 1 : 1);
  }
}

CustomJSONObject MergeItemData::DataToJson(const MergeItemData& item) {
  CustomJSONObject record = CustomJSONObject::CreateDict();
  record.Set("name", item.PrefabName);
  record.Set("x", item.GridPos.x);
  record.Set("y", item.GridPos.y);
  for (const Field& field : Fields())
    if (const CustomJSONObject value = field.write(item)) record.Set(field.key, value);
  return record;
}

std::shared_ptr<MergeItemData> MergeItemData::JsonToData(const CustomJSONObject& record) {
  if (!record.isDict()) return nullptr;
  auto item = std::make_shared<MergeItemData>();
  item->PrefabName = TextOf(record, "name");
  if (item->PrefabName.empty()) return nullptr;
  const std::string x = TextOf(record, "x"), y = TextOf(record, "y");
  if (!TryParseInt32(x, item->GridPos.x) || !TryParseInt32(y, item->GridPos.y)) {
    Log::Error("存储的数据没有格子坐标错误！x:" + x + ",y:" + y);
    return nullptr;
  }
  item->Definition = MergeItemDefinition::Find(item->PrefabName);
  if (!item->Definition) {
    Osprey::LogUtils::LogErrorToSDK("[MergeItemData][JsonToData] error!" + item->PrefabName);
    return nullptr;
  }
  for (const Field& field : Fields()) field.read(*item, TextOf(record, field.key));
  if (item->curSwallowItemDic.Empty()) item->ResetSwallowItem();
  return item;
}

}  // namespace tansy
