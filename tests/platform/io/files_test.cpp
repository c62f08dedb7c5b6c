/*
 * Checks file access on a real temporary folder: writing, replacing, moving and deleting, then
 * GZip and Base64. Besides the results it checks what is left after a failure, since callers rely
 * on old content surviving and on no remnants staying behind.
 */
#include "io/files.h"

#include <gtest/gtest.h>
#include <sys/file.h>

#include <cstdio>
#include <cstdlib>
#include <future>

#include "io/encoding.h"
#include "temporary_folder.h"

namespace {

class Files : public testing::Test {
 protected:
  const TemporaryFolder temporary_;
  // Initialized from the member above, so their order matters.
  const std::filesystem::path folder_ = temporary_.path();
};

TEST_F(Files, AreWrittenWholeMovedAndDeleted) {
  // The leading slash must not lead out of the folder. Joining with the plain path operator would,
  // because an absolute right side replaces the left one.
  const auto file = io::PathIn(folder_, "/saves/a.json");
  EXPECT_EQ(file, folder_ / "saves/a.json");
  EXPECT_THROW(io::WriteText(file, "x"), io::IoError);  // no folder yet
  io::MakeFolderOf(file);
  io::WriteText(file, std::string(100'000, 'x'));
  // Much shorter than the text before it, so any remainder of the old content would show.
  io::WriteText(file, "ä");
  EXPECT_EQ(io::ReadText(file), "ä");
  io::ReplaceText(file, "new");
  EXPECT_EQ(io::ReadText(file), "new");

  const auto other = folder_ / "b";
  io::WriteText(other, "b");
  EXPECT_THROW(io::MoveFile(file, other), io::IoError);
  EXPECT_EQ(io::ReadText(other), "b");
  EXPECT_TRUE(io::DeleteFile(other));
  EXPECT_FALSE(io::DeleteFile(other));
  io::MoveFile(file, other);
  EXPECT_FALSE(io::FileExists(file));
  EXPECT_EQ(io::ReadText(other), "new");
  EXPECT_THROW(io::DeleteFile(folder_ / "saves"), io::IoError);
  EXPECT_THROW(io::ReadText(file), io::IoError);
}

TEST_F(Files, ReportWritesThatCannotBeCompleted) {
  // This Linux device accepts being opened but reports a full disk on writing.
  EXPECT_THROW(io::WriteText("/dev/full", "x"), io::IoError);

  const auto file = folder_ / "busy";
  io::WriteText(file, "kept");
  const auto close = [](std::FILE* opened) { std::fclose(opened); };
  const std::unique_ptr<std::FILE, decltype(close)> open(std::fopen(file.c_str(), "r"));
  // Such a lock belongs to one opening of the file, so it also hinders a second opening in the
  // same process. The write must fail before it cuts the file, as "kept" has to survive.
  ASSERT_EQ(::flock(::fileno(open.get()), LOCK_EX), 0);
  EXPECT_THROW(io::WriteText(file, "lost"), io::IoError);
  EXPECT_EQ(io::ReadText(file), "kept");
}

TEST_F(Files, StayWholeWhileSeveralWritersReplaceThem) {
  const auto file = folder_ / "shared";
  const std::string texts[] = {std::string(200'000, 'a'), "b"};
  const auto write = [&](const std::string& text) {
    for (int round = 0; round < 20; ++round) {
      io::ReplaceText(file, text);
      // Whichever writer was last, a reader must find one of the two texts in full, never a
      // mixture or a part.
      ASSERT_EQ(std::ranges::count(texts, io::ReadText(file)), 1);
    }
  };
  auto other = std::async(std::launch::async, write, texts[0]);
  write(texts[1]);
  other.get();

  // Not even a failure leaves anything behind.
  std::filesystem::create_directory(folder_ / "folder");
  EXPECT_THROW(io::ReplaceText(folder_ / "folder", "x"), io::IoError);
  // The two entries are "shared" and "folder"; a leftover temporary file would be a third.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder_), {}), 2);
}

TEST_F(Files, ComeBackFromGZip) {
  const std::string text(50'000, 'a');
  std::vector<std::byte> buffer(1'000);
  const auto size = io::CompressGZip(std::as_bytes(std::span(text)), buffer);
  const auto compressed = std::span(buffer).first(static_cast<std::size_t>(size));
  const auto file = folder_ / "a.gz";
  io::WriteBytes(file, compressed);
  const auto content = io::DecompressGZipFile(file);
  EXPECT_TRUE(std::ranges::equal(content, std::as_bytes(std::span(text))));

  // Cuts into the eight bytes of checksum and length at the end of a GZip stream, so the
  // compressed data is complete but cannot be confirmed.
  io::WriteBytes(file, compressed.first(compressed.size() - 3));
  EXPECT_THROW(io::DecompressGZipFile(file), io::IoError);
  io::WriteText(file, "plain");
  EXPECT_THROW(io::DecompressGZipFile(file), io::IoError);
  // Header and trailer alone take 18 bytes, leaving two of the 20 for data.
  EXPECT_THROW(io::CompressGZip(std::as_bytes(std::span(text)), std::span(buffer).first(20)), io::IoError);
}

TEST(Base64, EncodesAndRefusesWhatIsNone) {
  const std::pair<const char*, const char*> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"näh?>", "bsOkaD8+"}};
  for (const auto& [text, encoded] : cases) {
    EXPECT_EQ(io::EncodeBase64(text), encoded);
    EXPECT_EQ(io::DecodeBase64(encoded), text);
  }
  // In turn: too little padding, none, too much, data after the padding, a line break, and a sign
  // of the URL alphabet.
  for (const char* text : {"Zg=", "Zg", "Z===", "Zg==Zg==", "Zm9v\n", "Zm-v"}) {
    EXPECT_THROW(io::DecodeBase64(text), types::FormatError) << text;
  }
}

}  // namespace
