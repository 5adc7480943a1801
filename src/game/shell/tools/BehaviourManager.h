#pragma once

#include <deque>
#include <memory>

#include "engine/core/Component.h"
#include "game/shell/tools/IBehaviour.h"

namespace tansy {

/// Runs the behaviours of a map character, such as walking, one after another. Each behaviour begins in the
/// frame after the previous one has ended.
class BehaviourManager : public Component {
 public:
  void Add(std::shared_ptr<IBehaviour> behaviour) { _behaviours.push_back(std::move(behaviour)); }
  /// Removes the waiting behaviours and interrupts the running one.
  void Clear();
  bool CurBehaviourIsEmpty() const { return !_curBehaviour || _curBehaviour->IsDone(); }
  bool IsEmpty() const { return _behaviours.empty() && CurBehaviourIsEmpty(); }

  void OnFrame() override;

 private:
  std::deque<std::shared_ptr<IBehaviour>> _behaviours;
  /// The behaviour that was started last. It stays here after it has ended.
  std::shared_ptr<IBehaviour> _curBehaviour;
};

}  // namespace tansy
