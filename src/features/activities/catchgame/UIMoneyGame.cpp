#include "features/activities/catchgame/UIMoneyGame.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvClientGeneralConfig.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiTween.h"
#include "features/activities/catchgame/MoneyGameOver.h"
#include "features/activities/catchgame/UIMoneyGameJoy.h"
#include "model/GameState.h"
#include "net/ProtocolManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {

using namespace ScreenTools;
using engine::Time;

namespace {

constexpr float kDash = 0.3f, kAppears = 1.3f;  // seconds within a round
constexpr Vec3 kHeroStart{0, -150, 0};

float Setting(std::string_view id, float otherwise) {
  const TypeCsvClientGeneralConfig* row = GameTables().GetClientGeneralConfig(id);
  if (const auto value = row ? engine::Text::ToFloat(row->paraVal1) : std::nullopt) return *value;
  UtilLog::LogError("Error float.Parse(ManagerCsv.GetInstance().GetClientGeneralConfig(\"{}\").paraVal1)", id);
  return otherwise;
}
float Speed() { return Setting("MoneyGameCostSpeed", 150); }   // interface units a second
float CatchTime() { return Setting("MoneyGameCostTime", 2); }  // seconds

// -250, -150, 0, 150 or 250
float Distance() {
  auto& random = engine::Random::Shared();
  const int steps = random.Int(1, 3) * random.Int(-1, 2);
  return std::clamp(150.0f * static_cast<float>(steps), -250.0f, 250.0f);
}

// One of the eight stones around the heroine's start.
Vec3 AnyStone() {
  const float x = Distance();
  float y = 0;
  while (x == 0 && y == 0) y = Distance();
  return kHeroStart + Vec3(x, y, 0);
}

bool Passes(float time, float moment) { return time < moment && time + Time::Delta() >= moment; }

}  // namespace

// The game as a whole

void UIMoneyGame::Start() {
  GUtilUISuper::Start();
  joy_ = Child(Owner(), "BottomLeft/btnJoy")->GetOrAdd<UIMoneyGameJoy>();
  joy_->joy = Child(Owner(), "Bottom/joy");
  npc_ = Child<engine::Animator>(Owner(), "Center/game/offset/npc");
  hero_ = Child<engine::Animator>(Owner(), "Center/game/offset/hero");
  begin_ = Child(Owner(), "Bottom/btnBegin");
  help_ = Child(Owner(), "Center/help");
  gameOver_ = Child(Owner(), "Center/game/gameOver");
  game_ = Child(Owner(), "Center/game");
  resetPosition();
  init();
}

void UIMoneyGame::init() {
  if (!game_) return;  // the window has yet to start
  listenerStr_.clear();
  for (const Part part : std::initializer_list<Part>{help_, begin_, hero_, npc_}) Show(part);
  Hide(game_);
  Hide(gameOver_);
  joy_->Stop();
  catchScore_ = combo_ = round_ = 0;
  catchScoreAdd_ = 1;
  time_ = 0;
  engine::TweenPosition::Begin(Child(Owner(), "Top/info"), 0.3f, {0, 60, 0});
}

bool UIMoneyGame::isLock() const { return IsShown(game_); }
bool UIMoneyGame::isBegin() const { return isLock() && round_ <= _roundMax; }

void UIMoneyGame::resetPosition() {
  engine::TweenPosition::Begin(npc_->Owner(), 0.3f, Vec3());
  hero_->Owner()->SetLocalPosition(kHeroStart);
}

void UIMoneyGame::gameOver() {
  SendResult();
  resetPosition();
  init();
  Mirel::View::UIFrame::UISceneManager::getInstance().BackPreScene();
}

void UIMoneyGame::SendResult() {
  GUtilListener::removeListener(std::exchange(listenerStr_, ""));
  using namespace Mirel::Data::NetIO;
  ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<MoneyGameOver>(grade, catchScore_, propID, propCount));
}

void UIMoneyGame::OnLeave() {
  if (!listenerStr_.empty()) SendResult();
}

// Controls

void UIMoneyGame::btnBegin() {
  if (isLock()) return;
  lastTap_ = Time::Now();
  Hide(help_);
  Hide(begin_);
  Show(game_);
  initListener();  // for the controls that were hidden until now
}

void UIMoneyGame::btnInfo() {
  if (!isLock()) Show(help_, !IsShown(help_));
}

void UIMoneyGame::btnClose() { Mirel::View::UIFrame::UISceneManager::getInstance().BackPreScene(); }

