/*
 * Parses the stored DER bytes with OpenSSL anew on each call, either to export the public key or
 * to verify the certificate against the machine's authorities.
 */
#include "web/certificate.h"

#include <openssl/x509.h>

#include "io/encoding.h"
#include "web/owned.h"

namespace web {
namespace {

// Null for bytes that are no certificate.
Owned<X509, X509_free> Parse(const std::vector<std::uint8_t>& data) {
  if (data.empty()) return nullptr;
  // d2i_X509 moves the pointer that it is given, so it gets one of its own.
  const unsigned char* bytes = data.data();
  return Owned<X509, X509_free>(d2i_X509(nullptr, &bytes, static_cast<long>(data.size())));
}

}  // namespace

std::optional<std::string> Certificate::PublicKeyText() const {
  const auto parsed = Parse(data_);
  const X509_PUBKEY* key = parsed ? X509_get_X509_PUBKEY(parsed.get()) : nullptr;
  // With a null target this only measures; the second call writes the bytes and advances end.
  const int size = key ? i2d_X509_PUBKEY(key, nullptr) : 0;
  if (size <= 0) return std::nullopt;
  std::string bytes(size, '\0');
  auto* end = reinterpret_cast<unsigned char*>(bytes.data());
  i2d_X509_PUBKEY(key, &end);
  return io::EncodeBase64(bytes);
}

bool Certificate::IsTrusted() const {
  const auto parsed = Parse(data_);
  const Owned<X509_STORE, X509_STORE_free> authorities(X509_STORE_new());
  // Declared last, so it is freed before the store and the certificate that it refers to.
  const Owned<X509_STORE_CTX, X509_STORE_CTX_free> check(X509_STORE_CTX_new());
  return parsed && authorities && check && X509_STORE_set_default_paths(authorities.get()) == 1 &&
         X509_STORE_CTX_init(check.get(), authorities.get(), parsed.get(), nullptr) == 1 &&
         X509_STORE_CTX_set_default(check.get(), "ssl_server") == 1 && X509_verify_cert(check.get()) == 1;
}

}  // namespace web
