#include "engine/ui/Glyphs.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/RawAsset.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/FontFace.h"
#include "engine/ui/SystemFonts.h"
#include "engine/ui/TextPen.h"
#include "engine/ui/TextWalker.h"

namespace engine {
namespace {

constexpr int kFirstSheet = 1024, kLargestSheet = 4096;
constexpr int kMargin = 1;  // empty pixels around a picture, so that its edge can fade

// What letters measure where no font has them: boxes, as wide as letters are on average.
Letter WithoutFont(char32_t character) {
  Letter letter;
  letter.advance = IsEastAsian(character) ? 1 : character == ' ' ? 0.25f : 0.5f;
  return letter;
}

bool IsPrinted(char32_t c) {
  if (c < 32 || (c >= 0x7F && c < 0xA0) || c == 0xAD) return false;
  return !((c >= 0x200B && c < 0x2010) || (c >= 0x2028 && c < 0x202F) || (c >= 0x2060 && c < 0x2070) || c == 0xFEFF ||
           (c >= 0xFE00 && c < 0xFE10));
}

// What stands in for letters that a font lacks: a packed font of this name, else the first that is installed.
struct FallbackFont {
  const char* name;
  std::initializer_list<std::string_view> files;
};
const FallbackFont kFallbacks[] = {
    {"default", {"NotoSans-Regular.ttf", "DejaVuSans.ttf", "LiberationSans-Regular.ttf"}},
    {"eastasian", {"wqy-microhei.ttc", "NotoSansCJK-Regular.ttc", "DroidSansFallbackFull.ttf"}},
};

Asset<Font> FindFallback(const FallbackFont& wanted) {
  for (const Asset<Font>& font : Resources::LoadAll<Font>("fonts")) {
    if (font->Name() == wanted.name) return font;
  }
  return std::make_shared<Font>(wanted.name, ReadSystemFont(wanted.files), 24);
}

}  // namespace

struct Glyphs::Table {
  using Page = std::array<Letter, 256>;
  std::shared_ptr<FontFace> face;  // held, since letters name it by its address
  std::array<std::unique_ptr<Page>, 0x1100> pages;
};

Glyphs& Glyphs::Instance() { return Services::Get<Glyphs>(); }

Glyphs::Glyphs() = default;
Glyphs::~Glyphs() = default;

const Asset<Font>& Glyphs::Default() { return Fallback(0); }

const Asset<Font>& Glyphs::Fallback(int index) {
  Asset<Font>& font = fallbacks_[index];
  if (!font) font = FindFallback(kFallbacks[index]);
  return font;
}

const Letter& Glyphs::Find(const Asset<Font>& font, char32_t character) {
  static const Letter nothing;
  if (character > 0x10FFFF || !IsPrinted(character)) return nothing;
  Table& table = TableOf(font);
  auto& page = table.pages[character >> 8];
  if (!page) {
    page = std::make_unique<Table::Page>();
    for (Letter& letter : *page) letter.advance = -1;  // not sought yet
  }
  Letter& letter = (*page)[character & 0xFF];
  if (letter.advance < 0) letter = Seek(table.face.get(), character);
  return letter;
}

Glyphs::Table& Glyphs::TableOf(const Asset<Font>& font) {
  const auto& face = font && font->face_ ? font->face_ : Default()->face_;
  if (latest_ && latest_->face == face) return *latest_;
  for (auto& table : tables_) {
    if (table->face == face) return *(latest_ = table.get());
  }
  tables_.push_back(std::make_unique<Table>());
  latest_ = tables_.back().get();
  latest_->face = face;
  return *latest_;
}

Letter Glyphs::Seek(const FontFace* own, char32_t character) {
  auto letterOf = [&](const FontFace* face) {
    uint32_t index = face ? face->Index(character) : 0;
    return index ? Letter{face, index, face->Advance(index)} : Letter();
  };
  Letter letter = letterOf(own);
  for (int i = 0; !letter.face && i < 2; ++i) letter = letterOf(Fallback(i)->face_.get());
  return letter.face ? letter : WithoutFont(character);
}

float Glyphs::Kerning(const Letter& left, const Letter& right) const {
  return left.face && left.face == right.face ? left.face->Kerning(left.index, right.index) : 0;
}

const LetterPicture& Glyphs::Picture(const Letter& letter, int fontSize, bool bold) {
  Key key{letter.face, letter.index, fontSize, bold};
  if (auto found = pictures_.find(key); found != pictures_.end()) return found->second;
  LetterPicture picture = Draw(letter, fontSize, bold);  // may begin another sheet
  return pictures_[key] = picture;
}

size_t Glyphs::KeyHash::operator()(const Key& key) const {
  size_t hash = std::hash<const void*>()(key.face) ^ (static_cast<size_t>(key.index) << 20);
  return hash * 31 + static_cast<size_t>(key.fontSize) * 2 + key.bold;
}

const Asset<Material>& Glyphs::SheetMaterial() {
  if (!material_) material_ = std::make_shared<Material>(Shader::Find("Engine/Text"));
  if (!sheet_) BeginSheet(kFirstSheet);
  return material_;
}

bool Glyphs::SetDensity(float pixels) {
  if (std::abs(pixels - density_) < 0.01f) return false;
  density_ = pixels;
  if (sheet_) BeginSheet(sheetSize_);
  return true;
}

LetterPicture Glyphs::Draw(const Letter& letter, int fontSize, bool bold) {
  if (!letter.face) return {};
  int pixels = std::clamp(static_cast<int>(std::lround(fontSize * density_)), 1, 400);
  float unit = static_cast<float>(fontSize) / pixels;
  auto bitmap = letter.face->Draw(letter.index, pixels, bold ? BoldExtra(fontSize) / unit : 0);
  if (bitmap.width == 0 || bitmap.height == 0) return {};

  LetterPicture picture;
  picture.left = (bitmap.left - kMargin) * unit;
  picture.top = (bitmap.top + kMargin) * unit;
  picture.right = (bitmap.left + bitmap.width + kMargin) * unit;
  picture.bottom = (bitmap.top - bitmap.height - kMargin) * unit;
  picture.uv = Place(bitmap.width, bitmap.height, bitmap.coverage.data());
  return picture;
}

// Puts a picture behind the latest one in rows. When the sheet is full a larger one begins, or the largest anew: the
// letters in use come again with the next filling of their labels.
Vec4 Glyphs::Place(int width, int height, const uint8_t* coverage) {
  int outerWidth = width + 2 * kMargin, outerHeight = height + 2 * kMargin;
  SheetMaterial();
  if (rowX_ + outerWidth > sheetSize_) {
    rowX_ = 0;
    rowY_ += rowHeight_;
    rowHeight_ = 0;
  }
  if (rowY_ + outerHeight > sheetSize_) BeginSheet(std::min(sheetSize_ * 2, kLargestSheet));

  Image part{width, height, {}};
  part.rgba.resize(static_cast<size_t>(width) * height * 4, 255);
  for (size_t i = 0; i < part.rgba.size() / 4; ++i) part.rgba[i * 4 + 3] = coverage[i];
  sheet_->Write(rowX_ + kMargin, rowY_ + kMargin, part);

  float size = static_cast<float>(sheetSize_);
  Vec4 uv(rowX_ / size, 1 - (rowY_ + outerHeight) / size, (rowX_ + outerWidth) / size, 1 - rowY_ / size);
  rowX_ += outerWidth;
  rowHeight_ = std::max(rowHeight_, outerHeight);
  return uv;
}

void Glyphs::BeginSheet(int size) {
  sheetSize_ = size;
  rowX_ = rowY_ = rowHeight_ = 0;
  if (!pictures_.empty()) ++generation_;
  pictures_.clear();

  sheet_ = Texture::MakeLater(size, size, [size] {
    Image empty{size, size, std::vector<uint8_t>(static_cast<size_t>(size) * size * 4, 255)};
    for (size_t i = 3; i < empty.rgba.size(); i += 4) empty.rgba[i] = 0;
    return empty;
  });
  material_->SetMainTexture(sheet_);
}

Font::Font(std::string name, std::string file, int size)
    : name_(std::move(name)), size_(size), face_(FontFace::Read(std::move(file))) {
  if (!face_) Log::Warning("font {} cannot be read: another one stands in", name_);
}

Font::~Font() = default;

Asset<Font> Font::Read(const AssetSource& file) {
  const Json json = MustParseJson(file.bytes);
  if (!json.is_object()) throw std::runtime_error("it is no JSON object");
  std::string letters = file.Beside(json.value("file", "")).value_or("");
  return std::make_shared<Font>(file.name, std::move(letters), json.value("size", 24));
}

Asset<Font> Font::Default() { return Glyphs::Instance().Default(); }

}  // namespace engine
