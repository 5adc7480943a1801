#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RecordTypes.h"

namespace tansy {

class UI_TutorLayer;

/// What the guide says during a step.
struct UI_TutorDialog {
  bool UseTranslate = true;
  /// As it stands, or as a term.
  std::string StrContent;
  std::string StrLanguageKey;
  /// Where the words stand: 0 is the middle of the screen, 1 its top edge, -1 its bottom edge.
  float ShowPosYRatio = 0;

  void ShowDialoa(UI_TutorLayer& layer) const;
  MEMBERS(UI_TutorDialog, UseTranslate, StrContent, StrLanguageKey, ShowPosYRatio)
};

/// One step of a tutorial. The runner works with a copy, so a step may keep what it needs while it
/// runs.
class UI_TutorAtomBaseData {
 public:
  using RecordBase = UI_TutorAtomBaseData;

  virtual ~UI_TutorAtomBaseData() = default;
  virtual void OnBeginTutor(UI_TutorLayer& /*layer*/) {}
  /// Takes back what the step did, also when the tutorial is broken off.
  virtual void OnEndTutor(UI_TutorLayer& layer);
  /// What its author got wrong; empty for a step that can do its work.
  virtual std::string CheckMember() const { return {}; }

  MEMBERS(UI_TutorAtomBaseData)
};

/// One tutorial: it begins with a `UI_TutorStart` and ends with a `UI_TutorEnd`.
struct UI_TutorAtomData {
  std::string Name;
  /// For its authors.
  std::string Description;
  /// Whoever left the game in the middle goes on with the step that he had reached, because those before it
  /// can't be done again. Otherwise he begins anew.
  bool GoesOn = false;
  std::vector<std::shared_ptr<UI_TutorAtomBaseData>> steps;

  size_t GetDataCount() const { return steps.size(); }
  /// None past the end.
  std::shared_ptr<const UI_TutorAtomBaseData> GetDataByIndex(size_t index) const {
    return index < steps.size() ? steps[index] : nullptr;
  }
  /// With steps of its own.
  UI_TutorAtomData Clone(std::string name, std::string description) const;
  MEMBERS(UI_TutorAtomData, Name, Description, GoesOn, steps)
};

/// All tutorials of panels, town and board, a data asset.
struct UI_TutorData {
  std::vector<UI_TutorAtomData> tutorials;

  /// None without the asset. Its mistakes are told in the log.
  static std::shared_ptr<const UI_TutorData> GetData();
  /// Null for an unknown name.
  const UI_TutorAtomData* GetTutorAtomData(const std::string& name) const;
  bool IsDataNameExist(const std::string& name) const { return GetTutorAtomData(name) != nullptr; }

  // For tools that write tutorials, on a copy of the data. False, and nothing changes, when a name that
  // is asked for is missing, or a new one is taken.
  bool AddTutorAtomData(const std::string& name, const std::string& description);
  bool RenameTutorAtomData(const std::string& oldName, const std::string& newName,
                           const std::string& description);
  bool CloneAndAddTutorAtomDataByName(const std::string& source, const std::string& newName,
                                      const std::string& description);
  bool DeleteTutorData(const std::string& name);
  MEMBERS(UI_TutorData, tutorials)
};

}  // namespace tansy
