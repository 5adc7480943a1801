#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

class PooledObj;

enum class PoolGroup { Default };
ENUM_NAMES(PoolGroup, Default)

/// A pool of copies of one object. Pooled copies are children of this object. The copy that was returned to
/// the pool last is reused first. The game uses the pools of `AssetSystem` instead. Unused by this game.
class SceneObjectPool : public Component {
 public:
  using Component::Get;

  /// The object that is copied.
  Ref<PooledObj> model;
  // Set in templates to record the purpose of the pool. No code reads these fields.
  int place = 0;
  PoolGroup pGroup = PoolGroup::Default;
  std::string path;

  int countAll() const { return countAll_; }
  int countInactive() const { return static_cast<int>(m_Stack.size()); }
  int countActive() const { return countAll() - countInactive(); }

  void PreLoad(int count);
  Ref<PooledObj> Get();
  void Release(Ref<PooledObj> element);
  /// Returns all active children of this object to the pool.
  void RecycleActiveChild();
  /// Destroys the pooled copies beyond `count`. If `count` is 0 or less, destroys the pool as well.
  void CutOff(int count);

  HAS_MEMBERS(SceneObjectPool)

 private:
  Ref<PooledObj> CreateOneInstance();

  std::vector<Ref<PooledObj>> m_Stack;
  /// Number of copies created so far, including destroyed copies.
  int countAll_ = 0;
};

}  // namespace tansy
