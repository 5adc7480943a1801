#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

class PooledObj;

enum class PoolGroup { Default };
ENUM_NAMES(PoolGroup, Default)

/// Copies of one object. Those that wait lie under this one, and the one that came back last is
/// the first to go again. Nothing in this game fills one: `AssetSystem` has its pools.
class SceneObjectPool : public Component {
 public:
  using Component::Get;

  /// What is copied.
  Ref<PooledObj> model;
  // Notes of a template on what the pool is for.
  int place = 0;
  PoolGroup pGroup = PoolGroup::Default;
  std::string path;

  int countAll() const { return countAll_; }
  int countInactive() const { return static_cast<int>(m_Stack.size()); }
  int countActive() const { return countAll() - countInactive(); }

  void PreLoad(int count);
  Ref<PooledObj> Get();
  void Release(Ref<PooledObj> element);
  /// Takes back whatever stands active under this object.
  void RecycleActiveChild();
  /// Destroys what waits beyond this many; for 0 and less the pool too.
  void CutOff(int count);

  HAS_MEMBERS(SceneObjectPool)

 private:
  Ref<PooledObj> CreateOneInstance();

  std::vector<Ref<PooledObj>> m_Stack;
  /// Ever made.
  int countAll_ = 0;
};

}  // namespace tansy
