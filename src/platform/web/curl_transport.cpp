#include "web/curl_transport.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <utility>
#include <vector>

#include "types/errors.h"
#include "web/address.h"
#include "web/owned.h"

namespace web {
namespace {

// Further requests to the host wait their turn. A long backlog would otherwise use up the process's files.
constexpr long ConnectionsPerHost = 8;

struct Transfer {
  Request request;
  std::shared_ptr<Call> call;
  Owned<curl_slist, curl_slist_free_all> headers;
  Owned<CURL, curl_easy_cleanup> handle;
};

std::size_t Receive(const char* data, std::size_t, std::size_t size, void* given) {
  const Transfer& transfer = *static_cast<Transfer*>(given);
  if (transfer.call->Body().size() + size > transfer.request.maxAnswerBytes) {
    transfer.call->Fail("The answer is too large");
    return 0;
  }
  transfer.call->Receive(data, size);
  return size;
}

// Of the address that is being asked now, which a redirect changes. Empty when it cannot be told.
std::string HostOf(CURL* handle) {
  const char* address = nullptr;
  curl_easy_getinfo(handle, CURLINFO_EFFECTIVE_URL, &address);
  const Owned<CURLU, curl_url_cleanup> url(curl_url());
  char* part = nullptr;
  if (!address || !url || curl_url_set(url.get(), CURLUPART_URL, address, 0) != CURLUE_OK ||
      curl_url_get(url.get(), CURLUPART_HOST, &part, 0) != CURLUE_OK) {
    return {};
  }
  const Owned<char, curl_free> owned(part);
  const std::string host(part);
  return host.starts_with('[') ? host.substr(1, host.size() - 2) : host;
}

bool IsIssuedFor(X509* certificate, const std::string& host) {
  if (host.empty()) return false;
  constexpr int NotAnIpAddress = -2;
  const int byAddress = X509_check_ip_asc(certificate, host.c_str(), 0);
  if (byAddress != NotAnIpAddress) return byAddress == 1;
  return X509_check_host(certificate, host.c_str(), host.size(), X509_CHECK_FLAG_NO_PARTIAL_WILDCARDS,
                         nullptr) == 1;
}

Certificate CertificateOf(X509* certificate) {
  std::vector<std::uint8_t> data(std::max(i2d_X509(certificate, nullptr), 0));
  unsigned char* end = data.data();
  if (!data.empty()) i2d_X509(certificate, &end);
  return Certificate(data);
}

bool IsAccepted(X509_STORE_CTX* check, const Transfer& transfer) {
  X509* const own = X509_STORE_CTX_get0_cert(check);
  const std::string host = HostOf(transfer.handle.get());
  const PolicyErrors errors{.chainErrors = X509_verify_cert(check) != 1,
                            .nameMismatch = !IsIssuedFor(own, host)};
  std::vector<Certificate> chain;
  const STACK_OF(X509)* const found = X509_STORE_CTX_get0_chain(check);
  for (int i = 0; i < sk_X509_num(found); ++i) chain.push_back(CertificateOf(sk_X509_value(found, i)));
  return transfer.request.certificateHandler->ValidateCertificate(host, CertificateOf(own), chain, errors);
}

int Verify(X509_STORE_CTX* check, void* transfer) {
  bool isAccepted = false;
  try {
    isAccepted = IsAccepted(check, *static_cast<Transfer*>(transfer));
  } catch (...) {
    // A refusal; it must not pass through the frames of a C library.
  }
  X509_STORE_CTX_set_error(check, isAccepted ? X509_V_OK : X509_V_ERR_APPLICATION_VERIFICATION);
  return isAccepted;
}

CURLcode LetHandlerVerify(CURL*, void* context, void* transfer) {
  SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), &Verify, transfer);
  return CURLE_OK;
}

