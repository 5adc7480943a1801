#include <gmock/gmock.h>

#include "base/Bytes.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {
namespace {

using ::testing::IsEmpty;

std::vector<TrackItem> Events() {
  return {{.time = 1735689600,
           .action = "buy",
           .v = {"5", std::nullopt, "", "Ä"},
           .level = -1,
           .confVersion = 300,
           .appVersion = "1.0.0"},
          {.time = 1, .action = std::string(300, 'x'), .persist = false}};
}

class ObjectFilesTest : public EngineTest {
 protected:
  void Put(const std::string& file, const std::string& bytes) { FileUtil::WriteAllBytes(file, bytes); }
  std::string path = PersistentFolder() + "/objects.bin";
  std::string temp = path + "_temp";
};

TEST_F(ObjectFilesTest, TextsHaveThePublishedForm) {
  ASSERT_TRUE(FileUtil::SafeBinaryFormatterWrite(path, "ab"));
  EXPECT_EQ(ToHex(*Files::Read(path)),
            "0001000000ffffffff01000000000000000601000000026162"
            "0b");
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "ab");
  EXPECT_THAT(FileUtil::SafeBinartFormatterReadList<TrackItem>(path), IsEmpty()) << "it is no list";
  EXPECT_FALSE(FileUtil::WriteObject(PersistentFolder() + "/none/file", "ab"));
}

TEST_F(ObjectFilesTest, ListsComeBackAsTheyWere) {
  for (const std::vector<TrackItem>& list : {Events(), std::vector<TrackItem>()}) {
    ASSERT_TRUE(FileUtil::WriteObject(path, list));
    EXPECT_EQ(FileUtil::ReadObject(path), StoredObject(list));
  }
  EXPECT_FALSE(FileUtil::SafeBinartFormatterReadText(path));
}

TEST_F(ObjectFilesTest, AReadableTemporaryFileIsTheNewerOne) {
  FileUtil::WriteObject(path, "old");
  FileUtil::WriteObject(temp, "new");
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "new");
  Put(temp, Files::Read(temp)->substr(0, 20));
  EXPECT_EQ(FileUtil::SafeBinartFormatterReadText(path), "old");
  Put(path, "");
  EXPECT_FALSE(FileUtil::SafeBinartFormatterReadText(path));
  EXPECT_THAT(FileUtil::SafeBinartFormatterReadList<TrackItem>(path), IsEmpty());
}

TEST_F(ObjectFilesTest, NoOtherBytesAreAccepted) {
  const std::string good = ObjectFormat::Write(Events());
  for (size_t length = 0; length < good.size(); ++length)
    ASSERT_FALSE(ObjectFormat::Read(std::string_view(good).substr(0, length))) << length;

  // A list of another type, by a name of the same length.
  std::string other = good;
  for (size_t at = 0; (at = other.find("TrackItem", at)) != std::string::npos;)
    other.replace(at, 9, "OtherItem");
  EXPECT_FALSE(ObjectFormat::Read(other));

  // Broken bytes may still make a list, but do no harm.
  std::string broken = good;
  for (size_t i = 0; i < good.size(); ++i) {
    for (const char byte : {'\0', '\x01', '\x0E', '\x7F', '\xFF'}) {
      broken[i] = byte;
      ObjectFormat::Read(broken);
    }
    broken[i] = good[i];
  }
}

TEST_F(ObjectFilesTest, ReadsWhatOtherWritersShorten) {
  // Room for four, three of them free; the second text refers to the first.
  std::string bytes = ObjectFormat::Write(std::vector<TrackItem>{{.action = "go", .appVersion = "go"}});
  const std::string reference("\x09\x04\0\0\0", 5);
  const size_t array = bytes.find(std::string("\x07\x03\0\0\0\0\x01\0\0\0\x01", 11));
  ASSERT_NE(array, std::string::npos);
  bytes[array + 10] = 4;
  const size_t element = bytes.find(reference, array);
  ASSERT_NE(element, std::string::npos);
  bytes.insert(element + reference.size(), "\x0D\x03");
  const size_t second = bytes.rfind("go") - 6;
  const std::string first = bytes.substr(bytes.find(std::string("\x02go")) - 4, 4);
  bytes.replace(second, 8, "\x09" + first);
  const std::optional<StoredObject> read = ObjectFormat::Read(bytes);
  ASSERT_TRUE(read);
  EXPECT_EQ(std::get<1>(*read).at(0).appVersion, "go");
}

}  // namespace
}  // namespace tansy
