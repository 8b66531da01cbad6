#include "engine/content/pack/SourceFiles.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "engine/content/Library.h"
#include "engine/content/pack/Tone.h"
#include "engine/content/pack/pictures/PictureAtlas.h"
#include "engine/content/pack/pictures/Pictures.h"
#include "engine/files/Files.h"
#include "engine/ui/SystemFonts.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kTone = ".tone.json", kPicture = ".picture";

bool IsFont(const fs::path& file) {
  return file.extension() == ".ttf" || file.extension() == ".ttc" || file.extension() == ".otf";
}
bool IsPicture(const fs::path& file) { return file.extension() == ".png" || file.extension() == ".jpg"; }

}  // namespace

SourceFiles::SourceFiles(const std::string& content, const std::string& folder, Pictures& pictures)
    : title_(folder), folder_(content + "/" + folder), pictures_(pictures) {
  if (!Files::IsFolder(folder_)) return;
  for (auto entry = fs::recursive_directory_iterator(folder_); entry != fs::recursive_directory_iterator(); ++entry) {
    std::string name = entry->path().lexically_relative(folder_);
    if (entry->path().filename().string().starts_with('.')) {
      entry.disable_recursion_pending();
    } else if (entry->is_directory() && name.ends_with(".atlas")) {
      AddAtlas(name);
      entry.disable_recursion_pending();
    } else if (entry->is_regular_file() && name.ends_with(kPicture)) {
      AddPicture(name);
    } else if (entry->is_regular_file() && name.ends_with(kTone)) {
      AddTone(name);
    } else if (entry->is_regular_file()) {
      names_.push_back(name);
    }
  }
  std::ranges::sort(names_);
}

std::optional<Bytes> SourceFiles::Read(const std::string& name) {
  if (auto made = made_.find(name); made != made_.end()) return made->second();
  std::string file = folder_ + "/" + name;
  if (Files::Exists(file) || !IsFont(name)) return Files::Read(file);
  Bytes installed = ReadSystemFont({fs::path(name).filename().string()});  // fonts need not lie in the content
  return installed.empty() ? std::nullopt : std::optional(std::move(installed));
}

// The folder "ui/icons.atlas" is seen as "ui/icons.atlas.json", which reads "icons.atlas.png" beside it.
void SourceFiles::AddAtlas(const std::string& name) {
  auto atlas = std::make_shared<std::optional<PictureAtlas>>();
  auto make = [this, atlas, name]() -> PictureAtlas& {
    if (*atlas) return **atlas;
    std::string folder = folder_ + "/" + name + "/";
    PictureAtlas::Source source{.settingsName = title_ + "/" + name + "/atlas.json",
                                .pictureName = fs::path(name).filename().string() + ".png"};
    for (const std::string& file : Files::List(folder_ + "/" + name)) {
      if (IsPicture(file)) source.files.push_back({fs::path(file).stem(), Files::Read(folder + file).value_or("")});
      if (file == "atlas.json") source.settings = Files::Read(folder + file).value_or("");
    }
    atlas->emplace(PictureAtlas::Make(source, pictures_));
    for (const std::string& fault : (*atlas)->faults) Library::Instance().Fault(fault);
    return **atlas;
  };
  names_.push_back(name + ".json");
  made_[name + ".json"] = [make] { return make().json; };
  made_[name + ".png"] = [make] { return make().picture; };
}

// The file "ui/sky.picture" is seen as "ui/sky.png".
void SourceFiles::AddPicture(const std::string& name) {
  names_.push_back(name.substr(0, name.size() - kPicture.size()) + ".png");
  made_[names_.back()] = [this, name] {
    PicturePlan plan = pictures_.Plan(title_ + "/" + name + ":1", Files::Read(folder_ + "/" + name).value_or(""));
    DrawnPicture picture = pictures_.Draw({&plan, 1}).front();
    if (!picture.fault.empty()) throw std::runtime_error(picture.fault);
    return picture.file;
  };
}

// The file "sounds/click.tone.json" is seen as "sounds/click.wav".
void SourceFiles::AddTone(const std::string& name) {
  names_.push_back(name.substr(0, name.size() - kTone.size()) + ".wav");
  made_[names_.back()] = [file = folder_ + "/" + name] { return Tone(Files::Read(file).value_or("")); };
}

}  // namespace engine
