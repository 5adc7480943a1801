#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/EnumNames.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::OspreyCore {

enum class CnfPropType { None, Stripe, Square, ColorBomb, Spoon, Count };
ENUM_NAMES(CnfPropType, None, Stripe, Square, ColorBomb, Spoon, Count)

/// Shop offers and rewards for levels, stored as a data asset. Unused by this game.
struct OspreyCnfData {
  struct ShopCnf {
    int32_t count = 0;
    float cost = 0;
    int32_t off = 0;
    MEMBERS(ShopCnf, count, cost, off)
  };
  struct LevelAward {
    int32_t level = 0;
    CnfPropType type = CnfPropType::None;
    int32_t propCount = 0;
    int32_t coinCount = 0;
    MEMBERS(LevelAward, level, type, propCount, coinCount)
  };

  std::vector<ShopCnf> cnfShop;
  std::vector<LevelAward> cnfLevelAwards;
  std::vector<int32_t> cnfLevelChapter;
  MEMBERS(OspreyCnfData, cnfShop, cnfLevelAwards, cnfLevelChapter)
};

/// Loads the asset with the `OspreyCnfData`. If the asset is missing, all functions return nullptr.
/// Unused by this game.
class OspreyCnfManager : public SceneSingleton<OspreyCnfManager> {
 public:
  static constexpr const char* DataFilePath = "Assets/data";
  static constexpr const char* DataFileName = "OspreyCnfData.asset";

  const std::vector<OspreyCnfData::ShopCnf>* getShopGoldData() const {
    return mConfigData ? &mConfigData->cnfShop : nullptr;
  }
  const std::vector<OspreyCnfData::LevelAward>* getLevelAwards() const {
    return mConfigData ? &mConfigData->cnfLevelAwards : nullptr;
  }
  const std::vector<int32_t>* getLevelChapter() const {
    return mConfigData ? &mConfigData->cnfLevelChapter : nullptr;
  }

  void OnCreate() override;

 private:
  std::shared_ptr<const OspreyCnfData> mConfigData;
};

}  // namespace tansy::OspreyCore
