/*
 * Checks a database of typed records kept in an SQLite file: what survives closing, a killed
 * process, a changed record type or damage to the file. Tables are declared before Open(), since
 * the record's fields decide the columns. If the file cannot be used, the database still opens,
 * empty and working, and the trouble is logged. The fixture gives each test its own folder and
 * log, and its helpers close the file by letting the database go.
 */
#include "store/database.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "io/files.h"
#include "store/sql.h"
#include "temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Note {
  std::int64_t Id = 0;
  std::string Text;
  int Page = 0;

  bool operator==(const Note&) const = default;
  RECORD(Note, (Id), (Text), (Page))
};

// What a Note may become in a later version.
struct SignedNote {
  std::int64_t Id = 0;
  std::string Author = "unknown";
  std::string Text;
  int Stars = 3;

  bool operator==(const SignedNote&) const = default;
  RECORD(SignedNote, (Id), (Author), (Text), (Stars))
};

class Store : public testing::Test {
 protected:
  std::unique_ptr<store::Database> Open() {
    auto database = std::make_unique<store::Database>(folder_.path(), 4);
    database->DeclareTable<Note>("Notes");
    database->DeclareTable<Note>("Drafts");
    database->Open();
    // The file stays locked as long as the returned object lives, so a test that wants to open it
    // again or change its bytes must first destroy or close it.
    return database;
  }
  // Gives the closed file.
  std::filesystem::path WriteOneNote() {
    const auto database = Open();
    database->Insert("Notes", old_);
    return database->file();
  }
  static void ExpectEmptyAndWorking(store::Database& database) {
    // A new database takes its ids from its own counter, and the only row may be the one added
    // here. The note with key 7 showing up would mean that the old file was used.
    const Note note{database.NewId(), "new"};
    EXPECT_TRUE(database.Insert("Notes", note));
    EXPECT_THAT(database.Select<Note>("Notes"), ElementsAre(note));
  }

  const Note old_{7, "old"};
  TemporaryFolder folder_;
  CapturedLog log_;
};

