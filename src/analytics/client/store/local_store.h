#pragma once

#include <deque>
#include <optional>

#include "analytics/client/models/event_model.h"
#include "analytics/client/models/wire_models.h"
#include "analytics/client/store/dao.h"

// What the client keeps over a restart.
namespace Plugins::MvAnalytics {

// Tells of a row that cannot be read, which its finder deletes.
void WarnOfUnreadableRow(const std::string& table, const std::exception& error);

// What is stored as JSON, and is told the Id of its row.
template <class T>
concept IModel = std::same_as<decltype(T::Id), std::int64_t>;

// A queue in memory that a table mirrors.
template <IModel TModel>
class Repository {
 public:
  explicit Repository(Dao<JsonEntity>& dao) : dao_(dao) {}
  virtual ~Repository() = default;

  // The oldest first. A change of one is not stored.
  std::deque<TModel>& Models() { return models_; }
  int Count() const { return static_cast<int>(models_.size()); }

  // Loads what earlier runs have left. Rows that cannot be read are deleted.
  virtual void Initialize();
  // False when the model does not belong here, or when it could not be stored and is only in memory.
  virtual bool Enqueue(TModel model);
  // The oldest, or nothing.
  virtual std::optional<TModel> Dequeue();
  virtual void Clear();

 protected:
  // Raises a FormatError.
  virtual TModel ConvertEntityToModel(const JsonEntity& entity) const;
  virtual bool ValidateModelBeforeEnqueue(const TModel&) const { return true; }

 private:
  Dao<JsonEntity>& dao_;
  std::deque<TModel> models_;
};

extern template class Repository<MvRequestModel>;
extern template class Repository<MvEventModel>;

class RequestRepository final : public Repository<MvRequestModel> {
 public:
  using Repository::Repository;

 private:
  MvRequestModel ConvertEntityToModel(const RequestEntity& entity) const override;
};

// Events, with their segmentations in a table of their own.
class AbstractEventRepository : public Repository<MvEventModel> {
 public:
  AbstractEventRepository(Dao<EventEntity>& dao, SegmentDao& segmentDao)
      : Repository(dao), segmentDao_(segmentDao) {}

  void Initialize() override;
  bool Enqueue(MvEventModel model) override;
  // Its segmentation's row stays until the repository is cleared.
  std::optional<MvEventModel> Dequeue() override;
  void Clear() override;

 private:
  void LoadSegmentation(MvEventModel& model);

  SegmentDao& segmentDao_;
};

class ViewEventRepository final : public AbstractEventRepository {
 public:
  using AbstractEventRepository::AbstractEventRepository;

 private:
  bool ValidateModelBeforeEnqueue(const MvEventModel& model) const override {
    return model.Key == MvEventModel::ViewEvent;
  }
};

class NonViewEventRepository final : public AbstractEventRepository {
 public:
  using AbstractEventRepository::AbstractEventRepository;

 private:
  bool ValidateModelBeforeEnqueue(const MvEventModel& model) const override {
    return model.Key != MvEventModel::ViewEvent;
  }
};

// Counts the events of each key within a session.
class EventNumberInSameSessionHelper {
 public:
  static constexpr const char* NumberInSameSessionSegment = "numberInSameSession";

  explicit EventNumberInSameSessionHelper(EventNumberInSameSessionDao& dao) : dao_(dao) {}

  // Counts the event and gives it its number as a segment.
  void IncreaseNumberInSameSession(MvEventModel& event);
  void RemoveAllEvents() { dao_.RemoveAll(); }

 private:
  EventNumberInSameSessionDao& dao_;
};

namespace MvObjectDbHelper {

// The database of that number in the device's data folder; its tables are yet to be declared.
store::Database BuildDatabase(std::int64_t number);

}  // namespace MvObjectDbHelper

namespace ObjectDbUtils {

// A database beside the client's, for whoever has rows of their own to keep. It is built at the first call,
// without tables and not opened, and lasts as long as the device.
store::Database& Database();

}  // namespace ObjectDbUtils

// The client's database in the device's data folder, opened, with its queues loaded.
struct LocalStore {
  static constexpr std::int64_t DbNumber = 4;

  LocalStore();

  store::Database database;
  Dao<RequestEntity> requestDao{database, EntityType::Requests};
  Dao<EventEntity> viewEventDao{database, EntityType::ViewEvents};
  Dao<EventEntity> nonViewEventDao{database, EntityType::NonViewEvents};
  SegmentDao viewSegmentDao{database, EntityType::ViewEventSegments};
  SegmentDao nonViewSegmentDao{database, EntityType::NonViewEventSegments};
  Dao<ConfigEntity> configDao{database, EntityType::Configs};
  EventNumberInSameSessionDao eventNumberDao{database, EntityType::EventNumberInSameSessions};

  RequestRepository requests{requestDao};
  ViewEventRepository viewEvents{viewEventDao, viewSegmentDao};
  NonViewEventRepository nonViewEvents{nonViewEventDao, nonViewSegmentDao};
  EventNumberInSameSessionHelper eventNumbers{eventNumberDao};
};

}  // namespace Plugins::MvAnalytics
