/*
 * Binds listeners to model keys, announces changes and compares the calls that arrive, in order.
 * The views and the lambdas write to the same `happened` list, so its content shows who was
 * called, with which value and when. Delayed changes need engine steps before they arrive; the
 * others are delivered within the announcing call.
 */
#include "support/EngineTest.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

// `happened` must be set before the first change arrives, as `MakeView` does. A value that isn't
// an int makes the cast throw.
struct View : Component {
  Lines* happened = nullptr;
  void OnChange(const std::any& value) {
    happened->push_back(Name() + std::to_string(std::any_cast<int>(value)));
  }
};

class ModelBinderTest : public EngineTest {
 protected:
  Ref<View> MakeView(const std::string& name) {
    const Ref<View> view = Scene::Create(name)->Add<View>();
    view->happened = &happened;
    return view;
  }
};

TEST_F(ModelBinderTest, ListenersAreCalledInOrderUntilUnbound) {
  const Ref<View> a = MakeView("a"), b = MakeView("b");
  const auto bind = [](const Ref<View>& view) {
    ModelBinder::BindProp(ModelPropKey::UserCash, {view.Get(), &View::OnChange});
  };
  bind(a);
  bind(b);
  // Binding twice is allowed and means two calls per change. Unbinding takes away one of them, the
  // later one, since "a2" still comes before "b2".
  bind(a);
  ModelBinder::OnPropChanged("UserCash", 1);
  // Names are matched with their case, so the 9 reaches nobody.
  ModelBinder::OnPropChanged("usercash", 9);
  ModelBinder::UnbindProp(ModelPropKey::UserCash, {a.Get(), &View::OnChange});
  ModelBinder::OnPropChanged(ModelPropKey::UserCash, 2);
  a->Object().DestroyNow();
  ModelBinder::OnPropChanged(ModelPropKey::UserCash, 3);
  EXPECT_EQ(happened, (Lines{"a1", "b1", "a1", "a2", "b2", "b3"}));
}

TEST_F(ModelBinderTest, DelayedChangesArriveLastQueuedFirst) {
  const Ref<View> view = MakeView("v");
  for (const int value : {1, 2, 3}) ModelBinder::OnPropChanged(ModelPropKey::UserStar, value, 0.5f);
  // Bound after the changes were queued, yet the view receives them: listeners are looked up on
  // arrival. After 0.4 seconds nothing is due; at 0.6 all three are.
  ModelBinder::BindProp(ModelPropKey::UserStar, {view.Get(), &View::OnChange});
  Engine::Step(0.2f);
  Engine::Step(0.2f);
  EXPECT_EQ(happened, Lines());
  Engine::Step(0.2f);
  EXPECT_EQ(happened, (Lines{"v3", "v2", "v1"}));
}

TEST_F(ModelBinderTest, EveryKindOfTextArrivesAsString) {
  ModelBinder::BindProp(ModelPropKey::UserTask,
                        {this, [this](const std::any& value) {
                           // The listener can rely on one type for text. A null pointer arrives as
                           // an empty value, which must be tested before the cast.
                           Note(value.has_value() ? std::any_cast<std::string>(value) : "none");
                         }});
  const std::string id = "7";
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, "");
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, id);
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, std::string_view(id));
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, nullptr);
  EXPECT_EQ(happened, (Lines{"", "7", "7", "none"}));
}

TEST_F(ModelBinderTest, EnumKeysAndNumbersAreSeparate) {
  using Binder = TypedModelBinder<ModelPropKey, int>;
  Binder::Bind(ModelPropKey::UserSound, {this, [this](int value) { Note("key " + std::to_string(value)); }});
  Binder::Bind(1, {this, [this](int value) { Note("number " + std::to_string(value)); }});
  Binder::Invoke(ModelPropKey::UserSound, 5);
  Binder::Invoke(1, 6);
  // Nobody is bound to 2, so nothing happens.
  Binder::Invoke(2, 7);
  EXPECT_EQ(happened, (Lines{"key 5", "number 6"}));
}

}  // namespace
}  // namespace tansy
