#include "engine/codec/Codec.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Random.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace engine {
namespace {

TEST(CodecTest, KnownVectors) {
  EXPECT_EQ(Md5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Sha1Hex("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");

  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFF\xFE", "//4="}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(Base64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  EXPECT_EQ(FromBase64(" Zm\r\n9v\n"), "foo");
  for (const char* text : {"Zg", "Zg=", "=g==", "Z===", "Zg==Zg==", "Zm9%", "Zm9-", "Zm9v----"})
    EXPECT_FALSE(FromBase64(text)) << text;
  EXPECT_FALSE(FromBase64(std::string_view("Zm9v\0", 5)));

  std::string large(5 << 20, 'x');  // more than one step
  large += "end";
  EXPECT_EQ(FromBase64(Base64(large)), large);
}

TEST(CodecTest, InflatesUpToTheLimit) {
  std::string text(100'000, 'a');
  Bytes packed = Deflate(text);
  EXPECT_LT(packed.size(), 1000u);
  EXPECT_EQ(Inflate(packed), text);
  EXPECT_EQ(Inflate(packed, text.size()), text);
  EXPECT_FALSE(Inflate(packed, text.size() - 1));
  EXPECT_EQ(Inflate(Deflate("")), "");
  EXPECT_FALSE(Inflate(""));
  EXPECT_FALSE(Inflate(packed.substr(0, packed.size() - 1))) << "cut short";
  packed[packed.size() / 2] ^= 1;
  EXPECT_FALSE(Inflate(packed)) << "damaged";
}

class SealTest : public testing::Test {
 protected:
  SealTest() { Folders::Set({.persistent = folder_}); }
  ~SealTest() override {
    Services::Reset();
    Folders::Set({});
    std::filesystem::remove_all(folder_);
  }
  const std::string folder_ = testing::TempDir() + "seal-" + std::to_string(getpid());
};

TEST_F(SealTest, OpensOnlyWhatThisInstallationSealed) {
  std::string sealed = Seal("secret");
  EXPECT_EQ(sealed.find("secret"), std::string::npos);
  EXPECT_NE(Seal("secret"), sealed);
  Services::Reset();
  EXPECT_EQ(Unseal(sealed), "secret") << "after a restart";

  for (size_t i = 0; i < sealed.size(); ++i) {
    std::string changed = sealed;
    changed[i] = changed[i] == 'A' ? 'Q' : 'A';  // another byte, also where only the upper bits count
    EXPECT_FALSE(Unseal(changed)) << i;
  }
  EXPECT_FALSE(Unseal("secret"));
  EXPECT_FALSE(Unseal(""));

  auto key = folder_ + "/seal.key";
  EXPECT_EQ(std::filesystem::status(key).permissions(), std::filesystem::perms(0600));
  Files::Delete(key);
  Services::Reset();
  EXPECT_FALSE(Unseal(sealed)) << "with another key";
}

TEST_F(SealTest, ItsKeyIsKeptOnceTheDiskHasRoom) {
  const std::string key = folder_ + "/seal.key";
  Files::MakeFolder(key + "/in the way");
  Seal("secret");
  Files::Delete(key);
  const std::string sealed = Seal("secret");
  Services::Reset();
  EXPECT_EQ(Unseal(sealed), "secret");
}

TEST(CodecTest, NamesRepeatWithTheSeed) {
  auto draw = [] {
    Services::Reset();
    Random::Shared().Seed(1);
    std::string first = NewGuid();
    Random::Shared().Seed(1);
    EXPECT_NE(NewGuid(), first) << "seeding again in one run repeats no name";
    return first;
  };
  std::string guid = draw();
  EXPECT_EQ(guid, draw());
  EXPECT_EQ(guid.size(), 36u);
  EXPECT_EQ(guid[14], '4');
  EXPECT_NE(RandomBytes(16), RandomBytes(16));
}

}  // namespace
}  // namespace engine
