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

/// Runs the tutorials that lead the player through panels, town and board, one at a time and step by
/// step. Whoever starts one notes that the player has had it.
class UI_TutorManager {
 public:
  /// No tutorial begins while it is set.
  static inline RunState<bool> isTutorClose;
  /// The running step asks for a tap on a stored item, which can't be dragged then.
  static inline RunState<bool> IsTutorialClickStoreItem;
  /// The cells of the board whose items the running step lets the player tap and drag, and where
  /// that drag must end; (0, 0) for none. With a start alone it ends over the storage.
  static inline RunState<Osprey::IntVector2> curMergeClickPos, curMergeDragStartPos, curMergeDragEndPos;
  /// Called after a tutorial was broken off.
  static inline RunState<std::function<void()>> ForceEndTutorAppendCallback;

  static bool IsTutoring() { return run_->tutorial != nullptr; }
  /// Dropped while another one runs. A name without a tutorial does nothing.
  static void RunTutorWithName(const std::string& name, std::function<void()> endCallBack = nullptr);
  using TutorialRef = std::shared_ptr<const UI_TutorAtomData>;
  static void RunTutor(TutorialRef tutorial, std::function<void()> endCallBack = nullptr);
  /// For those that a player has once: false when he had it. It follows the one that runs. One that comes
  /// too late to help counts as had, too.
  static bool RunOnce(const std::string& name, bool helps = true);
  /// Whoever left the game in the middle of it has yet to have it.
  static bool HasHad(const std::string& name);
  /// Past the last step the tutorial ends.
  static void GoNextTutor();
  /// The same as a handler that does nothing any more once the present step is over.
  static std::function<void()> GoOnFromHere(void (*next)() = GoNextTutor);
  /// With the present step. The player has his screen back.
  static void EndCurrentTutor();
  /// The same for one that was broken off.
  static void ForceEndTutor();

  /// A running one is broken off.
  static void CloseTutor();
  static void OpenTutor() { *isTutorClose = false; }
  /// Called when the running tutorial ends, after those that were added before.
  static void AddTutorEndAction(std::function<void()> action) { run_->ends.push_back(std::move(action)); }

  /// Of the tutorial that runs; -1 without one.
  static int32_t GetCurrentRunningDataIndex() { return run_->index; }
  static TutorialRef GetCurrentRunningTutorData() { return run_->tutorial; }
  /// The next tutorial reads the data anew.
  static void ClearData() { *data_ = nullptr; }
  static void OnSceneChange(const std::string& /*previous*/, const std::string& /*next*/) { ForceEndTutor(); }
  /// Tells how far new players come.
  static void ShowAnalytics(const std::string& name);

  // What features lend each other for their tutorials, by name. Whatever is added later takes the place of
  // what was there; what nobody has added is empty.
  static bool AddAssignTransform(const std::string& name, Ref<Node> transform) {
    return Assign(transforms_, name, std::move(transform));
  }
  static bool AddAssignCallback(const std::string& name, std::function<void()> callback) {
    return Assign(callbacks_, name, std::move(callback));
  }
  static Ref<Node> GetAssignTransform(const std::string& name) { return Assigned(transforms_, name); }
  static std::function<void()> GetAssignCallback(const std::string& name) {
    return Assigned(callbacks_, name);
  }
  /// Whether it was there.
  static bool RemoveAssignTransform(const std::string& name) { return transforms_->erase(name) > 0; }
  static bool RemoveAssignCallback(const std::string& name) { return callbacks_->erase(name) > 0; }
  static void RemoveAllAssignTransform() { transforms_->clear(); }
  static void RemoveAllAssignCallback() { callbacks_->clear(); }

 private:
  template <class T>
  using ByName = RunState<std::map<std::string, T>>;
  template <class T>
  static bool Assign(ByName<T>& all, const std::string& name, T one) {
    all->insert_or_assign(name, std::move(one));
    return true;
  }
  template <class T>
  static T Assigned(ByName<T>& all, const std::string& name) {
    const auto found = all->find(name);
    return found == all->end() ? T() : found->second;
  }

  struct Run {
    TutorialRef tutorial;
    int32_t index = -1;
    /// The present step, a copy: the data stays as it was written.
    std::shared_ptr<UI_TutorAtomBaseData> step;
    std::vector<std::function<void()>> ends;
  };
  static Ref<UI_TutorLayer> Layer();
  static bool IsRunning(const std::string& name) { return IsTutoring() && run_->tutorial->Name == name; }

  static inline RunState<Run> run_;
  static inline RunState<std::shared_ptr<const UI_TutorData>> data_;
  static inline RunState<Ref<UI_TutorLayer>> layer_;
  static inline ByName<Ref<Node>> transforms_;
  static inline ByName<std::function<void()>> callbacks_;
};

}  // namespace tansy
