/*
 * Reads and writes zips wholly in memory through libzip. An opened file keeps the packed bytes
 * beside the library's handle, because libzip reads from them without a copy. Reading reports
 * trouble as nullopt, writing throws.
 */
#include "engine/content/ZipFile.h"

#include <zip.h>

#include <stdexcept>

namespace engine {
namespace {

// 268,435,456 bytes. Read compares the size that the zip states with this before it reserves
// memory.
constexpr uint64_t kLargest = uint64_t(256) << 20;  // of one file, unpacked

void Check(bool done, zip_t* zip) {
  if (done) return;
  // The text belongs to the archive, so it is copied before zip_discard frees it.
  std::string reason = zip ? zip_strerror(zip) : "no memory";
  if (zip) zip_discard(zip);
  throw std::runtime_error("cannot write a zip: " + reason);
}

// Pictures and music are compressed already. Large fonts and waves would take most of a packing's time, and a part of
// each start, to shrink by half at best.
bool IsStoredAsItIs(std::string_view file) {
  for (std::string_view ending : {".png", ".jpg", ".jpeg", ".ogg", ".mp3", ".ttc", ".wav"}) {
    if (file.ends_with(ending)) return true;
  }
  return false;
}

}  // namespace

std::unique_ptr<ZipFile> ZipFile::Open(Bytes bytes) {
  struct Kept {
    Bytes bytes;
    // A view of the member above. It holds because the struct is made in its final place and not
    // moved afterwards.
    std::string_view all = bytes;
  };
  const auto kept = std::make_shared<Kept>(std::move(bytes));
  // The pointer leads to the view but shares ownership of the whole struct, so the bytes live as
  // long as the view is used.
  return Open(SharedBytes(kept, &kept->all));
}

std::unique_ptr<ZipFile> ZipFile::Open(SharedBytes bytes) {
  if (!bytes || bytes->empty()) return nullptr;  // the library would begin a new one
  std::unique_ptr<ZipFile> file(new ZipFile);
  file->bytes_ = std::move(bytes);
  zip_source_t* source = zip_source_buffer_create(file->bytes_->data(), file->bytes_->size(), 0, nullptr);
  if (!source) return nullptr;
  file->zip_ = zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, nullptr);
  if (file->zip_) return file;
  // Only a successful open takes over the source; after a failure it is still ours to free.
  zip_source_free(source);
  return nullptr;
}

ZipFile::~ZipFile() {
  if (zip_) zip_discard(zip_);
}

std::optional<Bytes> ZipFile::Read(const std::string& file) const {
  zip_stat_t about;
  if (zip_stat(zip_, file.c_str(), 0, &about) != 0 || about.size > kLargest) return std::nullopt;
  zip_file_t* from = zip_fopen(zip_, file.c_str(), 0);
  if (!from) return std::nullopt;
  Bytes bytes(about.size, '\0');
  uint64_t size = 0;
  while (size < bytes.size()) {
    zip_int64_t count = zip_fread(from, bytes.data() + size, bytes.size() - size);
    if (count <= 0) break;
    size += count;
  }
  char beyond;  // the checksum is compared when the end is met
  // An empty file skips the loop, but this read still has to meet its end.
  bool whole = size == bytes.size() && zip_fread(from, &beyond, 1) == 0;
  zip_fclose(from);
  if (!whole) return std::nullopt;
  return bytes;
}

Bytes ZipFile::Write(const std::vector<std::pair<std::string, Bytes>>& files) {
  zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, nullptr);
  Check(target, nullptr);
  // zip_close gives up the archive's hold on the target. This second one keeps it, so that the
  // result can be read back.
  zip_source_keep(target);
  zip_t* zip = zip_open_from_source(target, ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  Check(zip, nullptr);
  for (const auto& [name, bytes] : files) {
    zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
    zip_int64_t index = source ? zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    Check(index >= 0, zip);
    // Without a fixed time the current one would be written, and equal files would give different
    // bytes.
    zip_file_set_dostime(zip, index, 0, 0x21, 0);  // the first day that a zip knows
    zip_set_file_compression(zip, index, IsStoredAsItIs(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
  }
  // The contents are read only now, so the buffers in files must last until here.
  Check(zip_close(zip) == 0, zip);

  zip_stat_t about;
  Bytes bytes;
  if (zip_source_stat(target, &about) == 0 && zip_source_open(target) == 0) {
    bytes.resize(about.size);
    // Cut to what was really read; an error counts as 0 and ends in the exception below.
    bytes.resize(std::max<zip_int64_t>(0, zip_source_read(target, bytes.data(), bytes.size())));
    zip_source_close(target);
  }
  zip_source_free(target);
  if (bytes.empty()) throw std::runtime_error("cannot write a zip");
  return bytes;
}

}  // namespace engine
