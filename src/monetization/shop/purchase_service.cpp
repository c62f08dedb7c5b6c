#include "monetization/shop/purchase_service.h"

#include <utility>

namespace Purchase::Services {

void PurchaseService::Initialize() {
  results_.Set(
      purchase_.PurchaseResult().Subscribe([this](const PurchaseResult& result) { OnResult(result); }));
  purchase_.Initialize(database_.Get());
}

void PurchaseService::Dispose() {
  if (auto* disposable = dynamic_cast<inject::IDisposable*>(&purchase_)) disposable->Dispose();
  results_.Dispose();
}

void PurchaseService::SetSuccessAction(std::function<void(EProductName)> action) {
  successAction_ = std::move(action);
  for (const EProductName name : std::exchange(kept_, {})) Deliver(name);
}

void PurchaseService::Deliver(EProductName name) {
  if (successAction_)
    successAction_(name);
  else
    kept_.push_back(name);
}

void PurchaseService::OnResult(const PurchaseResult& result) {
  if (result.Success) Deliver(database_.GetProductById(result.ProductId).ProductName);
}

}  // namespace Purchase::Services
