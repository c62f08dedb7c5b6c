#pragma once

namespace Game::Services::StartOffers {

struct IStartOffersService {
  virtual ~IStartOffersService() = default;
  // Begins the row of offers that greets a player; it goes on as he takes or declines them.
  virtual void Display() = 0;
};

}  // namespace Game::Services::StartOffers
