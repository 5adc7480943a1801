#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/DateTime.h"
#include "base/Ref.h"
#include "base/RunState.h"
#include "base/Vectors.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class Layout;
class MergeRewardItemPool;
class Texture;
struct MergeRewardItem;
struct Sprite;
struct SpriteAtlas;

/// The colours of buttons.
enum class MergeUIBtnType : int32_t {
  Purple1,
  Purple2,
  Purple3,
  Grey1,
  Grey2,
  Grey3,
  Green1,
  Green2,
  Green3,
  Blue0,
  Blue1,
  Blue2,
  Blue3,
  Red1,
  Red2,
  Red3
};

/// The same for their labels, and two more.
enum class MergeUILabelType : int32_t {
  Purple1,
  Purple2,
  Purple3,
  Grey1,
  Grey2,
  Grey3,
  Green1,
  Green2,
  Green3,
  Blue0,
  Blue1,
  Blue2,
  Blue3,
  Red1,
  Red2,
  Red3,
  Brown,
  Cyan
};

/// Small tools that features all over the game share: rewards written as texts, days and
/// the time that is left, versions, the looks of buttons.
class ExtensionTool {
 public:
  // --- Rewards ------------------------------------------------------------------------------

  /// "Coins,100". An empty reward for anything else.
  static bool TryParseMergeRewardItem(std::string_view text, MergeRewardItem& reward);
  /// "Wood_1,10;Wood_2,3": one of each, with the weights by which they are drawn. What is no
  /// entry is logged and left out. False for the empty text alone.
  static bool TryParseMergeRewardItemPool(const std::string& poolID, std::string_view text,
                                          MergeRewardItemPool& pool);
  /// The name under which a reward's icon is found: "gem" is shown by "Diamonds".
  static std::string GetShowPrefabName(std::string_view name);
  static std::string GetShowPrefabName(const MergeRewardItem& reward);

  // --- Days and times -------------------------------------------------------------------------

  // Days and months are those of UTC, wherever the moments were noted.
  static bool IsDateToday(const DateTime& date, const DateTime& now);
  static bool IsDateBeforeToday(const DateTime& date, const DateTime& now);
  static bool IsTheSameMonth(const DateTime& date, const DateTime& now);
  /// By the device's clock, as the time that remains until then; negative once it has passed.
  static bool IsDateSmallerThanNow(const DateTime& date);
  static TimeSpan RemainTime(const DateTime& date);
  /// Until midnight in UTC on the game's clock, 1 to 86400.
  static int RemainSecondToday();
  /// "1d5h", "5h3m", "20s"; empty when nothing is left. `strTypeCount` counts as so many parts
  /// that are there already: 0 shows two, -1 up to three.
  static std::string GetFormatTime(TimeSpan span, int strTypeCount);

  // --- Versions and ids -------------------------------------------------------------------------

  /// 1 when the first is the later one, -1 when the second is, by their first four parts.
  /// False, with 0, for texts that can't be compared.
  static bool TryCompareAppVersion(std::string_view first, std::string_view second, int& result);
  /// Begins with the time at which it was made.
  static std::string GenerateUniqueID();
  /// "Android v1.2.0".
  static std::string GetVersionInfo();

  // --- Looks --------------------------------------------------------------------------------------

  static std::string GetBtnSpriteName(MergeUIBtnType type);
  /// None while there are no such pictures.
  static std::shared_ptr<const Sprite> GetBtnSprite(MergeUIBtnType type);
  /// The shadow of a label on such a button.
  static Color GetUIBtnLabelEffectColor(MergeUILabelType type);
  static std::shared_ptr<const Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);
  static void ForceRebuildLayoutImmediate(Ref<Layout> group);

  // --- Texts ----------------------------------------------------------------------------------------

  /// The value's text; empty when there is none, or no such object.
  static std::string GetString(const CustomJSONObject& dictionary, std::string_view key);
  /// Digits and nothing else.
  static bool IsNumeric(std::string_view text);

 private:
  static inline RunState<std::shared_ptr<const SpriteAtlas>> btnSpriteAtlas;
};

}  // namespace tansy
