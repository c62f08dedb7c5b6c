#include "kits/countly.h"

#include "io/files.h"

namespace kits {

FakeCountly::FakeCountly(engine::Device& device) {
  const std::filesystem::path& content = device.settings().content;
  const std::filesystem::path folder = content / "remote-config";
  if (content.empty() || !std::filesystem::is_directory(folder)) return;
  auto& configs = remoteConfigs->configs.emplace();
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    configs.emplace(file.path().stem().string(), io::ReadText(file.path()));
  }
}

}  // namespace kits
