// Glyph metrics, and the glyph bitmaps in one shared texture. Internal to the toolkit.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/math/Math.h"
#include "engine/ui/Font.h"

namespace engine {

class Material;
class Texture;

struct Letter {
  const FontFace* face = nullptr;  // the asked font's, the default one's or that for East Asian texts
  uint32_t index = 0;
  float advance = 0;  // for a font size of 1; 0: not printed
};

struct LetterPicture {
  float left = 0, bottom = 0, right = 0, top = 0;  // from the pen on the base line, in units; no size: nothing to draw
  Vec4 uv;                                         // left, bottom, right, top
};

class Glyphs {
 public:
  static Glyphs& Instance();
  const Asset<Font>& Default();

  const Letter& Find(const Asset<Font>& font, char32_t character);
  float Kerning(const Letter& left, const Letter& right) const;  // for a font size of 1

  const LetterPicture& Picture(const Letter& letter, int fontSize, bool bold);
  const Asset<Material>& SheetMaterial();         // Its texture holds all glyphs.
  int Generation() const { return generation_; }  // Changes when glyphs have moved; labels must then be refilled.

  // Screen pixels per unit, at which glyphs are rasterised. Metrics do not depend on it.
  bool SetDensity(float pixels);  // Returns true if it changed, which discards all bitmaps.

  Glyphs();
  ~Glyphs();

 private:
  struct Table;  // the glyphs of one font
  struct Key {
    const FontFace* face;
    uint32_t index;
    int fontSize;
    bool bold;
    bool operator==(const Key&) const = default;
  };
  struct KeyHash {
    size_t operator()(const Key& key) const;
  };

  Table& TableOf(const Asset<Font>& font);
  Letter Seek(const FontFace* own, char32_t character);
  const Asset<Font>& Fallback(int index);
  LetterPicture Draw(const Letter& letter, int fontSize, bool bold);
  Vec4 Place(int width, int height, const uint8_t* coverage);
  void BeginSheet(int size);

  std::vector<std::unique_ptr<Table>> tables_;
  Table* latest_ = nullptr;
  Asset<Font> fallbacks_[2];  // the default font, the East Asian one

  std::unordered_map<Key, LetterPicture, KeyHash> pictures_;
  Asset<Texture> sheet_;
  Asset<Material> material_;
  int sheetSize_ = 0, rowX_ = 0, rowY_ = 0, rowHeight_ = 0;
  int generation_ = 0;
  float density_ = 1;
};

}  // namespace engine