// "Finish" lies where "Begin" was, and who taps that again and again must not lose his ticket.
void UIMoneyGame::btnGameOver() {
  constexpr double kPause = 1;
  const bool isHasty = Time::Now() - std::exchange(lastTap_, Time::Now()) < kPause;
  if (listenerStr_.empty() && !isHasty) gameOver();
}

void UIMoneyGame::btnJoyMouseDown() { joy_->Begin(engine::UiEvents::Touch().id); }

// A frame

void UIMoneyGame::Update() {
  if (!game_ || !isBegin()) return;
  eventNpc();
  eventHero();
  eventInfo();
  eventGameOver();
}

void UIMoneyGame::eventNpc() {
  npc_->SetInt("state", time_ >= kAppears ? 1 : -1);
  if (time_ == 0) BeginRound();
  if (Passes(time_, kDash)) npc_->Play("dash");
  if (Passes(time_, kAppears)) npc_->Owner()->SetLocalPosition(AnyStone());
  time_ += Time::Delta();
  if (time_ >= kAppears + CatchTime()) EndRound(0);
}

void UIMoneyGame::BeginRound() {
  ++round_;
  resetPosition();
}

void UIMoneyGame::EndRound(int combo) {
  time_ = 0;
  combo_ = combo;
  catchScoreAdd_ = combo == 0 ? 1 : 2;
}

void UIMoneyGame::eventHero() {
  const bool canRun = joy_->isRun() && time_ > kAppears;
  hero_->SetInt("state", canRun ? 2 : 1);
  if (!canRun) return;
  MoveHero();
  if (!IsCaught()) return;
  catchScore_ += catchScoreAdd_;
  EndRound(combo_ + 1);
}

void UIMoneyGame::MoveHero() {
  constexpr float kTurn = 0.164f;  // of the way, in each frame
  const Vec3 way = joy_->isLeft()    ? Vec3(-1, 0, 0)
                   : joy_->isRight() ? Vec3(1, 0, 0)
                                     : Vec3(0, joy_->isUp() ? 1 : -1, 0);
  SceneObject& hero = *hero_->Owner();
  hero.SetLocalPosition(hero.LocalPosition() + way * (Speed() * Time::Delta()));
  // The figure is a picture seen from the front, so it turns like a card.
  if (way.x == 0) return;
  const auto figure = Child(hero_->Owner(), "figure");
  const Quat facing = engine::Euler({0, way.x < 0 ? 180.0f : 0.0f, 0});
  figure->SetLocalRotation(glm::normalize(figure->LocalRotation() * (1 - kTurn) + facing * kTurn));
}

bool UIMoneyGame::IsCaught() const {
  constexpr float kReach = 50;
  const Ref<SceneObject> runner = npc_->Owner();
  const auto glide = runner->Get<engine::TweenPosition>();
  const bool isGliding = glide && glide->Enabled();
  return !isGliding && npc_->GetInt("state") == 1 &&
         glm::distance(hero_->Owner()->LocalPosition(), runner->LocalPosition()) <= kReach;
}

void UIMoneyGame::eventInfo() {
  const Ref<SceneObject> info = Child(game_, "info");
  SetText(Child<engine::Label>(info, "labelCatchTimes"), fmt::format("{} {}", StaticText("SCORE"), catchScore_));
  SetText(Child<engine::Label>(info, "labelRound"),
          fmt::format("{}\n[b]{} / {}", StaticText("ROUND"), std::min(round_, _roundMax), _roundMax));
  const float total = CatchTime();
  const float left = std::clamp(total + kAppears - time_, 0.0f, total);
  SetText(Child<engine::Label>(info, "labelTime"), fmt::format("{} {:.2f}", StaticText("TIME"), left));
  if (const auto bar = Child<engine::ProgressBar>(info, "left")) bar->SetValue(left / total);
  const Ref<SceneObject> combo = Child(info, "combo");
  Show(combo, combo_ != 0);
  if (combo_ != 0) SetSpriteName(Child<engine::Sprite>(combo, "num"), fmt::format("Combo_Word_{}", combo_));
}

void UIMoneyGame::eventGameOver() {
  constexpr double kSeconds = 3;
  if (isBegin()) return;
  resetPosition();
  Hide(hero_);
  Hide(npc_);
  SetText(Child<engine::Label>(gameOver_, "score"), StaticText("CatchPoints", catchScore_));
  Show(gameOver_);
  listenerStr_ = GUtilListener::calledTime({this, &UIMoneyGame::gameOver}, kSeconds);
}

void UIMoneyGame::Describe(engine::TypeInfo<UIMoneyGame>& type) {
  METHODS(init, btnBegin, btnInfo, btnClose, btnGameOver, btnJoyMouseDown);
}

}  // namespace Tolvane
