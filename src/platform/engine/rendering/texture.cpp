/*
 * Turns rows of letters into pixels by way of a palette, or takes finished pixels and checks their
 * shape. When reading, the palette comes first, since each letter is looked up in it. Only the
 * width is kept and the height follows from the number of pixels, so rows of unequal length are
 * refused.
 */
#include "engine/rendering/texture.h"

#include <map>
#include <ranges>

#include "engine/content/asset_text.h"
#include "types/maths.h"

namespace engine {
namespace {

Pixel ToPixel(const types::Color& color) {
  const auto byte = [](float share) {
    // Clamps before scaling, as a byte cannot hold shares outside 0 to 1: 0.2 gives 51, and 1.5
    // gives 255.
    return static_cast<std::uint8_t>(types::RoundToInt(types::Clamp01(share) * 255));
  };
  return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

std::map<char, Pixel> ReadPalette(const AssetText& text) {
  std::map<char, Pixel> palette;
  const io::JsonNode* given = text.node().Find("palette");
  if (!given) return palette;
  for (const io::JsonMember* color : text.Members(*given)) {
    if (color->name.size() != 1) text.Fail(color->value, "A colour of a palette is called by one character");
    palette.emplace(color->name.front(), ToPixel(text.Read<types::Color>(color->value)));
  }
  return palette;
}

}  // namespace

Texture::Texture(int width, std::vector<Pixel> pixels) : width_(width), pixels_(std::move(pixels)) {
  // The width is tested first, so the remainder never divides by zero. No pixels at all pass, with
  // a height of 0.
  if (width <= 0 || std::ssize(pixels_) % width != 0)
    throw types::ArgumentError("The pixels of a texture must fill whole rows");
}

void Texture::Read(const AssetText& text) {
  text.ReadFields(text.node(), types::TypeOf<Texture>(), nullptr, nullptr, {"palette", "rows"});
  const std::map<char, Pixel> palette = ReadPalette(text);
  const std::span<const io::JsonNode> rows = text.List(text.node(), "rows");
  // The first row in the file sets the width, though its pixels are stored last.
  if (!rows.empty()) width_ = static_cast<int>(text.Read<std::string>(rows.front()).size());
  // Files show the picture as it looks, the top row first.
  for (const io::JsonNode& row : rows | std::views::reverse) {
    const auto letters = text.Read<std::string>(row);
    if (std::ssize(letters) != width_) text.Fail(row, "This row is not as long as the first");
    for (const char letter : letters) {
      const auto color = palette.find(letter);
      if (color == palette.end()) text.Fail(row, std::string("There is no '") + letter + "' in the palette");
      pixels_.push_back(color->second);
    }
  }
}

}  // namespace engine
