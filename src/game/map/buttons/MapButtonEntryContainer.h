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
/// MapButtonEntryGroup: those that have something to show slide in one after another, stand
/// below each other without gaps, and leave while the map is busy with something else.
class MapButtonEntryContainer : public Component {
 public:
  enum class State : int32_t { None, Expanding, Shrinking, SmallStay, BigStay };
  /// With more rows than these the bar becomes smaller, on screens that lie.
  static constexpr int32_t BIG_STAY_MAX_ITEM_COUNT = 4;

  void OnCreate() override;
  /// The bar's scale. At rest the component is disabled.
  void OnFrame() override;
  void OnLateFrame() override { _entryTouchedThisFrame = false; }
  void FitTo(float screenWidth, float screenHeight);

  /// Folds all rows, or unfolds them.
  void Collapse();
  void UnFold();
  /// Rows that have a place in the bar.
  int32_t GetActiveCount() const;
  void BeginExpand();
  void BeginShrink();
  void AnyEntryTouched();
  /// Shows or hides the bar as the map's status says.
  void UpdateView();
  void ShowAll();
  void HideAll();

  // What the rows tell.
  void OnItemShow(MapButtonEntryGroup& group);
  void OnItemForceShow(MapButtonEntryGroup& group);
  void OnItemSlideOut(MapButtonEntryGroup& group);
  void OnItemHide(MapButtonEntryGroup& group);
  void SetAsFirstItem(MapButtonEntryGroup& group);
  /// The row's height in the bar; the first one stands at 0.
  float GetY(const MapButtonEntryGroup& group) const;

  /// Lets developers' keys show and hide the rows that are there for trying things out.
  bool debug = true;
  /// Where a row waits beyond the edge, and where it stands.
  float posXOutScreen = -350;
  float poxXInScreen = 0;
  float itemHeight = 100;
  /// From 1 where a movement begins to 0 where it ends; the others rise.
  Curve inCurveAction = Curve({{0, 1}, {1, 0}});
  Curve outCurveAction;
  Curve upCurveAction = Curve({{0, 0}, {1, 1}});
  Curve groupExpandCurve = Curve({{0, 0}, {1, 1}});
  /// Seconds between two rows that come, or go.
  float gapTime = 0.07f;
  std::vector<Ref<MapButtonEntryGroup>> items;

  HAS_MEMBERS(MapButtonEntryContainer)

 private:
  void OnBraeEnvStatusChanged(BraeEnvStatus /*status*/) { UpdateView(); }
  static bool IsMapFree();
  std::vector<Ref<MapButtonEntryGroup>> ActiveItems() const;
  void MoveAllUpOrDown() const;
  /// Takes the next turn for a movement of this kind, and tells in how many seconds it comes.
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
