#include "engine/physics/Slide.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace engine {
namespace {

constexpr float kHair = 0.002f;     // metres left between a body and what it rests on
constexpr float kGrazing = 0.001f;  // the share of its speed that a body may have into what it slides along

}  // namespace

Solid Slide::Now(const Solid& shape, Vec3 ahead) const {
  Solid now = shape;
  now.center += way + ahead;
  return now;
}

void Slide::LeaveWalls() {
  while (contacts_ < met_.size() / 2) {  // out of one wall it may come into the next
    Gap deepest;
    for (const Solid* shape : shapes_) {
      for (const Solid* wall : walls_) {
        Gap gap = GapBetween(Now(*shape), *wall);
        if (gap.distance < deepest.distance) deepest = gap;
      }
    }
    Vec3 out = deepest.normal * free_;
    float steepness = glm::dot(out, out);
    if (steepness < 0.1f) return;  // nothing to leave, or no way out
    way += out * ((kHair - deepest.distance) / steepness);
    Meet(deepest.normal);
  }
}

void Slide::Move(float seconds) {
  while (velocity != Vec3(0) && contacts_ < met_.size()) {
    auto contact = NextContact(seconds);
    way += velocity * (contact ? contact->time : seconds);
    if (!contact) return;
    seconds -= contact->time;
    Meet(contact->normal);
  }
}

// --- the next contact on the way

std::optional<Slide::Contact> Slide::NextContact(float seconds) const {
  std::optional<Contact> first;
  for (const Solid* shape : shapes_) {
    for (const Solid* wall : walls_) {
      auto contact = NextContact(*shape, *wall, first ? first->time : seconds);
      if (contact) first = contact;
    }
  }
  return first;
}

// The gap between two shapes without corners to the inside never shrinks faster than it does now. So the time that it
// would take at the present rate is never too long, and a few such steps lead to the contact.
std::optional<Slide::Contact> Slide::NextContact(const Solid& shape, const Solid& wall, float seconds) const {
  float time = 0, grazing = kGrazing * glm::length(velocity);
  Gap gap;
  for (int step = 0; step < 16; ++step) {
    gap = GapBetween(Now(shape, velocity * time), wall);
    float approach = -glm::dot(velocity, gap.normal);
    if (approach <= grazing) return std::nullopt;
    if (gap.distance <= 1.5f * kHair) break;
    time += (gap.distance - kHair) / approach;
    if (time >= seconds) return std::nullopt;
  }
  return Contact{time, gap.normal};
}

// --- what a contact does to the speed

void Slide::Meet(Vec3 normal) {
  normal = Normalize(normal * free_);
  float grazing = kGrazing * glm::length(velocity);
  auto isInto = [&](Vec3 wall) { return glm::dot(velocity, wall) < -grazing; };

  velocity -= normal * std::min(0.0f, glm::dot(velocity, normal));
  auto before = std::span(met_).first(contacts_);
  met_[contacts_++] = normal;
  auto other = std::ranges::find_if(before, isInto);
  if (other == before.end()) return;
  Vec3 edge = Normalize(glm::cross(normal, *other));
  velocity = edge * glm::dot(velocity, edge);  // only along both
  if (std::ranges::any_of(before, isInto)) velocity = Vec3(0);
}

}  // namespace engine
