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

/// One such moment: the end of that cut scene, the opening of that panel.
struct TutorialManagerEventInfo {
  TutorialManagerTiggerEventType eventType = TutorialManagerTiggerEventType::None;
  std::string stringParam;

  std::string Key() const { return EnumText(eventType) + "_" + stringParam; }
  MEMBERS(TutorialManagerEventInfo, eventType, stringParam)
};

/// Plays a scene, a tutorial or both at its moment, when its conditions hold.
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

/// Notes at its moment that the player knows something now. The note lives as long as the run.
class TutorialId : public ConditionListener {
 public:
  int32_t id = 0;
  TutorialManagerEventInfo completeEventInfo;

  void TryComplete() const;

  MEMBERS(TutorialId, id, completeEventInfo)
};

/// Runs the tutorials that the story starts on the map, one at a time. Stands in the map's scene,
/// with its triggers and notes below.
class TutorialManager : public Component {
 public:
  // Raised with the tutorial's name.
  static constexpr const char* TutorialStartEvent = "TutorialManagerTutorialStartEvent";
  static constexpr const char* TutorialFinishEvent = "TutorialManagerTutorialFinishEvent";

  /// None outside the map's scene.
  static Ref<TutorialManager> Current();
  /// Whether the guide leads the player, in a lesson or by a hint on the map.
  static bool IsGuiding();
  const Ref<tansy::Tutorial>& Tutorial() const { return _tutorial; }
  const std::string& LastTutorialId() const { return _lastTutorialId; }

  /// None for a name that is no tutorial.
  Ref<tansy::Tutorial> Play(const std::string& name);
  void StartATutorial(tansy::Tutorial& tutorial);
  /// The one that it leads on to begins.
  void FinishATutorial(tansy::Tutorial& tutorial);
  void RemoveTutorial(tansy::Tutorial& tutorial);
  /// The first trigger of the moment that may, does.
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