void SetSecurity(Transfer& transfer, const std::filesystem::path& trustedAuthorities) {
  CURL* const handle = transfer.handle.get();
  const bool isSecure = IsHttps(transfer.request.url);
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
  curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
  curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
  if (!trustedAuthorities.empty()) {
    curl_easy_setopt(handle, CURLOPT_CAINFO, trustedAuthorities.c_str());
  } else if (curl_version_info(CURLVERSION_NOW)->capath) {
    // The machine's folder of authorities is read as needed. Its bundle would be parsed whole for every
    // connection, which takes a frame's time.
    curl_easy_setopt(handle, CURLOPT_CAINFO, static_cast<const char*>(nullptr));
  }

  if (!transfer.request.certificateHandler) return;
  if (curl_easy_setopt(handle, CURLOPT_SSL_CTX_FUNCTION, &LetHandlerVerify) != CURLE_OK)
    return transfer.call->Fail("The network library cannot show certificates");
  curl_easy_setopt(handle, CURLOPT_SSL_CTX_DATA, &transfer);
  // The handler is told whether the name fits.
  curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 0L);
  // What one handler accepted serves no other request, and a resumed session would show no certificate.
  curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
  curl_easy_setopt(handle, CURLOPT_FORBID_REUSE, 1L);
  curl_easy_setopt(handle, CURLOPT_SSL_SESSIONID_CACHE, 0L);
}

void SetBody(Transfer& transfer) {
  CURL* const handle = transfer.handle.get();
  const Request& sent = transfer.request;
  curl_easy_setopt(handle, CURLOPT_POST, 1L);
  curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(sent.body.size()));
  curl_easy_setopt(handle, CURLOPT_POSTFIELDS, sent.body.data());
  if (sent.method == Method::Put) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "PUT");
  transfer.headers.reset(curl_slist_append(nullptr, ("Content-Type: " + sent.contentType).c_str()));
  curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers.get());
}

}  // namespace

struct CurlTransport::State {
  explicit State(std::filesystem::path trustedAuthorities)
      : trustedAuthorities(std::move(trustedAuthorities)) {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi.reset(curl_multi_init());
    if (ready != CURLE_OK || !multi) throw types::Error("Cannot start the network library");
    curl_multi_setopt(multi.get(), CURLMOPT_MAX_HOST_CONNECTIONS, ConnectionsPerHost);
  }
  ~State() {
    for (const auto& transfer : transfers) curl_multi_remove_handle(multi.get(), transfer->handle.get());
  }

  std::filesystem::path trustedAuthorities;
  Owned<CURLM, curl_multi_cleanup> multi;
  std::vector<std::unique_ptr<Transfer>> transfers;
};

CurlTransport::CurlTransport(std::filesystem::path trustedAuthorities)
    : state_(std::make_unique<State>(std::move(trustedAuthorities))) {}
CurlTransport::~CurlTransport() = default;

void CurlTransport::Begin(Request request, std::shared_ptr<Call> call) {
  auto transfer = std::make_unique<Transfer>();
  transfer->request = std::move(request);
  transfer->call = std::move(call);
  transfer->handle.reset(curl_easy_init());
  CURL* const handle = transfer->handle.get();
  if (!handle) return transfer->call->Fail("Cannot start a request");

  const Request& sent = transfer->request;
  curl_easy_setopt(handle, CURLOPT_URL, sent.url.c_str());
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, sent.followsRedirects ? 1L : 0L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
  if (sent.resendsBody) curl_easy_setopt(handle, CURLOPT_POSTREDIR, CURL_REDIR_POST_ALL);
  // To the library 0 means no limit.
  curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, std::max(std::lround(sent.timeLimitSeconds * 1000), 1L));
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  // Otherwise the end of a request would wait for a look-up of its host that hangs.
  curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
  if (sent.method != Method::Get) SetBody(*transfer);
  SetSecurity(*transfer, state_->trustedAuthorities);
  if (transfer->call->IsDone()) return;
  curl_multi_add_handle(state_->multi.get(), handle);
  state_->transfers.push_back(std::move(transfer));
}

double CurlTransport::Wait(double seconds) {
  const auto start = std::chrono::steady_clock::now();
  curl_multi_poll(state_->multi.get(), nullptr, 0, static_cast<int>(std::ceil(seconds * 1000)), nullptr);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void CurlTransport::Step() {
  if (state_->transfers.empty()) return;
  CURLM* const multi = state_->multi.get();
  int running = 0;
  curl_multi_perform(multi, &running);

  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
    const auto transfer = std::ranges::find(state_->transfers, message->easy_handle,
                                            [](const auto& each) { return each->handle.get(); });
    if (message->data.result == CURLE_OK) {
      long status = 0;
      curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
      (*transfer)->call->Answer(static_cast<int>(status));
    } else {
      (*transfer)->call->Fail(curl_easy_strerror(message->data.result));
    }
  }
  std::erase_if(state_->transfers, [multi](const auto& transfer) {
    if (!transfer->call->IsDone()) return false;
    curl_multi_remove_handle(multi, transfer->handle.get());
    return true;
  });
}

}  // namespace web
