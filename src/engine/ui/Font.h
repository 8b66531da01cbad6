#pragma once

#include <memory>
#include <string>

#include "engine/base/Ref.h"

namespace engine {

struct AssetSource;
struct FontFace;

// Letters of one file. What it lacks is taken from the fonts "fonts/default" and "fonts/eastasian" of the content, or
// from those that are installed.
class Font {
 public:
  Font(std::string name, std::string file, int size);  // the file's bytes
  ~Font();
  static Asset<Font> Read(const AssetSource& file);  // a .font.json with its font file beside it
  static Asset<Font> Default();

  const std::string& Name() const { return name_; }
  int Size() const { return size_; }  // that its designer had in mind

 private:
  friend class Glyphs;
  std::string name_;
  int size_;
  std::shared_ptr<FontFace> face_;
};

}  // namespace engine
