#include "features/guide/hints/PicTextLayer.h"

#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/UtilLog.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiTween.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"
#include "features/guide/stage/FocusLayer.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/layout/UIFocusHelper.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using engine::Box2, engine::Side;

constexpr float kMargin = 45;     // of the bubble around its content
constexpr int kWidestText = 460;  // beside no picture

Vec2 SizeOf(const engine::Widget& widget) { return {widget.Width(), widget.Height()}; }
Box2 Around(Vec2 centre, Vec2 size) { return {centre - size / 2.0f, centre + size / 2.0f}; }

void Put(const engine::Widget& widget, Vec2 centre) { widget.Owner()->SetLocalPosition(Vec3(centre, 0)); }

}  // namespace

// Showing

void PicTextLayer::Show(std::string picName, const std::string& text, Style style, float offset_x, float offset_y,
                        CloseStyle closeStyle, bool isLanguage) {
  Begin(text, closeStyle);
  if (isLanguage) picName += LanguageSuffix();
  const bool hasPicture = style != Style::Text && !picName.empty();
  texture->Owner()->SetActive(hasPicture);
  texture->SetPicture(hasPicture ? LoadGuidePicture("LibraryImage/" + picName) : nullptr);
  texture->FitPicture();
  StyleControl(style, {offset_x, offset_y});
  shade->SetActive(closeStyle != CloseStyle::NoClose);
  tapToGoOn->SetActive(closeStyle == CloseStyle::Screen);
  buttonClose->SetActive(closeStyle == CloseStyle::Button);
  trsPosition->SetCorner(Side::Center);
  trsPosition->SetEnabled(true);
  StartRoutine(CalcLastScale());
}

void PicTextLayer::Show(const std::string& text, float offset_x, float offset_y, ArrowStyle arrowStyle,
                        float offsetArrow, ArrowPositionStyle arrowPositionStyle, const std::string& arg, Side side,
                        ArrowCloseStyle arrowCloseStyle) {
  Begin(text, arrowCloseStyle == ArrowCloseStyle::Screen ? CloseStyle::Screen : CloseStyle::NoClose);
  texture->Owner()->SetActive(false);
  FitText(kWidestText);
  ArrowStyleControl(arrowStyle, {offset_x, offset_y}, offsetArrow);
  if (arrowPositionStyle == ArrowPositionStyle::Anchor) {
    trsPosition->SetCorner(side);
    trsPosition->SetEnabled(true);
  } else if (arg.empty()) {
    return UtilLog::LogError(arrowPositionStyle == ArrowPositionStyle::Mob ? "Mob 参数为空！" : "ButtonEX 参数为空！");
  } else if (arrowPositionStyle == ArrowPositionStyle::Mob) {
    CalcArrowLastPosition2Mob(arg);
  } else {
    const Ref<SceneObject> target = ButtonExRegCenter::GetInstance().GetBtnObj(arg, true);
    if (target) StartRoutine(CalcArrowLastPosition2ButtonEX(target));
    return;
  }
  StartRoutine(CalcLastScaleArrow());
}

void PicTextLayer::Begin(const std::string& text, CloseStyle closeStyle) {
  Hide();
  ++hint_;
  closeStyle_ = closeStyle;
  Owner()->SetActive(true);
  const Ref<engine::TweenAlpha> fade = Owner()->Get<engine::TweenAlpha>();
  fade->ResetToBeginning();
  fade->PlayForward();
  button->SetActive(closeStyle != CloseStyle::NoClose);
  label->SetText(text);
}

void PicTextLayer::OnTap() {
  if (closeStyle_ == CloseStyle::Screen) Click();
}

void PicTextLayer::Hide() {
  Owner()->SetActive(false);
  for (const Ref<SceneObject>& part : {spriteArrow->Owner(), buttonClose, shade, tapToGoOn}) part->SetActive(false);
  trsPosition->SetEnabled(false);
  trsPosition->Owner()->SetActive(true);
  trsPosition->Owner()->SetLocalScale(Vec3(1));
}

// The bubble

void PicTextLayer::FitText(int widest) {
  engine::TextStyle style = label->GetTextStyle();
  style.width = style.height = 0;
  const float natural = std::ceil(engine::TextLayout::Size(label->Text(), style).x);
  label->SetWidth(static_cast<int>(std::min(natural, static_cast<float>(widest))));
}

void PicTextLayer::StyleControl(Style style, Vec2 offset) {
  constexpr float kBelow = 10, kBeside = 20;
  const Vec2 picture = texture->Picture() ? SizeOf(*texture) : Vec2(0);
  FitText(style == Style::Vertical ? std::max(static_cast<int>(picture.x), kWidestText) : kWidestText);
  const Vec2 text = SizeOf(*label);
  Vec2 pictureAt = offset, textAt = offset;
  if (style == Style::Vertical) {
    pictureAt.y += text.y / 2;
    textAt.y = pictureAt.y - picture.y / 2 - kBelow - text.y / 2;
  } else if (style == Style::Horizontal) {
    pictureAt.x -= text.x / 2 + kBeside / 2;
    textAt.x = pictureAt.x + picture.x / 2 + kBeside + text.x / 2;
  }
  Put(*texture, pictureAt);
  Put(*label, textAt);
  Box2 content = Around(textAt, text);
  if (texture->Picture()) {
    content.Add(pictureAt - picture / 2.0f);
    content.Add(pictureAt + picture / 2.0f);
  }
  Frame(content);
}

