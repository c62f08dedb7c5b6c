/*
 * Turns XML text into a tree of XmlElement and back, with pugixml as parser and printer. ParseXml
 * checks the top level of the parsed document, then Read copies its elements recursively into
 * values that no longer depend on pugixml; Write goes the other way for WriteXml. Parse errors and
 * the checks made here all end in Fail, which turns an offset into a line number.
 */
#include "io/xml.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "types/errors.h"

namespace io {
namespace {

// Whoever walks the elements may recurse.
constexpr int MaxDepth = 200;

[[noreturn]] void Fail(std::string_view text, std::ptrdiff_t offset, std::string_view reason) {
  const auto line = 1 + std::ranges::count(text.substr(0, std::max<std::ptrdiff_t>(offset, 0)), '\n');
  throw types::FormatError(fmt::format("XML line {}: {}", line, reason));
}

XmlElement Read(std::string_view text, const pugi::xml_node& node, int depth) {
  // The document element has depth 0, so depth 200 is still read and 201 fails.
  if (depth > MaxDepth) Fail(text, node.offset_debug(), "Elements are nested too deeply");
  XmlElement element{node.name()};
  for (const pugi::xml_attribute& attribute : node.attributes()) {
    // pugixml accepts repeated attributes, so each name is looked up among those already copied.
    if (element.FindAttribute(attribute.name()))
      Fail(text, node.offset_debug(), fmt::format("The attribute {} is given twice", attribute.name()));
    element.attributes.emplace_back(attribute.name(), attribute.value());
  }
  for (const pugi::xml_node& child : node.children()) {
    if (child.type() == pugi::node_element) element.children.push_back(Read(text, child, depth + 1));
  }
  return element;
}

void Write(const XmlElement& element, pugi::xml_node parent) {
  pugi::xml_node node = parent.append_child(element.name.c_str());
  for (const auto& [name, value] : element.attributes)
    node.append_attribute(name.c_str()).set_value(value.c_str());
  for (const XmlElement& child : element.children) Write(child, node);
}

}  // namespace

// The pointer holds until the attributes are changed.
const std::string* XmlElement::FindAttribute(std::string_view attribute) const {
  for (const auto& [key, value] : attributes) {
    if (key == attribute) return &value;
  }
  return nullptr;
}

// A known attribute keeps its place and gets the new value; a new one goes to the end.
void XmlElement::SetAttribute(std::string_view attribute, std::string value) {
  const auto found =
      std::ranges::find_if(attributes, [&](const auto& each) { return each.first == attribute; });
  if (found == attributes.end())
    attributes.emplace_back(attribute, std::move(value));
  else
    found->second = std::move(value);
}

void XmlElement::SetAttribute(std::string_view attribute, float value) {
  SetAttribute(attribute, fmt::format("{}", value));
}

// Searches depth first: for "c" in <a><b><c/></b><c/></a> it finds the one inside b.
const XmlElement* XmlElement::FindFirst(std::string_view element) const {
  if (name == element) return this;
  for (const XmlElement& child : children) {
    if (const XmlElement* found = child.FindFirst(element)) return found;
  }
  return nullptr;
}

XmlElement ParseXml(std::string_view text) {
  pugi::xml_document document;
  // By default pugixml skips a document type silently; parse_doctype keeps it as a node, so that
  // the loop below can refuse it.
  const pugi::xml_parse_result result = document.load_buffer(
      text.data(), text.size(), pugi::parse_default | pugi::parse_doctype, pugi::encoding_utf8);
  if (!result) Fail(text, result.offset, result.description());
  for (const pugi::xml_node& node : document.children()) {
    if (node.type() == pugi::node_doctype) Fail(text, node.offset_debug(), "Document types are not read");
    if (node != document.document_element())
      Fail(text, node.offset_debug(), "Nothing may stand beside the document element");
  }
  return Read(text, document.document_element(), 0);
}

std::string WriteXml(const XmlElement& document) {
  pugi::xml_document written;
  Write(document, written);
  std::ostringstream text;
  written.save(text, "", pugi::format_raw | pugi::format_no_declaration, pugi::encoding_utf8);
  return std::move(text).str();
}

}  // namespace io
