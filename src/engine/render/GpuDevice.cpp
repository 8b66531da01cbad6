#include "engine/render/GpuDevice.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiDrawList.h"

namespace engine {
namespace {

GpuDevice* current = nullptr;

constexpr int kPortion = 30'000;  // indexes

const void* Offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

void Attribute(uint32_t index, int numbers, GLenum kind, bool shares, size_t stride, size_t offset) {
  glEnableVertexAttribArray(index);
  glVertexAttribPointer(index, numbers, kind, shares, static_cast<GLsizei>(stride), Offset(offset));
}

void DescribeVertex() {
  Attribute(0, 3, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, position));
  Attribute(1, 2, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, uv));
  Attribute(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), offsetof(Vertex, color));
  Attribute(3, 4, GL_INT_2_10_10_10_REV, true, sizeof(Vertex), offsetof(Vertex, normal));
}

void DescribeUiVertex() {
  Attribute(0, 3, GL_FLOAT, false, sizeof(UiVertex), offsetof(UiVertex, position));
  Attribute(1, 2, GL_FLOAT, false, sizeof(UiVertex), offsetof(UiVertex, uv));
  Attribute(2, 4, GL_FLOAT, false, sizeof(UiVertex), offsetof(UiVertex, color));
}

// OpenGL wants the bottom row first. In place: room for another copy costs more than the copying.
void Flip(Image& image) {
  const size_t row = size_t(image.width) * 4;
  const auto rowAt = [&](int y) { return image.rgba.begin() + std::ptrdiff_t(row * size_t(y)); };
  for (int top = 0, bottom = image.height - 1; top < bottom; ++top, --bottom)
    std::swap_ranges(rowAt(top), rowAt(top + 1), rowAt(bottom));
}

std::vector<Vec3> SmoothNormals(const Mesh& mesh) {
  std::vector<Vec3> normals(mesh.vertices.size());
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    const int* corner = &mesh.triangles[i];
    if (std::any_of(corner, corner + 3, [&](int each) { return size_t(each) >= normals.size(); })) continue;
    Vec3 first = mesh.vertices[size_t(corner[0])];
    Vec3 face = glm::cross(mesh.vertices[size_t(corner[1])] - first, mesh.vertices[size_t(corner[2])] - first);
    for (int k = 0; k < 3; ++k) normals[size_t(corner[k])] += face;
  }
  return normals;
}

}  // namespace

