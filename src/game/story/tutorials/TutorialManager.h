#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/story/conditions/StoryConditions.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

class Cutscene;
class Tutorial;
enum class BraeEnvStatus : int32_t;

/// The moments at which a tutorial of the story can begin.
enum class TutorialManagerTiggerEventType : int32_t {
  None,
  BraeEnvControllerInitFinish,
  UIViewShowDone,
  TutorialFinishd,
  CutsceneFinished,
  TutorialStart,
  BraeEvnControllerUpdated,
  UIViewShowStart,
  MapChangeFinished,
};
ENUM_NAMES(TutorialManagerTiggerEventType, None, BraeEnvControllerInitFinish, UIViewShowDone, TutorialFinishd,
           CutsceneFinished, TutorialStart, BraeEvnControllerUpdated, UIViewShowStart, MapChangeFinished)

/// A moment at which a tutorial can begin, such as the end of a certain cut scene or the opening of a certain
/// panel. Depending on `eventType`, `stringParam` is the name of a cut scene, panel, tutorial, map or map
/// status.
struct TutorialManagerEventInfo {
  TutorialManagerTiggerEventType eventType = TutorialManagerTiggerEventType::None;
  std::string stringParam;

  std::string Key() const { return EnumText(eventType) + "_" + stringParam; }
  MEMBERS(TutorialManagerEventInfo, eventType, stringParam)
};

/// Plays a cut scene, a tutorial or both at the moment that `triggerEventInfo` describes. Does so only if all
/// condition components on the same scene object are satisfied.
class TutorialTrigger : public ConditionListener {
 public:
  TutorialManagerEventInfo triggerEventInfo;
  std::string triggerCutsceneId;
  std::string triggerTutorialName;

  bool CanTrigger() const;
  void Trigger() const;
  bool TryTrigger() const;

  MEMBERS(TutorialTrigger, triggerEventInfo, triggerCutsceneId, triggerTutorialName)
};

/// Marks a tutorial as completed at a certain moment. The mark isn't saved. Unused by this game.
class TutorialId : public ConditionListener {
 public:
  int32_t id = 0;
  TutorialManagerEventInfo completeEventInfo;

  void TryComplete() const;

  MEMBERS(TutorialId, id, completeEventInfo)
};

/// Runs the tutorials that the story starts on the map. Exists only while the town's map is loaded. Its
/// triggers are components on its descendants.
class TutorialManager : public Component {
 public:
  // Events that are raised with the tutorial's name.
  static constexpr const char* TutorialStartEvent = "TutorialManagerTutorialStartEvent";
  static constexpr const char* TutorialFinishEvent = "TutorialManagerTutorialFinishEvent";

  /// Returns the manager of the town's map; null while no map is loaded.
  static Ref<TutorialManager> Current();
  /// Whether any tutorial is running, either one of this class or one of `UI_TutorManager`.
  static bool IsGuiding();
  const Ref<tansy::Tutorial>& Tutorial() const { return _tutorial; }
  /// Unused by this game.
  const std::string& LastTutorialId() const { return _lastTutorialId; }

  /// Creates and starts the tutorial with this name. Returns null if there is no such tutorial.
  Ref<tansy::Tutorial> Play(const std::string& name);
  /// Called by a tutorial when it starts. Use `Play` to start a tutorial.
  void StartATutorial(tansy::Tutorial& tutorial);
  /// Called by a tutorial when it ends. Removes it, and starts the tutorial that follows it.
  void FinishATutorial(tansy::Tutorial& tutorial);
  void RemoveTutorial(tansy::Tutorial& tutorial);
  /// Called at a moment at which a tutorial can begin. Runs the first trigger for this moment whose
  /// conditions are met, and marks the tutorials that are completed at this moment.
  void UpdateTutorialIds(TutorialManagerTiggerEventType type, const std::string& param);

  void OnCreate() override;

  HAS_MEMBERS(TutorialManager)

 private:
  void OnCutsceneFinished(Ref<Cutscene> scene, CutsceneStartType type);
  void OnStatusUpdated(BraeEnvStatus status);
  void OnMapReady();
  void OnMapChanged();
  void OnPanelShown(const std::string& panel);
  void OnPanelComes(const std::string& panel);

  Ref<SceneObject> tutorialIdsHolder, tutorialTriggersHolder;
  Ref<tansy::Tutorial> _tutorial;
  std::string _lastTutorialId;
  std::map<std::string, std::vector<Ref<TutorialTrigger>>> _tutorialTriggers;
  std::map<std::string, std::vector<Ref<TutorialId>>> _tutorialIds;
};

}  // namespace tansy
