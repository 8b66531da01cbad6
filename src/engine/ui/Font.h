#pragma once

#include <memory>
#include <string>

#include "engine/base/Ref.h"

namespace engine {

struct AssetSource;
struct FontFace;
template <class T>
class TypeInfo;

// The glyphs of one font file. Missing glyphs come from the content's "fonts/default" and "fonts/eastasian", or
// from the installed fonts.
class Font {
 public:
  Font(std::string name, std::string file, int size);  // the file's bytes
  ~Font();
  static Asset<Font> Read(const AssetSource& file);  // a .font.json with its font file beside it
  static Asset<Font> Default();

  const std::string& Name() const { return name_; }
  int Size() const { return size_; }  // The size that it was designed for.

  static void Describe(TypeInfo<Font>& type);

 private:
  friend class Glyphs;
  std::string name_;
  int size_;
  std::shared_ptr<FontFace> face_;
};

}  // namespace engine