uint32_t PackColor(Color color) {
  auto byte = [](float share) { return static_cast<uint32_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

uint32_t PackNormal(Vec3 direction) {
  Vec3 unit = Normalize(direction) * 511.0f;
  auto bits = [](float part) { return static_cast<uint32_t>(static_cast<int>(part)) & 1023u; };
  return bits(unit.x) | bits(unit.y) << 10 | bits(unit.z) << 20;
}

GpuDevice::GpuDevice(std::unique_ptr<GpuContext> context) : context_(std::move(context)) {
  current = this;
  glGenSamplers(8, samplers_);
  for (int i = 0; i < 8; ++i) {
    bool smooth = i & 1, repeats = i & 2, far = i & 4;
    auto wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glSamplerParameteri(samplers_[i], GL_TEXTURE_WRAP_S, wrap);
    glSamplerParameteri(samplers_[i], GL_TEXTURE_WRAP_T, wrap);
    glSamplerParameteri(samplers_[i], GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glSamplerParameteri(samplers_[i], GL_TEXTURE_MIN_FILTER,
                        !smooth ? GL_NEAREST
                        : far   ? GL_LINEAR_MIPMAP_NEAREST
                                : GL_LINEAR);
    glSamplerParameterf(samplers_[i], GL_TEXTURE_LOD_BIAS, -0.5f);  // so that no copy is enlarged
  }
  glGenBuffers(1, &squareIndexes_);

  for (GpuGeometry* each : {&stream_, &square_}) {
    each->context_ = GpuContext::Current();
    glGenVertexArrays(1, &each->array_);
    glGenBuffers(1, &each->vertices_);
    glGenBuffers(1, &each->indexes_);
    glBindVertexArray(each->array_);
    glBindBuffer(GL_ARRAY_BUFFER, each->vertices_);
    DescribeVertex();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, each->indexes_);
  }
  const Vertex corners[] = {{{-1, -1, 0}, {0, 0}}, {{-1, 1, 0}, {0, 1}}, {{1, -1, 0}, {1, 0}}, {{1, 1, 0}, {1, 1}}};
  glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const GLubyte* driver = glGetString(GL_RENDERER);
  isSoftware_ = driver && std::string_view(reinterpret_cast<const char*>(driver)).starts_with("llvmpipe");
}

GpuDevice::~GpuDevice() { current = nullptr; }

GpuDevice* GpuDevice::Current() { return current; }

void GpuDevice::DrawInto(RenderTexture& target, const PixelArea& area) {
  BindFrame(target);
  area_ = area;
  glViewport(area.x, area.y, area.width, area.height);
  glEnable(GL_SCISSOR_TEST);
  glScissor(area.x, area.y, area.width, area.height);
  ++viewNumber_;
  program_ = nullptr;
}

void GpuDevice::Clear(const Color* color, bool depth) {
  GLbitfield what = 0;
  if (color) {
    glClearColor(color->r, color->g, color->b, color->a);
    what |= GL_COLOR_BUFFER_BIT;
  }
  if (depth) {
    glDepthMask(GL_TRUE);
    stateKnown_ = false;
    what |= GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
  }
  glClear(what);
}

void GpuDevice::SetView(const GpuView& view) {
  view_ = view;
  ++viewNumber_;
  material_ = nullptr;  // its values may have changed since the last picture
  program_ = nullptr;
}

void GpuDevice::SetShader(const Shader& shader, const Material* values, const Texture* picture, Variant variant) {
  static const ShaderId mainTexture("_MainTex");
  ShaderProgram& code = *shader.program_;
  if (!stateKnown_ || !(state_ == code.state)) Apply(code.state);
  if (program_ == &code.built[static_cast<int>(variant)] && material_ == values && picture_ == picture) return;
  program_ = &code.Use(shader, variant);
  material_ = values;
  picture_ = picture;

  if (program_->view != viewNumber_) {
    program_->view = viewNumber_;
    glUniformMatrix4fv(program_->toScreen, 1, false, &view_.toScreen[0][0]);
    glUniform3fv(program_->eye, 1, &view_.eye[0]);
    glUniform1f(program_->time, view_.time);
    glUniform4f(program_->viewport, float(area_.x), float(area_.y), float(area_.width), float(area_.height));
  }

  int unit = 0;
  for (const ShaderProgram::Uniform& uniform : program_->uniforms) {
    const ShaderProperty& property = shader.Properties()[size_t(uniform.property)];
    const Material::Setting* setting = values ? values->Find(property.id) : nullptr;
    const Vec4& value = setting ? setting->value : property.value;
    switch (property.kind) {
      case ShaderProperty::Number:
        glUniform1f(uniform.value, value.x);
        break;
      case ShaderProperty::Colour:
        glUniform4fv(uniform.value, 1, &value[0]);
        break;
      case ShaderProperty::Picture: {
        const Texture* shown = setting && setting->picture ? setting->picture.get() : property.picture.get();
        if (picture && property.id == mainTexture) shown = picture;
        if (uniform.value >= 0) BindPicture(unit++, shown ? *shown : *Texture::White());
        glUniform4fv(uniform.scaleAndOffset, 1, &value[0]);
      }
    }
  }
}

void GpuDevice::SetWorldMatrix(const Mat4& toWorld) { glUniformMatrix4fv(program_->toWorld, 1, false, &toWorld[0][0]); }

void GpuDevice::SetClips(std::span<const UiClip> clips) {
  Mat4 toClip[UiDrawPanel::kMaxClips];
  Vec2 sharpness[UiDrawPanel::kMaxClips];
  int count = std::min<int>(static_cast<int>(clips.size()), UiDrawPanel::kMaxClips);
  for (int i = 0; i < count; ++i) {
    toClip[i] = clips[size_t(i)].toClip;
    sharpness[i] = clips[size_t(i)].sharpness;
  }
  glUniformMatrix4fv(program_->clips, count, false, &toClip[0][0][0]);
  glUniform2fv(program_->sharpness, count, &sharpness[0][0]);
  glUniform1i(program_->clipCount, count);
}

void GpuDevice::SetSpread(Vec2 share) { glUniform2fv(program_->spread, 1, &share[0]); }

// The first square stands for all of them.
void GpuDevice::Measure(const Texture& picture, const UiDrawCall& call, const Mat4& toWorld) const {
  constexpr float kMost = 2.05f;  // pixels of the picture for one of the screen: up to two, none is passed over
  if (picture.gpu_.isShrunk_) return;
  const auto onScreen = [&](const UiVertex& corner) {
    const Vec4 projected = view_.toScreen * (toWorld * Vec4(corner.position, 1));
    return Vec2(projected) / projected.w * Vec2(area_.width, area_.height) * 0.5f;
  };
  const UiVertex &from = call.vertices[0], &to = call.vertices[2];
  const Vec2 pixels = (to.uv - from.uv) * Vec2(picture.Width(), picture.Height());
  picture.gpu_.isShrunk_ = glm::length(pixels) > kMost * glm::length(onScreen(to) - onScreen(from));
}

void GpuDevice::DrawMesh(const Mesh& mesh, int firstIndex, int count) {
  if (!mesh.gpu_.current_ || mesh.gpu_.context_ != GpuContext::Current()) Upload(mesh);
  glBindVertexArray(mesh.gpu_.array_);
  count = std::min(count, mesh.gpu_.count_ - firstIndex);
  if (count <= 0) return;
  glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, Offset(size_t(firstIndex) * sizeof(int)));
  HandOver(count);
}

void GpuDevice::DrawCall(const UiDrawCall& call) {
  CallBuffer& buffer = calls_[call.id];
  GpuGeometry& geometry = buffer.geometry;
  buffer.lastPicture = pictures_;
  int squares = static_cast<int>(call.vertices.size() / 4);
  GrowSquares(squares);
  if (geometry.array_ == 0) {
    geometry.context_ = GpuContext::Current();
    glGenVertexArrays(1, &geometry.array_);
    glGenBuffers(1, &geometry.vertices_);
    glBindVertexArray(geometry.array_);
    glBindBuffer(GL_ARRAY_BUFFER, geometry.vertices_);
    DescribeUiVertex();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, squareIndexes_);
  }
  glBindVertexArray(geometry.array_);
  if (!geometry.current_ || buffer.version != call.version) {
    glBindBuffer(GL_ARRAY_BUFFER, geometry.vertices_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(call.vertices.size() * sizeof(UiVertex)), call.vertices.data(),
                 GL_DYNAMIC_DRAW);
    geometry.current_ = true;
    buffer.version = call.version;
  }
  glDrawElements(GL_TRIANGLES, squares * 6, GL_UNSIGNED_INT, nullptr);
  HandOver(squares * 6);
}

