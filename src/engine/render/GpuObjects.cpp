#include "engine/render/GpuObjects.h"

#include <epoxy/gl.h>

#include "engine/render/GpuContext.h"

namespace engine {
namespace {

// With its context everything in it has gone already.
bool Lives(uint32_t id, int context) { return id != 0 && context == GpuContext::Current(); }

}  // namespace

GpuTexture::~GpuTexture() {
  if (Lives(id_, context_)) glDeleteTextures(1, &id_);
}

GpuTarget::~GpuTarget() {
  if (!Lives(frame_, context_)) return;
  glDeleteFramebuffers(1, &frame_);
  glDeleteRenderbuffers(1, &depth_);
}

GpuGeometry::~GpuGeometry() {
  if (!Lives(array_, context_)) return;
  glDeleteVertexArrays(1, &array_);
  glDeleteBuffers(1, &vertices_);
  glDeleteBuffers(1, &indexes_);
}

}  // namespace engine
