/*
 * Checks that objects survive being stored in a binary object file, and that a wrong or incomplete
 * file gives no object. Some tests go through FileUtil, which works on the disk and also looks at
 * a temporary file beside the target. Others hand byte strings straight to ObjectFormat. One test
 * compares exact bytes and another reads a stored sample, so the format itself is fixed and not
 * just the agreement of writer and reader.
 */
#include <gmock/gmock.h>

#include "base/Bytes.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"
#include "toolkit/components/TrackItem.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {
namespace {

using ::testing::IsEmpty;
using namespace std::string_literals;

// The values cover what is easily lost in a round trip: a missing text beside an empty one, a
// letter outside ASCII, a negative number, and a text of 300 characters, whose length doesn't fit
// into one byte.
std::vector<TrackItem> Events() {
  return {{.time = 1735689600,
           .action = "buy",
           .v = {"5", std::nullopt, "", "Ä"},
           .level = -1,
           .confVersion = 300,
           .appVersion = "1.0.0"},
          {.time = 1, .action = std::string(300, 'x'), .persist = false}};
}

// Takes two digits per byte, so "0b" becomes 11. A single digit left at the end is ignored,
// because the loop needs at least two.
std::string FromHex(std::string_view digits) {
  std::string bytes;
  for (; digits.size() > 1; digits.remove_prefix(2))
    bytes += static_cast<char>(std::stoi(std::string(digits.substr(0, 2)), nullptr, 16));
  return bytes;
}

class ObjectFilesTest : public EngineTest {
 protected:
  void Put(const std::string& file, const std::string& bytes) { FileUtil::WriteAllBytes(file, bytes); }
  std::string path = PersistentFolder() + "/objects.bin";
  // Members are initialised in the order of their declaration, so this must stay below `path`.
  std::string temp = path + "_temp";
};

TEST_F(ObjectFilesTest, TextsAreWrittenInThePublishedFormat) {
  ASSERT_TRUE(FileUtil::SafeBinaryFormatterWrite(path, "ab"s));
  EXPECT_EQ(ToHex(*Files::Read(path)),
            "0001000000ffffffff01000000000000000601000000026162"
            "0b");
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "ab");
  EXPECT_FALSE(FileUtil::WriteObject(PersistentFolder() + "/none/file", "ab"s));
}

struct Shelf {
  std::string name;
  int64_t made = 0;
  double width = 0;
  std::vector<std::vector<int>> rows;
  std::vector<TrackItem> items;
  std::optional<std::string> label;
  MEMBERS(Shelf, name, made, width, rows, items, label)
  friend bool operator==(const Shelf&, const Shelf&) = default;
};

TEST_F(ObjectFilesTest, RecordsAreReadBackOnlyAsTheirOwnType) {
  // `1 << 40` would overflow a 32-bit int, so the shift starts from a 64-bit one.
  const Shelf shelf{"Ä", int64_t{1} << 40, 0.25, {{1, -2}, {}}, Events(), {}};
  ASSERT_TRUE(FileUtil::WriteObject(path, shelf));
  EXPECT_EQ(FileUtil::ReadObject<Shelf>(path), shelf);
  EXPECT_FALSE(FileUtil::ReadObject<TrackItem>(path));
  EXPECT_FALSE(FileUtil::SafeBinartFormatterReadText(path));
  // The list reader has no separate result for a failure: a file of another type gives an empty
  // list.
  EXPECT_THAT(FileUtil::SafeBinartFormatterReadList<Shelf>(path), IsEmpty());

  for (const std::vector<TrackItem>& list : {Events(), std::vector<TrackItem>()}) {
    ASSERT_TRUE(FileUtil::WriteObject(path, list));
    EXPECT_EQ(FileUtil::ReadObject<std::vector<TrackItem>>(path), list);
    // This must also fail for the empty list, so the file has to tell the element type even
    // without elements.
    EXPECT_FALSE(FileUtil::ReadObject<std::vector<Shelf>>(path));
    EXPECT_FALSE(FileUtil::ReadObject<TrackItem>(path));
  }
}

TEST_F(ObjectFilesTest, ReadableTemporaryFileIsPreferred) {
  FileUtil::WriteObject(path, "old"s);
  FileUtil::WriteObject(temp, "new"s);
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "new");
  // The file for "ab" has 26 bytes and this one 27, so 20 bytes leave it incomplete and the reader
  // must turn to `path`.
  Put(temp, Files::Read(temp)->substr(0, 20));
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "old");
  Put(path, "");
  EXPECT_FALSE(FileUtil::SafeBinartFormatterReadText(path));
  EXPECT_THAT(FileUtil::SafeBinartFormatterReadList<TrackItem>(path), IsEmpty());
}

TEST_F(ObjectFilesTest, DamagedBytesDontCrashTheReader) {
  using List = std::vector<TrackItem>;
  const std::string good = ObjectFormat::Write(Events());
  for (size_t length = 0; length < good.size(); ++length)
    ASSERT_FALSE(ObjectFormat::Read<List>(std::string_view(good).substr(0, length))) << length;
  // Damaged data must not crash the reader. Some of it may still be readable as a list.
  std::string broken = good;
  for (size_t i = 0; i < good.size(); ++i) {
    for (const char byte : {'\0', '\x01', '\x0E', '\x7F', '\xFF'}) {
      broken[i] = byte;
      ObjectFormat::Read<List>(broken);
    }
    // Restoring the byte keeps the damage to one position at a time.
    broken[i] = good[i];
  }
}

/// `bytes` is an object file with two events. Only the record of the first event describes their class, and
/// the record of the second one refers to this description. `ObjectFormat::Write` repeats it in every record.
TEST_F(ObjectFilesTest, ReadsFilesOfEarlierVersions) {
  const std::string bytes = FromHex(
      "0001000000ffffffff01000000000000000c020000000954616e73794272616504010000003953797374656d2e436f6c"
      "6c656374696f6e732e47656e657269632e4c69737460315b5b547261636b4974656d2c2054616e7379427261655d5d03"
      "000000065f6974656d73055f73697a65085f76657273696f6e0400000b547261636b4974656d5b5d0200000008080903"
      "000000020000000000000007030000000001000000020000000409547261636b4974656d020000000904000000090500"
      "0000050400000009547261636b4974656d070000000474696d6506616374696f6e0176056c6576656c0b636f6e665665"
      "7273696f6e0a61707056657273696f6e0770657273697374000106000001000808080102000000808574670608000000"
      "036275790906000000ffffffff00000000060900000003312e300101050000000400000001000000060a000000000907"
      "0000000000000000000000060b0000000000110600000002000000060c00000001350a1107000000000000000b");
  // Members that aren't named here have the defaults of TrackItem, and the reader must arrive at
  // the same values.
  const std::vector<TrackItem> events{
      {.time = 1735689600, .action = "buy", .v = {"5", std::nullopt}, .level = -1, .appVersion = "1.0"},
      {.time = 1, .persist = false}};
  EXPECT_EQ(ObjectFormat::Read<std::vector<TrackItem>>(bytes), events);
}

}  // namespace
}  // namespace tansy
