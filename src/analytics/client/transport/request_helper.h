#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <string>

#include "analytics/client/store/local_store.h"
#include "analytics/client/transport/mv_utils.h"
#include "rx/subscription.h"
#include "web/request.h"

namespace Plugins::MvAnalytics {

struct MvConfigModel;

struct MvResponse {
  // 0 where there is none.
  std::int64_t StatusCode = 0;
  std::string ErrorMessage = {};
  std::string Data = {};
  bool IsNetworkError = false;

  bool IsSuccess() const { return ErrorMessage.empty(); }
  std::string ToString() const;

  RECORD(MvResponse, (StatusCode), (ErrorMessage), (Data), (IsNetworkError))
};

// Sends the client's requests, and keeps those that fail where their senders ask for it. Answers come at the
// beginning of a later frame. Servers must pass the standard check of certificates. No failure is logged: an
// error in the log would make the next request.
class RequestMvHelper {
 public:
  using Answered = std::function<void(const MvResponse&)>;

  RequestMvHelper(const MvConfigModel& config, const IMvUtils& mvUtils, RequestRepository& requestRepo)
      : config_(config), mvUtils_(mvUtils), requestRepo_(requestRepo) {}

  // The identifier segments, which follow every path: "/device/user/location".
  std::string BuildRequestParams() const;

  // For the services. Only a failure of the network keeps a request; any HTTP status is an answer.
  void GetAsync(const std::string& uri, bool addToRequestQueue, Answered answered = nullptr);
  void PostAsync(const std::string& uri, std::string json, bool addToRequestQueue,
                 Answered answered = nullptr);
  void PutAsync(const std::string& uri, std::string json, bool addToRequestQueue,
                Answered answered = nullptr);
  // In the same way. An ArgumentOutOfRangeError for a type that does not exist.
  void ProcessRequest(MvRequestModel request, bool addToRequestQueue, Answered answered = nullptr);
  // The same with the body written as compact JSON.
  template <class Body>
  void SendRequestAsync(const std::string& uri, RequestType type, const Body& body, bool addToRequestQueue) {
    ProcessRequest(RequestNow(type, uri, CompactJson(body)), addToRequestQueue);
  }

  // For sessions. Whatever is no success is a failure and keeps the request; the answer then has only its
  // ErrorMessage, and otherwise only its Data.
  struct TaskOptions {
    bool withMvParams = true;
    bool addToRequestQueue = false;
    double timeLimitSeconds = web::Request{}.timeLimitSeconds;
  };
  void GetTaskAsync(const std::string& uri, TaskOptions options, Answered answered = nullptr);
  void PostTaskAsync(const std::string& uri, std::string json, TaskOptions options,
                     Answered answered = nullptr);

  // A queue that is exactly at its limit loses its oldest request first.
  void AddRequestToQueue(MvRequestModel request);
  // Sends each stored request once more, with the identifiers of this moment, and forgets it.
  void ProcessQueue();

  // Blocks until no request is under way. Those that still are after so many seconds end as failures of the
  // network.
  void Finish(double seconds);

 private:
  struct UnderWay {
    std::function<void(const web::Call&)> completed;
    rx::SerialSubscription call;
  };

  static MvRequestModel RequestNow(RequestType type, const std::string& uri,
                                   std::optional<std::string> json = {});
  void SendTask(MvRequestModel request, TaskOptions options, Answered answered);
  void Send(const MvRequestModel& request, const TaskOptions& options,
            std::function<void(const web::Call&)> completed);
  void Complete(std::list<UnderWay>::iterator request, const web::Call& call);

  const MvConfigModel& config_;
  const IMvUtils& mvUtils_;
  RequestRepository& requestRepo_;
  std::list<UnderWay> underWay_;
};

}  // namespace Plugins::MvAnalytics
