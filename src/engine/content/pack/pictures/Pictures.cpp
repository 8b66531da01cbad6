/*
 * Plans pictures from their lines, draws those that the cache lacks, and packs ready PNG files
 * through the same cache. Plan digests what the pixels depend on into a key, and Draw looks that
 * key up before it does any work. What is missing is filled on the calling thread and then
 * rasterized, packed and stored on several threads. The stencils, fonts, photos and the set of
 * kept keys have no lock here, so Plan, Draw and Pack must not run at the same time.
 */
#include "engine/content/pack/pictures/Pictures.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <future>
#include <stdexcept>
#include <thread>

#include "engine/codec/Codec.h"
#include "engine/content/pack/pictures/Raster.h"
#include "engine/files/Files.h"
#include "engine/render/PackedImage.h"
#include "engine/render/Palette.h"

namespace engine {
namespace {

// Part of every key. Raise it when a change to the code gives the same sources other pixels.
constexpr int kDrawingVersion = 2;

std::string FaultAt(const std::string& place, const std::exception& error) { return place + ": " + error.what(); }

// Calls `work` for 0 to count - 1 on all cores, and rethrows a failure.
void ForEachInParallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  // hardware_concurrency may return 0, hence the floor of one. A count of 0 starts no worker.
  std::vector<std::future<void>> workers(std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
  for (std::future<void>& worker : workers) {
    worker = std::async(std::launch::async, [&] {
      // The shared counter hands out each index once, so a slow item holds up one worker while the
      // others go on.
      for (size_t index = next++; index < count; index = next++) work(index);
    });
  }
  // get() rethrows what a worker threw. The futures left over still wait for their threads when
  // they are destroyed, so the captured references stay valid until then.
  for (std::future<void>& worker : workers) worker.get();
}

}  // namespace

Pictures::Pictures(const std::string& content, std::string cacheFolder)
    : content_(content), studio_(content), cache_(std::move(cacheFolder)) {}

PicturePlan Pictures::Plan(std::string place, std::string_view line, int density) {
  static const std::string palette = Sha1Hex(Palette::Fingerprint());
  try {
    PicturePlan plan{place, PictureLine::Parse(line), density};
    // Anything that can change the pixels has to go into this text, or an old entry would be taken
    // for the new picture.
    std::string sources =
        fmt::format("{} {} {} {} {}", kDrawingVersion, palette, lettering_.Fingerprint(line), density, line);
    for (const PictureLayer& layer : plan.line.layers) {
      // The limit is in pixels, so density counts: 2100 units at density 2 make 4200 and are
      // refused.
      if (std::max(layer.width, layer.height) * density > PictureLine::kLargest)
        throw std::runtime_error(fmt::format("it is larger than {} pixels", PictureLine::kLargest));
      sources += FindStencil(layer.stencil).Fingerprint(layer, {lettering_, studio_, density});
    }
    plan.key = Sha1Hex(sources);
    cache_.Keep(plan.key);
    return plan;
  } catch (const std::exception& error) {
    throw std::runtime_error(FaultAt(place, error));
  }
}

// Fonts and photos belong to the main thread, so stencils are filled first and only drawn in parallel.
std::vector<DrawnPicture> Pictures::Draw(std::span<const PicturePlan> plans) {
  struct Job {
    size_t index;
    std::vector<SvgLayer> layers;
  };
  // Sized up front, so that each job writes to its own element and needs no lock.
  std::vector<DrawnPicture> pictures(plans.size());
  std::vector<Job> jobs;
  for (size_t i = 0; i < plans.size(); ++i) {
    try {
      if (auto cached = cache_.Read(plans[i].key))
        pictures[i].file = std::move(*cached);
      else
        jobs.push_back({i, FillLayers(plans[i])});
    } catch (const std::exception& error) {
      pictures[i].fault = FaultAt(plans[i].place, error);
    }
  }
  ForEachInParallel(jobs.size(), [&](size_t number) {
    const Job& job = jobs[number];
    const PicturePlan& plan = plans[job.index];
    const PictureLayer& first = plan.line.layers.front();
    DrawnPicture& picture = pictures[job.index];
    // Caught inside the job, so that one bad picture becomes a fault and the worker goes on to the
    // next.
    try {
      picture.file = PackedImage::Pack(Rasterize(job.layers, first.width, first.height, plan.density));
      cache_.Write(plan.key, picture.file);
    } catch (const std::exception& error) {
      picture.fault = FaultAt(plan.place, error);
    }
  });
  return pictures;
}

std::string Pictures::Pack(std::string file) {
  if (!file.starts_with("\x89PNG")) return file;
  const std::string key = Sha1Hex(file);
  cache_.Keep(key);
  if (std::optional<std::string> known = cache_.Read(key)) return std::move(*known);
  const std::optional<Image> image = Image::Decode(file);
  // A file that cannot be decoded comes back unchanged, and nothing is stored for it.
  if (!image) return file;
  std::string packed = PackedImage::Pack(*image);
  cache_.Write(key, packed);
  return packed;
}

const Stencil& Pictures::FindStencil(const std::string& name) {
  if (auto known = stencils_.find(name); known != stencils_.end()) return known->second;
  std::optional<std::string> file = Files::Inside(content_ + "/stencils", name + ".svg");
  std::optional<Bytes> text = file && Files::Exists(*file) ? Files::Read(*file) : std::nullopt;
  if (!text) throw std::runtime_error(fmt::format("there is no stencil \"{}\"", name));
  // References into a std::map survive later insertions, so callers may hold a stencil while
  // others are loaded.
  return stencils_.try_emplace(name, "stencils/" + name + ".svg", std::move(*text)).first->second;
}

std::vector<SvgLayer> Pictures::FillLayers(const PicturePlan& plan) {
  const PictureLayer& first = plan.line.layers.front();
  std::vector<SvgLayer> layers;
  for (const PictureLayer& layer : plan.line.layers) {
    const Stencil& stencil = FindStencil(layer.stencil);
    // Centres the layer on the first one, then shifts it. SVG counts y downwards, so y is
    // subtracted: a layer of 92 on one of 100 with at=12,-8 lands at left 4 + 12 = 16 and top 4 +
    // 8 = 12.
    layers.push_back({stencil.File(), stencil.Fill(layer, {lettering_, studio_, plan.density}),
                      (first.width - layer.width) / 2 + layer.x, (first.height - layer.height) / 2 - layer.y});
  }
  return layers;
}

}  // namespace engine
