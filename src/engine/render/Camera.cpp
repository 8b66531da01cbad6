/*
 * Converts points between world, viewport and screen, and builds the matrices for drawing.
 * Everything rests on Pixels, the viewport's area in the target, and Reach, the half size of the
 * view; the screen conversions go through the viewport ones. Enabled cameras stand in the Stage's
 * list, which Main searches, while drawing itself is left to Graphics.
 */
#include "engine/render/Camera.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>

#include "engine/input/Screen.h"
#include "engine/render/GpuDevice.h"
#include "engine/render/Graphics.h"
#include "engine/render/Stage.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

Ref<Camera> Camera::Main() {
  Camera* first = nullptr;
  for (Camera* each : Stage::Instance().cameras) {
    // The lowest Id wins whatever the order of the list, which changes as cameras are disabled and
    // enabled again.
    if (first && first->Id() < each->Id()) continue;
    if (Ref<Camera>(each) && each->Owner()->Tag() == "MainCamera") first = each;
  }
  return first;
}

void Camera::SetTarget(Asset<RenderTexture> value) { target_ = std::move(value); }

PixelArea Camera::Pixels() const {
  int width = target_ ? target_->Width() : Screen::Width(), height = target_ ? target_->Height() : Screen::Height();
  auto edge = [](float share, int all) {
    return static_cast<int>(std::lround(std::clamp(share, 0.0f, 1.0f) * float(all)));
  };
  // Edges are rounded, not sizes, so neighbouring viewports leave no gap. At a width of 101, two
  // halves meet at pixel 51 and are 51 and 50 wide.
  int x = edge(viewport_.x, width), y = edge(viewport_.y, height);
  return {x, y, edge(viewport_.x + viewport_.width, width) - x, edge(viewport_.y + viewport_.height, height) - y};
}

int Camera::PixelWidth() const { return Pixels().width; }
int Camera::PixelHeight() const { return Pixels().height; }
Vec2 Camera::PixelOrigin() const { return Vec2(Pixels().x, Pixels().y); }

// Half the size of what the camera sees a metre in front of it; in an orthographic one anywhere.
Vec2 Camera::Reach() const {
  PixelArea pixels = Pixels();
  float height = orthographic_ ? orthographicSize_ : std::tan(glm::radians(fieldOfView_) / 2);
  // The lower limit of 1 avoids dividing by zero when the viewport is empty.
  return {height * float(std::max(pixels.width, 1)) / float(std::max(pixels.height, 1)), height};
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
  Vec3 seen = glm::inverse(Owner()->Rotation()) * (point - Owner()->Position());
  // A point level with the camera gets a tiny depth in place of 0, which the next line would
  // divide by.
  float depth = orthographic_ ? 1 : seen.z == 0 ? 1e-6f : seen.z;
  return Vec3(Vec2(seen) / (Reach() * depth) * 0.5f + 0.5f, seen.z);
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
  float depth = orthographic_ ? 1 : point.z;
  // Undoes WorldToViewport: shares from 0 to 1 become -1 to 1, then grow with the depth.
  Vec2 across = (Vec2(point) * 2.0f - 1.0f) * Reach() * depth;
  return Owner()->Position() + Owner()->Rotation() * Vec3(across, point.z);
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  PixelArea pixels = Pixels();
  Vec3 share = WorldToViewport(point);
  return {float(pixels.x) + share.x * float(pixels.width), float(pixels.y) + share.y * float(pixels.height), share.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
  PixelArea pixels = Pixels();
  return ViewportToWorld({(point.x - float(pixels.x)) / float(std::max(pixels.width, 1)),
                          (point.y - float(pixels.y)) / float(std::max(pixels.height, 1)), point.z});
}

Ray Camera::ScreenToRay(Vec2 pixel) const {
  Vec3 start = ScreenToWorld(Vec3(pixel, near_));
  // In perspective, the direction leads to the same pixel one metre deeper; orthographic rays all
  // run parallel to the camera's forward.
  return {start, orthographic_ ? Owner()->Forward() : Normalize(ScreenToWorld(Vec3(pixel, near_ + 1)) - start)};
}

Mat4 Camera::View() const {
  Mat4 turned = glm::mat4_cast(glm::inverse(Owner()->Rotation()));
  // The camera's position must be turned too, because the matrix rotates a point before it adds
  // this column.
  turned[3] = Vec4(glm::inverse(Owner()->Rotation()) * -Owner()->Position(), 1);
  return turned;
}

Mat4 Camera::Projection() const {
  Vec2 reach = Reach();
  // Keeps the far plane beyond the near one, or the depth range would be empty and the projection
  // would divide by zero.
  float last = std::max(far_, near_ + 0.01f);
  if (orthographic_) return glm::orthoLH_NO(-reach.x, reach.x, -reach.y, reach.y, near_, last);
  float first = std::max(near_, 0.001f);
  // Reach holds at one metre, so it is scaled to the near plane: with 60 degrees and near 0.3, the
  // half height is 0.577 * 0.3, about 0.173.
  return glm::frustumLH_NO(-reach.x * first, reach.x * first, -reach.y * first, reach.y * first, first, last);
}

void Camera::Render() { Graphics::Instance().Draw(*this); }

void Camera::RenderWith(const Shader& forAll) { Graphics::Instance().Draw(*this, &forAll); }

void Camera::OnEnable() { Stage::Instance().cameras.push_back(this); }

// The list holds plain pointers, so a camera has to leave it before it is destroyed.
void Camera::OnDisable() { TakeOut(Stage::Instance().cameras, static_cast<const Camera*>(this)); }

void Camera::Describe(TypeInfo<Camera>& type) {
  type.Property("orthographic", &Camera::Orthographic, &Camera::SetOrthographic);
  type.Property("orthographicSize", &Camera::OrthographicSize, &Camera::SetOrthographicSize);
  type.Property("fieldOfView", &Camera::FieldOfView, &Camera::SetFieldOfView);
  type.Property("near", &Camera::Near, &Camera::SetNear);
  type.Property("far", &Camera::Far, &Camera::SetFar);
  type.Property("depth", &Camera::Depth, &Camera::SetDepth);
  type.Property("cullingMask", &Camera::CullingMask, &Camera::SetCullingMask);
  type.Property("viewport", &Camera::Viewport, &Camera::SetViewport);
  type.Property("clearing", &Camera::Clearing, &Camera::SetClearing);
  type.Property("background", &Camera::Background, &Camera::SetBackground);
  type.Property("target", &Camera::Target, &Camera::SetTarget);
  METHODS(Render);
}

}  // namespace engine