TEST_F(Store, KeepsRowsInKeyOrderAndTakesValuesAsData) {
  // The length is given because the text holds a zero byte at which a C string would end: 24
  // characters, the zero and two bytes for the umlaut make 27.
  const Note hostile{INT64_MAX, std::string("'); DROP TABLE Notes; --\0ä", 27), 1};
  const Note first{1, "first", 1}, changed{2, "changed", 2};
  auto database = Open();
  for (const Note& note : {hostile, Note{2, "second"}, first, Note{3, "third"}})
    EXPECT_TRUE(database->Insert("Notes", note));
  EXPECT_FALSE(database->Insert("Notes", Note{1, "again"}));
  EXPECT_TRUE(database->Update("Notes", changed));
  EXPECT_FALSE(database->Update("Notes", Note{9, "missing"}));
  database->Delete("Notes", 3);
  database->Insert("Drafts", first);
  database->DeleteAll("Drafts");
  // Without this the next Open() would meet a locked file, because it runs before the assignment
  // destroys the old database.
  database->Close();
  EXPECT_FALSE(database->Insert("Notes", Note{4, "too late"}));

  database = Open();
  EXPECT_THAT(database->Select<Note>("Notes"), ElementsAre(first, changed, hostile));
  EXPECT_THAT(database->Select<Note>("Notes", "Page", 1), ElementsAre(first, hostile));
  EXPECT_THAT(database->Select<Note>("Notes", "Text", hostile.Text), ElementsAre(hostile));
  EXPECT_THAT(database->Select<Note>("Drafts"), IsEmpty());
  // Names cannot be bound as values, so a column or table that was not declared is refused before
  // it gets into a statement.
  EXPECT_THROW(database->Select<Note>("Notes", "1 OR Page", 1), types::ArgumentError);
  EXPECT_THROW(database->DeleteAll("_Counter"), types::ArgumentError);
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(Store, KeepsRowsAndCounterOfAKilledProcess) {
  constexpr int idCount = 2500;
  const auto writeAndDie = [&] {
    const auto database = Open();
    for (int id = 1; id <= idCount; ++id) {
      if (database->NewId() != id) std::_Exit(1);
    }
    database->Insert("Notes", old_);
    // Leaves the child process without running destructors, so the database is never closed. What
    // the parent reads afterwards had to be in the file already.
    std::_Exit(0);
  };
  ASSERT_EXIT(writeAndDie(), testing::ExitedWithCode(0), "");

  const auto database = Open();
  EXPECT_THAT(database->Select<Note>("Notes"), ElementsAre(old_));
  // Ids may be skipped after a crash, but none may be given twice.
  EXPECT_GT(database->NewId(), idCount);
}

TEST_F(Store, KeepsRowsFromBeforeTheirFieldsWithTheDefaultsOfThose) {
  WriteOneNote();
  store::Database database(folder_.path(), 4);
  database.DeclareTable<SignedNote>("Notes");
  database.Open();
  const SignedNote next{8, "", "new", 5};
  EXPECT_TRUE(database.Insert("Notes", next));
  // Columns are matched by name: the old row keeps its text, loses its page and gets "unknown" and
  // 3 for the new fields. An author given as empty stays empty.
  EXPECT_THAT(database.Select<SignedNote>("Notes"), ElementsAre(SignedNote{.Id = 7, .Text = "old"}, next));
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(Store, SetsADamagedFileAside) {
  // The first round overwrites the whole file. The second keeps the beginning with SQLite's
  // header, so the damage only shows further in.
  for (const std::size_t intactBytes : {0, 4096}) {
    log_.troubles.clear();
    const std::filesystem::path file = WriteOneNote();
    std::string bytes = io::ReadText(file);
    std::fill(bytes.begin() + intactBytes, bytes.end(), 'x');
    io::WriteText(file, bytes);

    ExpectEmptyAndWorking(*Open());
    // The new file takes the old one's place and keeps its row. Opening it again reports no second
    // trouble.
    EXPECT_EQ(Open()->Select<Note>("Notes").size(), 1);
    EXPECT_EQ(io::ReadText(file.string() + ".damaged"), bytes);
    EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("is damaged")));
  }
}

TEST_F(Store, RunsNoTriggerOrViewThatComesWithTheFile) {
  const std::filesystem::path file = WriteOneNote();
  store::sql::Connection(file).Execute(
      "CREATE TRIGGER Copy AFTER INSERT ON Notes BEGIN INSERT INTO Drafts SELECT * FROM Notes; END");
  {
    const auto database = Open();
    EXPECT_TRUE(database->Insert("Notes", Note{8, "new"}));
    // The insert fires the trigger if the file's own schema is trusted, and Drafts would then hold
    // copies of both notes.
    EXPECT_THAT(database->Select<Note>("Drafts"), IsEmpty());
  }
  // The view yields 1 and then 2 without end, and none of them is 0, so reading the counter from
  // it would never return.
  store::sql::Connection(file).Execute(
      "DROP TABLE _Counter; CREATE VIEW _Counter AS WITH RECURSIVE Endless(Reserved) AS "
      "(SELECT 1 UNION ALL SELECT 2 FROM Endless) SELECT Reserved FROM Endless WHERE Reserved = 0");
  ExpectEmptyAndWorking(*Open());
}

TEST_F(Store, LeavesALockedOrReadOnlyFileAlone) {
  const std::filesystem::path file = WriteOneNote();
  {
    const auto holder = Open();
    // The second database cannot have the file while the holder lives. It works apart from it, and
    // its note must not turn up in the holder's table.
    ExpectEmptyAndWorking(*Open());
    EXPECT_THAT(holder->Select<Note>("Notes"), ElementsAre(old_));
  }

  // File rights do not hold back root. This byte says that only a later SQLite may write to the file.
  std::string bytes = io::ReadText(file);
  bytes[18] = 3;
  io::WriteText(file, bytes);
  ExpectEmptyAndWorking(*Open());
  // A file that cannot be written is neither changed nor set aside as damaged.
  EXPECT_EQ(io::ReadText(file), bytes);
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("locked"), HasSubstr("readonly")));
}

}  // namespace
