#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// The bridge to the Android side of the app: device.phone().android(). No such side runs here. The bridge
// writes down what is asked of it, and whoever runs the game says what a call does.
class Android {
 public:
  // "android_id", say. Empty for a setting that the phone does not have.
  std::string SecureSetting(std::string_view name) const;

  // What the method does from now on: raise an error, or answer with a message (objects/messages.h).
  void Implement(const std::string& className, const std::string& method, std::function<void()> body);
  // In order: "new a.b.Class", "a.b.Class.method", "release a.b.Class".
  const std::vector<std::string>& calls() const { return calls_; }

 private:
  friend class AndroidObject;

  std::map<std::string, std::string, std::less<>> secure_{{"android_id", "0123456789abcdef"}};
  std::map<std::string, std::function<void()>> methods_;
  std::vector<std::string> calls_;
};

// An object on the Android side, which is released when this one goes.
class AndroidObject {
 public:
  AndroidObject(Android& android, std::string className);
  ~AndroidObject();
  AndroidObject(const AndroidObject&) = delete;
  AndroidObject& operator=(const AndroidObject&) = delete;

  // Raises what the method raises.
  void Call(const std::string& method);

 private:
  Android& android_;
  std::string className_;
};

}  // namespace engine
