/*
 * Checks the helpers for texts, enums, directions, time, files, pictures and scene nodes. Those
 * that need no engine are tested with plain inputs and results. The others use a fixture on the
 * test engine, whose clock is moved by hand and whose persistent folder holds the files of a test.
 * The file tests create broken states on purpose, such as a leftover temporary file or a file that
 * can't be read, and check which functions recover, which return nothing and which throw.
 */
#include <filesystem>

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"
#include "toolkit/utils/DataUtil.h"
#include "toolkit/utils/DirectionUtil.h"
#include "toolkit/utils/FileUtil.h"
#include "toolkit/utils/ImageUtil.h"
#include "toolkit/utils/StringUtil.h"
#include "toolkit/utils/TimeUtil.h"
#include "toolkit/utils/TransformUtil.h"

namespace tansy {
namespace {

TEST(StringUtilTest, FormatsNumbersAndTimes) {
  // The digit count limits the number, so 2 digits end at "99+", and 0 means no limit. A shortened
  // text counts its three dots: length 5 keeps two letters. Progress is cut and not rounded, so
  // 0.999 isn't shown as finished. Sizes change their unit at 1000 but are divided by 1024: 1000 /
  // 1024 = 0.98 gives "1.0 KB", and -1500 / 1024 = -1.4648 gives "-1.46 KB".
  const std::pair<std::string, std::string> cases[] = {
      {StringUtil::FormatNum(1234, 6), "1,234"},
      {StringUtil::FormatNum(1234567, 6), "999999+"},
      {StringUtil::FormatNum(100, 2), "99+"},
      {StringUtil::FormatNum(99, 2), "99"},
      {StringUtil::FormatNum(0, 2), "0"},
      {StringUtil::FormatNum(-5, 6), "-5"},
      {StringUtil::FormatNum(5, 0), "5"},
      {StringUtil::FormatTime(59), "00:59"},
      {StringUtil::FormatTime(3600), "01:00:00"},
      {StringUtil::FormatTime(360000), "100:00:00"},
      {StringUtil::FormatString("abcdef", 5), "ab..."},
      {StringUtil::FormatString("abcdef", 3), "..."},
      {StringUtil::FormatString("abcdef", 6), "abcdef"},
      {StringUtil::ProgressString(0.999f), "99%"},
      {StringUtil::FormatXNum(5), "X5"},
      {FileUtil::SizeSuffix(999), "999.0 Bytes"},
      {FileUtil::SizeSuffix(1000), "1.0 KB"},
      {FileUtil::SizeSuffix(-1500, 2), "-1.46 KB"},
      {FileUtil::SizeSuffix(1048576), "1.0 MB"},
  };
  for (const auto& [actual, expected] : cases) EXPECT_EQ(actual, expected);
  EXPECT_EQ(StringUtil::TryParseString(" +7 ", 1), 7);
  EXPECT_EQ(StringUtil::TryParseString("7.5", 1), 1);
  EXPECT_TRUE(StringUtil::DeserializeFromStringToZellJson("1e5").isNull());
}

TEST(DataUtilTest, ParsesEnumsAndCombinesFlags) {
  EXPECT_EQ(DataUtil::GetEnum<Direction>("UP", true), Direction::Up);
  EXPECT_FALSE(DataUtil::GetEnum<Direction>("UP", false));
  EXPECT_THROW(DataUtil::ParseEnum<Direction>("Nowhere"), ArgumentError);
  EXPECT_TRUE(EnumerationExtensions::Has(0b0110, 0b0010));
  // All bits of the flag must be set, but 0110 and 0011 share only 0010.
  EXPECT_FALSE(EnumerationExtensions::Has(0b0110, 0b0011));
  EXPECT_EQ(EnumerationExtensions::Remove(0b0110, 0b0011), 0b0100);
  EXPECT_THROW(EnumerationExtensions::Add(1.5, 2.5), ArgumentError);
}

TEST(DirectionUtilTest, ConvertsTheEightDirections) {
  // A diagonal of length 1 gives None, so dirToV2 can't use such vectors if the round trip below
  // is to work.
  EXPECT_EQ(DirectionUtil::v2ToDir({0.7071f, 0.7071f}), Direction::None);
  for (int dir = 0; dir <= 9; ++dir) {
    const Direction direction = DirectionUtil::intToDir(dir);
    EXPECT_EQ(DirectionUtil::v2ToDir(DirectionUtil::dirToV2(direction)), direction);
    EXPECT_EQ(DirectionUtil::GetOppositeDiretion(DirectionUtil::GetOppositeDiretion(direction)), direction);
  }
  EXPECT_TRUE(DirectionUtil::isSameLine(Direction::LeftUp, Direction::RightDown));
  EXPECT_FALSE(DirectionUtil::isSameLine(Direction::Up, Direction::Left));
}

class UtilsTest : public EngineTest {
 protected:
  std::string Path(const std::string& name) const { return PersistentFolder() + "/" + name; }
};

TEST_F(UtilsTest, TimestampsRoundToEven) {
  const int64_t start = Engine::Options().startSecond;
  Engine::Step(0.5f);
  // Half a second rounds to the even second: a start of 10 turns 10.5 into 10, and a start of 11
  // turns 11.5 into 12. One second later, 11.5 and 12.5 both give 12. `start % 2` covers both
  // cases.
  EXPECT_EQ(TimeUtil::GetUTCTimestamp(true), start + start % 2);
  Engine::Step(1);
  EXPECT_EQ(TimeUtil::GetUTCTimestamp(true), start + 2 - start % 2);
  EXPECT_EQ(TimeUtil::GetUTCTimestamp(false), start * 1000 + 1500);
  EXPECT_EQ(TimeUtil::FromUTCTimestamp(0.0004), TimeUtil::UTC_BASE);
  // Half a millisecond is rounded up here, while rounding to even would give 0.
  EXPECT_EQ(TimeUtil::FromUTCTimestamp(0.0005), TimeUtil::UTC_BASE.AddSeconds(0.001));
  EXPECT_THROW(TimeUtil::FromUTCTimestamp(std::nan("")), RangeError);
  EXPECT_TRUE(TimeUtil::IsDayEnd(TimeUtil::GetDayEnd(DateTime(2024, 3, 5, 12))));
}

TEST_F(UtilsTest, FilesAreWrittenWholeAndRecovered) {
  EXPECT_FALSE(FileUtil::ReadAllText(Path("none")));
  EXPECT_FALSE(FileUtil::WriteAllText(Path("missing/folder"), "x"));
  ASSERT_TRUE(FileUtil::SafeWriteAllText(Path("save.db"), "new"));
  EXPECT_FALSE(std::filesystem::exists(Path("save.db_temp")));
  // This is the state after a save that ended before the temporary file got its final name.
  std::filesystem::rename(Path("save.db"), Path("save.db_temp"));
  EXPECT_EQ(FileUtil::SafeReadAllBytes(Path("save.db")), "new");
  FileUtil::WriteAllBytes(Path("marked"), "\xEF\xBB\xBFtext");
  EXPECT_EQ(FileUtil::SafeReadAllText(Path("marked")), "text");
  EXPECT_EQ(FileUtil::ReadAllText(Path("marked")), "\xEF\xBB\xBFtext");
  // The length is given because the zero bytes would otherwise end the text early. The mark FF FE
  // stands for UTF-16 with the low byte first, and the result is UTF-8.
  FileUtil::WriteAllBytes(Path("wide"), std::string("\xFF\xFE\x41\x00\xE9\x00", 6));
  EXPECT_EQ(FileUtil::SafeReadAllText(Path("wide")), "Aé");
  const std::string large(Files::LargestFile + 1, 'x');
  FileUtil::SafeWriteAllBytes(Path("large"), large);
  // A plain comparison keeps a failure from printing both huge texts.
  EXPECT_TRUE(FileUtil::SafeReadAllBytes(Path("large")) == large);
}

TEST_F(UtilsTest, UnreadableFileThrowsUnlikeAMissingOne) {
  // Reading these files fails at their beginning, even for the root user.
  for (const char* name : {"broken", "other"}) std::filesystem::create_symlink("/proc/self/mem", Path(name));
  EXPECT_FALSE(FileUtil::ReadAllBytes(Path("broken")));
  FileUtil::WriteAllBytes(Path("broken_temp"), "kept");
  EXPECT_EQ(FileUtil::SafeReadAllText(Path("broken")), "kept");
  // Both files exist but can't be compared, so false would be a wrong answer. If one is missing,
  // false is right and nothing is thrown.
  EXPECT_THROW(FileUtil::FileEquals(Path("broken"), Path("other")), Error);
  EXPECT_FALSE(FileUtil::FileEquals(Path("broken"), Path("none")));
  int width = 0, height = 0;
  EXPECT_THROW(ImageUtil::GetImageSize(Path("broken"), width, height), Error);
  EXPECT_FALSE(ImageUtil::GetImageSize(Path("none"), width, height));
}

TEST_F(UtilsTest, CopyDirectoryMirrorsMatchingFiles) {
  namespace fs = std::filesystem;
  fs::create_directories(Path("a/deep"));
  fs::create_directories(Path("b/old"));
  // Each file contains its own path, so the content shows later where a copy came from.
  for (const char* name :
       {"a/one.txt", "a/one.txt.meta", "a/deep/two.txt", "a/three.dat", "b/one.txt.meta", "b/old/gone.txt"})
    FileUtil::WriteAllBytes(Path(name), name);
  FileUtil::CopyDirectory(Path("a"), Path("b"), "*.txt*", true, true);
  EXPECT_TRUE(FileUtil::FileEquals(Path("a/deep/two.txt"), Path("b/deep/two.txt")));
  // The pattern matches this name too, yet the file in `b` must be neither replaced nor removed.
  EXPECT_EQ(FileUtil::ReadAllText(Path("b/one.txt.meta")), "b/one.txt.meta");
  for (const char* name : {"b/three.dat", "b/old"}) EXPECT_FALSE(fs::exists(Path(name))) << name;
  EXPECT_TRUE(FileUtil::RenameFile(Path("b/deep"), "shallow"));
  EXPECT_TRUE(fs::exists(Path("b/shallow/two.txt")));
  EXPECT_FALSE(FileUtil::RenameFile(Path("b/one.txt"), "one.txt.meta"));
  EXPECT_EQ(FileUtil::ReadAllText(Path("b/one.txt.meta")), "b/one.txt.meta");

  // The link is in a subfolder. Its copy must be in the same subfolder, not in the folder of its target.
  fs::create_symlink(Path("a/three.dat"), Path("a/deep/link.dat"));
  FileUtil::CopyDirectory(Path("a"), Path("c"), "link*", false, false);
  EXPECT_EQ(FileUtil::ReadAllText(Path("c/deep/link.dat")), "a/three.dat");
}

TEST_F(UtilsTest, ChildrenAreFoundNearestFirst) {
  const Ref<SceneObject> root = Scene::Create("root");
  const Ref<SceneObject> a = Scene::Create("a", root->GetNode());
  Scene::Create("b", a->GetNode());
  const Ref<SceneObject> b = Scene::Create("b", root->GetNode());
  // The `b` below `a` was created first, and a search in depth would reach it first. The direct
  // child must win.
  EXPECT_EQ(TransformUtil::FindSubChild(root, "b"), b);
  root->SetActive(false);
  EXPECT_EQ(TransformUtil::Find("root/a"), Ref<Node>(a->GetNode()));
  TransformUtil::RemovePartChildren(root->GetNode(), {b->GetNode()});
  EXPECT_EQ(root->GetNode().ChildCount(), 1u);
}

TEST_F(UtilsTest, RemovedChildrenOfAnInactiveParentAreNeverCreated) {
  struct Sleeper : Component {
    void OnCreate() override { Log::Error("It woke."); }
  };
  const Ref<SceneObject> root = Scene::Create("root");
  // The parent must be inactive before the child gets its component, because the test needs a
  // child that hasn't been created yet.
  root->SetActive(false);
  Scene::Create("child", root->GetNode())->Add<Sleeper>();
  TransformUtil::RemoveAllChildren(root->GetNode());
  Frame();
  EXPECT_EQ(root->GetNode().ChildCount(), 0u);
}

TEST_F(UtilsTest, PicturesAreMeasuredScaledAndTrimmed) {
  // The lengths are given because of the zero bytes. Width 258 is 1 * 256 + 2. Without its 25th
  // byte the PNG is refused, although both sizes are complete. The JPEG has a segment of length 4,
  // which includes the two length bytes, and it stores the height before the width. In `backwards`
  // the length 0 is smaller than the length field itself, so following it would not lead past the
  // segment.
  const std::string png("\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\1\2\0\0\0\3\x08", 25);
  const std::string jpeg("\xFF\xD8\xFF\xE0\0\4ab\xFF\xC0\0\x11\x08\0\x07\0\x09", 17);
  const std::string backwards("\xFF\xD8\xFF\xE0\0\0\xFF\xE0\0\1", 10);
  const std::string gif("GIF89a\5\0\6\0\0", 11);
  const std::tuple<std::string, int, int> cases[] = {
      {png, 258, 3}, {png.substr(0, 24), 0, 0}, {jpeg, 9, 7}, {backwards, 0, 0}, {gif, 5, 6}};
  for (const auto& [bytes, expectedWidth, expectedHeight] : cases) {
    FileUtil::WriteAllBytes(Path("picture"), bytes);
    // A failure must set both to 0, which the start value -1 makes visible.
    int width = -1, height = -1;
    EXPECT_EQ(ImageUtil::GetImageSize(Path("picture"), width, height), expectedWidth > 0);
    EXPECT_EQ(width, expectedWidth);
    EXPECT_EQ(height, expectedHeight);
  }

  auto texture = std::make_shared<Texture>(4, 4);
  for (int y = 0; y < 4; ++y)
    for (int x = 2; x < 3; ++x) texture->Set(x, y, {200, 100, 0, 255});
  EXPECT_EQ(ImageUtil::ScaleTexture2D(texture, 1, 1, false, true, false), texture);
  const auto half = ImageUtil::ScaleTexture2D(texture, 0.5f, 0.5f, false, true, false);
  // This pixel covers four source pixels, two of them filled above and two transparent. The mean
  // alpha is 127.5 and is cut to 127.
  EXPECT_EQ(half->Get(1, 0), (Pixel{100, 50, 0, 127}));
  EXPECT_EQ(half->Get(0, 1).a, 0);
  EXPECT_EQ(ImageUtil::TrimTexture2D(std::make_shared<Texture>(3, 3), false, false, true, false)->Width(), 3);
  auto wide = std::make_shared<Texture>(9, 1);
  wide->Set(3, 0, {1, 1, 1, 255});
  wide->Set(6, 0, {1, 1, 1, 255});
  // Columns 3 to 6 remain, which makes four.
  EXPECT_EQ(ImageUtil::TrimTexture2D(wide, false, false, true, false)->Width(), 4);
  EXPECT_EQ(ImageUtil::TrimTexture2D(wide, true, false, true, false)->Width(), 5);
}

}  // namespace
}  // namespace tansy
