/*
 * Connects the registered entries to the buttons in a screen's template and keeps those buttons up
 * to date. `Begin` must run first: it finds the buttons by name, attaches the taps and fills the
 * list on which the other methods work. `Refresh` then asks the entries' functions again for
 * visibility, badge, picture and texts, and `Update` lets events start or end before that. Earned
 * points take their own path: `AddCount` stores them, and `ShowCounts` plays them once the button
 * is visible.
 */
#include "game/shell/panels/MapEntry.h"

#include <algorithm>
#include <utility>

#include "base/Guard.h"
#include "base/Log.h"
#include "engine/assets/Assets.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UIEffect_Reward.h"
#include "game/shell/panels/UISystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

namespace {

void Switch(const Ref<SceneObject>& object, bool on) {
  if (object && object->ActiveSelf() != on) object->SetActive(on);
}

}  // namespace

std::function<void()> MapEntry::Opens(const std::string& panel, UIShowLayer layer) {
  return [panel, layer] {
    // A button that opens a panel normally plays only the sound of the opening panel. Buttons of offers and
    // events, whose panels open on the layer `TopPopup`, also play the click.
    if (layer == UIShowLayer::TopPopup) AudioManager::PlayEffect(&AudioClipSO::Button);
    UISystem::Instance().ShowUI(panel, layer);
  };
}

void MapEntries::Begin(Component& screen) {
  const std::vector<Ref<Button>> buttons = screen.Object().AllInChildren<Button>(Search::All);
  for (const MapEntry& entry : AddMapEntry::All()) {
    if (entry.screen != screen_) continue;
    const auto found =
        std::ranges::find(buttons, entry.button, [](const Ref<Button>& each) { return each->Name(); });
    if (found == buttons.end()) {
      Log::Error("[AddMapEntry] " + screen.Name() + " has no button " + entry.button);
      continue;
    }
    const Ref<Button> button = *found;
    // A button that should be hidden, for example because its event has ended, stays visible until the next
    // refresh. Ignore taps on it until then.
    button->Clicked.Add(button.Get(), [&entry] {
      if (!entry.isShown || entry.isShown()) entry.tap();
    });
    if (!entry.refreshedBy.empty())
      OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
          Ref<SceneObject>(screen.Object()), {&screen, [this](const std::string&) { Refresh(); }},
          entry.refreshedBy);
    const Ref<Node> badge = button->GetNode().FindChild("Badge"),
                    label = button->GetNode().FindChild("Label"), name = button->GetNode().FindChild("Name"),
                    icon = button->GetNode().FindChild("Icon");
    // The button stays in use even without its label. A missing badge, name or icon isn't
    // reported: its reference stays null, and `Refresh` skips that part.
    if (entry.label && !label) Log::Error("[AddMapEntry] " + button->Object().Path() + " has no Label");
    // Both this record and the click handler refer to the registered entry instead of copying it,
    // so the entry must outlive them.
    entries_.push_back({.entry = entry,
                        .button = button,
                        .badge = badge ? badge->Object() : Ref<SceneObject>(),
                        .label = label ? label->Get<Text>() : Ref<Text>(),
                        .name = name ? name->Get<Text>() : Ref<Text>(),
                        .icon = icon ? icon->Get<Image>() : Ref<Image>()});
  }
}

void MapEntries::Refresh() {
  for (Shown& one : entries_)
    if (one.button) RunGuarded("The button " + one.entry.button, [&one] { Refresh(one); });
}

void MapEntries::Refresh(Shown& one) {
  const bool isShown = !one.entry.isShown || one.entry.isShown();
  // `std::exchange` returns the old flag, so `prepare` runs only on the first refresh after the
  // button was hidden, and before the button is switched on. For example, the states shown, shown,
  // hidden, shown call it twice.
  if (!isShown)
    one.isPrepared = false;
  else if (one.entry.prepare && !std::exchange(one.isPrepared, true))
    one.entry.prepare(*one.button);
  if (one.entry.isShown) Switch(one.button->Object(), isShown);
  if (!isShown) return;
  if (one.entry.hasNews) Switch(one.badge, one.entry.hasNews());
  // Loads the sprite only if the key differs from the last one, since this runs every second.
  if (one.entry.picture && one.icon)
    if (const std::string key = one.entry.picture(); std::exchange(one.picture, key) != key)
      one.icon->SetSprite(Assets::Load<Sprite>(key));
  if (one.entry.label && one.label) one.label->SetText(one.entry.label());
  if (one.entry.name && one.name) one.name->SetText(one.entry.name());
}

void MapEntries::Update() {
  // Goes through the registered entries rather than `entries_`, so an event is updated even if its
  // button is missing from the template. The refresh comes last, so that the buttons show the
  // result.
  for (const MapEntry& entry : AddMapEntry::All())
    if (entry.screen == screen_ && entry.update) RunGuarded("Updating " + entry.button, entry.update);
  Refresh();
}

void MapEntries::AddCount(const std::string& effect, const std::string& count) {
  for (Shown& one : entries_)
    if (one.entry.effect == effect) one.count = count;
}

void MapEntries::ShowCounts() {
  for (Shown& one : entries_)
    if (!one.count.empty() && one.button && one.button->Object().ActiveInScene())
      one.button->GetOrAdd<UIEffect_Reward>()->playEff(std::exchange(one.count, ""));
}

}  // namespace tansy
