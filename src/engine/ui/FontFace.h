// The outlines of one font file. Internal to the toolkit.
#pragma once

#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;

namespace engine {

struct FontFace {
  static std::shared_ptr<FontFace> Read(std::string file);  // Returns null if the bytes are not a font.

  uint32_t Index(char32_t character) const;  // Returns 0 if the font lacks the glyph.
  float Advance(uint32_t index) const;       // for a font size of 1, as the kerning
  float Kerning(uint32_t left, uint32_t right) const;

  struct Bitmap {
    int left = 0, top = 0;  // pixels from the pen to the upper left corner
    int width = 0, height = 0;
    std::vector<uint8_t> coverage;
  };
  Bitmap Draw(uint32_t index, int pixels, float boldness) const;  // boldness: pixels that strokes get wider

  ~FontFace();

 private:
  FontFace() = default;
  std::string file_;  // the face reads from it
  std::shared_ptr<void> library_;
  FT_FaceRec_* face_ = nullptr;
};

}  // namespace engine
