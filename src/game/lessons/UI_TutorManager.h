#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"
#include "game/lessons/UI_TutorData.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

/// Runs the tutorials that guide the player through panels, town and board. Only one tutorial runs at a time.
/// `RunOnce` saves that the player has seen a tutorial. Callers of `RunTutor` and `RunTutorWithName` must
/// save this themselves.
class UI_TutorManager {
 public:
  /// Whether tutorials are disabled. If true, `RunTutorWithName` and `RunOnce` start no tutorial.
  static inline RunState<bool> isTutorClose;
  /// Whether the player must tap an item in the storage bag in the current step. While this is true, items
  /// can't be dragged out of the bag.
  static inline RunState<bool> IsTutorialClickStoreItem;
  /// Cells of the board that the current step uses: the cell of the item to tap, the cell from which an item
  /// must be dragged, and the cell to which it must be dragged. (0, 0) means that the step doesn't use the
  /// cell. If a drag has a start but no end, the item must be dragged into the storage bag.
  static inline RunState<Osprey::IntVector2> curMergeClickPos, curMergeDragStartPos, curMergeDragEndPos;
  /// Called at the end of `ForceEndTutor`. Unused by this game.
  static inline RunState<std::function<void()>> ForceEndTutorAppendCallback;

  static bool IsTutoring() { return run_->tutorial != nullptr; }
  /// Runs a tutorial. Does nothing if tutorials are disabled, if another tutorial is running, or if the name
  /// is unknown.
  static void RunTutorWithName(const std::string& name, std::function<void()> endCallBack = nullptr);
  using TutorialRef = std::shared_ptr<const UI_TutorAtomData>;
  /// Runs a tutorial that doesn't have to be in `UI_TutorData`, even if tutorials are disabled. Don't call it
  /// while another one is running.
  static void RunTutor(TutorialRef tutorial, std::function<void()> endCallBack = nullptr);
  /// Starts a tutorial unless the player has already seen it, and saves it as seen. It also counts as seen if
  /// it can't start, for example because another tutorial is running, or if the player leaves the game before
  /// its end. If `helps` is false, the player no longer needs the tutorial: it is only saved as seen. Returns
  /// false if the player has already seen the tutorial or doesn't need it.
  static bool RunOnce(const std::string& name, bool helps = true);
  /// Whether the tutorial was saved as seen.
  static bool HasHad(const std::string& name);
  /// Ends the current step and starts the next. After the last step, the tutorial ends.
  static void GoNextTutor();
  /// Returns a callback that calls `next`, which by default starts the next step. If the current step has
  /// already ended when the callback is called, the callback does nothing.
  static std::function<void()> GoOnFromHere(void (*next)() = GoNextTutor);
  /// Ends the running tutorial immediately. Called when the last step is over. To abort a tutorial earlier,
  /// call `ForceEndTutor`.
  static void EndCurrentTutor();
  /// Aborts the running tutorial, then calls `ForceEndTutorAppendCallback`.
  static void ForceEndTutor();
  /// Aborts the running tutorial because its current step can't do its work, and logs the reason.
  static void GiveUp(const std::string& reason);

  /// Aborts the running tutorial, and disables tutorials until `OpenTutor` is called.
  static void CloseTutor();
  static void OpenTutor() { *isTutorClose = false; }
  /// Adds a callback that is called when the running tutorial ends or is aborted. The callbacks are called in
  /// the order in which they were added.
  static void AddTutorEndAction(std::function<void()> action) { run_->ends.push_back(std::move(action)); }

  /// Index of the current step; -1 if no tutorial is running. Unused by this game.
  static int32_t GetCurrentRunningDataIndex() { return run_->index; }
  static TutorialRef GetCurrentRunningTutorData() { return run_->tutorial; }
  /// Discards the loaded tutorials, so that they are loaded again when the next tutorial starts.
  /// Unused by this game.
  static void ClearData() { *data_ = nullptr; }
  static void OnSceneChange(const std::string& /*previous*/, const std::string& /*next*/) { ForceEndTutor(); }
  /// Tells the analytics service that a tutorial begins, if its name is in a fixed list. None of this game's
  /// tutorials is in the list.
  static void ShowAnalytics(const std::string& name);

  // Nodes and callbacks that features can register by name for their tutorials. Registering a name again
  // replaces the earlier value. For an unknown name, the result is null. Unused by this game.
  static bool AddAssignTransform(const std::string& name, Ref<Node> transform) {
    return SetByName(transforms_, name, std::move(transform));
  }
  static bool AddAssignCallback(const std::string& name, std::function<void()> callback) {
    return SetByName(callbacks_, name, std::move(callback));
  }
  static Ref<Node> GetAssignTransform(const std::string& name) { return FindByName(transforms_, name); }
  static std::function<void()> GetAssignCallback(const std::string& name) {
    return FindByName(callbacks_, name);
  }
  /// Removes a node that was registered under this name. Returns whether there was one.
  static bool RemoveAssignTransform(const std::string& name) { return transforms_->erase(name) > 0; }
  static bool RemoveAssignCallback(const std::string& name) { return callbacks_->erase(name) > 0; }
  static void RemoveAllAssignTransform() { transforms_->clear(); }
  static void RemoveAllAssignCallback() { callbacks_->clear(); }

 private:
  template <class T>
  using ByName = RunState<std::map<std::string, T>>;
  template <class T>
  static bool SetByName(ByName<T>& all, const std::string& name, T one) {
    all->insert_or_assign(name, std::move(one));
    return true;
  }
  template <class T>
  static T FindByName(ByName<T>& all, const std::string& name) {
    const auto found = all->find(name);
    return found == all->end() ? T() : found->second;
  }

  struct Run {
    TutorialRef tutorial;
    int32_t index = -1;
    /// The current step. It is a copy of the step in the loaded data, so that the step can change its own
    /// fields.
    std::shared_ptr<UI_TutorAtomBaseData> step;
    std::vector<std::function<void()>> ends;
  };
  static Ref<UI_TutorLayer> Layer();

  static inline RunState<Run> run_;
  static inline RunState<std::shared_ptr<const UI_TutorData>> data_;
  static inline RunState<Ref<UI_TutorLayer>> layer_;
  static inline ByName<Ref<Node>> transforms_;
  static inline ByName<std::function<void()>> callbacks_;
};

}  // namespace tansy
