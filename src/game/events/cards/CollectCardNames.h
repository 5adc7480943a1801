#pragma once

namespace tansy {

/// The names of the panels and events of the card collection.
struct CollectCardNames {
  static constexpr const char* UIPanel_CardGroup = "UIPanel_CardGroup";
  static constexpr const char* UIPanel_CollectCard = "UIPanel_CollectCard";
  static constexpr const char* UIPanel_CardTip = "UIPanel_CardTip";
  static constexpr const char* UIPanel_GetjokerCard = "UIPanel_GetjokerCard";
  static constexpr const char* UIPanel_ChooseNow = "UIPanel_ChooseNow";
  static constexpr const char* UIPanel_JokerCardChoose = "UIPanel_JokerCardChoose";
  static constexpr const char* UIPanel_FixChoose = "UIPanel_FixChoose";
  static constexpr const char* UIPanel_CollectCardGuide = "UIPanel_CollectCardGuide";
  static constexpr const char* UIPanel_OpenCardPakage = "UIPanel_OpenCardPakage";
  static constexpr const char* UIPanel_CompleteCardGroup = "UIPanel_CompleteCardGroup";
  static constexpr const char* UIPanel_CompleteTotal = "UIPanel_CompleteTotal";

  // Names of events on the event bus. All except `Event_HideUI` open a panel.

  /// Hides a panel. Argument: the panel's name.
  static constexpr const char* Event_HideUI = "Event_HideUI";
  static constexpr const char* Event_OpenCardGroupPanel = "Event_OpenCardGroupPanel";
  /// Opens the album at a group. Argument: the group's name.
  static constexpr const char* Event_OpenCollectCardPanel = "Event_OpenCollectCardPanel";
  /// Opens an enlarged card. Argument: the card's name.
  static constexpr const char* Event_OpenCardInfoPanel = "Event_OpenCardInfoPanel";
  /// Opens the panel that reminds the player to use a joker. Argument: the joker's name.
  static constexpr const char* Event_IsChooseNow = "Event_IsChooseNow";
  /// Opens the panel in which the player chooses the card that they get for a joker. Argument: the joker's
  /// name.
  static constexpr const char* Event_OpenJokerCardChoose = "Event_OpenJokerCardChoose";
  /// Opens the panel that asks the player whether to exchange a joker for a card. Arguments: whether the
  /// joker is golden, the card's name, and whether the player lacks only one card of its group.
  static constexpr const char* Event_OpenConfirmChoose = "Event_OpenConfirmChoose";
  static constexpr const char* Event_OpenGuidePanel = "Event_OpenGuidePanel";
  /// Opens the panel with the reward for a complete group of cards. Argument: the group's name.
  static constexpr const char* Event_OpenCompelteGroup = "Event_OpenCompelteGroup";
  static constexpr const char* Event_OpenCompelteTotal = "Event_OpenCompelteTotal";

  static constexpr const char* SaveKey_CollectCard = "SaveKey_CollectCard";
};

}  // namespace tansy
