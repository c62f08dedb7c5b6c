/*
 * Runs the Python generator of entity code on declarations written into a temporary folder, and
 * checks what it prints and which files it leaves. Generate() writes the input, starts the tool
 * and returns all its output, so an empty string means success. One test goes through faulty
 * declarations and the messages expected for them; the other generates twice and compares the
 * files.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <string>

#include "project_root.h"
#include "temporary_folder.h"

namespace {

namespace fs = std::filesystem;

// Writes the code of declarations into a folder of its own.
class DeclarationTest : public testing::Test {
 protected:
  DeclarationTest() { fs::create_directories(root_ / "zoo"); }

  // What the generator says; nothing when all is well.
  std::string Generate(const std::string& declarations) {
    std::ofstream(root_ / "zoo/zoo.components") << "context Zoo owner zoo\n" << declarations;
    // The flag -B keeps Python from writing bytecode files beside the tool, and 2>&1 brings its
    // error output into the same pipe.
    const std::string command = "python3 -B \"" + (ProjectRoot() / "tools/entity_code").string() + "\" " +
                                root_.string() + " " + (root_ / "out").string() + " 2>&1";
    std::string said;
    std::array<char, 256> buffer;
    FILE* output = popen(command.c_str(), "r");
    while (fgets(buffer.data(), buffer.size(), output)) said += buffer.data();
    pclose(output);
    return said;
  }

  // Must stand before root_, which is made from its path.
  const TemporaryFolder folder_;
  const fs::path root_ = folder_.path();
};

TEST_F(DeclarationTest, MistakesAreNamedWithFileLineAndReason) {
  // Some clashes come from derived names: LionComponent counts as Lion, and the mark "added" on
  // Lion already brings a component LionListener.
  const std::pair<const char*, const char*> cases[] = {
      {"A.Lion in Zu", "there is no context Zu"},
      {"A.Lion in Zoo\n\nA.Lion in Zoo", "A.Lion is declared already, at "},
      {"A.Lion in Zoo\nB.LionComponent in Zoo", "the context Zoo has a component Lion already, at "},
      {"A.Lion { Name } in Zoo", "the field 'Name' needs a type and a name"},
      {"A.Lion { int Age; float Age } in Zoo", "there are two fields Age"},
      {"A.Lion { unsigned int } in Zoo", "the field 'unsigned int' needs a type and a name"},
      {"abstract B.Cat { int Age }\nA.Lion : B.Cat { int Age } in Zoo", "there are two fields Age"},
      {"A.Lion in Zoo; added\nA.LionListener in Zoo", "the context Zoo has a component LionListener already"},
      {"A.Lion { int Age } in Zoo; text \"{Name}\"", "there is no field 'Name' to show"},
      {"A.Lion in Zoo; hungry", "unknown mark 'hungry'"},
      {"A.Lion : B.Cat in Zoo", "there is no abstract component B.Cat"},
      {"A.Lion", "expected NAME { FIELDS } in CONTEXTS; MARKS, not: A.Lion"},
  };
  for (const auto& [declarations, reason] : cases) {
    const auto line = 2 + std::ranges::count(std::string(declarations), '\n');
    const std::string place = (root_ / "zoo/zoo.components").string() + ':' + std::to_string(line) + ": ";
    // Only the beginning is compared, as some messages go on with the place of the earlier
    // declaration.
    EXPECT_TRUE(Generate(declarations).starts_with(place + reason)) << Generate(declarations);
  }
}

TEST_F(DeclarationTest, OnlyWhatChangedIsWrittenAgain) {
  const fs::path lion = root_ / "out/zoo/generated/lion_component.h";
  const fs::path tiger = root_ / "out/zoo/generated/tiger_component.h";
  EXPECT_EQ(Generate("A.LionComponent { int Age } in Zoo\nA.TigerComponent { int Age } in Zoo"), "");
  // A time that no fresh write would give, so any rewriting of the lion's file shows.
  const fs::file_time_type before{};
  fs::last_write_time(lion, before);
  EXPECT_EQ(Generate("A.LionComponent { int Age } in Zoo\nA.BearComponent in Zoo"), "");
  EXPECT_EQ(fs::last_write_time(lion), before);
  // The tiger is no longer declared, and its generated file must go.
  EXPECT_FALSE(fs::exists(tiger));
}

}  // namespace
