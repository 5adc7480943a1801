/*
 * Keeps returned copies of `model` on a stack and hands them out again. `PreLoad` and `Get` create
 * copies through `CreateOneInstance`, and `Release` deactivates a copy and pushes it. The
 * `isInPool` flag of each copy must agree with its presence on the stack.
 */
#include "game/shell/assets/SceneObjectPool.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "game/shell/assets/PooledObj.h"

namespace tansy {

COMPONENT(SceneObjectPool)
MEMBERS_OF(SceneObjectPool, (model, As("template")), place, pGroup, path)

namespace {

bool IsThere(const Ref<PooledObj>& element) { return element && !element->Object().IsDestroyed(); }

}  // namespace

Ref<PooledObj> SceneObjectPool::CreateOneInstance() {
  const Ref<SceneObject> object = model->Object().Clone(GetNode());
  if (model->scriptIsDynamicAdded && !object->ActiveSelf()) object->SetActive(true);
  const Ref<PooledObj> element = object->Get<PooledObj>();
  element->pool = this;
  ++countAll_;
  return element;
}

void SceneObjectPool::PreLoad(int count) {
  for (int i = 0; i < count; ++i) Release(CreateOneInstance());
}

Ref<PooledObj> SceneObjectPool::Get() {
  Ref<PooledObj> element;
  // Drops copies that were destroyed while pooled. If the top two of three are destroyed, the
  // third is returned and the stack ends up empty.
  while (!m_Stack.empty() && !IsThere(element)) {
    element = m_Stack.back();
    m_Stack.pop_back();
  }
  if (!IsThere(element)) element = CreateOneInstance();
  element->Get();
  return element;
}

void SceneObjectPool::Release(Ref<PooledObj> element) {
  // Without the `isInPool` check, a copy released twice would be on the stack twice and go to two
  // users.
  if (!IsThere(element) || element->isInPool) return;
  element->GetNode().SetParent(GetNode(), Keep::Local);
  element->Release();
  m_Stack.push_back(element);
}

void SceneObjectPool::RecycleActiveChild() {
  // Reaches only direct children; copies that a user has moved to another parent stay in use.
  for (const Ref<Node>& child : GetNode().Children())
    if (child->Object().ActiveSelf()) Release(child->Get<PooledObj>());
}

void SceneObjectPool::CutOff(int count) {
  if (count <= 0) Object().Destroy();
  // The lower bound of 0 ends the loop at an empty stack even if `count` is negative. With 5
  // pooled copies and a `count` of 2, the last 3 returned are destroyed.
  while (countInactive() > std::max(count, 0)) {
    if (m_Stack.back()) m_Stack.back()->Object().Destroy();
    m_Stack.pop_back();
  }
}

}  // namespace tansy
