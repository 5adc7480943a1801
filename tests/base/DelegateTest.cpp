/*
 * Checks delegates, the multicast events that hold lists of them, and the references that notice
 * when their target is destroyed. Handlers append a letter and the raised value to a shared
 * string, so one comparison shows which handlers ran, in which order and with what value. Several
 * tests destroy or replace an owner, an event or a handler while it is in use.
 */
#include <gtest/gtest.h>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "base/Delegate.h"
#include "base/Errors.h"
#include "base/OrderedMap.h"

namespace tansy {
namespace {

/// An owner of handlers that can be destroyed, like a component.
struct Listener : Referable {
  // The log is held by reference, so it can still be read after the listener is destroyed.
  explicit Listener(std::string& calls) : calls(calls) {}
  void Hear(int value) { calls += "h" + std::to_string(value); }
  void See(int value) { calls += "s" + std::to_string(value); }
  std::string& calls;
};

void Ignore(int) {}

TEST(DelegateTest, DelegatesAreEqualIfOwnerAndFunctionAre) {
  std::string calls;
  Listener one(calls), two(calls);
  using Handler = Delegate<int>;
  EXPECT_EQ(Handler(&one, &Listener::Hear), Handler(&one, &Listener::Hear));
  EXPECT_FALSE(Handler(&one, &Listener::Hear) == Handler(&two, &Listener::Hear));
  EXPECT_FALSE(Handler(&one, &Listener::Hear) == Handler(&one, &Listener::See));
  EXPECT_EQ(Handler(Ignore), Handler(&Ignore));

  const auto write = [&calls](int) { calls += "w"; };
  // Two delegates made from the same lambda differ, but a copy of a delegate equals its source. To
  // remove such a handler later, keep the delegate instead of wrapping the lambda again.
  const Handler first(&calls, write);
  EXPECT_EQ(first, Handler(first));
  EXPECT_FALSE(first == Handler(&calls, write));
  EXPECT_FALSE(Handler(nullptr));
  // The signature depends on the parameter types, so delegates of different types can be told
  // apart at run time.
  EXPECT_NE(Handler::Signature(), Delegate<float>::Signature());
}

TEST(DelegateTest, HandlersRunInOrderOncePerAdd) {
  std::string calls;
  Listener listener(calls);
  Multicast<int> event;
  event.Add(&listener, &Listener::Hear);
  event.Add(&listener, &Listener::See);
  event.Add(&listener, &Listener::Hear);
  event.Raise(1);
  // Removes one registration, the latest: the second raise gives "h2s2", so the `Hear` before
  // `See` is the one that stays.
  EXPECT_TRUE(event.Remove(&listener, &Listener::Hear));
  event.Raise(2);
  EXPECT_TRUE(event.Remove(&listener, &Listener::Hear));
  EXPECT_FALSE(event.Remove(&listener, &Listener::Hear));
  event.Raise(3);
  EXPECT_EQ(calls, "h1s1h1h2s2s3");
}

TEST(DelegateTest, HandlersMayChangeTheListDuringARaise) {
  std::string calls;
  auto event = std::make_unique<Multicast<int>>();
  auto gone = std::make_unique<Listener>(calls);
  Listener stays(calls);
  // The outer raise works on the list as it was at its start. The nested raise sees the changed
  // list and writes "h2". Then the outer one skips the destroyed listener, still calls the removed
  // `See`, which writes "s1", and doesn't call the `Hear` added meanwhile.
  event->Add(this, [&](int value) {
    if (value == 2) {
      // Destroy the event while it is raised. `Raise` continues with its copy of the list of handlers.
      event.reset();
      return;
    }
    gone.reset();
    event->Remove(&stays, &Listener::See);
    event->Add(&stays, &Listener::Hear);
    event->Raise(2);
  });
  event->Add(gone.get(), &Listener::Hear);
  event->Add(&stays, &Listener::See);
  event->Raise(1);
  EXPECT_EQ(calls, "h2s1");
  EXPECT_EQ(event, nullptr);
}

TEST(DelegateTest, HandlersEndWithTheirOwnerEvenIfItsAddressIsReused) {
  std::string calls;
  // An optional stores its value in place, so `emplace` below builds the new listener at the
  // address of the old one.
  std::optional<Listener> owner(std::in_place, calls);
  const void* const place = &*owner;
  Multicast<int> event;
  event.Add(&*owner, &Listener::Hear);
  // A lambda that is added with an owner ends with that owner, too.
  event.Add(&*owner, [](int) {});
  EXPECT_EQ(event.Count(), 2u);
  owner.reset();
  EXPECT_TRUE(event.Empty());

  owner.emplace(calls);
  ASSERT_EQ(place, &*owner);
  // Address and function match the old handler, yet it isn't found, so the address alone doesn't
  // identify an owner.
  EXPECT_FALSE(event.Has({&*owner, &Listener::Hear}));
  EXPECT_FALSE(event.Remove(&*owner, &Listener::Hear));
  event.Add(&*owner, &Listener::Hear);
  event.Raise(1);
  EXPECT_EQ(calls, "h1");
}

TEST(DelegateTest, HandlerMayReplaceItselfWhileItRuns) {
  std::string calls;
  Delegate<> handler;
  const std::string text = "long enough to lie on the heap of the program";
  // The lambda replaces the delegate that holds it and then reads its captured `text`. The call
  // must therefore keep the running function alive until it returns, or `text` would be read after
  // its destruction.
  handler = {&calls, [&, text] {
               handler = {&calls, [&] { calls += "second"; }};
               calls += text;
             }};
  handler();
  handler();
  EXPECT_EQ(calls, text + "second");
}

TEST(DelegateTest, ErrorInAHandlerEndsTheRaiseAndReachesTheCaller) {
  std::string calls;
  Listener listener(calls);
  Multicast<int> event;
  event.Add([](int value) {
    if (value == 1) throw UsageError("no");
  });
  event.Add(&listener, &Listener::Hear);
  // The first handler throws, so `Hear` doesn't run for 1. The list stays intact, and the next
  // raise reaches it.
  EXPECT_THROW(event.Raise(1), UsageError);
  event.Raise(2);
  EXPECT_EQ(calls, "h2");
}

TEST(RefTest, ReadsAsNullAfterItsTargetIsDestroyed) {
  std::string calls;
  auto target = std::make_unique<Listener>(calls);
  const Ref<Listener> reference(target.get());
  const uint64_t id = reference.Id();
  EXPECT_EQ(reference.Get(), target.get());
  target.reset();
  EXPECT_FALSE(reference);
  // A reference whose target is gone compares equal to an empty one, but its id remains.
  EXPECT_EQ(reference, Ref<Listener>());
  EXPECT_EQ(reference.Id(), id);
  EXPECT_THROW(reference->Hear(1), MissingObjectError);

  // A reference to a destroyed object never refers to a new one, even at the same memory address.
  Listener next(calls);
  EXPECT_FALSE(reference);
  EXPECT_NE(Ref<Listener>(&next).Id(), id);
  EXPECT_TRUE(Ref<Listener>(&next) == next);
  EXPECT_FALSE(reference == next);
}

TEST(RefTest, MapKeysStayDistinctAfterTheirTargetsAreDestroyed) {
  std::string calls;
  std::vector<std::unique_ptr<Listener>> targets;
  OrderedMap<Ref<Listener>, int> ordered;
  // Asking for a single bucket makes collisions likely, so that the map has to compare keys and
  // can't rely on their hashes.
  std::unordered_map<Ref<Listener>, int> hashed(1);
  std::vector<Ref<Listener>> keys;
  for (int i = 0; i < 3; ++i) {
    targets.push_back(std::make_unique<Listener>(calls));
    keys.push_back(targets.back().get());
    ordered.Set(keys.back(), i);
    hashed[keys.back()] = i;
  }
  targets.clear();
  // With `==`, all dead references are equal. The maps have to tell their keys apart in another
  // way, or entries would be confused once the targets are gone.
  EXPECT_EQ(keys[0], keys[1]);
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(ordered.At(keys[static_cast<size_t>(i)]), i);
    EXPECT_EQ(hashed.at(keys[static_cast<size_t>(i)]), i);
  }
  // The dead keys read as null, but a lookup with null must not find them.
  EXPECT_FALSE(ordered.Has(nullptr));
}

}  // namespace
}  // namespace tansy
