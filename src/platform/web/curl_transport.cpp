#include "web/curl_transport.h"

#include <curl/curl.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "types/errors.h"

namespace web {
namespace {

template <auto free>
struct Free {
  void operator()(auto* resource) const { free(resource); }
};
using Handle = std::unique_ptr<CURL, Free<curl_easy_cleanup>>;
using MultiHandle = std::unique_ptr<CURLM, Free<curl_multi_cleanup>>;
using Headers = std::unique_ptr<curl_slist, Free<curl_slist_free_all>>;

std::size_t Receive(const char* data, std::size_t, std::size_t size, void* call) {
  static_cast<Call*>(call)->Receive(data, size);
  return size;
}

}  // namespace

struct CurlTransport::State {
  struct Transfer {
    Request request;
    std::shared_ptr<Call> call;
    Headers headers;
    Handle handle;
  };

  State() {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi.reset(curl_multi_init());
    if (ready != CURLE_OK || !multi) throw types::Error("Cannot start the network library");
  }
  ~State() {
    for (const auto& transfer : transfers) curl_multi_remove_handle(multi.get(), transfer->handle.get());
  }

  MultiHandle multi;
  std::vector<std::unique_ptr<Transfer>> transfers;
};

CurlTransport::CurlTransport() : state_(std::make_unique<State>()) {}
CurlTransport::~CurlTransport() = default;

void CurlTransport::Begin(Request request, std::shared_ptr<Call> call) {
  auto transfer = std::make_unique<State::Transfer>();
  transfer->request = std::move(request);
  transfer->call = std::move(call);
  transfer->handle.reset(curl_easy_init());
  CURL* const handle = transfer->handle.get();
  if (!handle) return transfer->call->Fail("Cannot start a request");

  const Request& sent = transfer->request;
  curl_easy_setopt(handle, CURLOPT_URL, sent.url.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR,
                   sent.url.starts_with("https:") ? "https" : "http,https");
  curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
  curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer->call.get());
  if (sent.method != Method::Get) {
    curl_easy_setopt(handle, CURLOPT_POST, 1L);
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(sent.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, sent.body.data());
    if (sent.method == Method::Put) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "PUT");
    transfer->headers.reset(curl_slist_append(nullptr, ("Content-Type: " + sent.contentType).c_str()));
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers.get());
  }
  curl_multi_add_handle(state_->multi.get(), handle);
  state_->transfers.push_back(std::move(transfer));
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
