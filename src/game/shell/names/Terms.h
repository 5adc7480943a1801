/*
 * Gives readable names to the text keys that several features share, so that code can pick a
 * wording without spelling out a path. The constants are plain strings and carry no text
 * themselves, so what the player reads depends on the lookup of the key.
 */
#pragma once

namespace tansy {

/// Keys of texts that several features show, and whose numbers don't tell what the player reads. The names
/// follow the English texts.
struct Terms {
  // The numbers don't follow the order of the constants: `Show` is 3, `ToTheBoard` 2 and `DoIt` 4.
  // Don't derive a key from its neighbour.
  static constexpr const char* Show = "Obj/Main/Tasks/ButtonText3";
  static constexpr const char* ToTheBoard = "Obj/Main/Tasks/ButtonText2";
  static constexpr const char* DoIt = "Obj/Main/Tasks/ButtonText4";
  static constexpr const char* Rewards = "Obj/Main/Tasks/Text1";
  static constexpr const char* AllDone = "Obj/code/Text4";
  static constexpr const char* Points = "Obj/SpurLine/SpurLine1Button1";
  static constexpr const char* Exchange = "Obj/Dungeon/Function1Button1";
  static constexpr const char* Play = "Obj/Dungeon/ButtonText2";
  static constexpr const char* PlayNow = "Obj/Chain/QuitGameDescribe1";
  static constexpr const char* Free = "Obj/Eliminate/Engery/Text3";
  static constexpr const char* SoldOut = "Obj/Eliminate/Engery/Text4";
  static constexpr const char* NoVideo = "Obj/Eliminate/Engery/Text5";
  static constexpr const char* PercentOff = "Obj/Shop/Title/Part2Text5";
  static constexpr const char* Claimed = "Obj/Main/SignIn7th/Text4";
  static constexpr const char* GotIt = "Obj/PiggyBank/TipsText4";
  static constexpr const char* Ok = "Obj/Chain/SetLoinFailure4";
  static constexpr const char* Stay = "Obj/Chain/CodeButton1";
  static constexpr const char* DidNotWork = "Obj/AccountError/Tips1";
};

}  // namespace tansy
