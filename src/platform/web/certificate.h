#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace web {

// What a server shows to prove who it is: an X.509 certificate.
class Certificate {
 public:
  // In DER form. Other bytes make a certificate without a key, which nobody trusts.
  explicit Certificate(std::span<const std::uint8_t> data) : data_(data.begin(), data.end()) {}

  const std::vector<std::uint8_t>& data() const { return data_; }
  // Its public-key info in DER form, as Base64.
  std::optional<std::string> PublicKeyText() const;
  // Valid now, and issued by an authority that this machine trusts. Says nothing about whose it is.
  bool IsTrusted() const;

 private:
  std::vector<std::uint8_t> data_;
};

// What the standard check of a server's certificate found.
struct PolicyErrors {
  // It leads to no trusted authority, or is not valid now.
  bool chainErrors = false;
  // It was issued for another host.
  bool nameMismatch = false;

  bool IsNone() const { return !chainErrors && !nameMismatch; }
};

// Decides in place of the standard check whether a request goes to a server. Asked on the thread that carries
// the request, before anything is sent; an exception is a refusal.
struct CertificateHandler {
  virtual ~CertificateHandler() = default;
  // The chain begins with the server's own certificate.
  virtual bool ValidateCertificate(const std::string& host, const Certificate& certificate,
                                   const std::vector<Certificate>& chain,
                                   PolicyErrors policyErrors) const = 0;
};

}  // namespace web
