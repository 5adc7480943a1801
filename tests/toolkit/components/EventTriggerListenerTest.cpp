#include "engine/ui/InterfaceTest.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {
namespace {

class EventTriggerListenerTest : public InterfaceTest {};

TEST_F(EventTriggerListenerTest, RelaysPointerEventsUntilAnotherObjectIsPressed) {
  const Ref<SceneObject> canvas = AddCanvas("Canvas");
  AddBox("other", canvas, Blue, {300, 0});
  const Ref<SceneObject> box = AddBox("box", canvas, Red, {0, 0})->Object();
  const Ref<EventTriggerListener> relay = EventTriggerListener::Get(box);
  EXPECT_EQ(EventTriggerListener::Get(box), relay);
  const auto note = [this](EventTriggerListener::VoidDelegate& event, std::string what) {
    event.Add(this, [this, what](Ref<SceneObject> object) { Note(object->Name() + " " + what); });
  };
  note(relay->onDown, "down");
  note(relay->onUp, "up");
  note(relay->onClick, "tapped");
  note(relay->onSelect, "selected");
  Tap(*box);
  EXPECT_EQ(happened, (std::vector<std::string>{"box selected", "box down", "box up", "box tapped"}));
  int frames = 0;
  relay->onUpdateSelect.Add(this, [&frames](Ref<SceneObject>) { ++frames; });
  Run(0.1f);
  EXPECT_GT(frames, 4);
  Tap("other");
  frames = 0;
  Run(0.1f);
  EXPECT_EQ(frames, 0);
}

}  // namespace
}  // namespace tansy
