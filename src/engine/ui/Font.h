#pragma once

#include <memory>
#include <string>

#include "engine/base/Ref.h"

namespace engine {

struct FontFace;

// Letters of one file. What it lacks is taken from the default font, then from the one for East Asian texts.
class Font {
 public:
  Font(std::string name, std::string file, int size);  // the file's bytes; unreadable ones are replaced by the default font
  ~Font();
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
