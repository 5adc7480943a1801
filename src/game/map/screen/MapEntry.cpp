/*
 * Ties buttons of the map to the rules that their features supply: `Add` finds the badge and label
 * once, and each `Refresh` asks the rules again and applies the answers.
 */
#include "game/map/screen/MapEntry.h"

namespace tansy {

namespace {

void Switch(const Ref<SceneObject>& object, bool on) {
  if (object && object->ActiveSelf() != on) object->SetActive(on);
}

}  // namespace

void MapEntries::Add(MapEntry entry) {
  if (!entry.button) return;
  if (entry.tap) entry.button->Clicked.Add(entry.button.Get(), entry.tap);
  const Node& node = entry.button->GetNode();
  const Ref<Node> badge = node.FindChild("Badge"), label = node.FindChild("Label");
  entries_.push_back({std::move(entry), badge ? badge->Object() : Ref<SceneObject>(),
                      label ? label->Get<Text>() : Ref<Text>()});
}

void MapEntries::Refresh() const {
  for (const Shown& one : entries_) {
    if (!one.entry.button) continue;
    const bool isShown = !one.entry.isShown || one.entry.isShown();
    // A button without this rule counts as shown, but its own state is left alone.
    if (one.entry.isShown) Switch(one.entry.button->Object(), isShown);
    // While a button is hidden, its other rules aren't called; badge and label catch up at the
    // first refresh after it reappears.
    if (!isShown) continue;
    if (one.entry.hasNews) Switch(one.badge, one.entry.hasNews());
    if (!one.entry.label || !one.label) continue;
    if (const std::string label = one.entry.label(); label != one.label->GetText()) one.label->SetText(label);
  }
}

}  // namespace tansy
