#include "scripting/LuaContext.h"

#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "scripting/LuaManager.h"

namespace Tolvane {

using Lunvale::LuaManager;

Ref<LuaContext> LuaContext::Instance() {
  if (instance_) return instance_;
  instance_ = SceneObject::Create("LuaContext")->Add<LuaContext>();
  instance_->Owner()->KeepAcrossScenes();
  instance_->Init();
  instance_->InitLuaMain();
  return instance_;
}

void LuaContext::InitLuaMain() {
  DoFile("init.lua");
  CallFunction("main");
}

void LuaContext::APISafeCall_LogError(const std::string& text) { UtilLog::LogError(text); }

void LuaTest::Start() { LuaContext::Instance()->CallFunction("invokemethod", {"COMMAND_TEST", "test"}); }

void LuaPbMsgTest::Start() {
  Ref<LuaManager> scripts = LuaManager::GetInstance();
  scripts->Init();
  doFiles = scripts->DoFile("test/Proto3Test.lua");
  scripts->CallFunction("InitParams");
}

void LuaPbMsgTest::Update() {
  if (engine::Input::Key(engine::KeyCode::Space)) LuaManager::GetInstance()->CallFunction(funcs.at(2));
}

}  // namespace Tolvane
