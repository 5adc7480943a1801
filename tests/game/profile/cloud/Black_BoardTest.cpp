/*
 * Checks how the game reacts to a document that blocks a player. The first test hands texts
 * straight to `Black_Board` and compares the two flags and the covering panel. The second one
 * writes the document's file and restarts the game, so that the text takes the whole path from the
 * cloud.
 */
#include "engine/files/Files.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/UIPanel_BlackBoard.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class Black_BoardTest : public GameTest {
 protected:
  static Black_Board& Board() { return Black_Board::Instance(); }
  // Lets a second pass before it looks for the panel, so callers need no wait of their own.
  bool IsCovered() {
    Run(1);
    Ref<UIPanel_BlackBoard> notice;
    return UISystem::Instance().TryGetUI("UIPanel_BlackBoard", notice);
  }
};

TEST_F(Black_BoardTest, DocumentDecidesWhatIsBlocked) {
  struct Case {
    const char* document;
    bool all, cloud;
  };
  // The order matters. "[broken" keeps the result of the case before it, so it follows one with a
  // flag set. A 1 counts as a number or as text, a 2 doesn't, and `block` wins over `block_local`.
  const Case cases[] = {
      {R"({"block": 1, "block_local": 1})", true, false},
      {R"({"block": 0, "block_local": 1})", false, false},
      {R"({"block_local": "1"})", false, true},
      {"[broken", false, true},
      {R"({"block": 2})", false, false},
      {R"({"block": "1"})", true, false},
      {"", false, false},
  };
  ExpectError("Black Board Parse error!");
  // Wait for the response to the request that the game has sent at its start. If it arrived later, it would
  // replace the result of the first case.
  Run(1);
  for (const Case& one : cases) {
    Board().OnReadFirestoreSuccess(one.document);
    EXPECT_EQ(Board().IsBlockAccount_All, one.all) << one.document;
    EXPECT_EQ(Board().IsBlockAccount_CanPlayLocal, one.cloud) << one.document;
    EXPECT_EQ(IsCovered(), one.all) << one.document;
  }
}

TEST_F(Black_BoardTest, BlockHoldsUntilTheDocumentLiftsIt) {
  const std::string path = PersistentFolder() + "/device/documents/players/" +
                           FirebaseSystem::Instance().FirebaseID() + "/black_board.json";
  const auto restartWith = [&](const char* document) {
    Files::MakeFolder(Files::FolderOf(path));
    Files::Write(path, document);
    Restart();
  };
  restartWith(R"({"block": 1})");
  ASSERT_TRUE(IsCovered());
  UISystem::Instance().ExitUI();
  EXPECT_TRUE(IsCovered()) << "The back key has removed the block.";
  UISystem::Instance().HideAllUI();
  EXPECT_TRUE(IsCovered()) << "Hiding all panels has removed the block.";

  // The panel must come back after this restart, although the new text says nothing readable about
  // a block.
  ExpectError("Black Board Parse error!");
  restartWith("[broken");
  EXPECT_TRUE(IsCovered()) << "A document that can't be read has removed the block.";
  restartWith("{}");
  EXPECT_FALSE(IsCovered());
}

}  // namespace
}  // namespace tansy
