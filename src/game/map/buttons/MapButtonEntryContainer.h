#pragma once

#include <cstdint>
#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"
#include "engine/tween/Curve.h"
#include "game/map/scene/BraeEnvController.h"

namespace tansy {

class MapButtonEntryGroup;

/// The bar of buttons at the edge of the town's map. Its children are the rows, each with a
/// `MapButtonEntryGroup`. Rows with visible buttons slide in one after another and are stacked without gaps.
/// They slide out while the map is busy, for example with a cut scene. Only the developers' scene
/// `GalleryInputs` shows the bar. Unused by this game.
class MapButtonEntryContainer : public Component {
 public:
  enum class State : int32_t { None, Expanding, Shrinking, SmallStay, BigStay };
  /// If the bar has more rows than this, it is scaled down on wide screens, which have less height.
  static constexpr int32_t BIG_STAY_MAX_ITEM_COUNT = 4;

  void OnCreate() override;
  /// Animates the bar's scale. The component is disabled while the scale doesn't change.
  void OnFrame() override;
  void OnLateFrame() override { _entryTouchedThisFrame = false; }
  void FitTo(float screenWidth, float screenHeight);

  /// `Collapse` folds all rows, so that each shows only its first button. `UnFold` shows all their buttons.
  void Collapse();
  void UnFold();
  /// Returns the number of rows with buttons to show, even if the rows are hidden because the map is busy.
  int32_t GetActiveCount() const;
  /// Have no lasting effect, because `OnFrame` always returns to the scale that suits the number of rows. See
  /// `BIG_STAY_MAX_ITEM_COUNT`.
  void BeginExpand();
  void BeginShrink();
  void AnyEntryTouched();
  /// Shows the rows when the map becomes free, and hides them when it becomes busy.
  void UpdateView();
  void ShowAll();
  void HideAll();

  // Called by a row when it is shown or hidden.
  void OnItemShow(MapButtonEntryGroup& group);
  void OnItemForceShow(MapButtonEntryGroup& group);
  void OnItemSlideOut(MapButtonEntryGroup& group);
  void OnItemHide(MapButtonEntryGroup& group);
  void SetAsFirstItem(MapButtonEntryGroup& group);
  /// Returns the row's y in the bar. The first row stands at 0, the others below it.
  float GetY(const MapButtonEntryGroup& group) const;

  /// Whether developer keys show and hide the rows whose names contain "Debug".
  bool debug = true;
  /// x of a row that is shown, although the name suggests the opposite.
  float posXOutScreen = -350;
  /// x of a hidden row, beyond the edge of the screen, although the name suggests the opposite.
  float poxXInScreen = 0;
  float itemHeight = 100;
  /// How a row slides in or out, or folds: the fraction of the distance that is left. Falls from 1 to 0.
  Curve inCurveAction = Curve({{0, 1}, {1, 0}});
  /// Has no effect, because rows also slide out with `inCurveAction`.
  Curve outCurveAction;
  /// How a row moves up or down in the bar: the fraction of the distance that is covered. Rises from 0 to 1.
  Curve upCurveAction = Curve({{0, 0}, {1, 1}});
  /// How a row unfolds and its buttons move: the fraction of the distance that is covered. Rises from 0 to 1.
  Curve groupExpandCurve = Curve({{0, 0}, {1, 1}});
  /// Seconds between the starts of two rows that slide in or out one after another.
  float gapTime = 0.07f;
  std::vector<Ref<MapButtonEntryGroup>> items;

  HAS_MEMBERS(MapButtonEntryContainer)

 private:
  void OnBraeEnvStatusChanged(BraeEnvStatus /*status*/) { UpdateView(); }
  static bool IsMapFree();
  std::vector<Ref<MapButtonEntryGroup>> ActiveItems() const;
  void MoveAllUpOrDown() const;
  /// Returns the seconds that a row must wait before it slides in or out, so that the rows start `gapTime`
  /// apart. `nextTime` is the earliest time at which a row may start; the function updates it for the next
  /// row.
  float WaitForTurn(double& nextTime) const;

  double nextHideTime = -1, nextShowTime = -1;
  bool _isShowing = false;
  State _state = State::None;
  float _maxScale = 1, _minScale = 0.8f;
  float _scaleChangeSpeed = 1;
  float _curScale = 1;
  bool _alwaysBigStay = false;
  bool _entryTouchedThisFrame = false;
};
ENUM_NAMES(MapButtonEntryContainer::State, None, Expanding, Shrinking, SmallStay, BigStay)

}  // namespace tansy
