// The screen: starts the graphics context, draws the pictures of the frames and reads them back.
#pragma once

#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "engine/math/Math.h"
#include "engine/math/Shapes.h"
#include "engine/render/Image.h"

struct SDL_Window;

namespace engine {

class Camera;
class GpuContext;
class Material;
class RenderTexture;
class Shader;
class Texture;
template <class T>
class TypeInfo;

// Without a graphics context (headless) nothing is drawn and all else is the same.
class Graphics {
 public:
  static Graphics& Instance();
  void Start(SDL_Window* window);  // made for OpenGL; null: headless
  bool StartOffscreen();           // draws without display or window, at the size of the screen; false: headless

  bool HasContext() const;
  int Quality() const { return quality_; }  // 0 leaves image effects out
  void SetQuality(int value) { quality_ = value; }
  int VSync() const { return vSync_; }  // pictures of the display for each of ours; 0: does not wait
  void SetVSync(int value);

  // For the device report; empty or 0 where the driver does not tell.
  const std::string& DeviceName() const;
  const std::string& Vendor() const;
  const std::string& Version() const;
  const std::string& Interface() const;
  int DeviceId() const;
  int VendorId() const;
  int MemoryMegabytes() const;

  // Draws a picture over all of `to`; null: the target that is being drawn. `spread` averages four samples that many
  // texels off the middle.
  void Blit(const Texture& from, RenderTexture* to, const Material* through = nullptr, float spread = 0);
  // The picture of this step, drawn now if the loop has not. An empty rectangle means all of it.
  Image Capture(Rect pixels = {});
  void ClearColor(Color color);  // now; the depth stays

  Signal<> Overlay;                                      // above everything but developer windows
  void DrawScreen(const Texture& picture, float alpha);  // inside Overlay only
  void DebugLine(Vec3 from, Vec3 to, Color color);       // in the main camera, for one frame; developers only

  // The frame's and the cameras' side.
  void DrawPicture();  // all cameras, the overlay, developer windows
  void Show();         // the picture in the window
  void Draw(Camera& camera, const Shader* forAll = nullptr);

  Graphics();
  ~Graphics();
  static void Describe(TypeInfo<Graphics>& type);  // for scripts

 private:
  struct State;
  void Begin(std::unique_ptr<GpuContext> context);

  std::unique_ptr<State> state_;
  int quality_ = 1, vSync_ = 1;
};

}  // namespace engine