// The arrow's tip lies at `tip`, and the bubble behind the arrow.
void PicTextLayer::ArrowStyleControl(ArrowStyle style, Vec2 tip, float slide) {
  constexpr float kOverlap = 10, kFromCorner = 10;
  constexpr Vec2 kWays[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};  // in which it points
  constexpr float kTurns[] = {180, 0, 90, -90};
  const int number = std::clamp(static_cast<int>(style), 0, static_cast<int>(ArrowStyle::BottomRight));
  const int edge = number / 3, end = number % 3;  // the middle of the edge, then its two ends
  const Vec2 way = kWays[edge];
  const bool isUpright = way.x == 0;

  const float length = static_cast<float>(spriteArrow->Height());
  const Vec2 half = SizeOf(*label) / 2.0f + kMargin;
  const float reach = (isUpright ? half.x : half.y) - length / 2 - kFromCorner;  // from the middle to an end
  const bool isFirstEndPositive = !isUpright;                                    // the top, but the left
  if (end > 0) slide += (end == 1) == isFirstEndPositive ? reach : -reach;

  const Vec2 along = isUpright ? Vec2(slide, 0) : Vec2(0, slide);
  const Vec2 centre = tip - way * (length + (isUpright ? half.y : half.x)) - along;
  Put(*label, centre);
  Frame(Around(centre, SizeOf(*label)));
  Put(*spriteArrow, tip - way * (length + kOverlap));
  spriteArrow->Owner()->SetLocalEulerAngles({0, 0, kTurns[edge]});
  spriteArrow->Owner()->SetActive(true);
}

void PicTextLayer::Frame(const Box2& content) {
  constexpr float kCaption = 34;
  const Vec2 centre = content.Center(), size = content.Size() + 2 * kMargin;
  Put(*spriteBG, centre);
  spriteBG->SetWidth(static_cast<int>(size.x));
  spriteBG->SetHeight(static_cast<int>(size.y));
  tapToGoOn->SetLocalPosition({centre.x, centre.y - size.y / 2 - kCaption, 0});
  buttonClose->SetLocalPosition(Vec3(centre + size / 2.0f - Vec2(10), 0));
}

// Its place

void PicTextLayer::Place(Vec2 position) { trsPosition->Owner()->SetLocalPosition(Vec3(position, 0)); }

// Waits for a button that may still slide in.
engine::Routine PicTextLayer::CalcArrowLastPosition2ButtonEX(Ref<SceneObject> target) {
  constexpr int kPatience = 90;  // steps, so three seconds
  trsPosition->Owner()->SetActive(false);
  float lastX = 0;
  for (int steps = 0; steps < kPatience; ++steps) {
    co_await engine::NextFrame();
    const Ref<Stage> stage = Stage::GetExistedInstance();
    if (!target || !stage) break;
    const FocusLayer::Region region = stage->focusLayer->ReCaculateWidget(target);
    Place({region.x + region.w / 2, region.y - region.h / 2});
    if (std::exchange(lastX, region.x) == region.x) break;
  }
  trsPosition->Owner()->SetActive(true);
  co_await CalcLastScaleArrow();
}

void PicTextLayer::CalcArrowLastPosition2Mob(const std::string& name) {
  if (!HeroEntity::instance) UtilLog::LogError("当前找不到怪物！");
  for (const Ref<unit::MonsterEntity>& enemy : EntityPool::GetInstance().GetAllEnemies()) {
    if (enemy->Owner()->Name() != name) continue;
    const Vec3 pixel = MngrUI::cameraMain()->WorldToScreen(enemy->Owner()->Position());
    return Place(UIFocusHelper::GetUIRoot_localPosByScreenPos(pixel));
  }
  UtilLog::LogError("找不到怪物：" + name);
}

// What is larger than the screen becomes smaller. The place is known after a step.

engine::Routine PicTextLayer::CalcLastScale() {
  co_await engine::NextFrame();
  const Vec2 scales = Vec2(MngrUI::screenWidthAnchor(), MngrUI::screenHeight()) / SizeOf(*spriteBG);
  const float scale = std::min({scales.x, scales.y, 1.0f});
  trsPosition->Owner()->SetLocalScale({scale, scale, 1});
}

engine::Routine PicTextLayer::CalcLastScaleArrow() {
  co_await engine::NextFrame();
  const Vec2 screen(MngrUI::screenWidthAnchor(), MngrUI::screenHeight());
  const Vec2 centre = spriteBG->Owner()->LocalPosition() + trsPosition->Owner()->LocalPosition();
  const Vec2 scales = screen / 2.0f / (SizeOf(*spriteBG) / 2.0f + glm::abs(centre));
  const float scale = scales.x < 1 ? scales.x : std::min(scales.y, 1.0f);
  trsPosition->Owner()->SetLocalScale({scale, scale, 1});
}

void PicTextLayer::Describe(engine::TypeInfo<PicTextLayer>& type) {
  FIELDS(label, texture, spriteBG, spriteArrow, button, buttonClose, shade, tapToGoOn, trsPosition);
  METHODS(OnTap, Click);
}

}  // namespace Tolvane::Mirel::Guide::Content
