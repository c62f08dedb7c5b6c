/*
 * Turns JSON text into a tree of JsonNode, each with its line and column. JsonDocument's
 * constructor runs the parser over a counting cursor, and each event reaches a builder that hangs
 * a node into the innermost open list or object. Cursor and builder share one count of characters
 * read, from which the builder works out where the value just reported begins. Mistakes are thrown
 * as TextError from inside the events, so the root is taken only after a complete parse.
 */
#include "io/json_document.h"

#include <fmt/format.h>

#include <iterator>
#include <nlohmann/json.hpp>

namespace io {
namespace {

// Up to 200 lists and objects may be open at once; opening one more is a TextError. Code that
// walks the tree calls itself once per level, so this also bounds its use of the stack.
constexpr std::size_t DeepestNesting = 200;

// Feeds the parser and tells how far it has read.
class Cursor {
 public:
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  // The count lives outside the cursor because the parser works on copies of it; whichever copy
  // advances, the builder sees the same count.
  Cursor(const char* at, std::size_t& read) : at_(at), read_(&read) {}
  reference operator*() const { return *at_; }
  Cursor& operator++() {
    ++at_;
    ++*read_;
    return *this;
  }
  friend bool operator==(const Cursor& left, const Cursor& right) { return left.at_ == right.at_; }
  friend bool operator!=(const Cursor& left, const Cursor& right) { return !(left == right); }

 private:
  const char* at_;
  std::size_t* read_;
};

// Builds the nodes from the parser's events. The parser does not tell where a value begins, but it reports
// each one as soon as it has read it, and only white space and punctuation lie between two values.
class Builder final : public nlohmann::json_sax<nlohmann::json> {
 public:
  // The text must be the one that the cursors run over, and the file name and the count must
  // outlive the builder, which keeps references to them.
  Builder(std::string_view text, const std::string& file, const std::size_t& read)
      : text_(text), file_(file), read_(read) {}

  bool null() override { return Add(nullptr); }
  bool boolean(bool value) override { return Add(value); }
  bool number_integer(number_integer_t value) override { return Add(std::int64_t{value}); }
  // The parser reports whole numbers without a minus sign here. 9223372036854775807 is still
  // stored as std::int64_t, 9223372036854775808 as std::uint64_t.
  bool number_unsigned(number_unsigned_t value) override {
    if (value > INT64_MAX) return Add(std::uint64_t{value});
    return Add(static_cast<std::int64_t>(value));
  }
  bool number_float(number_float_t value, const string_t&) override { return Add(value); }
  bool string(string_t& value) override { return Add(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(std::size_t) override { return Open(JsonNode::Members()); }
  bool start_array(std::size_t) override { return Open(JsonNode::List()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  // The name and its place wait here until the value's event comes; Place then moves them into the
  // new member.
  bool key(string_t& value) override {
    name_ = std::move(value);
    namePlace_ = NextPlace();
    return true;
  }
  bool parse_error(std::size_t position, const std::string&,
                   const nlohmann::json::exception& error) override {
    // "[kind of error] parse error at line 3, column 5: what is wrong", or without the place
    std::string_view reason = error.what();
    reason.remove_prefix(reason.find("] ") + 2);
    if (reason.starts_with("parse error")) reason.remove_prefix(reason.find(": ") + 2);
    // The position counts from 1, so 5 means offset 4. Zero is taken as the start, and a position
    // behind the end is held at the end.
    throw TextError(file_, PlaceOf(std::min(std::max<std::size_t>(position, 1) - 1, text_.size())),
                    std::string(reason));
  }

  JsonNode TakeRoot() { return std::move(root_); }

 private:
  // Without an open container the value becomes the root.
  template <class T>
  JsonNode& Place(T value) {
    JsonNode* node = &root_;
    if (!open_.empty()) {
      if (auto* list = std::get_if<JsonNode::List>(&open_.back()->value)) {
        node = &list->emplace_back();
      } else {
        auto& member = std::get<JsonNode::Members>(open_.back()->value).emplace_back();
        member.name = std::move(name_);
        member.place = namePlace_;
        node = &member.value;
      }
    }
    node->place = NextPlace();
    node->value = std::move(value);
    return *node;
  }

  template <class T>
  bool Add(T value) {
    Place(std::move(value));
    return true;
  }

  template <class T>
  bool Open(T value) {
    JsonNode& node = Place(std::move(value));
    if (open_.size() == DeepestNesting) throw TextError(file_, node.place, "The text is nested too deeply");
    // The address stays valid while the node is open: its parent's vector grows only when a
    // sibling is added, and that happens after this node is closed.
    open_.push_back(&node);
    return true;
  }

  bool Close() {
    open_.pop_back();
    reported_ = read_;
    return true;
  }

  // Where the value begins that the parser has just reported.
  io::Place NextPlace() {
    // In {"a": 12} the name ends at offset 4; the search skips the colon and the space and finds
    // 12 at offset 6, column 7. The parser has by then read the closing brace too, to see where
    // the number ends, which does no harm as brackets are skipped anyway.
    const std::size_t start = text_.find_first_not_of(" \t\r\n,:]}", reported_);
    reported_ = read_;
    return PlaceOf(start);
  }

  // Places are asked for in the order of the text.
  io::Place PlaceOf(std::size_t offset) {
    // Counting goes on from where the last call stopped, so the line breaks of the whole text are
    // counted once.
    for (; counted_ < std::min(offset, text_.size()); ++counted_) {
      if (text_[counted_] != '\n') continue;
      ++line_;
      lineStart_ = counted_ + 1;
    }
    return {line_, static_cast<int>(offset - lineStart_) + 1};
  }

  std::string_view text_;
  const std::string& file_;
  const std::size_t& read_;
  std::size_t reported_ = 0;
  std::size_t counted_ = 0;
  std::size_t lineStart_ = 0;
  int line_ = 1;
  JsonNode root_;
  std::vector<JsonNode*> open_;
  std::string name_;
  io::Place namePlace_;
};

}  // namespace

TextError::TextError(const std::string& file, Place place, const std::string& reason)
    : FormatError(fmt::format("{}:{}:{}: {}", file, place.line, place.column, reason)),
      place_(place),
      reason_(reason) {}

const JsonNode* JsonNode::Find(std::string_view name) const {
  const Members* members = As<Members>();
  if (!members) return nullptr;
  for (auto member = members->rbegin(); member != members->rend(); ++member) {
    if (member->name == name) return &member->value;
  }
  return nullptr;
}

const char* JsonNode::KindName() const {
  // The order must follow the alternatives of the variant; both integer types share one wording.
  static constexpr const char* names[] = {"null",     "a bool", "a whole number", "a whole number",
                                          "a number", "a text", "a list",         "an object"};
  return names[value.index()];
}

JsonDocument::JsonDocument(std::string_view text, std::string name) : name_(std::move(name)) {
  std::size_t read = 0;
  Builder builder(text, name_, read);
  nlohmann::json::sax_parse(Cursor(text.data(), read), Cursor(text.data() + text.size(), read), &builder);
  root_ = builder.TakeRoot();
}

}  // namespace io
