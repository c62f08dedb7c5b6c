/*
 * Runs processors nested in one another, each adding its letter and number before it calls the
 * chain for the rest and its letter again afterwards. The chain keeps its position between runs,
 * so a run starts where the last one stopped until it is reset.
 */
#include "core/utils/flow/processor_chain.h"

#include <gmock/gmock.h>

#include <string>

namespace {

using Chain = MvUtils::ProcessorChain::Impl::ProcessorChain<int, std::string>;

// Writes its letter and the request, hands the next number on, and writes its letter again when the others
// are done; or ends the run.
struct Processor : MvUtils::ProcessorChain::IProcessor<int, std::string> {
  explicit Processor(char letter, bool goesOn = true) : letter(letter), goesOn(goesOn) {}
  void DoProcess(int request, std::string& response,
                 MvUtils::ProcessorChain::IProcessorChain<int, std::string>& chain) override {
    response += letter + std::to_string(request);
    // Without a call to the chain the later processors do not run, and the closing letter is left
    // out too.
    if (!goesOn) return;
    chain.DoProcess(request + 1, response);
    response += letter;
  }

  char letter;
  bool goesOn;
};

std::string Answer(Chain& chain) {
  std::string response;
  chain.DoProcess(1, response);
  return response;
}

TEST(ProcessorChain, RunsEachProcessorWithinTheOneBefore) {
  Chain chain;
  EXPECT_EQ(Answer(chain), "");
  const auto first = std::make_shared<Processor>('a');
  chain.AddProcessor(first).AddProcessor(std::make_shared<Processor>('b')).AddProcessor(first);
  // The third addition is the same object as the first and has no effect; otherwise the text would
  // be a1b2a3aba.
  EXPECT_EQ(Answer(chain), "a1b2ba");
  EXPECT_EQ(Answer(chain), "");
  chain.Reset();
  EXPECT_EQ(Answer(chain), "a1b2ba");
}

TEST(ProcessorChain, StandsWhereAProcessorEndedTheRun) {
  Chain chain;
  chain.AddProcessor(std::make_shared<Processor>('a', false)).AddProcessor(std::make_shared<Processor>('b'));
  EXPECT_EQ(Answer(chain), "a1");
  // The position was left behind the first processor, so b starts this run and gets request 1.
  EXPECT_EQ(Answer(chain), "b1b");
  chain.Release();
  EXPECT_EQ(Answer(chain), "");
  chain.AddProcessor(std::make_shared<Processor>('c'));
  // Release has dropped the processors and also set the position back, or c would be passed over.
  EXPECT_EQ(Answer(chain), "c1c");
}

}  // namespace
