/*
 * Keeps a list of live particles, each with its time of death on the system's own clock, which
 * advances in OnUpdate. Bursts, the steady rate, Emit and SetParticles all end in Add, which
 * enforces the limit. The earliest death is remembered, so that a frame in which nothing dies need
 * not search the list.
 */
#include "engine/particles/particle_system.h"

#include <algorithm>
#include <cmath>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

using types::Vector3;

// Apart from the device's own source: how much an effect sprays must not change what the rules draw.
struct Scatter {
  explicit Scatter(Device& device) : random(device.settings().seed) {}

  types::Random random;
};

Vector3 PointIn(const types::Bounds& box, types::Random& random) {
  // Extents reach from the centre to either side. The braces below evaluate left to right, which
  // fixes the order of the draws as x, y, z.
  const auto along = [&](float extent) { return random.Range(-extent, extent); };
  return box.center + Vector3{along(box.extents.x), along(box.extents.y), along(box.extents.z)};
}

Vector3 PointOn(const Mesh& mesh, types::Random& random) {
  const int first = 3 * random.Range(0, static_cast<int>(mesh.triangles.size()) / 3);
  const auto corner = [&](int index) { return mesh.vertices[mesh.triangles[first + index]]; };
  // A point on the edge opposite corner 0. A draw of 0.25 then leads half way to it, so a quarter
  // of the points fall into the nearer half, which has a quarter of the area.
  const Vector3 onEdge = types::Lerp(corner(1), corner(2), random.Value());
  // The root keeps the points from crowding in the corner.
  return types::Lerp(corner(0), onEdge, std::sqrt(random.Value()));
}

}  // namespace

ParticleRenderer& ParticleSystem::renderer() const { return *object().Get<ParticleRenderer>(); }

void ParticleSystem::EmitFrom(const types::Bounds& box) {
  box_ = box;
  // Birthplace prefers a mesh, so the box would have no effect while one is set.
  mesh_ = nullptr;
}

void ParticleSystem::EmitFrom(std::shared_ptr<Mesh> surface) {
  // Null is allowed and brings back the box.
  if (surface) surface->RequireWhole();
  mesh_ = std::move(surface);
}

void ParticleSystem::Play() {
  if (isEmitting_ || !IsActiveAndEnabled()) return;
  isEmitting_ = true;
  playedAt_ = time_;
  owed_ = 0;
  // Add would drop what exceeds the limit, so a larger burst would only loop in vain.
  for (int i = 0; i < std::min(burst_, maxParticles_); ++i) Emit();
}

void ParticleSystem::Clear() {
  live_.clear();
  nextDeath_ = Never;
}

void ParticleSystem::Emit(const EmitParams& params) {
  Add({.position = params.position ? *params.position : Birthplace(),
       .size = params.size3D.value_or(Vector3::One * params.size.value_or(size_)),
       .remainingLifetime = params.lifetime.value_or(lifetime_)});
}

int ParticleSystem::GetParticles(std::span<Particle> buffer) const {
  const std::size_t count = std::min(buffer.size(), live_.size());
  // Lifetimes are handed out as time left, which is what SetParticles takes back.
  for (std::size_t i = 0; i < count; ++i)
    buffer[i] = {live_[i].position, live_[i].size, static_cast<float>(live_[i].diesAt - time_)};
  return static_cast<int>(count);
}

void ParticleSystem::SetParticles(std::span<const Particle> particles) {
  Clear();
  for (const Particle& particle : particles) Add(particle);
}

void ParticleSystem::OnEnabled() {
  if (playsByItself_) Play();
}

void ParticleSystem::OnUpdate() {
  if (HasStopped()) return;
  const double seconds = Device::Current().clock().deltaTime();
  time_ += seconds;
  // Before emitting, so that the places of the dead can be filled in the same frame.
  if (time_ + Clock::Rounding >= nextDeath_) RemoveDead();
  if (isEmitting_) EmitAtRate(seconds);
}

void ParticleSystem::OnDisabled() {
  Stop();
  Clear();
}

void ParticleSystem::Add(const Particle& particle) {
  // Written as a negation so that NaN is refused as well.
  if (ParticleCount() >= maxParticles_ || !(particle.remainingLifetime > 0)) return;
  live_.reserve(static_cast<std::size_t>(maxParticles_));
  live_.push_back({particle.position, particle.size, time_ + particle.remainingLifetime});
  nextDeath_ = std::min(nextDeath_, live_.back().diesAt);
}

void ParticleSystem::RemoveDead() {
  // The same tolerance as in OnUpdate, so that the particle that led here does go.
  std::erase_if(live_, [&](const LiveParticle& live) { return live.diesAt <= time_ + Clock::Rounding; });
  nextDeath_ = Never;
  for (const LiveParticle& live : live_) nextDeath_ = std::min(nextDeath_, live.diesAt);
}

// For the seconds that have just passed.
void ParticleSystem::EmitAtRate(double seconds) {
  const double overdue = loops_ ? -Never : time_ - (playedAt_ + duration_);
  if (overdue >= -Clock::Rounding) Stop();
  // The part of this frame after the end, which must bring no births.
  const double sinceEnd = std::max(overdue, 0.0);
  owed_ += std::max(seconds - sinceEnd, 0.0) * rate_;
  // At rate 10, a frame of 0.25 seconds owes 2.5: two are born, aged 0.15 and 0.05 seconds, and
  // 0.5 is carried over.
  const double due = std::floor(owed_ + Clock::Rounding);
  // The whole number is taken off even when the limit leaves room for fewer, so missed births are
  // not made up later.
  owed_ -= due;
  // Each is as old as if it had been born on time, so that a long frame leaves what many short ones would.
  for (int younger = std::min(types::Truncate(due), maxParticles_ - ParticleCount()); younger-- > 0;)
    Emit({.lifetime = static_cast<float>(lifetime_ - sinceEnd - (owed_ + younger) / rate_)});
}

Vector3 ParticleSystem::Birthplace() const {
  types::Random& random = Device::Current().Part<Scatter>().random;
  const Vector3 local = mesh_ ? PointOn(*mesh_, random) : PointIn(box_, random);
  // In world space the point is fixed at birth; otherwise it stays relative to the object.
  return space_ == ParticleSpace::World ? object().TransformPoint(local) : local;
}

}  // namespace engine
