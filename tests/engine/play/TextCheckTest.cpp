/*
 * Checks which texts of a panel are reported as hard to read. The fixture supplies the JSON below
 * as the template "Panel"; the test instantiates it, lets one frame pass, and reduces each problem
 * that `TextCheck::FindProblems` returns to the name of its object. Objects that are missing from
 * the expected names are the correct cases.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/play/TextCheck.h"

namespace tansy {
namespace {

/// A panel with one row for each problem that `TextCheck` finds, and one for each case that is similar but
/// correct.
constexpr const char* Panel = R"({"Canvas": {}, "children": {
  "Fine": {"pos": [0, 800], "size": [600, 60], "Text": "Good morning"},
  "Small": {"pos": [0, 700], "size": [600, 60], "Text": {"text": "Good morning", "size": 12}},
  "Long": {"pos": [0, 600], "size": [100, 60], "Text": {"text": "Good morning", "size": 40, "wrap": false}},
  "Beside": {"pos": [500, 500], "size": [400, 60], "Text": {"text": "Good morning", "size": 40}},
  "First": {"pos": [0, 400], "size": [600, 60], "Text": {"text": "Good morning", "size": 40}},
  "Second": {"pos": [20, 400], "size": [600, 60], "Text": {"text": "Good night", "size": 40}},
  "Under": {"pos": [0, 300], "size": [600, 60], "Text": {"text": "Good morning", "size": 40}},
  "Badge": {"pos": [60, 300], "size": 60, "Image": {"box": {"top": "#cc0000"}}},
  "Framed": {"pos": [0, 200], "size": [600, 60], "Text": {"text": "Good morning", "size": 40}},
  "Frame": {"pos": [0, 200], "size": [600, 60], "Image": {"box": {"top": "#00000000", "bottom": "#00000000", "border": "#cc0000", "borderWidth": 4}}},
  "Before": {"pos": [0, 100], "size": [600, 60], "Text": {"text": "Good morning", "size": 40}},
  "Instead": {"pos": [0, 100], "size": [600, 60], "Image": {"box": {"top": "#cc0000"}}},
  "Slot": {"pos": [0, 0], "size": [100, 60], "Mask": {}, "children": {"Cut": {"size": [600, 60], "Text": {"text": "Good morning", "size": 40}}}},
  "List": {"pos": [0, -200], "size": [600, 60], "Mask": {}, "ScrollView": {"content": "Rows"}, "children": {"Rows": {"size": [600, 400], "children": {
    "Row": {"pos": [0, 30], "size": [600, 60], "Text": {"text": "Good morning", "size": 40}},
    "Tiny": {"pos": [0, 90], "size": [600, 60], "Text": {"text": "Good morning", "size": 12}}}}}}
}})";

class TextCheckTest : public ContentTest {
 protected:
  TextCheckTest() : ContentTest({{"templates/Panel.json", Panel}}) {}
};

TEST_F(TextCheckTest, FindsSmallCutOffAndCoveredTexts) {
  const Ref<SceneObject> panel = Assets::Instantiate("Panel");
  Frame();
  std::vector<std::string> names;
  for (const std::string& problem : TextCheck::FindProblems(*panel)) {
    // A problem begins with the object's path and a colon. The search for the slash runs backwards
    // from the colon, so slashes in the explanation don't matter: "Panel/Small: ..." gives
    // "Small".
    const size_t end = problem.find(':');
    names.push_back(problem.substr(problem.rfind('/', end) + 1, end - problem.rfind('/', end) - 1));
  }
  // Of two overlapping texts, only the earlier one, "First", is reported. "Before" isn't, since an
  // image of the same size replaces it completely, whereas the badge hides just a part of "Under".
  // "Row" in the scrolling list is fine, but "Tiny" beside it is still reported for its size.
  EXPECT_THAT(names,
              testing::UnorderedElementsAre("Small", "Long", "Beside", "First", "Under", "Cut", "Tiny"));
}

}  // namespace
}  // namespace tansy
