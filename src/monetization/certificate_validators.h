#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <utility>

#include "web/certificate.h"

// To be given to a request as its certificate handler. They never change, so any thread may ask them.
namespace MvUtils::Certificates {

struct IX509CertificateValidator : web::CertificateHandler {
  using CertificateHandler::ValidateCertificate;
  // A certificate in DER form, without the host that showed it.
  virtual bool ValidateCertificate(std::span<const std::uint8_t> certificateData) const = 0;
};

// Accepts the one server that has this key, whoever issued its certificate and for whatever name.
class X509CertificateValidator final : public IX509CertificateValidator {
 public:
  // As web::Certificate::PublicKeyText gives it.
  explicit X509CertificateValidator(std::string publicCertKey) : publicCertKey_(std::move(publicCertKey)) {}

  bool ValidateCertificate(const std::string&, const web::Certificate& certificate,
                           const std::vector<web::Certificate>&, web::PolicyErrors) const override {
    return ValidateCertificate(certificate.data());
  }
  bool ValidateCertificate(std::span<const std::uint8_t> certificateData) const override {
    return web::Certificate(certificateData).PublicKeyText() == publicCertKey_;
  }

 private:
  std::string publicCertKey_;
};

// For servers without a pinned key. In spite of its name it accepts only what the standard check accepts.
class X509CertificateValidatorAlwaysTrue final : public IX509CertificateValidator {
 public:
  bool ValidateCertificate(const std::string&, const web::Certificate&, const std::vector<web::Certificate>&,
                           web::PolicyErrors policyErrors) const override {
    return policyErrors.IsNone();
  }
  bool ValidateCertificate(std::span<const std::uint8_t> certificateData) const override {
    return web::Certificate(certificateData).IsTrusted();
  }
};

}  // namespace MvUtils::Certificates
