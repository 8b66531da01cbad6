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
  _joy = Child(Owner(), "BottomLeft/btnJoy")->GetOrAdd<UIMoneyGameJoy>();
  _joy->joy = Child(Owner(), "Bottom/joy");
  _npc = Child<engine::Animator>(Owner(), "Center/game/offset/npc");
  _hero = Child<engine::Animator>(Owner(), "Center/game/offset/hero");
  _begin = Child(Owner(), "Bottom/btnBegin");
  _help = Child(Owner(), "Center/help");
  _gameOver = Child(Owner(), "Center/game/gameOver");
  _game = Child(Owner(), "Center/game");
  resetPosition();
  init();
}

void UIMoneyGame::init() {
  if (!_game) return;  // the window has yet to start
  _listener_str.clear();
  for (const Part part : std::initializer_list<Part>{_help, _begin, _hero, _npc}) Show(part);
  Hide(_game);
  Hide(_gameOver);
  _joy->Stop();
  _catchScore = _combo = _round = 0;
  _catchScoreAdd = 1;
  _time = 0;
  engine::TweenPosition::Begin(Child(Owner(), "Top/info"), 0.3f, {0, 60, 0});
}

bool UIMoneyGame::isLock() const { return IsShown(_game); }
bool UIMoneyGame::isBegin() const { return isLock() && _round <= _roundMax; }

void UIMoneyGame::resetPosition() {
  engine::TweenPosition::Begin(_npc->Owner(), 0.3f, Vec3());
  _hero->Owner()->SetLocalPosition(kHeroStart);
}

void UIMoneyGame::gameOver() {
  SendResult();
  resetPosition();
  init();
  Mirel::View::UIFrame::UISceneManager::getInstance().BackPreScene();
}

void UIMoneyGame::SendResult() {
  GUtilListener::removeListener(std::exchange(_listener_str, ""));
  using namespace Mirel::Data::NetIO;
  ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<MoneyGameOver>(grade, _catchScore, propID, propCount));
}

void UIMoneyGame::OnLeave() {
  if (!_listener_str.empty()) SendResult();
}

// Controls

void UIMoneyGame::btnBegin() {
  if (isLock()) return;
  _lastTap = Time::Now();
  Hide(_help);
  Hide(_begin);
  Show(_game);
  initListener();  // for the controls that were hidden until now
}

void UIMoneyGame::btnInfo() {
  if (!isLock()) Show(_help, !IsShown(_help));
}

void UIMoneyGame::btnClose() { Mirel::View::UIFrame::UISceneManager::getInstance().BackPreScene(); }

// "Finish" lies where "Begin" was, and who taps that again and again must not lose his ticket.
void UIMoneyGame::btnGameOver() {
  constexpr double kPause = 1;
  const bool isHasty = Time::Now() - std::exchange(_lastTap, Time::Now()) < kPause;
  if (_listener_str.empty() && !isHasty) gameOver();
}

void UIMoneyGame::btnJoyMouseDown() { _joy->Begin(engine::UiEvents::Touch().id); }

// A frame

void UIMoneyGame::Update() {
  if (!_game || !isBegin()) return;
  eventNpc();
  eventHero();
  eventInfo();
  eventGameOver();
}

void UIMoneyGame::eventNpc() {
  _npc->SetInt("state", _time >= kAppears ? 1 : -1);
  if (_time == 0) BeginRound();
  if (Passes(_time, kDash)) _npc->Play("dash");
  if (Passes(_time, kAppears)) _npc->Owner()->SetLocalPosition(AnyStone());
  _time += Time::Delta();
  if (_time >= kAppears + CatchTime()) EndRound(0);
}

void UIMoneyGame::BeginRound() {
  ++_round;
  resetPosition();
}

void UIMoneyGame::EndRound(int combo) {
  _time = 0;
  _combo = combo;
  _catchScoreAdd = combo == 0 ? 1 : 2;
}

void UIMoneyGame::eventHero() {
  const bool canRun = _joy->isRun() && _time > kAppears;
  _hero->SetInt("state", canRun ? 2 : 1);
  if (!canRun) return;
  MoveHero();
  if (!IsCaught()) return;
  _catchScore += _catchScoreAdd;
  EndRound(_combo + 1);
}

void UIMoneyGame::MoveHero() {
  constexpr float kTurn = 0.164f;  // of the way, in each frame
  const Vec3 way = _joy->isLeft()    ? Vec3(-1, 0, 0)
                   : _joy->isRight() ? Vec3(1, 0, 0)
                                     : Vec3(0, _joy->isUp() ? 1 : -1, 0);
  SceneObject& hero = *_hero->Owner();
  hero.SetLocalPosition(hero.LocalPosition() + way * (Speed() * Time::Delta()));
  // The figure is a picture seen from the front, so it turns like a card.
  if (way.x == 0) return;
  const auto figure = Child(_hero->Owner(), "figure");
  const Quat facing = engine::Euler({0, way.x < 0 ? 180.0f : 0.0f, 0});
  figure->SetLocalRotation(glm::normalize(figure->LocalRotation() * (1 - kTurn) + facing * kTurn));
}

bool UIMoneyGame::IsCaught() const {
  constexpr float kReach = 50;
  const Ref<SceneObject> runner = _npc->Owner();
  const auto glide = runner->Get<engine::TweenPosition>();
  const bool isGliding = glide && glide->Enabled();
  return !isGliding && _npc->GetInt("state") == 1 &&
         glm::distance(_hero->Owner()->LocalPosition(), runner->LocalPosition()) <= kReach;
}

void UIMoneyGame::eventInfo() {
  const Ref<SceneObject> info = Child(_game, "info");
  SetText(Child<engine::Label>(info, "labelCatchTimes"), fmt::format("{} {}", StaticText("SCORE"), _catchScore));
  SetText(Child<engine::Label>(info, "labelRound"),
          fmt::format("{}\n[b]{} / {}", StaticText("ROUND"), std::min(_round, _roundMax), _roundMax));
  const float total = CatchTime();
  const float left = std::clamp(total + kAppears - _time, 0.0f, total);
  SetText(Child<engine::Label>(info, "labelTime"), fmt::format("{} {:.2f}", StaticText("TIME"), left));
  if (const auto bar = Child<engine::ProgressBar>(info, "left")) bar->SetValue(left / total);
  const Ref<SceneObject> combo = Child(info, "combo");
  Show(combo, _combo != 0);
  if (_combo != 0) SetSpriteName(Child<engine::Sprite>(combo, "num"), fmt::format("Combo_Word_{}", _combo));
}

void UIMoneyGame::eventGameOver() {
  constexpr double kSeconds = 3;
  if (isBegin()) return;
  resetPosition();
  Hide(_hero);
  Hide(_npc);
  SetText(Child<engine::Label>(_gameOver, "score"), StaticText("CatchPoints", _catchScore));
  Show(_gameOver);
  _listener_str = GUtilListener::calledTime({this, &UIMoneyGame::gameOver}, kSeconds);
}

void UIMoneyGame::Describe(engine::TypeInfo<UIMoneyGame>& type) {
  METHODS(init, btnBegin, btnInfo, btnClose, btnGameOver, btnJoyMouseDown);
}

}  // namespace Tolvane
