#pragma once

#include <deque>
#include <memory>

#include "engine/core/Component.h"
#include "game/shell/tools/IBehaviour.h"

namespace tansy {

/// Lets a figure do one thing after another. Each begins in a frame of its own, once the one
/// before it is done.
class BehaviourManager : public Component {
 public:
  void Add(std::shared_ptr<IBehaviour> behaviour) { _behaviours.push_back(std::move(behaviour)); }
  /// Forgets what waits and interrupts what runs, so that a new plan can take over.
  void Clear();
  bool CurBehaviourIsEmpty() const { return !_curBehaviour || _curBehaviour->IsDone(); }
  bool IsEmpty() const { return _behaviours.empty() && CurBehaviourIsEmpty(); }

  void OnFrame() override;

 private:
  std::deque<std::shared_ptr<IBehaviour>> _behaviours;
  /// The last one that began; it stays when it is done.
  std::shared_ptr<IBehaviour> _curBehaviour;
};

}  // namespace tansy
