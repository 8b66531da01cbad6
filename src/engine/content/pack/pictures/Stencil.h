// An SVG file with holes in braces, which a layer of a picture fills.
#pragma once

#include <string>

#include "engine/content/pack/pictures/PictureLine.h"

namespace engine {

class Lettering;
class PhotoStudio;

// The comment `<!-- defaults: c=gold r=16 glyph= -->` lists the values that a layer may set; `w` and `h` are its size.
//   {w*0.5-2}                       a number, worked out from left to right
//   {c+32}  {ink/70}                a colour: a value or one of the palette, with the palette's modifiers
//   {symbol glyph size x y}         path data of the symbol that the value `glyph` names; empty without one
//   {word text size x y width}      path data of the value `text` in the title font
//   {emoji text}  {photo model view}  the address of a picture, for <image href>
// No value reaches the document as it was written, so a line cannot change the document's structure.
class Stencil {
 public:
  Stencil(std::string file, std::string text);  // `file` is for faults

  // What draws the holes that are more than a number or a colour.
  struct Tools {
    Lettering& lettering;
    PhotoStudio& studio;
    int density;  // pixels a unit
  };

  // Both throw when a value is unknown or does not fit its hole.
  std::string Fill(const PictureLayer& layer, const Tools& tools) const;
  std::string Fingerprint(const PictureLayer& layer, const Tools& tools) const;  // of its text and its photos

  const std::string& File() const { return file_; }

 private:
  struct Hole {
    size_t begin, end;  // in the text, with the braces
    std::vector<std::string> words;
  };
  class Filling;

  StencilValues ValuesOf(const PictureLayer& layer) const;
  [[noreturn]] void Fail(size_t position, std::string_view fault) const;

  std::string file_, text_, digest_;
  StencilValues defaults_;
  std::vector<Hole> holes_;
};

}  // namespace engine
