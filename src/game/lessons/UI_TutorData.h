#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/RecordTypes.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class UI_TutorLayer;

/// A text that the guide, a character of the game, says during a step of a tutorial.
struct UI_TutorDialog {
  bool UseTranslate = true;
  /// The text that is shown if `UseTranslate` is false.
  std::string StrContent;
  /// Key of the translated text that is shown if `UseTranslate` is true.
  std::string StrLanguageKey;
  /// Height of the dialog on the screen: 0 is the middle, 1 the top edge, -1 the bottom edge.
  float ShowPosYRatio = 0;

  void ShowDialoa(UI_TutorLayer& layer) const;
  MEMBERS(UI_TutorDialog, UseTranslate, StrContent, StrLanguageKey, ShowPosYRatio)
};

/// One step of a tutorial. `UI_TutorManager` runs a copy of the step, so the step may change its own fields.
class UI_TutorAtomBaseData {
 public:
  using RecordBase = UI_TutorAtomBaseData;

  virtual ~UI_TutorAtomBaseData() = default;
  virtual void OnBeginTutor(UI_TutorLayer& /*layer*/) {}
  /// Reverts what the step has changed. Called when the step ends, and also when the tutorial is aborted.
  virtual void OnEndTutor(UI_TutorLayer& layer);
  /// Checks the data of the step. Returns a description of the first mistake; empty if there is none.
  virtual std::string CheckMember() const { return {}; }

  MEMBERS(UI_TutorAtomBaseData)
};

/// One tutorial. Its first step is a `UI_TutorStart`, its last a `UI_TutorEnd`.
struct UI_TutorAtomData {
  std::string Name;
  /// A note for the authors of tutorials. The player never sees it.
  std::string Description;
  std::vector<std::shared_ptr<UI_TutorAtomBaseData>> steps;

  /// Returns false if the first step isn't a `UI_TutorStart`. The tutorial then can't run: only a
  /// `UI_TutorStart` activates the dark layer, and the timers and taps that end the steps only work while
  /// this layer is active.
  bool CanBegin() const;
  size_t GetDataCount() const { return steps.size(); }
  /// Returns the step at this index; nullptr if the index is past the end.
  std::shared_ptr<const UI_TutorAtomBaseData> GetDataByIndex(size_t index) const {
    return index < steps.size() ? steps[index] : nullptr;
  }
  /// Returns a copy with another name and description. The steps are copied, too.
  UI_TutorAtomData Clone(std::string name, std::string description) const;
  MEMBERS(UI_TutorAtomData, Name, Description, steps)
};

/// All tutorials about panels, town and board. They are loaded from a data asset.
struct UI_TutorData {
  std::vector<UI_TutorAtomData> tutorials;

  /// Loads the tutorials, and logs mistakes in them. Returns nullptr if the asset is missing.
  static std::shared_ptr<const UI_TutorData> GetData();
  /// Returns the tutorial with this name; nullptr if there is none.
  const UI_TutorAtomData* GetTutorAtomData(const std::string& name) const;
  bool IsDataNameExist(const std::string& name) const { return GetTutorAtomData(name) != nullptr; }

  // Functions for tools that edit a copy of the data. They return false and change nothing if the tutorial
  // doesn't exist or its new name is already in use. Unused by this game.
  bool AddTutorAtomData(const std::string& name, const std::string& description);
  bool RenameTutorAtomData(const std::string& oldName, const std::string& newName,
                           const std::string& description);
  bool CloneAndAddTutorAtomDataByName(const std::string& source, const std::string& newName,
                                      const std::string& description);
  bool DeleteTutorData(const std::string& name);
  MEMBERS(UI_TutorData, tutorials)
};

/// Creates the steps of tutorials by name, for tools that edit tutorials. Unused by this game.
class UI_TutorAtomBaseDataManager : public Singleton<UI_TutorAtomBaseDataManager> {
 public:
  using CreateTutorAtomBaseDataDelegate = std::function<std::shared_ptr<UI_TutorAtomBaseData>()>;

  /// Replaces an earlier function of the same name.
  void RegistTutorAtomBaseData(const std::string& name, CreateTutorAtomBaseDataDelegate create) {
    RegistCreateTutorAtomBaseDataDic_[name] = std::move(create);
  }
  const std::map<std::string, CreateTutorAtomBaseDataDelegate>& GetRegistCreateTutorAtomBaseDataDic() const {
    return RegistCreateTutorAtomBaseDataDic_;
  }

 private:
  std::map<std::string, CreateTutorAtomBaseDataDelegate> RegistCreateTutorAtomBaseDataDic_;
};

}  // namespace tansy
