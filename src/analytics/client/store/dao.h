#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "store/database.h"
#include "types/enums.h"

// The tables of the client's database and their rows.
namespace Plugins::MvAnalytics {

// The tables are called like these.
ENUM(EntityType, (ViewEvents, 0), (NonViewEvents, 1), (Requests, 2), (ViewEventSegments, 3),
     (NonViewEventSegments, 4), (Configs, 5), (EventNumberInSameSessions, 6))

// A row, which its Id tells from all others.
template <class T>
concept IEntity = types::DescribedRecord<T> && std::same_as<decltype(T::Id), std::int64_t>;

// A model in its stored form.
struct JsonEntity {
  std::int64_t Id = 0;
  std::string Json;

  friend bool operator==(const JsonEntity&, const JsonEntity&) = default;

  RECORD(JsonEntity, (Id), (Json))
};
using EventEntity = JsonEntity;
using RequestEntity = JsonEntity;
using ConfigEntity = JsonEntity;

struct SegmentEntity {
  std::int64_t Id = 0;
  std::string Json;
  std::int64_t EventId = 0;

  friend bool operator==(const SegmentEntity&, const SegmentEntity&) = default;

  RECORD(SegmentEntity, (Id), (Json), (EventId))
};

struct EventNumberInSameSessionEntity {
  std::int64_t Id = 0;
  std::string EventKey;
  int Number = 0;

  friend bool operator==(const EventNumberInSameSessionEntity&,
                         const EventNumberInSameSessionEntity&) = default;

  RECORD(EventNumberInSameSessionEntity, (Id), (EventKey), (Number))
};

// One table. It is declared by this object, which therefore comes before the database is opened.
template <IEntity T>
class Dao {
 public:
  Dao(store::Database& database, EntityType table) : database_(database), table_(types::TextOf(table)) {
    database.DeclareTable<T>(table_);
  }

  const std::string& Table() const { return table_; }
  bool IsOpen() const { return database_.IsOpen(); }

  bool Save(const T& entity) { return database_.Insert(table_, entity); }
  bool Update(const T& entity) { return database_.Update(table_, entity); }
  // The oldest first.
  std::vector<T> LoadAll() { return database_.Select<T>(table_); }
  void Remove(std::int64_t id) { database_.Delete(table_, id); }
  void RemoveAll() { database_.DeleteAll(table_); }
  std::int64_t GenerateNewId() { return database_.NewId(); }

 protected:
  std::vector<T> Where(std::string_view column, const types::Value& value) {
    return database_.Select<T>(table_, column, value);
  }

 private:
  store::Database& database_;
  std::string table_;
};

// The look-ups of these two raise an InvalidOperationError where they find several rows.

class SegmentDao final : public Dao<SegmentEntity> {
 public:
  using Dao::Dao;
  std::optional<SegmentEntity> GetByEventId(std::int64_t eventId);
  void RemoveByEventId(std::int64_t eventId);
};

class EventNumberInSameSessionDao final : public Dao<EventNumberInSameSessionEntity> {
 public:
  using Dao::Dao;
  std::optional<EventNumberInSameSessionEntity> GetByEventName(const std::string& eventKey);
};

}  // namespace Plugins::MvAnalytics