void GpuDevice::DrawSquare() {
  glDisable(GL_DEPTH_TEST);
  stateKnown_ = false;
  glBindVertexArray(square_.array_);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  HandOver(kPortion);  // it covers the whole target
}

void GpuDevice::Stream(std::span<const Vertex> vertices, std::span<const uint32_t> indexes) {
  glBindVertexArray(stream_.array_);
  glBindBuffer(GL_ARRAY_BUFFER, stream_.vertices_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size_bytes()), indexes.data(), GL_STREAM_DRAW);
}

void GpuDevice::DrawStream(int firstIndex, int count) {
  glBindVertexArray(stream_.array_);
  glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, Offset(size_t(firstIndex) * sizeof(uint32_t)));
  HandOver(count);
}

void GpuDevice::DrawLines(int firstVertex, int count) {
  glBindVertexArray(stream_.array_);
  glDrawArrays(GL_LINES, firstVertex, count);
}

Image GpuDevice::Read(const RenderTexture& from, const PixelArea& area) {
  Image image{area.width, area.height, std::vector<uint8_t>(size_t(area.width) * size_t(area.height) * 4)};
  BindFrame(from);
  glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, image.rgba.data());
  Flip(image);
  return image;
}

void GpuDevice::Copy(const RenderTexture& from, const PixelArea& area, RenderTexture& to, const PixelArea& toArea) {
  BindFrame(from);
  BindFrame(to);
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.target_.frame_);
  glBlitFramebuffer(area.x, area.y, area.x + area.width, area.y + area.height, toArea.x, toArea.y,
                    toArea.x + toArea.width, toArea.y + toArea.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void GpuDevice::Show(const RenderTexture& picture) {
  int width = 0, height = 0;
  context_->Size(width, height);
  if (width > 0 && height > 0) {
    BindFrame(picture);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    bool sameSize = width == picture.Width() && height == picture.Height();
    glBlitFramebuffer(0, 0, picture.Width(), picture.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                      sameSize ? GL_NEAREST : GL_LINEAR);
  }
  context_->Show();
}

void GpuDevice::Forget() {
  program_ = nullptr;
  material_ = nullptr;
  stateKnown_ = false;
}

void GpuDevice::Forget(const Texture& gone) { seen_.erase(&gone); }

void GpuDevice::DropUnseen() {
  constexpr int kPatience = 300, kPatienceWithTextures = 1800;  // which take some milliseconds to make again
  if (++pictures_ % kPatience != 0) return;
  std::erase_if(calls_, [&](const auto& each) { return pictures_ - each.second.lastPicture > kPatience; });
  std::erase_if(seen_, [&](const auto& each) {
    if (pictures_ - each.second <= kPatienceWithTextures) return false;
    glDeleteTextures(1, &each.first->gpu_.id_);
    each.first->gpu_.id_ = 0;
    return true;
  });
}

void GpuDevice::BindFrame(const RenderTexture& target) {
  GpuTarget& frame = target.target_;
  if (frame.frame_ != 0 && frame.context_ == GpuContext::Current()) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame.frame_);
    return;
  }

  Upload(target);
  target.gpu_.drawnInto_ = true;
  frame.context_ = GpuContext::Current();
  glGenFramebuffers(1, &frame.frame_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame.frame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.gpu_.id_, 0);
  if (target.depthBits_ == 0) return;
  bool stencil = target.depthBits_ > 16;
  glGenRenderbuffers(1, &frame.depth_);
  glBindRenderbuffer(GL_RENDERBUFFER, frame.depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, stencil ? GL_DEPTH24_STENCIL8 : GL_DEPTH_COMPONENT16, target.Width(),
                        target.Height());
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, stencil ? GL_DEPTH_STENCIL_ATTACHMENT : GL_DEPTH_ATTACHMENT,
                            GL_RENDERBUFFER, frame.depth_);
}

