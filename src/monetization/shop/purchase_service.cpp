/*
 * Keeps a list in the prefs of products that were paid for but are not yet in a saved game.
 * OnResult adds each successful purchase and hands it to the success action, if one is set;
 * SetSuccessAction replays the list to a new action, and ForgetSaved cuts off its front.
 */
#include "monetization/shop/purchase_service.h"

#include <algorithm>
#include <utility>

#include "core/utils/storage/player_prefs.h"
#include "io/json.h"
#include "types/log.h"

namespace Purchase::Services {
namespace {

constexpr const char* UnsavedKey = "UnsavedPurchases";

}  // namespace

void PurchaseService::Initialize() {
  // Subscribes before the store starts, so that results which arrive during its start are not
  // lost.
  results_.Set(
      purchase_.PurchaseResult().Subscribe([this](const PurchaseResult& result) { OnResult(result); }));
  purchase_.Initialize(database_.Get());
}

void PurchaseService::Dispose() {
  // IPurchase does not promise a Dispose, hence the cast.
  if (auto* disposable = dynamic_cast<inject::IDisposable*>(&purchase_)) disposable->Dispose();
  results_.Dispose();
}

void PurchaseService::SetSuccessAction(std::function<void(EProductName)> action) {
  successAction_ = std::move(action);
  if (!successAction_) return;
  // Unsaved returns a copy, so the action may change the stored list while this loop runs.
  for (const EProductName name : Unsaved()) successAction_(name);
}

void PurchaseService::ForgetSaved(std::size_t count) {
  const std::vector<EProductName> unsaved = Unsaved();
  // With three products noted, a count of 2 leaves the last one; a count of 5 is cut to 3 and
  // leaves none.
  Note({unsaved.begin() + std::min(count, unsaved.size()), unsaved.end()});
}

void PurchaseService::OnResult(const PurchaseResult& result) {
  if (!result.Success) return;
  const EProductName name = database_.GetProductById(result.ProductId).ProductName;
  std::vector<EProductName> unsaved = Unsaved();
  unsaved.push_back(name);
  // Noted before the action runs, so the product is kept even if the app ends during it. The same
  // product bought twice stands in the list twice.
  Note(unsaved);
  if (successAction_) successAction_(name);
}

std::vector<EProductName> PurchaseService::Unsaved() {
  try {
    return io::FromJson<std::vector<EProductName>>(prefs_.GetValue(UnsavedKey, std::string("[]")));
  } catch (const types::FormatError& error) {
    types::Log::Warning(types::Format("[PurchaseService] {0} is damaged: {1}", UnsavedKey, error.what()));
    // Clears the damaged list, so the next read starts from an empty one.
    Note({});
    return {};
  }
}

void PurchaseService::Note(const std::vector<EProductName>& unsaved) {
  if (unsaved.empty())
    prefs_.DeleteKey(UnsavedKey);
  else
    prefs_.SetValue(UnsavedKey, io::ToJson(unsaved));
  prefs_.Save();
}

}  // namespace Purchase::Services
