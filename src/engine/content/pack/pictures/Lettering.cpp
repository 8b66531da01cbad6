#include "engine/content/pack/pictures/Lettering.h"

#include <fmt/core.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/content/pack/pictures/Raster.h"
#include "engine/ui/SystemFonts.h"
#include "engine/ui/TextWalker.h"

namespace engine {
namespace {

constexpr const char* kSymbolFont = "materialdesignicons-webfont.ttf";
constexpr const char* kTitleFont = "AveriaSerifGWF-Bold.ttf";
constexpr const char* kEastAsianFont = "wqy-microhei.ttc";
constexpr const char* kEmojiFont = "NotoColorEmoji.ttf";

// From the base line, for a font size of 1.
constexpr float kSymbolMiddle = 0.375f, kCapitalMiddle = 0.325f;
constexpr char32_t kEmojiStyle = 0xFE0F;  // follows characters that also have a plain form

// Collects outlines as path data.
struct Pen {
  Vec2 origin;
  float scale;  // from font units
  std::string path;

  static int Add(void* user, char command, std::initializer_list<const FT_Vector*> points) {
    Pen& pen = *static_cast<Pen*>(user);
    if (command == 'M' && !pen.path.empty()) pen.path += 'Z';
    pen.path += command;
    for (const FT_Vector* point : points) {
      Vec2 at = pen.origin + Vec2(point->x, -point->y) * pen.scale;
      pen.path += fmt::format("{:.2f} {:.2f} ", at.x, at.y);
    }
    return 0;
  }

  void Trace(FT_Outline& outline) {
    using Point = const FT_Vector*;
    static constexpr FT_Outline_Funcs kSteps = {
        [](Point to, void* pen) { return Add(pen, 'M', {to}); },
        [](Point to, void* pen) { return Add(pen, 'L', {to}); },
        [](Point via, Point to, void* pen) { return Add(pen, 'Q', {via, to}); },
        [](Point first, Point second, Point to, void* pen) { return Add(pen, 'C', {first, second, to}); }};
    FT_Outline_Decompose(&outline, &kSteps, this);
  }

  std::string Finish() const { return path.empty() ? "" : path + 'Z'; }
};

Image CutToBounds(const Image& image) {
  int left = image.width, right = 0, top = image.height, bottom = 0;
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      if (image.rgba[4 * (y * image.width + x) + 3] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  if (right == 0) return image;
  Image cut{right - left, bottom - top, {}};
  for (int y = top; y < bottom; ++y) {
    const uint8_t* row = &image.rgba[4 * (y * image.width + left)];
    cut.rgba.insert(cut.rgba.end(), row, row + 4 * cut.width);
  }
  return cut;
}

}  // namespace

// A font file that is read at its first use.
class Lettering::Face {
 public:
  explicit Face(const char* fileName) : fileName_(fileName) {}
  ~Face() { FT_Done_FreeType(library_); }

  const std::string& File() {
    if (file_.empty()) file_ = ReadSystemFont({fileName_});
    return file_;
  }

  FT_Face Open() {
    if (face_) return face_;
    auto bytes = reinterpret_cast<const FT_Byte*>(File().data());
    if ((!library_ && FT_Init_FreeType(&library_)) || FT_New_Memory_Face(library_, bytes, std::ssize(file_), 0, &face_))
      throw std::runtime_error(fmt::format("the font {} is not installed: run scripts/setup", fileName_));
    return face_;
  }

  FT_GlyphSlot Load(FT_UInt index, FT_Int32 flags, std::string_view what) {
    if (index == 0 || FT_Load_Glyph(Open(), index, flags))
      throw std::runtime_error(fmt::format("the font {} has no glyph \"{}\"", fileName_, what));
    return face_->glyph;
  }

  float Em() { return Open()->units_per_EM; }

  FT_GlyphSlot LoadCharacter(char32_t character, FT_Int32 flags) {
    return Load(FT_Get_Char_Index(Open(), character), flags, Text::FromPoints({&character, 1}));
  }

 private:
  const char* fileName_;
  std::string file_;  // the face reads from it
  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
};

Lettering::Lettering()
    : symbols_(std::make_unique<Face>(kSymbolFont)),
      title_(std::make_unique<Face>(kTitleFont)),
      eastAsian_(std::make_unique<Face>(kEastAsianFont)),
      emoji_(std::make_unique<Face>(kEmojiFont)) {}

Lettering::~Lettering() = default;

std::string Lettering::Symbol(const std::string& name, float size, Vec2 middle) {
  FT_Face face = symbols_->Open();
  FT_GlyphSlot glyph = symbols_->Load(FT_Get_Name_Index(face, name.c_str()), FT_LOAD_NO_SCALE, name);
  Pen pen{middle + Vec2(-0.5f, kSymbolMiddle) * size, size / face->units_per_EM};
  pen.Trace(glyph->outline);
  return pen.Finish();
}

Lettering::Face& Lettering::FaceOf(char32_t character) { return IsEastAsian(character) ? *eastAsian_ : *title_; }

std::string Lettering::Word(std::string_view text, float size, Vec2 middle, float width) {
  const std::u32string characters = Text::Points(text);
  float length = 0;
  for (char32_t character : characters) {
    Face& face = FaceOf(character);
    length += face.LoadCharacter(character, FT_LOAD_NO_SCALE)->advance.x / face.Em();
  }
  if (length * size > width) size = width / length;

  Pen pen{middle + Vec2(-length / 2, kCapitalMiddle) * size};
  for (char32_t character : characters) {
    Face& face = FaceOf(character);
    FT_GlyphSlot glyph = face.LoadCharacter(character, FT_LOAD_NO_SCALE);
    pen.scale = size / face.Em();
    pen.Trace(glyph->outline);
    pen.origin.x += glyph->advance.x * pen.scale;
  }
  return pen.Finish();
}

Image Lettering::Emoji(std::string_view emoji) {
  std::u32string characters = Text::Points(emoji);
  std::erase(characters, kEmojiStyle);
  if (characters.size() != 1) throw std::runtime_error(fmt::format("\"{}\" is not one emoji", emoji));
  FT_Select_Size(emoji_->Open(), 0);  // the font holds pictures of one size
  const FT_Bitmap& bitmap = emoji_->LoadCharacter(characters[0], FT_LOAD_COLOR)->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) throw std::runtime_error(fmt::format("\"{}\" has no colours", emoji));
  return CutToBounds(FromPremultipliedBgra(bitmap.buffer, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows),
                                           bitmap.pitch));
}

std::string Lettering::Fingerprint(std::string_view line) {
  if (fingerprint_.empty())
    fingerprint_ = Sha1Hex(symbols_->File()) + Sha1Hex(title_->File()) + Sha1Hex(emoji_->File());
  if (std::ranges::none_of(Text::Points(line), &IsEastAsian)) return fingerprint_;
  return fingerprint_ + Sha1Hex(eastAsian_->File());
}

}  // namespace engine
