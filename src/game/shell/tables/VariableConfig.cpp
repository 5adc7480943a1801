#include "game/shell/tables/VariableConfig.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "base/Numbers.h"
#include "sdk/foundation/core/ConfigService.h"

namespace tansy {

bool VariableConfig::TryGetVariableConfigItem(const std::string& configKey, const std::string& varKey,
                                              VariableConfigItem& item) {
  item = {};
  Items* items = variablConfigCacheDic->Find(configKey);
  if (!items) {
    std::vector<Json> rows;
    if (!Osprey::Config::ConfigService::TryGetProductSegmentValue(configKey, rows)) return false;
    Items& made = (*variablConfigCacheDic)[configKey];
    for (const Json& row : rows) {
      try {
        const auto read = ReadRecord<VariableConfigItem>(row);
        if (!read.target.empty()) made.Set(read.target, read);
      } catch (const Error& error) {
        // Only this entry is skipped. The other entries still apply.
        Log::Warning("An entry of the remote value " + configKey + " can't be read: " + error.Message());
      }
    }
    items = &made;
  }
  const VariableConfigItem* const found = items->Find(varKey);
  if (found) item = *found;
  return found != nullptr;
}

namespace {

/// Returns `value` after the change that the remote configuration makes to the column `varKey` of the table
/// `configKey`. Returns nullopt if there is no such change, or if `sameKind` doesn't contain "Con".
std::optional<float> Vary(const std::string& configKey, const std::string& varKey, float value,
                          const std::vector<std::string>& sameKind) {
  VariableConfigItem item;
  if (std::find(sameKind.begin(), sameKind.end(), "Con") == sameKind.end() ||
      !VariableConfig::TryGetVariableConfigItem(configKey, varKey, item))
    return {};
  return (value + item.add) * item.mul;
}

}  // namespace

int VariableConfig::GetCachedVariableInt(const std::string& configKey, const std::string& varKey,
                                         int originValue, const std::vector<std::string>& sameKind) {
  const auto varied = Vary(configKey, varKey, static_cast<float>(originValue), sameKind);
  return varied ? Ceiling(*varied) : originValue;
}

float VariableConfig::GetCachedVariableFloat(const std::string& configKey, const std::string& varKey,
                                             float originValue, const std::vector<std::string>& sameKind) {
  return Vary(configKey, varKey, originValue, sameKind).value_or(originValue);
}

}  // namespace tansy