void GpuDevice::BindPicture(int unit, const Texture& texture) {
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  GpuTexture& gpu = texture.gpu_;
  if (gpu.id_ == 0 || gpu.context_ != GpuContext::Current() || !texture.parts_.empty()) {
    Upload(texture);
  } else {
    glBindTexture(GL_TEXTURE_2D, gpu.id_);
  }
  if (texture.whole_) seen_[&texture] = pictures_;
  // A picture needs its smaller copies on surfaces in the scene, which are seen from afar, and where it is shown small.
  const bool far = (state_.depthTest || gpu.isShrunk_) && texture.Smooth() && !gpu.drawnInto_;
  if (far && !gpu.mipmaps_) {
    glGenerateMipmap(GL_TEXTURE_2D);
    gpu.mipmaps_ = true;
  }
  glBindSampler(static_cast<GLuint>(unit), samplers_[int(texture.Smooth()) + 2 * int(texture.Repeat()) + 4 * int(far)]);
}

void GpuDevice::Upload(const Texture& texture) {
  GpuTexture& gpu = texture.gpu_;
  const bool isWritten = !texture.parts_.empty();  // what is written over a picture could not be made again
  if (gpu.id_ == 0 || gpu.context_ != GpuContext::Current()) {
    gpu.context_ = GpuContext::Current();
    glGenTextures(1, &gpu.id_);
    glBindTexture(GL_TEXTURE_2D, gpu.id_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    if (texture.whole_) texture.parts_.insert(texture.parts_.begin(), {0, 0, texture.whole_()});
  }
  glBindTexture(GL_TEXTURE_2D, gpu.id_);
  gpu.mipmaps_ = false;
  if (isWritten) {
    texture.whole_ = nullptr;
    seen_.erase(&texture);
  }
  for (Texture::Part& part : texture.parts_) {
    Flip(part.image);
    glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, texture.Height() - part.y - part.image.height, part.image.width,
                    part.image.height, GL_RGBA, GL_UNSIGNED_BYTE, part.image.rgba.data());
  }
  texture.parts_.clear();
  texture.parts_.shrink_to_fit();
}

