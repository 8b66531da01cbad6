#include "tools/debug/tests/SceneTests.h"

#include <nlohmann/json.hpp>

#include "assets/AssetsManager.h"
#include "assets/LoginInfo.h"
#include "battle/fx/camera/CameraControl.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/units/ai/BehaviourTree.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/content/Resources.h"
#include "engine/data/Json.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/native/Device.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/ui/PopupList.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameState.h"
#include "tools/debug/tests/CubePrimitive.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::KeyCode;

std::string TextOf(Vec3 point) { return fmt::format("({}, {}, {})", point.x, point.y, point.z); }

std::string RootStatusOf(const Ref<BehaviourTree>& tree) { return tree ? EnumName(tree->rootStatus()) : "none"; }

}  // namespace

// AppInit

void AppInit::Awake() {
  _isLogoFinish = false;
  engine::Device::KeepAwake(true);
  engine::Time::SetTargetRate(30);
  engine::Time::SetScale(1);
  CameraManager::GetInstance();
}

void AppInit::Start() { StartRoutine(GotoNext()); }

engine::Routine AppInit::GotoNext() {
  co_await engine::Seconds(3);
  UtilLog::Log("scene open");
  AssetsManager::LoadScene("Level-Test0104");
}

void AppInit::CleanupMemory() { engine::Resources::ReclaimUnused(); }

// testAim

void testAim::resetting() {
  tempScreenW = static_cast<float>(engine::Screen::Width());
  tempScreenH = static_cast<float>(engine::Screen::Height());
  currRatio = tempScreenW / tempScreenH;
  container3D->SetLocalScale({currRatio / defaultRatio, currRatio / defaultRatio, 1});
}

void testAim::Update() {
  if (tempScreenW != static_cast<float>(engine::Screen::Width()) ||
      tempScreenH != static_cast<float>(engine::Screen::Height()))
    resetting();
  if (!Input::KeyUp(KeyCode::A)) return;
  UtilLog::Log("tRelativePos={}", TextOf(targetGO->LocalPosition()));
  aimGo->SetLocalPosition(Trans());
  UtilLog::Log("tRelativePos={}", TextOf(aimGo->LocalPosition()));
}

Vec3 testAim::Trans() {
  constexpr float kHalfDesignHeight = 375;  // which is one metre of the target's scene
  const Vec3 place = (targetGO->Position() - UIRoot_offset) * kHalfDesignHeight * defaultRatio / currRatio;
  offset = place - targetGO->LocalPosition();
  UtilLog::Log(TextOf(offset));
  const auto box = targetGO->Get<engine::BoxCollider>();
  const Vec3 half = box ? box->Size() * targetGO->LocalScale() * 0.5f : Vec3(0);
  return {place.x - half.x, place.y + half.y, 0};
}

void testAim::Describe(engine::TypeInfo<testAim>& type) {
  FIELDS(aimGo, targetGO, container3D, defaultRatio, UIRoot_offset);
}

// TestMain

void TestMain::Start() {
  UtilLog::Log(++count);
  CreateAndCacheOneTree();
}

void TestMain::CreateAndCacheOneTree() {
  pool = SimpleObjectPool::NewBTPool<BehaviourTree>("pool", "behavior/ext/console", 1);
}

void TestMain::Update() {
  if (Input::KeyUp(KeyCode::A)) {
    CreateCube(count++);
    PrintPool("cache");
  }
  if (Input::KeyUp(KeyCode::B)) {
    StopTreeAndDestroyCube0();
    CreateCube(count++);
  }
  if (Input::KeyUp(KeyCode::P)) PrintPool("See");
}

void TestMain::CreateCube(int num) {
  owner = MakeCubePrimitive("cube" + std::to_string(num))->GetOrAdd<BehaviourTreeOwner>();
}

void TestMain::PrintPool(const std::string& extra) {
  UtilLog::Log("{} :[begin]", extra);
  for (const Ref<IResource>& each : pool->All()) {
    const auto tree = each.As<BehaviourTree>();
    UtilLog::Log("{} {} {}", tree->Name(), tree.Id(), RootStatusOf(tree));
  }
  UtilLog::Log("{} :[end]", extra);
}

void TestMain::StopTreeAndDestroyCube0() {
  const auto tree = owner ? std::dynamic_pointer_cast<BehaviourTree>(owner->Behaviour()) : nullptr;
  UtilLog::Log(" 1 owner root:{}", RootStatusOf(tree.get()));
  UtilLog::Log(" 1 bt root:{}", RootStatusOf(bt));
  if (owner) owner->UnSetBehaviorTree();
  PrintPool("after unset");
  if (bt) pool->Return(bt);
  UtilLog::Log(" 2 bt root:{}", bt && bt->IsRunning() ? "True" : "False");
  UtilLog::Log("3 bt root:{}", RootStatusOf(bt));
  engine::Destroy(owner);
  UtilLog::Log("4 bt root:{}", RootStatusOf(bt));
  PrintPool("after destroy");
}

