// The outlines of one font file. For the toolkit's own sources.
#pragma once

#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;

namespace engine {

struct FontFace {
  static std::shared_ptr<FontFace> Read(std::string file);  // none when the bytes are no font

  uint32_t Index(char32_t character) const;  // 0: it has no such letter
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
