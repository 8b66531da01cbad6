/*
 * Advances particle systems, then trails, by the same time; neither list may grow or shrink during
 * its loop.
 */
#include "engine/render/Stage.h"

#include "engine/core/Services.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"

namespace engine {

Stage& Stage::Instance() { return Services::Get<Stage>(); }

void Stage::Advance(float seconds) {
  for (ParticleSystem* each : particles) each->Advance(seconds);
  for (TrailRenderer* each : trails) each->Advance(seconds);
}

}  // namespace engine
