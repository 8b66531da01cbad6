#include "engine/Presentation.h"
#include "engine/app/World.h"
#include "engine/content/Library.h"
#include "engine/content/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/ImageEffect.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Material.h"
#include "engine/render/MaterialNumber.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Stage.h"
#include "engine/render/Texture.h"
#include "engine/render/TrailRenderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

void AddTypes(TypeRegistry& types) {
  types.Add<Camera>("Camera");
  types.Add<Renderer>("Renderer");
  types.Add<MeshRenderer>("MeshRenderer");
  types.Add<SkinnedMeshRenderer>("SkinnedMeshRenderer");
  types.Add<SpriteRenderer>("SpriteRenderer");
  types.Add<LineRenderer>("LineRenderer");
  types.Add<TrailRenderer>("TrailRenderer");
  types.Add<ParticleSystem>("ParticleSystem");
  types.Add<ImageEffect>("ImageEffect");
  types.Add<MaterialNumber>("MaterialNumber");
  types.Add<Texture>("Texture");
  types.Add<Material>("Material");
  types.AddEnum<ClearMode>("ClearMode", VALUES(ClearMode, ColorAndDepth, Depth, Nothing));
}

}  // namespace

void AddRender(World& world) {
  AddTypes(TypeRegistry::Instance());
  for (const char* ending : {".png", ".jpg", ".jpeg"}) Resources::AddLoader<Texture>(ending, ReadTexture);
  Resources::AddLoader<Shader>(".shader", ReadShader);
  // Materials and meshes are both JSON, so the longer ending picks the reader.
  Resources::AddLoader<Material>(".material.json", ReadMaterial);
  Resources::AddLoader<Mesh>(".mesh.json", ReadMesh);
  Library::Instance().AddStandIn(TypeName<Texture>(), [] { return Texture::White(); });
  Library::Instance().AddStandIn(TypeName<Material>(),
                                 [] { return std::make_shared<Material>(Shader::Find("Engine/Unlit")); });

  // The systems capture nothing and fetch the Stage or Graphics instance on each run, so no
  // pointer to either is kept here.
  world.AddSystem(Phase::Animate, 3, [] { Stage::Instance().Advance(Time::Delta()); });
  world.AddSystem(Phase::Draw, 1, [] { Graphics::Instance().DrawPicture(); });
  world.AddSystem(Phase::End, 1, [] { Graphics::Instance().Show(); });
}

}  // namespace engine
