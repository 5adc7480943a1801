#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

class TutorialedObj;

/// A hint that leads the player to an object of the map or the interface. It shows its target in front of
/// everything else, hides objects that would distract the player, and ends when the player taps the target.
/// Until then, the player can't move the map. Templates are in "Tutorials/" and have names such as
/// "1.NewWell".
class Tutorial : public Component {
 public:
  static constexpr const char* ArrowImage = "ArrowImage";

  /// Name of the tutorial that follows; empty if there is none.
  std::string readyTutorialName;

  /// Returns the number before the dot in the name of a tutorial, such as 1 for "1.NewWell"; 0 if there is
  /// none.
  static int32_t ExtractId(const std::string& name);
  int32_t Id() const { return ExtractId(Name()); }
  const Ref<SceneObject>& ClickTarget() const { return _clickTarget; }
  void Play();
  void Stop();

  void OnFrame() override;

  HAS_MEMBERS(Tutorial)

 private:
  Routine MoveTargetAboveTutorialNextFrame();
  void MoveTargetAboveTutorial();
  /// If the arrow points at an object in the town, hides the tutorial while a panel or a dialogue is open or
  /// a cut scene plays. Returns whether the tutorial is hidden.
  bool HideWhileCovered();
  void PlaceArrow() const;
  void OnTargetClick(Ref<SceneObject>);

  /// Seconds until the tutorial ends automatically. 0 or less means never.
  float autoFinishTimeLength = -1;
  /// Seconds after the start of the tutorial during which taps are ignored.
  float clickDelayTime = 0;
  // Paths of objects in the scene: the one that is shown in front of everything else, the one that the player
  // has to tap, and the one that the arrow points at. If `_clickTargetPath` is empty, the player has to tap
  // the tutorial itself.
  std::string _targetPath, _clickTargetPath, _arrowPostionObjPath;
  std::vector<std::string> _unvisibleTargetPaths;

  Ref<SceneObject> _target, _clickTarget, _arrowPostionObj;
  Ref<Node> _arrow;
  Ref<TutorialedObj> _tutorialedObj;
  /// The parent that the target had before the tutorial moved it in front of everything else; null if the
  /// target wasn't moved.
  Ref<Node> _targetParentBak;
  size_t targetIndex_ = 0;
  std::vector<Ref<SceneObject>> _hidden;
  bool isPlaying_ = false;
};

/// Makes its object appear in front of everything else during a tutorial, and restores it afterwards.
/// Unused by this game.
class TutorialedObj : public Component {
 public:
  /// Distance between the object and the map's camera while the object is in front of everything else.
  static constexpr float TutorZ = 5;

  Delegate<> onBegin, onEnd;

  /// Moves the object in front of everything else. If the object is inactive, this is done when it becomes
  /// active.
  virtual void Begin();
  virtual void End();

  void OnActivate() override;

 private:
  struct Sorting {
    bool isAdded = false;
    bool isEnabled = true;
    bool overrides = false;
    std::string layer;
    int order = 0;
  };
  void ChangeTargetSortingLayer();
  void BackTargetSortingLayer();

  bool couldChangeSortingLayer = false;
  bool isLifted_ = false;
  bool isUI_ = false;
  Sorting before_;
  Vec3 posChanged{0};
};

/// Like `TutorialedObj`, but taps pass through the object while it is in front of everything else.
/// Unused by this game.
class TutorialedObjTaskAds : public TutorialedObj {
 public:
  void Begin() override;
  void End() override;

 private:
  void SetTouchable(bool on) const;
};

}  // namespace tansy
