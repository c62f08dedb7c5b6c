/*
 * Turns requests into web calls and their ends into answers. Services go through ProcessRequest
 * and sessions through SendTask, which differ in what counts as a failure; both hand Send a
 * completion that may put the request in the stored queue. Send keeps each call in underWay_ until
 * Complete takes it out and runs that completion. ProcessQueue feeds stored requests back through
 * ProcessRequest, and Finish ends whatever is left in underWay_.
 */
#include "analytics/client/transport/request_helper.h"

#include "analytics/client/settings.h"
#include "types/log.h"
#include "web/address.h"
#include "web/network.h"

namespace Plugins::MvAnalytics {
namespace {

// Answers are read within a frame, and the service has little to say.
constexpr std::size_t MaxAnswerBytes = 256 << 10;

web::Method MethodOf(RequestType type) {
  switch (type) {
    case RequestType::Get:
      return web::Method::Get;
    case RequestType::Post:
      return web::Method::Post;
    case RequestType::Put:
      return web::Method::Put;
  }
  // Reached only by a value that none of the cases names; the error comes before Send has entered
  // anything in underWay_.
  const std::string text = types::TextOf(type);
  throw types::ArgumentOutOfRangeError("requestType", text, "Unhandled RequestType." + text);
}

}  // namespace

std::string MvResponse::ToString() const {
  return types::FieldsText(*this) + ", IsSuccess: " + types::TextOf(IsSuccess());
}

std::string RequestMvHelper::BuildRequestParams() const {
  std::string segments;
  // Base parameters d, 7 and - become "/d/7/-". The names are dropped, so only the order tells the
  // values apart.
  for (const auto& [name, value] : mvUtils_.GetBaseParams())
    segments += '/' + web::PathSegment(value.ToText());
  return segments;
}

MvRequestModel RequestMvHelper::RequestNow(RequestType type, const std::string& uri,
                                           std::optional<std::string> json) {
  return {type, uri, std::move(json), engine::Device::Current().clock().UtcNow()};
}

// --- requests of the services

void RequestMvHelper::GetAsync(const std::string& uri, bool addToRequestQueue, Answered answered) {
  ProcessRequest(RequestNow(RequestType::Get, uri), addToRequestQueue, std::move(answered));
}

void RequestMvHelper::PostAsync(const std::string& uri, std::string json, bool addToRequestQueue,
                                Answered answered) {
  ProcessRequest(RequestNow(RequestType::Post, uri, std::move(json)), addToRequestQueue, std::move(answered));
}

void RequestMvHelper::PutAsync(const std::string& uri, std::string json, bool addToRequestQueue,
                               Answered answered) {
  ProcessRequest(RequestNow(RequestType::Put, uri, std::move(json)), addToRequestQueue, std::move(answered));
}

void RequestMvHelper::ProcessRequest(MvRequestModel request, bool addToRequestQueue, Answered answered) {
  std::optional<MvRequestModel> replay;
  // Copied as it came, without the identifier segments, because Send adds those to its own copy of
  // the address. ProcessQueue can thus add the ones of its own moment without doubling them.
  if (addToRequestQueue) replay = request;
  Send(request, {},
       [this, replay = std::move(replay), answered = std::move(answered)](const web::Call& call) {
         if (call.IsNetworkError() && replay) AddRequestToQueue(*replay);
         if (!answered) return;
         answered(call.IsNetworkError() ? MvResponse{.ErrorMessage = "Network error", .IsNetworkError = true}
                                        : MvResponse{call.Status(), call.Error(), call.Body()});
       });
}

// --- requests of sessions

void RequestMvHelper::GetTaskAsync(const std::string& uri, TaskOptions options, Answered answered) {
  SendTask(RequestNow(RequestType::Get, uri), options, std::move(answered));
}

void RequestMvHelper::PostTaskAsync(const std::string& uri, std::string json, TaskOptions options,
                                    Answered answered) {
  SendTask(RequestNow(RequestType::Post, uri, std::move(json)), options, std::move(answered));
}

void RequestMvHelper::SendTask(MvRequestModel request, TaskOptions options, Answered answered) {
  Send(request, options, [=, this](const web::Call& call) {
    MvResponse response;
    // Whole division takes 200 to 299 as success. Otherwise the error text must not stay empty, as
    // IsSuccess looks at nothing else: a 404 without one becomes "HTTP status 404".
    if (call.Status() / 100 == 2)
      response.Data = call.Body();
    else
      response.ErrorMessage =
          call.Error().empty() ? "HTTP status " + std::to_string(call.Status()) : call.Error();
    // Made anew, so the stored request bears the time of its failure; ProcessRequest stores the
    // time it was first made.
    if (!response.IsSuccess() && options.addToRequestQueue)
      AddRequestToQueue(RequestNow(request.RequestType, request.RequestUrl, request.RequestData));
    if (answered) answered(response);
  });
}

// --- the stored requests

void RequestMvHelper::AddRequestToQueue(MvRequestModel request) {
  if (requestRepo_.Count() == config_.StoredRequestLimit) requestRepo_.Dequeue();
  requestRepo_.Enqueue(std::move(request));
}

void RequestMvHelper::ProcessQueue() {
  types::Log::Info("[RequestMvHelper] Process queue, requests: " + std::to_string(requestRepo_.Count()));
  // Dequeue takes the request out before it is sent, and false keeps a new failure from putting it
  // back, so the loop ends when the queue is empty.
  while (std::optional<MvRequestModel> request = requestRepo_.Dequeue())
    ProcessRequest(std::move(*request), false);
}

// --- the way out

void RequestMvHelper::Send(const MvRequestModel& request, const TaskOptions& options,
                           std::function<void(const web::Call&)> completed) {
  web::Request sent{.method = MethodOf(request.RequestType),
                    .url = request.RequestUrl,
                    .resendsBody = true,
                    .timeLimitSeconds = options.timeLimitSeconds,
                    .maxAnswerBytes = MaxAnswerBytes};
  // They belong to the path, so they come before a query.
  if (options.withMvParams)
    sent.url.insert(std::min(sent.url.find('?'), sent.url.size()), BuildRequestParams());
  if (sent.method != web::Method::Get) {
    sent.contentType = "application/json";
    sent.body = request.RequestData.value_or("");
  }

  // It joins the others only once it is on its way.
  std::list<UnderWay> started(1);
  // Splicing moves the list node itself, so this iterator still points to the entry in underWay_
  // when the callback uses it. Should web::Send raise an error, the entry dies with the local
  // list.
  const auto entry = started.begin();
  entry->completed = std::move(completed);
  entry->call.Set(
      web::Send(std::move(sent), [this, entry](const web::Call& call) { Complete(entry, call); }));
  underWay_.splice(underWay_.end(), started);
}

void RequestMvHelper::Complete(std::list<UnderWay>::iterator request, const web::Call& call) {
  // The completion is moved out first because erasing destroys the entry that holds it. It runs
  // last, so that it finds underWay_ without this request and may itself send another.
  const auto completed = std::move(request->completed);
  underWay_.erase(request);
  completed(call);
}

void RequestMvHelper::Finish(double seconds) {
  engine::Device::Current().Part<web::Network>().WaitUntil([this] { return underWay_.empty(); }, seconds);
  web::Call aborted;
  aborted.Abort();
  // The end of one may start another, which ends in the same way.
  while (!underWay_.empty()) Complete(underWay_.begin(), aborted);
}

}  // namespace Plugins::MvAnalytics
