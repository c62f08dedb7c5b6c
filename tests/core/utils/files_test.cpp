/*
 * Tries the file helpers on the data folder of a device, from plain writes up to packed files and
 * a stored record. The fixture listens to the log, because some helpers report a failure by a
 * false result and a logged error while others throw. The tests read the files back to see what
 * really reached the disk.
 */
#include "core/utils/storage/files.h"

#include <gmock/gmock.h>

#include <fstream>
#include <sstream>

#include "core/utils/storage/dao.h"
#include "core/values/texts.h"
#include "engine/device/device.h"
#include "types/log.h"

namespace {

using namespace MvUtils::FileHandling;
using std::filesystem::path;
using testing::ElementsAre;

// The listener writes to errors through this, so it is declared last: members are destroyed in
// reverse, and the listening ends before the list goes.
struct Files : testing::Test {
  std::string Content(const path& file) {
    std::ostringstream text;
    // A missing or empty file gives an empty string, so this alone cannot tell the two apart.
    text << std::ifstream(file).rdbuf();
    return text.str();
  }

  engine::Device device;
  path folder = device.settings().persistentData;
  std::vector<std::string> errors;
  types::Log::Listening listening = types::Log::Listen([this](const types::LogEntry& entry) {
    if (entry.kind == types::LogKind::Error) errors.push_back(entry.message);
  });
};

TEST_F(Files, AreWrittenInPlaceOfWhatWasThere) {
  const path file = folder / "a/b/save";
  // The folders a and b do not exist yet and must be created. The long text comes first so that
  // leftovers would show behind the two bytes written next.
  EXPECT_TRUE(CreateDirectoryIfDoesntExistAndWriteAllText(file, std::string(100, 'x')));
  MvUtils::DataPool pool;
  pool.Buffer[0] = std::byte{'o'};
  pool.Buffer[1] = std::byte{'k'};
  // Position is the number of bytes to write from the start of the buffer.
  pool.Position = 2;
  EXPECT_TRUE(CreateDirectoryIfDoesntExistAndWriteBytes(file, pool));
  EXPECT_EQ(Content(file), "ok");
}

TEST_F(Files, ThatCannotBeWrittenAreLoggedAndTold) {
  MvUtils::DataPool pool;
  pool.Position = 1;
  // The path is the folder itself, which cannot be opened as a file.
  EXPECT_FALSE(CreateDirectoryIfDoesntExistAndWriteAllText(folder, "text"));
  // Every write to this device meets a full disk.
  EXPECT_FALSE(CreateDirectoryIfDoesntExistAndWriteBytes("/dev/full", pool));
  // One more than the buffer holds: this is refused before anything past its end is read. Each of
  // the three failures logs one error.
  pool.Position = MvUtils::DataPool::Size + 1;
  EXPECT_FALSE(CreateDirectoryIfDoesntExistAndWriteBytes(folder / "save", pool));
  EXPECT_EQ(errors.size(), 3);
}

TEST_F(Files, AreMovedAndDeletedWhereTheyExist) {
  const path from = folder / "from", to = folder / "to";
  // With no file there, renaming does nothing and deleting still reports success.
  RenameIfExists(from, to);
  EXPECT_TRUE(DeleteIfExists(from));
  CreateDirectoryIfDoesntExistAndWriteAllText(from, "old");
  RenameIfExists(from, to);
  EXPECT_EQ(Content(to), "old");
  CreateDirectoryIfDoesntExistAndWriteAllText(from, "new");
  // An existing target is not overwritten. This failure is thrown and not logged, so the list of
  // errors stays empty.
  EXPECT_THROW(RenameIfExists(from, to), types::Error);
  EXPECT_TRUE(DeleteIfExists(to));
  EXPECT_FALSE(exists(to));
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(Files, WithoutAFolderAreRefused) {
  using namespace Core::Utils::Dao::FileUtils;
  // Neither the root nor a bare name has a folder to write into.
  EXPECT_FALSE(WriteAllText("/", "text"));
  EXPECT_FALSE(WriteAllText("save", "text"));
  EXPECT_TRUE(WriteAllText(folder / "sub/save", "text"));
  EXPECT_TRUE(DeleteFile(folder / "sub/save"));
  // Unlike DeleteIfExists, this reports false when the file is already gone.
  EXPECT_FALSE(DeleteFile(folder / "sub/save"));
  EXPECT_THROW(WriteAllText(folder, "text"), types::Error);
}

TEST_F(Files, ComeBackFromCompression) {
  const std::vector data(1000, std::byte{7});
  MvUtils::DataPool pool;
  // Only the first 600 of the 1000 bytes are packed. The returned length becomes Position, so the
  // file ends where the packed data does.
  pool.Position = static_cast<int>(MvUtils::GZipUtils::Compress(data, 600, pool.Buffer));
  CreateDirectoryIfDoesntExistAndWriteBytes(folder / "packed", pool);
  EXPECT_EQ(MvUtils::GZipUtils::DecompressFile(folder / "packed"), std::vector(600, std::byte{7}));
  // One byte more than the data has.
  EXPECT_THROW(MvUtils::GZipUtils::Compress(data, 1001, pool.Buffer), types::ArgumentOutOfRangeError);
}

struct Progress {
  std::string name = "nobody";
  int level = 1;

  RECORD(Progress, (name), (level))
};

TEST_F(Files, OfALocalStorageHoldOneRecord) {
  // The leading slash does not lead to the root of the disk; the record lies in the device's data
  // folder.
  MvUtils::Dao::LocalStorageDao<Progress> dao("/progress");
  EXPECT_EQ(dao.Load(), nullptr);
  dao.Save(std::make_shared<Progress>(Progress{"Zoë", 7}));
  // The record is stored as Base64 over JSON, with ë kept as it is and not escaped.
  EXPECT_EQ(MvUtils::CollectionExtensions::Base64Decode(Content(folder / "progress")),
            R"({"name":"Zoë","level":7})");
  EXPECT_EQ(dao.Load()->name, "Zoë");

  CreateDirectoryIfDoesntExistAndWriteAllText(folder / "progress",
                                              MvUtils::CollectionExtensions::Base64Encode("{}"));
  // A field missing from the JSON keeps the default of its member, here 1.
  EXPECT_EQ(dao.Load()->level, 1);
  dao.Remove();
  EXPECT_EQ(dao.Load(), nullptr);
}

}  // namespace
