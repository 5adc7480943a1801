#include <cctype>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <string>
#include <string_view>

namespace tansy {
namespace {

namespace fs = std::filesystem;

/// Returns the index of the bracket that closes the bracket at `begin`.
size_t ClosingOf(std::string_view code, size_t begin) {
  const char open = code[begin], close = open == '[' ? ']' : open == '{' ? '}' : ')';
  int depth = 0;
  for (size_t i = begin; i < code.size(); ++i) {
    if (code[i] == open) ++depth;
    if (code[i] == close && --depth == 0) return i;
  }
  return code.size();
}

/// Returns whether the captures of a lambda contain anything but `this` and references.
bool HoldsValues(std::string_view captures) {
  while (!captures.empty()) {
    const size_t end = std::min(captures.find(','), captures.size());
    std::string_view one = captures.substr(0, end);
    captures.remove_prefix(std::min(end + 1, captures.size()));
    one.remove_prefix(std::min(one.find_first_not_of(" \n"), one.size()));
    if (!one.empty() && one != "this" && !one.starts_with('&')) return true;
  }
  return false;
}

/// Searches `code`, the text after a `co_await`, for temporaries that GCC 12 destroys twice. These are the
/// values that a lambda has captured, and temporaries on one side of `?:`. Returns a description of the first
/// one, or an empty string if there is none.
std::string DestroyedTwice(std::string_view code) {
  int depth = 0, choice = -1;
  char before = ' ';
  for (size_t i = 0; i < code.size(); ++i) {
    const char c = code[i];
    if (std::isspace(static_cast<unsigned char>(c))) continue;
    if (c == '"') {
      while (++i < code.size() && code[i] != '"')
        if (code[i] == '\\') ++i;
    } else if (c == '[' && !std::isalnum(static_cast<unsigned char>(before)) &&
               std::string_view("_)]").find(before) == std::string_view::npos) {
      const size_t end = ClosingOf(code, i);
      if (HoldsValues(code.substr(i + 1, end - i - 1))) return "a lambda that holds values";
      // Skip the body of the lambda, which isn't part of the expression.
      i = ClosingOf(code, std::min(code.find('{', end), code.size() - 1));
    } else if (c == '(' || c == '{') {
      if (choice >= 0) return "a choice between calls";
      ++depth;
    } else if (c == ')' || c == '}') {
      if (--depth < 0) return "";
      if (depth < choice) choice = -1;
    } else if (c == '?') {
      choice = depth;
    } else if (c == ',' && depth == choice) {
      choice = -1;
    } else if (c == ';') {
      return "";
    }
    before = c;
  }
  return "";
}

TEST(AwaitedCalls, FindsTemporariesThatGccDestroysTwice) {
  for (const char* const fine :
       {"Load(name);", "Until([this] { return a ? F(x) : G(x); });", "Until([&, this] { return done; });",
        "Show(wide ? first : second, Make(name));", "Say(\"really? (yes)\");",
        "times[count](name); x = [name] {};"})
    EXPECT_EQ(DestroyedTwice(fine), "") << fine;
  for (const char* const wrong : {"Each(rows, [name](int row) { Use(name); });",
                                  "Until([=] { return done; });", "Make([this, name] { return name; }());"})
    EXPECT_EQ(DestroyedTwice(wrong), "a lambda that holds values") << wrong;
  for (const char* const wrong : {"(first ? F(name) : G(name));", "F(first ? std::string() : name);"})
    EXPECT_EQ(DestroyedTwice(wrong), "a choice between calls") << wrong;
}

TEST(AwaitedCalls, NoSourceAwaitsATemporaryThatGccDestroysTwice) {
  const fs::path project = fs::path(TANSY_SOURCE_FOLDER).parent_path();
  constexpr std::string_view Word = "co_await ";
  int calls = 0;
  for (const char* const folder : {"src", "tests", "bench"}) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(project / folder)) {
      if (!entry.is_regular_file()) continue;
      std::ifstream file(entry.path());
      const std::string code{std::istreambuf_iterator<char>(file), {}};
      for (size_t at = code.find(Word); at != std::string::npos; at = code.find(Word, at + 1)) {
        const size_t line = code.rfind('\n', at) + 1;
        if (code.find("//", line) < at) continue;
        ++calls;
        const std::string found = DestroyedTwice(std::string_view(code).substr(at + Word.size()));
        EXPECT_EQ(found, "")
            << fs::relative(entry.path(), project).generic_string() << ": "
            << code.substr(line, code.find('\n', at) - line)
            << "\nGCC destroys a temporary of this expression twice. Store it in a variable, and await that.";
      }
    }
  }
  EXPECT_GT(calls, 20);
}

}  // namespace
}  // namespace tansy
