/*
 * Checks that a short name shared by two component types finds the one without a namespace once
 * `TypeOf` has seen both, while the qualified name still finds the other.
 */
#include <gtest/gtest.h>

#include "engine/core/Component.h"

namespace tansy {

namespace Inner {
class NamedTwice : public Component {};
}  // namespace Inner
class NamedTwice : public Component {};

TEST(ComponentTypeTest, SharedNameFindsTheTypeWithoutNamespace) {
  const ComponentType* const inner = &TypeOf<Inner::NamedTwice>();
  EXPECT_EQ(ComponentType::Find("NamedTwice"), inner);
  const ComponentType* const plain = &TypeOf<NamedTwice>();
  EXPECT_EQ(ComponentType::Find("NamedTwice"), plain);
  EXPECT_EQ(ComponentType::Find("Inner::NamedTwice"), inner);
}

}  // namespace tansy
