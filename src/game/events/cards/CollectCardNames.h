#pragma once

namespace tansy {

/// The names by which the card collection and its panels know one another.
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

  // Events of the event bus: each opens a panel but the first.

  /// With a panel's name, which then hides.
  static constexpr const char* Event_HideUI = "Event_HideUI";
  static constexpr const char* Event_OpenCardGroupPanel = "Event_OpenCardGroupPanel";
  /// With the group's name.
  static constexpr const char* Event_OpenCollectCardPanel = "Event_OpenCollectCardPanel";
  /// With the card's name.
  static constexpr const char* Event_OpenCardInfoPanel = "Event_OpenCardInfoPanel";
  /// With the joker's name, as the next one.
  static constexpr const char* Event_IsChooseNow = "Event_IsChooseNow";
  static constexpr const char* Event_OpenJokerCardChoose = "Event_OpenJokerCardChoose";
  /// With whether the joker is golden, the card's name, and whether its group lacks no other.
  static constexpr const char* Event_OpenConfirmChoose = "Event_OpenConfirmChoose";
  static constexpr const char* Event_OpenGuidePanel = "Event_OpenGuidePanel";
  /// With the name of the group, which is full.
  static constexpr const char* Event_OpenCompelteGroup = "Event_OpenCompelteGroup";
  static constexpr const char* Event_OpenCompelteTotal = "Event_OpenCompelteTotal";

  static constexpr const char* SaveKey_CollectCard = "SaveKey_CollectCard";
};

}  // namespace tansy
