#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/renderers.h"
#include "types/enums.h"
#include "types/maths.h"

namespace engine {

// What the positions of particles are relative to. Local ones go along with their system's object.
ENUM(ParticleSpace, (Local, 0), (World, 1))

struct Particle {
  types::Vector3 position;
  types::Vector3 size;
  // In scaled seconds.
  float remainingLifetime = 0;
};

// What is left out comes from the system.
struct EmitParams {
  std::optional<types::Vector3> position = std::nullopt;
  // The same along all axes, unless size3D is given.
  std::optional<float> size = std::nullopt;
  std::optional<types::Vector3> size3D = std::nullopt;
  std::optional<float> lifetime = std::nullopt;
};

// Emits particles and lets them age in scaled time; they stay where they are born. It stops and loses them
// when it is disabled. Systems on other objects, also below it, are not affected by anything here.
class ParticleSystem final : public Component {
 public:
  using Requires = ParticleRenderer;

  ParticleRenderer& renderer() const;
  // No more live at one time; further ones are not born.
  int maxParticles() const { return maxParticles_; }

  // Where particles are born, in the space of the object. The one that was set last counts.
  void EmitFrom(const types::Bounds& box);
  void EmitFrom(std::shared_ptr<Mesh> surface);
  const types::Bounds& box() const { return box_; }
  const std::shared_ptr<Mesh>& mesh() const { return mesh_; }

  // Begins with the burst and emits at its rate: for its duration, or without end when it loops. Nothing
  // happens when it is emitting already, or is disabled.
  void Play();
  // Emits no more; the particles live on.
  void Stop() { isEmitting_ = false; }
  void Clear();
  bool IsEmitting() const { return isEmitting_; }
  // It does not emit, and its last particle has died.
  bool HasStopped() const { return !isEmitting_ && live_.empty(); }

  // One particle, whether it plays or not.
  void Emit(const EmitParams& params = {});
  int ParticleCount() const { return static_cast<int>(live_.size()); }
  // As many as fit, the oldest first; tells how many.
  int GetParticles(std::span<Particle> buffer) const;
  // In place of the present ones. Those without lifetime are left out.
  void SetParticles(std::span<const Particle> particles);

  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

  RECORD(ParticleSystem, (playsByItself_), (duration_), (loops_), (burst_), (rate_), (lifetime_), (size_),
         (maxParticles_), (space_), (box_), (mesh_))

 private:
  // Particles keep their end, not their age, so that a meadow of them costs nothing while none dies.
  struct LiveParticle {
    types::Vector3 position;
    types::Vector3 size;
    double diesAt;
  };

  static constexpr double Never = std::numeric_limits<double>::infinity();

  void Add(const Particle& particle);
  void RemoveDead();
  void EmitAtRate(double seconds);
  types::Vector3 Birthplace() const;

  // Whenever it is enabled.
  bool playsByItself_ = false;
  float duration_ = 1;
  bool loops_ = false;
  int burst_ = 0;
  // Particles a second.
  float rate_ = 0;
  float lifetime_ = 1;
  float size_ = 1;
  int maxParticles_ = 100;
  ParticleSpace space_ = ParticleSpace::Local;
  types::Bounds box_;
  std::shared_ptr<Mesh> mesh_;

  bool isEmitting_ = false;
  // Seconds that it has been updated for, and when it began to play.
  double time_ = 0;
  double playedAt_ = 0;
  // The share of the next particle that the rate has brought together.
  double owed_ = 0;
  std::vector<LiveParticle> live_;
  double nextDeath_ = Never;
};

}  // namespace engine
