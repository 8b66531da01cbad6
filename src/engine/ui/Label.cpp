#include "engine/ui/Label.h"

#include "engine/render/Material.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextPen.h"
#include "engine/ui/TextWalker.h"

namespace engine {
namespace {

constexpr int kLargestFont = 1000;                                   // and spacing; shrinking tries each size below it
constexpr float kBaseLine = 0.84f;                                   // from a line's top, for a font size of 1
constexpr float kSlant = 0.2f;                                       // of italic letters
constexpr float kOutlineShare = 1 / 14.0f, kThinnestOutline = 1.2f;  // of the font size; in units

void AddLetter(Geometry& out, const TextPen& pen, const TextStyle& style, float baseLine, const TextWalker& walker,
               Color color) {
  bool bold = walker.Bold() || style.fontStyle == FontStyle::Bold || style.fontStyle == FontStyle::BoldItalic;
  const LetterPicture& picture = Glyphs::Instance().Picture(pen.Latest(), style.fontSize, bold);
  if (picture.right == picture.left) return;
  float x = pen.Start();
  out.AddQuad({x + picture.left, baseLine + picture.bottom, x + picture.right, baseLine + picture.top}, picture.uv,
              color);
  if (!walker.Italic() && style.fontStyle != FontStyle::Italic && style.fontStyle != FontStyle::BoldItalic) return;
  for (size_t i = out.vertices.size() - 4; i < out.vertices.size(); ++i)
    out.vertices[i].x += (out.vertices[i].y - baseLine) * kSlant;
}

// Where lines stand in a label that is wider: 0 at its left, 1 at its right.
float LineShare(Alignment align, Side pivot) {
  switch (align) {
    case Alignment::Left:
    case Alignment::Justified:
      return 0;
    case Alignment::Center:
      return 0.5f;
    case Alignment::Right:
      return 1;
    case Alignment::Automatic:
      break;
  }
  return ShareOf(pivot).x;
}

// Widens the gaps of a line by `room` in all. `words` has the first vertex of each word but the first.
void SpreadWords(Geometry& out, const std::vector<size_t>& words, float room) {
  for (size_t word : words) {
    for (size_t i = word; i < out.vertices.size(); ++i) out.vertices[i].x += room / words.size();
  }
}

// Eight copies around each glyph, behind all of them. The lowest stands further off, as a shadow.
void AddOutline(Geometry& out, size_t first, Color color, int fontSize) {
  static constexpr float kDiagonal = 0.7071f;
  static constexpr Vec2 kWays[] = {{1, 0},  {kDiagonal, kDiagonal},   {0, 1},     {-kDiagonal, kDiagonal},
                                   {-1, 0}, {-kDiagonal, -kDiagonal}, {0, -1.5f}, {kDiagonal, -kDiagonal}};
  const float distance = std::max(kThinnestOutline, fontSize * kOutlineShare);
  const size_t count = out.vertices.size() - first, front = first + count * std::size(kWays);
  out.vertices.resize(front + count);
  out.uv.resize(front + count);
  out.colors.resize(front + count);
  for (size_t i = 0; i < count; ++i) {
    const Vec3 vertex = out.vertices[front + i] = out.vertices[first + i];
    const Vec2 uv = out.uv[front + i] = out.uv[first + i];
    const Color own = out.colors[front + i] = out.colors[first + i];
    size_t copy = first + i;
    for (Vec2 way : kWays) {
      out.vertices[copy] = vertex + Vec3(way * distance, 0);
      out.uv[copy] = uv;
      out.colors[copy] = {color.r, color.g, color.b, color.a * own.a};
      copy += count;
    }
  }
}

}  // namespace

template <class T>
void Label::Change(T& setting, T value) {
  if (value == setting) return;
  setting = std::move(value);
  settled_ = false;
  MarkChanged();
}

void Label::SetText(std::string_view value) {
  if (value != text_) Change(text_, std::string(value));
}
void Label::SetTextFont(Asset<Font> value) { Change(font_, std::move(value)); }
void Label::SetFontSize(int value) { Change(fontSize_, std::clamp(value, 1, kLargestFont)); }
void Label::SetMaxLines(int value) { Change(maxLines_, value); }
void Label::SetSpacingX(int value) { Change(spacingX_, std::clamp(value, -kLargestFont, kLargestFont)); }
void Label::SetSpacingY(int value) { Change(spacingY_, std::clamp(value, -kLargestFont, kLargestFont)); }
void Label::SetStyle(FontStyle value) { Change(style_, value); }
void Label::SetAlign(Alignment value) { Change(align_, value); }
void Label::SetOverflowMethod(Overflow value) { Change(overflow_, value); }
void Label::SetMarkup(bool value) { Change(markup_, value); }
void Label::SetOutlineColor(Color value) { Change(outline_, value); }

Vec2 Label::PrintedSize() const {
  const_cast<Label*>(this)->Settle();
  return printed_;
}

int Label::FittedSize() const {
  const_cast<Label*>(this)->Settle();
  return fittedSize_;
}

bool Label::ShowsAll() const {
  const_cast<Label*>(this)->Settle();
  return showsAll_;
}

TextStyle Label::GetTextStyle() const {
  TextStyle style{font_, style_, fontSize_, spacingX_, spacingY_, 0, 0, maxLines_, markup_};
  if (overflow_ != Overflow::ResizeFreely) style.width = Width();
  if (overflow_ == Overflow::Shrink || overflow_ == Overflow::Clamp) style.height = Height();
  return style;
}

void Label::Settle() {
  if (settled_) return;
  settled_ = true;
  TextStyle style = GetTextStyle();
  bool cutWord;
  TextLayout::Wrapped wrapped = WrapText(text_, style, cutWord);
  const bool shrinks = overflow_ == Overflow::Shrink || overflow_ == Overflow::ResizeThenShrink;
  const auto fits = [&] {
    return wrapped.all && !cutWord && (overflow_ != Overflow::Shrink || style.fontSize <= style.height);
  };
  while (shrinks && style.fontSize > 1 && !fits()) {
    --style.fontSize;
    wrapped = WrapText(text_, style, cutWord);
  }
  fittedSize_ = style.fontSize;
  showsAll_ = wrapped.all;
  shown_ = std::move(wrapped.text);
  printed_ = TextLayout::Size(shown_, style);
  if (style.width > 0) printed_.x = std::min(printed_.x, static_cast<float>(style.width));  // blanks may hang over

  if (overflow_ == Overflow::ResizeFreely)
    TakeSize(static_cast<int>(std::ceil(printed_.x)), static_cast<int>(std::ceil(printed_.y)));
  if (overflow_ == Overflow::ResizeHeight || overflow_ == Overflow::ResizeThenShrink)
    TakeSize(style.width, static_cast<int>(std::ceil(printed_.y)));
}

// The text stands at the side of its label where the pivot is; its lines are aligned on their own.
void Label::Fill(Geometry& out) {
  TextStyle style = GetTextStyle();
  style.fontSize = fittedSize_;
  Box2 area = LocalArea();
  const float share = LineShare(align_, Pivot());
  float baseLine = area.max.y - (area.Size().y - printed_.y) * (1 - ShareOf(Pivot()).y) - style.fontSize * kBaseLine;

  Color tint = FinalTint();
  TextWalker walker(shown_, markup_);
  TextPen pen(style);
  size_t first = out.vertices.size(), line = first;
  float width = 0;            // of the line, without blanks at its end
  std::vector<size_t> words;  // of a justified line, for SpreadWords
  bool isAfterBlank = false;
  auto endLine = [&] {
    const float room = area.Size().x - width;
    if (room < width / 2) SpreadWords(out, words, room);  // a shorter line ends a paragraph
    words.clear();
    float shift = area.min.x + room * share;
    for (; line < out.vertices.size(); ++line) out.vertices[line].x += shift;
    baseLine -= style.fontSize + style.spacingY;
    width = 0;
    pen.Restart();
  };
  for (int letters = 0; walker.Next();) {
    if (walker.letter == '\n') {
      endLine();
      continue;
    }
    pen.Try(walker.letter, walker.Bold());
    pen.Keep();
    const bool isBlank = walker.letter == ' ', beginsWord = !isBlank && isAfterBlank && width > 0;
    if (beginsWord && align_ == Alignment::Justified) words.push_back(out.vertices.size());
    if (!isBlank) width = pen.Width();
    isAfterBlank = isBlank;
    if (++letters > revealed_) continue;
    Color color = walker.Colored() ? walker.Tint() : tint;
    if (walker.Colored()) color.a *= tint.a;
    AddLetter(out, pen, style, baseLine, walker, color);
  }
  endLine();
  if (outline_.a > 0) AddOutline(out, first, outline_, fittedSize_);
}

void Label::FitPicture() {
  TextStyle style = GetTextStyle();
  style.width = style.height = 0;
  Vec2 size = TextLayout::Size(TextLayout::Wrap(text_, style).text, style);
  SetWidth(static_cast<int>(std::ceil(size.x)));
  SetHeight(static_cast<int>(std::ceil(size.y)));
}

const Asset<Material>& Label::BaseMaterial() const { return Glyphs::Instance().SheetMaterial(); }

// The material of all labels has the sheet already.
const Asset<Texture>& Label::BaseTexture() const {
  return DrawMaterial() ? BaseMaterial()->MainTexture() : Widget::BaseTexture();
}

void Label::Describe(TypeInfo<Label>& type) {
  type.Property("text", &Label::Text, &Label::SetText);
  type.Property("textFont", &Label::TextFont, &Label::SetTextFont);
  type.Property("fontSize", &Label::FontSize, &Label::SetFontSize);
  type.Property("maxLines", &Label::MaxLines, &Label::SetMaxLines);
  type.Property("spacingX", &Label::SpacingX, &Label::SetSpacingX);
  type.Property("spacingY", &Label::SpacingY, &Label::SetSpacingY);
  type.Property("style", &Label::Style, &Label::SetStyle);
  type.Property("align", &Label::Align, &Label::SetAlign);
  type.Property("overflowMethod", &Label::OverflowMethod, &Label::SetOverflowMethod);
  type.Property("markup", &Label::Markup, &Label::SetMarkup);
  type.Property("outlineColor", &Label::OutlineColor, &Label::SetOutlineColor);
  METHODS(PrintedSize);
}

}  // namespace engine
