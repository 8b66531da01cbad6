/*
 * Registers how content files ending in .model, .moves and .part become engine assets. All three
 * load as plain scripts; a .model also fills a scene object as a template, and a .moves file also
 * loads as a controller or as one clip. The clip loader goes through the controller loader, so
 * both read a file in the same way.
 */
#include "engine/Presentation.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/content/Library.h"
#include "engine/content/Resources.h"
#include "engine/models/Model.h"
#include "engine/models/Moves.h"

namespace engine {
namespace {

constexpr const char* kMovesFolder = "animations/";

Asset<ModelScript> ReadScript(const AssetSource& file) { return std::make_shared<ModelScript>(file.path, file.bytes); }

void ReadModel(const AssetSource& file, const Ref<SceneObject>& root) {
  // The model is a temporary, so MakeObjects is free to take the meshes out of it.
  Model::Build(file.name, *ReadScript(file), ScriptsInContent(Model::kFolder), {}).MakeObjects(root);
}

Asset<AnimatorController> ReadMoves(const AssetSource& file) {
  return BuildMoves(file.name, *ReadScript(file), ScriptsInContent(kMovesFolder), ScriptsInContent(Model::kFolder));
}

Asset<AnimationClip> ReadMotion(const AssetSource& file) {
  const Asset<AnimatorController> moves = ReadMoves(file);
  // Of all the states only the starting one counts here: its clip stands for the whole file.
  return moves->States().at(static_cast<size_t>(moves->Start())).clip;
}

}  // namespace

void AddModels(World&) {
  // A part is only ever used by others: it may need their values, their joints or their face.
  for (const char* ending : {".model", ".moves", ".part"}) Resources::AddLoader<ModelScript>(ending, ReadScript);
  Library::Instance().AddTemplateLoader(".model", ReadModel);
  Resources::AddLoader<AnimatorController>(".moves", ReadMoves);
  Resources::AddLoader<AnimationClip>(".moves", ReadMotion);
}

}  // namespace engine
