#include "engine/ui/Label.h"

#include "UiStage.h"
#include "engine/ui/Typewriter.h"
#include "engine/ui/UiDrawList.h"

namespace engine {
namespace {

class LabelTest : public UiStage {
 protected:
  size_t Letters() const { return UiDrawList().at(0)->calls.at(0).vertices.size() / 4; }
  Ref<Label> label_ = AddWidget<Label>(root_, {0, 0}, 200, 40);
};

TEST_F(LabelTest, MeasuresAtOnceAlsoWhileHidden) {
  label_->Owner()->SetActive(false);
  label_->SetOverflowMethod(Overflow::ResizeFreely);
  label_->SetText("Gold: 12");
  int width = label_->Width();
  EXPECT_GT(width, 40);
  EXPECT_EQ(label_->Height(), 20);
  label_->SetText("Gold: 12\nGold: 12");
  EXPECT_EQ(Widget::Around(label_->Owner(), root_).Size().y, 40) << "whoever asks first";
  EXPECT_EQ(label_->Width(), width);
  EXPECT_EQ(label_->PrintedSize().y, 40);
  label_->SetText("");
  EXPECT_EQ(label_->Width(), 0);
}

TEST_F(LabelTest, EachWayToOverflow) {
  std::string text = "one two three four five six seven eight nine ten";
  label_->SetText(text);
  Vec2 shrunk = label_->PrintedSize();
  EXPECT_LE(shrunk.x, 200);
  EXPECT_LE(shrunk.y, 40);
  EXPECT_GT(shrunk.y, 25) << "as large as there is room for";
  EXPECT_EQ(label_->FontSize(), 20);
  label_->SetHeight(15);
  label_->SetText("low");
  EXPECT_EQ(label_->PrintedSize().y, 15);

  label_->SetText(text);
  label_->SetHeight(40);
  label_->SetOverflowMethod(Overflow::Clamp);
  EXPECT_EQ(label_->PrintedSize().y, 40);
  Step();
  EXPECT_LT(Letters(), 39u);

  label_->SetOverflowMethod(Overflow::ResizeHeight);
  EXPECT_EQ(label_->Width(), 200);
  EXPECT_GE(label_->Height(), 60);
  label_->SetMaxLines(1);
  EXPECT_EQ(label_->Height(), 20);

  label_->SetOverflowMethod(Overflow::ResizeThenShrink);
  EXPECT_TRUE(label_->ShowsAll());
  EXPECT_LT(label_->Height(), 20);
  label_->SetText("low");
  EXPECT_EQ(label_->Height(), 20);
}

TEST_F(LabelTest, ShrinksFromAnySize) {
  label_->SetText("low");
  label_->SetFontSize(std::numeric_limits<int>::max());
  label_->SetSpacingY(std::numeric_limits<int>::max());
  EXPECT_EQ(label_->PrintedSize().y, 40);
}

TEST_F(LabelTest, LettersTakeTheirColourAndPlace) {
  label_->SetTint({0, 0, 1, 0.5f});
  label_->SetText("a[FF0000]b[00FF0080]中");
  label_->SetAlign(Alignment::Right);
  Step();
  const auto& vertices = UiDrawList().at(0)->calls.at(0).vertices;
  ASSERT_EQ(vertices.size(), 12u);
  EXPECT_EQ(vertices[0].color, (Color{0, 0, 1, 0.5f}));
  EXPECT_EQ(vertices[4].color, (Color{1, 0, 0, 0.5f}));
  EXPECT_NEAR(vertices[8].color.a, 0.25f, 0.01f);
  EXPECT_NEAR(vertices[11].position.x, 100, 4) << "the last letter ends at the right";
  EXPECT_LT(vertices[0].position.x, vertices[4].position.x);

  label_->SetOutlineColor({0, 0, 0, 1});
  Step();
  EXPECT_EQ(Letters(), 27u) << "eight copies behind each letter";
}

TEST_F(LabelTest, JustifiedLinesFillTheLabel) {
  label_->SetAlign(Alignment::Justified);
  for (const char* text : {"as wide as the label\nshort one", "  as wide  as the label  \nshort one"}) {
    label_->SetText(text);
    Step();
    const auto& vertices = UiDrawList().at(0)->calls.at(0).vertices;
    ASSERT_EQ(vertices.size(), 4 * 24u);
    EXPECT_NEAR(vertices[0].position.x, -100, 15) << "what it begins with stays as it is";
    EXPECT_NEAR(vertices[4 * 16 - 1].position.x, 100, 4);
    EXPECT_LT(vertices[4 * 24 - 1].position.x, 0) << "a short line ends a paragraph";
  }
}

TEST_F(LabelTest, ATypewriterShowsLetterByLetter) {
  int played = 0, finished = 0;
  Ref<Typewriter> writer = label_->Owner()->Add<Typewriter>();
  writer->SetCharsPerSecond(30);
  writer->OnPlaying += [&] { ++played; };
  writer->OnFinished += [&] { ++finished; };
  label_->SetText("[FF0000]ab[-]cdef");
  writer->Restart();
  EXPECT_TRUE(writer->IsActive());
  Step(3);
  EXPECT_EQ(Letters(), 3u);
  Step(3);
  EXPECT_EQ(Letters(), 6u);
  EXPECT_EQ(played, 6);
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(writer->IsActive());

  writer->Restart();
  Step();
  writer->Finish();
  writer->Finish();
  EXPECT_EQ(finished, 2);
  Step();
  EXPECT_EQ(Letters(), 6u);
}

// More letters than the first sheet holds: all pictures move, and every label follows.
TEST_F(LabelTest, LettersMoveToALargerSheet) {
  Ref<Label> early = AddWidget<Label>(root_, {0, 100}, 400, 100);
  early->SetText("early");
  Step();
  label_->SetWidth(100000);
  label_->SetFontSize(90);
  label_->SetHeight(90);
  std::string many;
  for (char32_t letter = 0x4E00; letter < 0x4F00; ++letter)
    many += {'\xE4', static_cast<char>(0xB8 + (letter - 0x4E00) / 64), static_cast<char>(0x80 + letter % 64)};
  label_->SetText(many);
  Step();
  const UiDrawPanel& panel = *UiDrawList().at(0);
  ASSERT_EQ(panel.calls.size(), 1u) << "one sheet for all";
  for (const UiVertex& vertex : panel.calls[0].vertices)
    ASSERT_TRUE(vertex.uv.x >= 0 && vertex.uv.y >= 0 && vertex.uv.x <= 1 && vertex.uv.y <= 1);
  Vec2 size = panel.calls[0].vertices[2].uv - panel.calls[0].vertices[0].uv;
  Vec2 units = Vec2(panel.calls[0].vertices[2].position - panel.calls[0].vertices[0].position);
  EXPECT_NEAR(units.x / size.x, units.y / size.y, 1) << "the early letters point into the new sheet";
  EXPECT_GT(units.x / size.x, 1100);
}

// Letters are drawn anew for each size of window, in the order in which they are asked for.
TEST_F(LabelTest, LettersFollowTheSizeOfTheWindow) {
  auto texelsOfTheLetter = [] {
    const auto& vertices = UiDrawList().at(0)->calls.at(0).vertices;
    return vertices.at(2).uv.y - vertices.at(0).uv.y;
  };
  label_->SetText("M");
  Step();
  float before = texelsOfTheLetter();
  Screen::Set(2668, 1500);
  Step();
  EXPECT_GT(texelsOfTheLetter(), before * 1.5f);
}

}  // namespace
}  // namespace engine
