#include <filesystem>
#include <gtest/gtest.h>

#include "base/Errors.h"
#include "base/Utf.h"
#include "toolkit/crypto/Crypter.h"
#include "toolkit/crypto/ZellSecurity.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {
namespace {

TEST(CrypterTest, DecryptsWhatItEncrypted) {
  for (const size_t length : {0u, 1u, 4u, 5u, 100u}) {
    const std::string plain =
        std::string(
            "Grüße, Welt! 0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ 0123456789 "
            "0123456789 0123456789")
            .substr(0, length);
    const std::string encrypted = Crypter::Encrypt(plain, "key");
    EXPECT_EQ(encrypted.size(), length ? (length + 3) / 4 * 4 + 4 : 0) << length;
    EXPECT_EQ(Crypter::Decrypt(encrypted, "key"), plain);
    EXPECT_EQ(Crypter::DecryptBase64String(Crypter::EncryptToBase64String(plain, "key"), "key"), plain);
  }
  // A published test vector of XXTEA: eight zero bytes, encrypted with a key of zeros.
  Crypter::Words words{0, 0};
  EXPECT_EQ(Crypter::Encrypt(words, Crypter::Words(4)), (Crypter::Words{0x053704AB, 0x575D8C80}));
}

TEST(CrypterTest, KeysArePaddedOrCutAndWrongKeysFail) {
  EXPECT_EQ(Crypter::Encrypt("data", "key"),
            Crypter::Encrypt("data", std::string("key") + std::string(13, '\0')));
  EXPECT_EQ(Crypter::Encrypt("data", "0123456789abcdefXYZ"), Crypter::Encrypt("data", "0123456789abcdef"));
  const std::string encrypted = Crypter::Encrypt("some longer data", "key");
  EXPECT_FALSE(Crypter::Decrypt(encrypted, "other"));
  EXPECT_THROW(Crypter::DecryptToString(encrypted, "other"), ArgumentError);
  EXPECT_THROW(Crypter::DecryptBase64String("no base64!", "key"), FormatError);
  EXPECT_FALSE(Crypter::Decrypt("abc", "key"));
}

TEST(ZellSecurityTest, DigestsTextsAndFiles) {
  EXPECT_EQ(ZellSecurity::Md5Sum(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(ZellSecurity::Md5Sum("The quick brown fox jumps over the lazy dog"),
            "9e107d9d372bb6826bd81d3542a419d6");
  const std::string long_text(300'000, 'x');
  const std::string path = (std::filesystem::temp_directory_path() / "tansy-digest").string();
  ASSERT_TRUE(FileUtil::WriteAllBytes(path, long_text));
  EXPECT_EQ(ZellSecurity::Md5File(path), ToUpper(ZellSecurity::Md5Sum(long_text)));
  std::filesystem::remove(path);
  EXPECT_THROW(ZellSecurity::Md5File(path), ArgumentError);
}

}  // namespace
}  // namespace tansy
