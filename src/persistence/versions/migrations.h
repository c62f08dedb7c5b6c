#pragma once

#include <algorithm>
#include <concepts>
#include <vector>

#include "core/utils/device/app_version.h"
#include "inject/service.h"
#include "persistence/bytes/byte_format.h"

inline namespace VersionExtensions {
inline bool IsLessThanOrEqual(const MvUtils::AppVersion::Version& a, const MvUtils::AppVersion::Version& b) {
  return a <= b;
}
}  // namespace VersionExtensions

// Rewrites the bytes that an older app has saved, before they are read.
namespace Game::Models::Persistence::Migration {

struct IDaoMigration {
  virtual ~IDaoMigration() = default;
  // The version is that of the app that wrote the bytes. Whether any migrator ran.
  virtual bool Migrate(const MvUtils::AppVersion::Version& storedVersion, ByteFormatter::Bytes& bytes) = 0;
};

struct IGeneralStateDaoMigration : Implements<IDaoMigration> {};

class ADaoMigrator {
 public:
  virtual ~ADaoMigrator() = default;
  // Of the first app that writes the new form.
  virtual MvUtils::AppVersion::Version Version() const = 0;
  // Must leave its own result as it is: an app that is killed before it notes its version migrates again.
  virtual ByteFormatter::Bytes Migrate(ByteFormatter::Bytes bytes) = 0;
};

// For the files of saved games: all that are bound to this class take part.
class AGeneralStateDaoMigrator : public ADaoMigrator {};

namespace Impls {

// Runs the migrators that are newer than the bytes, the oldest first.
template <std::derived_from<ADaoMigrator> TMigrator>
class ADaoMigration : public Implements<IDaoMigration> {
 public:
  bool Migrate(const MvUtils::AppVersion::Version& storedVersion, ByteFormatter::Bytes& bytes) override {
    bool hasMigrated = false;
    for (TMigrator* migrator : daoMigrators_) {
      if (IsLessThanOrEqual(migrator->Version(), storedVersion)) continue;
      bytes = migrator->Migrate(std::move(bytes));
      hasMigrated = true;
    }
    return hasMigrated;
  }

 protected:
  explicit ADaoMigration(std::vector<TMigrator*> migrators) : daoMigrators_(std::move(migrators)) {
    std::ranges::stable_sort(daoMigrators_, {}, &TMigrator::Version);
  }

 private:
  std::vector<TMigrator*> daoMigrators_;
};

class GeneralStateDaoMigration final
    : public Extends<ADaoMigration<AGeneralStateDaoMigrator>, IGeneralStateDaoMigration> {
 public:
  INJECT(GeneralStateDaoMigration(std::vector<AGeneralStateDaoMigrator*> migrators))
      : Extends(std::move(migrators)) {}
};

}  // namespace Impls
}  // namespace Game::Models::Persistence::Migration
