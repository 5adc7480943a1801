#pragma once

#include <cstdint>
#include <string>

#include "game/map/buttons/MapButtonEntryGroup.h"

namespace tansy {

class Button;

/// The place of one button in a row of the map's bar. The feature that it belongs to shows
/// and hides it; the button itself is made when it is first shown.
class MapButtonEntry : public Component {
 public:
  enum class State : int32_t { Hide, Showing };

  void OnCreate() override;
  /// On its way to another place in the row. At rest the component is disabled.
  void OnFrame() override;

  void Show();
  /// Also while the map is busy.
  void ForceShow();
  void Hide(bool notRemoveFromList = false);
  State state() const { return _state; }

  Ref<Node> GetContent() const { return _content; }
  /// False when there is neither a button nor a template for one.
  bool CreateContentIfContentNull();
  virtual void OnClick() { entryGroup->AnyEntryTouched(); }

  void SetTargetPosX(float posX);
  Ref<Rect> rectTrans() const { return GetRect(); }

  /// Negative for one that stands before the other: what is shown comes first.
  virtual int32_t CompareTo(const Ref<MapButtonEntry>& comparePart) const;
  virtual void OnGroupStateChanged(MapButtonEntryGroup::State /*fromState*/,
                                   MapButtonEntryGroup::State /*toState*/) {}
  virtual void OnContentStateChanged(MapButtonEntryGroupContent::State /*fromState*/,
                                     MapButtonEntryGroupContent::State /*toState*/) {}

  /// The template of the button.
  std::string buttonPrafebName;
  std::string objectName;
  Ref<MapButtonEntryGroup> entryGroup;

  HAS_MEMBERS(MapButtonEntry)

 private:
  void Adopt(Ref<Node> content);
  bool ShowContent();

  Ref<Button> _button;
  Ref<Node> _content;
  double _timePointBeforeMove = 0;
  float _posXBeforeMove = 0, _targetPosX = 0;
  State _state = State::Hide;
};
ENUM_NAMES(MapButtonEntry::State, Hide, Showing)

}  // namespace tansy