void GpuDevice::Upload(const Mesh& mesh) {
  GpuGeometry& gpu = mesh.gpu_;
  if (gpu.array_ == 0 || gpu.context_ != GpuContext::Current()) {
    gpu.context_ = GpuContext::Current();
    glGenVertexArrays(1, &gpu.array_);
    glGenBuffers(1, &gpu.vertices_);
    glGenBuffers(1, &gpu.indexes_);
    glBindVertexArray(gpu.array_);
    glBindBuffer(GL_ARRAY_BUFFER, gpu.vertices_);
    DescribeVertex();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gpu.indexes_);
  }

  size_t count = mesh.vertices.size();
  std::vector<Vec3> madeNormals;
  if (mesh.normals.size() != count) madeNormals = SmoothNormals(mesh);
  const std::vector<Vec3>& normals = madeNormals.empty() ? mesh.normals : madeNormals;
  std::vector<Vertex> vertices(count);
  for (size_t i = 0; i < count; ++i) {
    vertices[i] = {mesh.vertices[i], i < mesh.uv.size() ? mesh.uv[i] : Vec2(),
                   i < mesh.colors.size() ? PackColor(mesh.colors[i]) : 0xFFFFFFFF, PackNormal(normals[i])};
  }
  std::vector<int> triangles = mesh.triangles;
  for (int& corner : triangles) {
    if (size_t(corner) >= count) corner = 0;
  }

  glBindVertexArray(gpu.array_);
  glBindBuffer(GL_ARRAY_BUFFER, gpu.vertices_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(int)), triangles.data(), GL_STATIC_DRAW);
  gpu.count_ = count == 0 ? 0 : static_cast<int>(triangles.size());
  gpu.current_ = true;
}

void GpuDevice::Apply(const DrawState& state) {
  static constexpr GLenum kBlends[][4] = {{GL_ONE, GL_ZERO, GL_ONE, GL_ZERO},
                                          {GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA},
                                          {GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE},
                                          {GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA}};
  auto enable = [](GLenum what, bool on) { on ? glEnable(what) : glDisable(what); };
  const GLenum* blend = kBlends[static_cast<int>(state.blend)];
  enable(GL_BLEND, state.blend != Blend::None);
  glBlendFuncSeparate(blend[0], blend[1], blend[2], blend[3]);

  enable(GL_DEPTH_TEST, state.depthTest || state.depthWrite);
  glDepthFunc(state.depthTest ? GL_LEQUAL : GL_ALWAYS);
  glDepthMask(state.depthWrite);

  enable(GL_CULL_FACE, state.cull);
  glFrontFace(GL_CW);

  enable(GL_STENCIL_TEST, state.stencil != Stencil::None);
  glStencilFunc(state.stencil == Stencil::Test ? GL_EQUAL : GL_ALWAYS, state.stencil == Stencil::Clear ? 0 : 1, 0xFF);
  glStencilOp(GL_KEEP, GL_KEEP, state.stencil == Stencil::Test ? GL_KEEP : GL_REPLACE);
  state_ = state;
  stateKnown_ = true;
}

void GpuDevice::GrowSquares(int count) {
  if (count <= squareCount_) return;
  squareCount_ = std::max(count, squareCount_ * 2);
  std::vector<uint32_t> indexes;
  indexes.reserve(size_t(squareCount_) * 6);
  for (uint32_t first = 0; first < uint32_t(squareCount_) * 4; first += 4) {
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indexes.push_back(first + corner);
  }
  glBindBuffer(GL_ARRAY_BUFFER, squareIndexes_);  // any target serves to fill it
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(indexes.size() * sizeof(uint32_t)), indexes.data(), GL_STATIC_DRAW);
}

// A software driver fills pixels on all cores, but begins only when it is told to or needs the picture. It gets the
// picture in portions, so that it fills one while the next is prepared.
void GpuDevice::HandOver(int indexes) {
  waitingIndexes_ += indexes;
  if (!isSoftware_ || waitingIndexes_ < kPortion) return;
  waitingIndexes_ = 0;
  glFlush();
}

}  // namespace engine
