#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/map/buttons/MapButtonEntryContainer.h"
#include "game/map/buttons/MapButtonEntryGroupContent.h"

namespace tansy {

class MapButtonEntry;
class MapButtonGroupArrow;

/// One row of the map's button bar. Its children are an arrow and a content area, whose first child contains
/// the `MapButtonEntry` objects. A folded row shows only its first button. The arrow unfolds the row; the
/// next tap anywhere folds it again. Only the developers' scene `GalleryInputs` shows the bar.
/// Unused by this game.
class MapButtonEntryGroup : public Component {
 public:
  enum class State : int32_t { Hide, SlideIn, SlideOut, Stay };

  virtual void Init(int32_t index);

  /// Shows the row. `fromAutoShow` is true if the bar calls this because the map is no longer busy, false if
  /// one of its buttons has to be shown.
  void Show(bool fromAutoShow);
  /// Shows the row even while the map is busy, for example with a cut scene.
  void ForceShow();
  /// Hides the row. If `notRemoveFromList` is true, the row keeps its place in the bar.
  void Hide(bool notRemoveFromList);

  bool expanded() const { return _expanded; }
  void SetExpanded(bool on);
  void Collapse();
  void UnFold();
  void ArrowClick();
  virtual void AnyEntryTouched();

  int32_t GetActiveEntriesCount() const;
  void RefreshEntriesTargetX();
  void RefreshAfterActiveEntriesChanged();
  void OnItemShow(MapButtonEntry& /*entry*/) { Show(false); }
  void OnItemHide(MapButtonEntry& entry);
  void OnContentStateChanged(MapButtonEntryGroupContent::State from, MapButtonEntryGroupContent::State to);
  MapButtonEntryGroupContent::State contentState() const { return _content->state(); }

  State state() const { return _state; }
  void SetState(State s);
  virtual void ChangedState(State fromState, State toState);
  /// Set the position to which the row slides. A hidden row moves there immediately.
  void SetMoveTargetX(float x);
  void SetMoveTargetY(float y);
  /// Starts to move the row to its y in the bar, if it stands elsewhere.
  void TryMoveUpOrDown();

  const Curve& containerCurveIn() const { return _container->inCurveAction; }
  const Curve& containerCurveOut() const { return _container->outCurveAction; }
  const Curve& containerCurveGroupExpand() const { return _container->groupExpandCurve; }

  /// Moves the row. The component is disabled while the row stands still.
  void OnFrame() override;
  void OnLateFrame() override;

  float itemWidth = 130;
  /// Whether the row has a place in the bar. It keeps its place while it is only hidden because the map is
  /// busy.
  bool isActive = false;
  /// Position of the row among the children of the bar.
  int32_t index = 0;
  /// Whether the row keeps its place in the bar when it slides out; see `Hide`.
  bool notRemoveFromList = false;
  /// Seconds until the row begins to slide in or out.
  float delayTimeSlideInOut = 0;
  std::string objectName;
  std::vector<Ref<MapButtonEntry>> entries;

  HAS_MEMBERS(MapButtonEntryGroup)

 private:
  bool IsSliding() const { return _state == State::SlideIn || _state == State::SlideOut; }
  /// Whether developer keys show and hide the row.
  bool IsForDevelopers() const;
  void ReadDeveloperKeys();
  void MoveUpOrDown();
  void UpdateSlide();

  Ref<MapButtonEntryContainer> _container;
  Ref<MapButtonGroupArrow> _arrow;
  Ref<MapButtonEntryGroupContent> _content;
  Vec2 _targetAnchroedPos{0, 0};
  float _posBefroreMove = 0, _posBefroreMoveY = 0;
  float _slideTime = 0.6f, _slideTimeOut = 0.4f, _slideTimeCur = 0.6f;
  float _moveUpTime = 0.3f, _moveUpTimeCur = 0.3f;
  bool _expanded = false;
  bool arrowClicked = false;
  State _state = State::Hide;
};
ENUM_NAMES(MapButtonEntryGroup::State, Hide, SlideIn, SlideOut, Stay)

}  // namespace tansy
