/*
 * Checks the XML reader and writer by a round trip through an edited element tree, and by texts
 * that the reader must refuse with a telling error.
 */
#include "io/xml.h"

#include <gmock/gmock.h>

#include "types/errors.h"

namespace io {
namespace {

TEST(Xml, KeepsOrderAndEscapesAndDropsWhatIsNoElement) {
  XmlElement read =
      ParseXml("<?xml version='1.0'?>\n<a z='1' b='&lt;&amp;&quot;'> text <!-- note --><c/><b><d/></b></a>");
  EXPECT_EQ(*read.FindAttribute("b"), "<&\"");
  // The search goes below the direct children and gives a pointer into the tree, not a copy.
  EXPECT_EQ(read.FindFirst("d"), &read.children[1].children[0]);

  // A known attribute keeps its place and a new one goes to the end. Floats are written in their
  // shortest form: 0.1 and 2.
  read.SetAttribute("z", 0.1f);
  read.SetAttribute("n", 2.0f);
  EXPECT_EQ(WriteXml(read), R"(<a z="0.1" b="&lt;&amp;&quot;" n="2"><c/><b><d/></b></a>)");
}

TEST(Xml, RefusesBrokenTextsAndDocumentTypes) {
  std::string deep;
  for (int i = 0; i < 1000; ++i) deep = "<a>" + deep + "</a>";
  const std::pair<std::string, std::string> cases[] = {
      {"", "line 1"},
      {"<a>\n<b>\n</a>", "line 3"},
      {"<a/><b/>", "beside the document element"},
      {"<a x='1' x='2'/>", "x is given twice"},
      {"<!DOCTYPE a [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><a x='&e;'/>", "Document types are not read"},
      {deep, "too deeply"}};
  for (const auto& [text, reason] : cases) {
    // The capture with an initializer gives the lambda a reference of its own, as a structured
    // binding could not be captured by name before C++20.
    EXPECT_THAT([&text = text] { ParseXml(text); },
                testing::ThrowsMessage<types::FormatError>(testing::HasSubstr(reason)));
  }
}

}  // namespace
}  // namespace io
