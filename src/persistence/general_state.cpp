/*
 * Writes a snapshot as bytes, reads it back, and prepares snapshots for their next use in the
 * pool. All of it walks the members through ForEachSection, so that reading meets the sections in
 * the order in which they were written. ListSection decides whether a member is handled as a list
 * or as a single record.
 */
#include "persistence/general_state.h"

#include "persistence/general_state_pool.h"

namespace Ecs::Access {

using namespace ByteFormatter;

namespace {

class SectionSteps final : public ByteSteps {
 public:
  // Asks for the steps of all sections at once, in file order; MoveNext then hands them out one
  // section at a time.
  SectionSteps(const GeneralState& state, ByteWriter& writer) {
    ForEachSection(state, [&](const auto& section) { sections_.push_back(writer.Write(section)); });
  }

  bool MoveNext() override {
    if (next_ == sections_.size()) return false;
    current_ = std::move(sections_[next_++]);
    return true;
  }

 private:
  std::vector<std::unique_ptr<ByteSteps>> sections_;
  std::size_t next_ = 0;
};

}  // namespace

std::unique_ptr<ByteSteps> GeneralState::ToByte(ByteWriter& writer) const {
  return std::make_unique<SectionSteps>(*this, writer);
}

void GeneralState::FromByte(ByteReader& reader) {
  ForEachSection(*this, [&]<class Section>(Section& section) {
    if constexpr (ListSection<Section>)
      section = reader.ReadList<typename Section::value_type>();
    else
      section = reader.Read<Section>();
  });
}

void GeneralStatePool::OnCreated(const std::shared_ptr<GeneralState>& state) {
  constexpr std::size_t RecordsReady = 100;
  ForEachSection(*state, []<class Section>(Section& section) {
    if constexpr (ListSection<Section>) section.reserve(RecordsReady);
  });
}

void GeneralStatePool::OnDespawned(const std::shared_ptr<GeneralState>& state) {
  ForEachSection(*state, []<class Section>(Section& section) {
    // Clearing a vector keeps its memory, so the room reserved in OnCreated serves the next
    // snapshot too.
    if constexpr (ListSection<Section>)
      section.clear();
    else
      section = {};
  });
}

}  // namespace Ecs::Access
