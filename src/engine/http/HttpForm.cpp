#include "engine/http/HttpForm.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/codec/Codec.h"

namespace engine {
namespace {

constexpr std::string_view kPlain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";

template <class IsPlain>
std::string Escape(std::string_view text, IsPlain isPlain) {
  std::string escaped;
  for (char c : text) {
    if (isPlain(c))
      escaped += c;
    else
      escaped += fmt::format("%{:02X}", static_cast<unsigned char>(c));
  }
  return escaped;
}

std::string UrlEncoded(std::string_view text) {
  return Escape(text, [](char c) { return kPlain.find(c) != kPlain.npos; });
}

std::string Quoted(std::string_view name) {
  return '"' + Escape(name, [](char c) { return c != '"' && c != '\r' && c != '\n'; }) + '"';
}

HttpForm Multipart(const std::vector<HttpPart>& parts) {
  std::string boundary;
  for (unsigned char byte : RandomBytes(16)) boundary += fmt::format("{:02x}", byte);

  HttpForm form{"multipart/form-data; boundary=" + boundary, ""};
  for (const HttpPart& part : parts) {
    form.bytes += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + Quoted(part.name);
    if (part.fileName) {
      if (!part.fileName->empty()) form.bytes += "; filename=" + Quoted(*part.fileName);
      form.bytes += "\r\nContent-Type: ";
      form.bytes += part.contentType.empty() ? "application/octet-stream" : part.contentType;
    }
    form.bytes += "\r\n\r\n" + part.text + "\r\n";
  }
  form.bytes += "--" + boundary + "--\r\n";
  return form;
}

}  // namespace

HttpForm HttpForm::Of(const std::vector<HttpPart>& parts) {
  if (std::ranges::any_of(parts, [](const HttpPart& part) { return part.fileName.has_value(); }))
    return Multipart(parts);

  HttpForm form{"application/x-www-form-urlencoded", ""};
  for (const HttpPart& part : parts) {
    if (!form.bytes.empty()) form.bytes += '&';
    form.bytes += UrlEncoded(part.name) + '=' + UrlEncoded(part.text);
  }
  return form;
}

}  // namespace engine
