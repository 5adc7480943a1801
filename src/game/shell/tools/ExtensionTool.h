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

/// The colours of buttons. Unused by this game.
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

/// The colours of button labels: those of the buttons, and also brown and cyan.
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

/// Helpers that many features use: for rewards that are written as texts, for dates and remaining times, for
/// versions, and for the sprites and colours of buttons.
class ExtensionTool {
 public:
  // --- Rewards ------------------------------------------------------------------------------

  /// Reads a text such as "Coins,100" into `reward`. If the text is invalid, `reward` becomes empty.
  /// Unused by this game.
  static bool TryParseMergeRewardItem(std::string_view text, MergeRewardItem& reward);
  /// Reads a text such as "Wood_1,10;Wood_2,3": items and their weights. Invalid entries are logged and left
  /// out. Returns false only if the text is empty.
  static bool TryParseMergeRewardItemPool(const std::string& poolID, std::string_view text,
                                          MergeRewardItemPool& pool);
  /// Returns the name of the reward's icon, such as "Diamonds" for "gem".
  static std::string GetShowPrefabName(std::string_view name);
  static std::string GetShowPrefabName(const MergeRewardItem& reward);

  // --- Days and times -------------------------------------------------------------------------

  // These functions compare the days or months of two dates in UTC, regardless of the time zones of the
  // dates.
  static bool IsDateToday(const DateTime& date, const DateTime& now);
  static bool IsDateBeforeToday(const DateTime& date, const DateTime& now);
  /// Unused by this game.
  static bool IsTheSameMonth(const DateTime& date, const DateTime& now);
  /// Whether the date has passed, by the device's clock.
  static bool IsDateSmallerThanNow(const DateTime& date);
  /// Returns the time until the date, by the device's clock; negative if the date has passed.
  static TimeSpan RemainTime(const DateTime& date);
  /// Returns the seconds until midnight in UTC by the server's clock, from 1 to 86400.
  static int RemainSecondToday();
  /// Returns a text such as "1d5h", "5h3m" or "20s"; empty if no time is left. Set `strTypeCount` to 0 for up
  /// to two units, or to -1 for up to three. Unused by this game.
  static std::string GetFormatTime(TimeSpan span, int strTypeCount);

  // --- Versions and ids -------------------------------------------------------------------------

  /// Compares the first four parts of two versions. `result` is 1 if the first version is later, and -1 if
  /// the second is. Returns false with a `result` of 0 if a text can't be compared. Unused by this game.
  static bool TryCompareAppVersion(std::string_view first, std::string_view second, int& result);
  /// Returns an id that begins with the current time.
  static std::string GenerateUniqueID();
  /// Returns a text such as "Android v1.2.0". Unused by this game.
  static std::string GetVersionInfo();

  // --- Looks --------------------------------------------------------------------------------------

  static std::string GetBtnSpriteName(MergeUIBtnType type);
  /// Returns the sprite of a button; nullptr if the atlas with the buttons is missing. Unused by this game.
  static std::shared_ptr<const Sprite> GetBtnSprite(MergeUIBtnType type);
  /// Returns the colour of a label's shadow.
  static Color GetUIBtnLabelEffectColor(MergeUILabelType type);
  static std::shared_ptr<const Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);
  static void ForceRebuildLayoutImmediate(Ref<Layout> group);

  // --- Texts ----------------------------------------------------------------------------------------

  /// Returns the value of `key` in `dictionary` as text. Returns an empty string if there is no such key, or
  /// if `dictionary` isn't an object. Unused by this game.
  static std::string GetString(const CustomJSONObject& dictionary, std::string_view key);
  /// Whether the text consists only of digits. Unused by this game.
  static bool IsNumeric(std::string_view text);

 private:
  static inline RunState<std::shared_ptr<const SpriteAtlas>> btnSpriteAtlas;
};

}  // namespace tansy
