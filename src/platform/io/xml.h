#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace io {

// An element with all elements below it; attributes and children keep their order.
struct XmlElement {
  std::string name;
  std::vector<std::pair<std::string, std::string>> attributes = {};
  std::vector<XmlElement> children = {};

  // Null when it has no such attribute.
  const std::string* FindAttribute(std::string_view attribute) const;
  void SetAttribute(std::string_view attribute, std::string value);
  // In the shortest form that reads back as the same number.
  void SetAttribute(std::string_view attribute, float value);
  // The first of that name in document order, beginning with this one; null when there is none.
  const XmlElement* FindFirst(std::string_view element) const;
};

// The document element, without texts and comments. A FormatError tells the line and the reason where the
// text is not well-formed. Document types are refused, so no entities are known but the standard escapes.
XmlElement ParseXml(std::string_view text);

// Without declaration and white space; an element without children in its empty form.
std::string WriteXml(const XmlElement& document);

}  // namespace io
