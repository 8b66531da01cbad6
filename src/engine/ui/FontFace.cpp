#include "engine/ui/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <cmath>

namespace engine {
namespace {

std::shared_ptr<void> Library() {  // lives as long as any face
  static std::weak_ptr<void> shared;
  if (auto library = shared.lock()) return library;
  FT_Library made = nullptr;
  if (FT_Init_FreeType(&made)) return nullptr;
  std::shared_ptr<void> library(made, [](void* each) { FT_Done_FreeType(static_cast<FT_Library>(each)); });
  shared = library;
  return library;
}

}  // namespace

std::shared_ptr<FontFace> FontFace::Read(std::string file) {
  std::shared_ptr<FontFace> font(new FontFace);
  font->file_ = std::move(file);
  font->library_ = Library();
  if (!font->library_ || font->file_.empty()) return nullptr;
  auto bytes = reinterpret_cast<const FT_Byte*>(font->file_.data());
  if (FT_New_Memory_Face(static_cast<FT_Library>(font->library_.get()), bytes, static_cast<FT_Long>(font->file_.size()),
                         0, &font->face_)) {
    font->face_ = nullptr;
    return nullptr;
  }
  return FT_IS_SCALABLE(font->face_) && font->face_->units_per_EM > 0 ? font : nullptr;
}

FontFace::~FontFace() {
  if (face_) FT_Done_Face(face_);
}

uint32_t FontFace::Index(char32_t character) const { return FT_Get_Char_Index(face_, character); }

float FontFace::Advance(uint32_t index) const {
  FT_Fixed advance = 0;
  if (FT_Get_Advance(face_, index, FT_LOAD_NO_SCALE, &advance)) return 0;
  return static_cast<float>(advance) / face_->units_per_EM;
}

float FontFace::Kerning(uint32_t left, uint32_t right) const {
  if (!FT_HAS_KERNING(face_)) return 0;
  FT_Vector kerning{};
  FT_Get_Kerning(face_, left, right, FT_KERNING_UNSCALED, &kerning);
  return static_cast<float>(kerning.x) / face_->units_per_EM;
}

FontFace::Bitmap FontFace::Draw(uint32_t index, int pixels, float boldness) const {
  Bitmap result;
  if (FT_Set_Pixel_Sizes(face_, 0, pixels) || FT_Load_Glyph(face_, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT))
    return result;
  FT_GlyphSlot glyph = face_->glyph;
  if (boldness > 0 && glyph->format == FT_GLYPH_FORMAT_OUTLINE)
    FT_Outline_EmboldenXY(&glyph->outline, std::lround(boldness * 64), 0);
  if (FT_Render_Glyph(glyph, FT_RENDER_MODE_NORMAL)) return result;

  const FT_Bitmap& bitmap = glyph->bitmap;
  result.left = glyph->bitmap_left;
  result.top = glyph->bitmap_top;
  result.width = static_cast<int>(bitmap.width);
  result.height = static_cast<int>(bitmap.rows);
  result.coverage.reserve(static_cast<size_t>(result.width) * result.height);
  for (int row = 0; row < result.height; ++row) {
    const uint8_t* line = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
    result.coverage.insert(result.coverage.end(), line, line + result.width);
  }
  return result;
}

}  // namespace engine