void TestMain::Describe(engine::TypeInfo<TestMain>& type) {
  FIELDS(count);
  OPTIONALS(obj, bt, owner);
}

// TestServantClick

void TestServantClick::GetAchievementText() {
  std::vector<std::string> texts;
  for (const TypeCsvAchievement* achievement : GameTables().GetAchievementDictionary())
    texts.push_back(GameTables().GetName(achievement->achievement_desc));
  SetPopupList(texts);
}

void TestServantClick::SetPopupList(const std::vector<std::string>& list, Ref<SceneObject>) {
  const auto popup = PopupList->Get<engine::PopupList>();
  for (const std::string& text : list) popup->Add(text);
}

void TestServantClick::Describe(engine::TypeInfo<TestServantClick>& type) {
  FIELDS(PopupList);
  OPTIONALS(ServantScroll, SelectServantPoint, PopupList_can, PopupList_cannot);
}

// ChooseLesson2Test

void ChooseLesson2Test::Start() {
  Mirel::Guide::GuideLessonExecutor::GetInstance().TestLoadAndStartLesson(EnumName(testName));
}

void ChooseLesson2Test::Describe(engine::TypeInfo<ChooseLesson2Test>& type) { FIELDS(testName); }

// Robot

void Robot::Awake() {
  body_ = Owner()->GetOrAdd<engine::Body>();
  shape_ = Owner()->GetOrAdd<engine::CapsuleCollider>();
  body_->constraints = engine::Body::FreezeZ;
}

bool Robot::IsGrounded() const {
  constexpr float kReach = 0.1f;
  const Vec3 middle = Owner()->ToWorld(shape_->Center());
  return engine::Physics::Raycast({middle, {0, -1, 0}}, shape_->Height() / 2 + kReach, engine::Physics::DefaultLayers(),
                                  false)
      .has_value();
}

void Robot::Move(float move, bool crouch, bool jump) {
  const bool isGrounded = IsGrounded();
  if (isGrounded || airControl) {
    body_->velocity.x = move * maxSpeed * (crouch ? crouchSpeed : 1);
    if (move != 0 && (move > 0) != facesRight_) {
      facesRight_ = !facesRight_;
      Owner()->SetLocalScale(Owner()->LocalScale() * Vec3(-1, 1, 1));
    }
  }
  if (isGrounded && jump) body_->velocity.y = jumpSpeed;
}

void Robot::Describe(engine::TypeInfo<Robot>& type) { FIELDS(maxSpeed, crouchSpeed, jumpSpeed, airControl); }

void RobotControl::Awake() { m_Character = Owner()->GetOrAdd<Robot>(); }

void RobotControl::Update() { m_Jump = m_Jump || Input::KeyDown(KeyCode::Space); }

void RobotControl::FixedUpdate() {
  const bool left = Input::Key(KeyCode::Left) || Input::Key(KeyCode::A);
  const bool right = Input::Key(KeyCode::Right) || Input::Key(KeyCode::D);
  m_Character->Move(static_cast<float>(right - left), Input::Key(KeyCode::LCtrl), std::exchange(m_Jump, false));
}

// AGMF_Test

void AGMF_Test::Update() {
  if (Input::KeyUp(KeyCode::Space)) Send();
}

void AGMF_Test::Send() {
  const std::string server = engine::Options::Text("loginTestServer");
  LoginInfo login{engine::Options::Text("loginTestName"), engine::Options::Text("loginTestPassword"), 1};
  if (server.empty() || login.loginName.empty() || login.password.empty()) return;

  request_ =
      engine::HttpRequest::Create("POST", "https://" + server + "/long-wisdom/services/v1/index/loginAndUserInfo");
  request_->AddHeader("Content-Type", "application/json");
  request_->AddHeader("version", "v1");
  request_->AddHeader("platform", "ios");
  request_->SetBody(engine::WriteJson(engine::ToJson(login), 2));
  request_->done = {this, &AGMF_Test::OnReply};
  request_->Send();

  login.password.clear();
  engine::Log::Info("{}", engine::WriteJson(engine::ToJson(login), 2));
}

void AGMF_Test::OnReply(engine::HttpRequest& reply) {
  if (reply.State() == engine::HttpState::Finished) engine::Log::Info("{}", reply.Body());
}

}  // namespace Tolvane
