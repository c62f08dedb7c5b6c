/*
 * Keeps the client's requests and events in database tables so that they survive a restart. Each
 * repository mirrors a table with a queue in memory: it is filled at the start, and adding or
 * taking an entry changes both. Events also keep their segmentation in a second table, linked by
 * the event's id. Rows that cannot be read are logged and deleted, so that one bad row does not
 * stop the rest from loading. The database has to be open before the queues are filled.
 */
#include "analytics/client/store/local_store.h"

#include <fmt/format.h>

#include <climits>

#include "engine/device/device.h"
#include "types/log.h"

namespace Plugins::MvAnalytics {
namespace {

template <IModel TModel>
TModel ModelOf(const auto& entity) {
  // The row's id replaces whatever the JSON says, because Dequeue deletes by it.
  auto model = ReadJsonObject<TModel>(entity.Json);
  model.Id = entity.Id;
  return model;
}

// A database of its own, under a number of its own, reached through ObjectDbUtils.
struct SpareDatabase {
  static constexpr std::int64_t DbNumber = 1;

  store::Database database = MvObjectDbHelper::BuildDatabase(DbNumber);
};

}  // namespace

void WarnOfUnreadableRow(const std::string& table, const std::exception& error) {
  types::Log::Warning(
      fmt::format("[MvAnalytics] An unreadable row of {} is deleted: {}", table, error.what()));
}

// --- tables

std::optional<SegmentEntity> SegmentDao::GetByEventId(std::int64_t eventId) {
  std::vector<SegmentEntity> rows = Where("EventId", eventId);
  if (rows.size() > 1) {
    throw types::InvalidOperationError(
        fmt::format("Only one or zero segment can be assigned to entity with id {}. {} segments found.",
                    eventId, rows.size()));
  }
  if (rows.empty()) return {};
  return std::move(rows.front());
}

void SegmentDao::RemoveByEventId(std::int64_t eventId) {
  // Deletes all matching rows, so it also clears up the duplicates that GetByEventId refuses.
  for (const SegmentEntity& row : Where("EventId", eventId)) Remove(row.Id);
}

std::optional<EventNumberInSameSessionEntity> EventNumberInSameSessionDao::GetByEventName(
    const std::string& eventKey) {
  std::vector<EventNumberInSameSessionEntity> rows = Where("EventKey", eventKey);
  if (rows.size() > 1) {
    throw types::InvalidOperationError(
        fmt::format("Only one or zero event can be assigned to entity with key {}. {} events found.",
                    eventKey, rows.size()));
  }
  if (rows.empty()) return {};
  return std::move(rows.front());
}

// --- queues

template <IModel TModel>
void Repository<TModel>::Initialize() {
  // Rows come oldest first, which restores the order of the queue. LoadAll returns a list of its
  // own, so deleting a row inside the loop does not disturb it.
  for (const JsonEntity& entity : dao_.LoadAll()) {
    try {
      TModel model = ConvertEntityToModel(entity);
      if (ValidateModelBeforeEnqueue(model)) models_.push_back(std::move(model));
    } catch (const types::FormatError& error) {
      WarnOfUnreadableRow(dao_.Table(), error);
      dao_.Remove(entity.Id);
    }
  }
}

template <IModel TModel>
bool Repository<TModel>::Enqueue(TModel model) {
  if (!ValidateModelBeforeEnqueue(model)) return false;
  JsonEntity entity{dao_.GenerateNewId(), StoredJson(model)};
  // The model needs the row's id before it is queued, or Dequeue could not find the row to delete.
  model.Id = entity.Id;
  // Queued before it is saved: if saving fails, the result is false, but the model stays in the
  // queue for this run.
  models_.push_back(std::move(model));
  if (dao_.Save(entity)) return true;
  // What the game still records while it ends finds the database closed, which is nobody's mistake.
  if (!dao_.IsOpen()) return false;
  // Errors go to the log services, which are not to have the Android id of a session's begin.
  if constexpr (std::same_as<TModel, MvRequestModel>) entity.Json = "(withheld)";
  types::Log::Error("Request entity save failed, entity: " + types::FieldsText(entity));
  return false;
}

template <IModel TModel>
std::optional<TModel> Repository<TModel>::Dequeue() {
  if (models_.empty()) return {};
  TModel oldest = std::move(models_.front());
  models_.pop_front();
  // The row goes as soon as the model is taken, so a caller that fails with it has to enqueue it
  // again.
  dao_.Remove(oldest.Id);
  return oldest;
}

template <IModel TModel>
void Repository<TModel>::Clear() {
  models_.clear();
  dao_.RemoveAll();
}

template <IModel TModel>
TModel Repository<TModel>::ConvertEntityToModel(const JsonEntity& entity) const {
  return ModelOf<TModel>(entity);
}

// The template's bodies are in this file, so a repository for another model needs its own line
// here.
template class Repository<MvRequestModel>;
template class Repository<MvEventModel>;

MvRequestModel RequestRepository::ConvertEntityToModel(const RequestEntity& entity) const {
  MvRequestModel model = Repository::ConvertEntityToModel(entity);
  // JSON can be well formed and still hold no address or an unknown method. Raising a FormatError
  // puts it on a par with unreadable text, for which Initialize deletes the row. The range test
  // relies on Get being the lowest method and Put the highest.
  if (model.RequestUrl.empty() || model.RequestType < RequestType::Get ||
      model.RequestType > RequestType::Put)
    throw types::FormatError("It is no request that could be sent");
  return model;
}

void AbstractEventRepository::Initialize() {
  // The base fills the queue first, as the segmentations are then looked up by the loaded events'
  // ids.
  Repository::Initialize();
  for (MvEventModel& model : Models()) LoadSegmentation(model);
}

bool AbstractEventRepository::Enqueue(MvEventModel model) {
  if (!Repository::Enqueue(std::move(model))) return false;
  // The base has just put the event at the back, now with its id. If the base reports failure, no
  // segment row is written.
  MvEventModel& stored = Models().back();
  if (std::optional<SegmentModel>& segmentation = stored.Segmentation) {
    segmentation->Id = segmentDao_.GenerateNewId();
    // The last field links the row to its event: event 7 with segment 8 gives a row with Id 8 and
    // EventId 7.
    segmentDao_.Save({segmentation->Id, StoredJson(*segmentation), stored.Id});
  }
  return true;
}

std::optional<MvEventModel> AbstractEventRepository::Dequeue() {
  std::optional<MvEventModel> model = Repository::Dequeue();
  if (model) LoadSegmentation(*model);
  return model;
}

void AbstractEventRepository::Clear() {
  Repository::Clear();
  segmentDao_.RemoveAll();
}

// Without a good row the event keeps the segmentation that its own row holds.
void AbstractEventRepository::LoadSegmentation(MvEventModel& model) {
  try {
    // With no row, the event is left as it is.
    if (const auto row = segmentDao_.GetByEventId(model.Id)) model.Segmentation = ModelOf<SegmentModel>(*row);
  } catch (const types::Error& error) {
    WarnOfUnreadableRow(segmentDao_.Table(), error);
    // Removes by event and not by row, since the error may come from several rows for one event.
    segmentDao_.RemoveByEventId(model.Id);
  }
}

void EventNumberInSameSessionHelper::IncreaseNumberInSameSession(MvEventModel& event) {
  std::optional<EventNumberInSameSessionEntity> row = dao_.GetByEventName(event.Key);
  if (row) {
    // Stops at the largest int, where another increment would overflow.
    if (row->Number < INT_MAX) ++row->Number;
    dao_.Update(*row);
  } else {
    // The first "shop" event creates a row with 1 and the second raises it to 2; the event carries
    // that number as a segment.
    row = {dao_.GenerateNewId(), event.Key, 1};
    dao_.Save(*row);
  }
  event.SetSegment(NumberInSameSessionSegment, row->Number);
}

// --- databases

store::Database MvObjectDbHelper::BuildDatabase(std::int64_t number) {
  return {engine::Device::Current().settings().persistentData, number};
}

store::Database& ObjectDbUtils::Database() {
  return engine::Device::Current().Part<SpareDatabase>().database;
}

LocalStore::LocalStore() : database(MvObjectDbHelper::BuildDatabase(DbNumber)) {
  // The tables must be declared before this, which members do as they are built, ahead of the
  // constructor's body. The queues load afterwards because they read from the open database.
  database.Open();
  requests.Initialize();
  viewEvents.Initialize();
  nonViewEvents.Initialize();
}

}  // namespace Plugins::MvAnalytics
