// Pictures for materials, and pictures that cameras draw into.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Ref.h"
#include "engine/render/GpuObjects.h"
#include "engine/render/Image.h"

namespace engine {

template <class T>
class TypeInfo;

// Its uv 0, 0 is the bottom left corner.
class Texture {
 public:
  static Asset<Texture> Make(const Image& image);
  static Asset<Texture> Make(Image&& image, std::string name = "");
  // Made when it is drawn, and again when it is drawn after a long time.
  static Asset<Texture> MakeLater(int width, int height, std::function<Image()> picture);
  static Asset<Texture> Read(std::string_view file, std::string name = "");  // null if it is no picture
  static const Asset<Texture>& White();
  virtual ~Texture();

  const std::string& Name() const { return name_; }
  int Width() const { return width_; }
  int Height() const { return height_; }
  bool Smooth() const { return smooth_; }
  void SetSmooth(bool value) { smooth_ = value; }
  bool Repeat() const { return repeat_; }
  void SetRepeat(bool value) { repeat_ = value; }

  // Replaces a part of the picture, counted from its top left corner. Glyph sheets grow by this.
  void Write(int x, int y, const Image& part);

  static void Describe(TypeInfo<Texture>& type);

 protected:
  Texture(int width, int height);

 private:
  friend class GpuDevice;
  struct Part {
    int x, y;
    Image image;
  };

  std::string name_;
  int width_, height_;
  bool smooth_ = true, repeat_ = false;
  // What the graphics card gets when the texture is drawn: the whole picture, unless that cannot be made any more, and
  // the parts that lie over it.
  mutable std::function<Image()> whole_;
  mutable std::vector<Part> parts_;
  mutable GpuTexture gpu_;
};

// Made for a while: a dropped one serves the next who asks for its size.
class RenderTexture : public Texture {
 public:
  static Asset<RenderTexture> Temporary(int width, int height, int depthBits = 0);
  Image Read() const;  // waits for the picture; black and opaque without a graphics context

 private:
  friend class GpuDevice;
  friend class RenderTexturePool;
  RenderTexture(int width, int height, int depthBits);

  int depthBits_;
  int lastUse_ = 0;  // the pool drops what has long been free
  mutable GpuTarget target_;
};

}  // namespace engine
