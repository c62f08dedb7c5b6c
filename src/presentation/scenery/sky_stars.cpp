/*
 * Makes a dome of stars out of particles and fades it through their material. Requests only set
 * flags; UpdateImmediately, which OnUpdate calls, first moves the dome to its target, then emits
 * the stars, then writes the alpha. The job computes each star from its index and the shared
 * settings alone and writes only its own slot, so the order in which the indices run does not
 * matter.
 */
#include "presentation/scenery/sky_stars.h"

#include <cmath>
#include <numbers>
#include <span>
#include <utility>

#include "core/values/vectors.h"
#include "engine/rendering/jobs.h"
#include "presentation/scenery/index_random.h"
#include "types/numbers.h"

namespace Game::Sky::Stars {
namespace {

constexpr int AlphaProperty = engine::Material::PropertyId("_Alpha");
// Nearly 28 hours. Nothing here replaces a star whose time has run out.
constexpr float StarLifetimeSec = 100000;

// Stars stand denser toward the zenith.
struct GenerateStarsPointsJob {
  void Execute(int index) const {
    // The draws come from one sequence, in the order size, angle, distance. Swapping them, or
    // adding one in between, gives a different sky.
    Utils::IndexRandom random(index);
    const float size = SizeAt(random.NextFloat());
    const double angle = random.NextFloat() * 2 * std::numbers::pi_v<float>;
    const float out = random.NextFloat();
    // A paraboloid: with radius 100 and out 0.5 the star is 50 from the axis and 100 - 25 = 75 up.
    // An out of 0 is the zenith, and one near 1 lies almost at height 0.
    emitParams[index] = {.position = types::Vector3{radius * out * static_cast<float>(std::cos(angle)),
                                                    radius - radius * out * out,
                                                    radius * out * static_cast<float>(std::sin(angle))},
                         .size = size,
                         .lifetime = StarLifetimeSec};
  }

  // The Hermite basis is of t itself, not of its place within its segment. 0 where no segment holds it.
  float SizeAt(float t) const {
    const float square = t * t;
    const float cube = square * t;
    for (std::size_t next = 1; next < starSizeCurve.size(); ++next) {
      const types::Curve::Key& from = starSizeCurve[next - 1];
      const types::Curve::Key& to = starSizeCurve[next];
      // A segment holds its end but not its start, so with keys at 0, 0.5 and 1 a t of 0.5 belongs
      // to the first segment.
      if (t <= from.time || t > to.time) continue;
      const float span = to.time - from.time;
      // With keys at 0 and 1, values 1 and 3 and flat tangents, a t of 0.5 weighs both values by
      // 0.5 and gives 2.
      return (2 * cube - 3 * square + 1) * from.value + (cube - 2 * square + t) * span * from.outTangent +
             (3 * square - 2 * cube) * to.value + (cube - square) * span * to.inTangent;
    }
    return 0;
  }

  std::span<const types::Curve::Key> starSizeCurve;
  float radius;
  std::span<engine::EmitParams> emitParams;
};

}  // namespace

void SkyStarsBehaviour::OnCreated() { skyStarsMaterial_ = skyParticleSystem->renderer().material(); }

void SkyStarsBehaviour::SetAlpha(float value) {
  const float alpha = types::Clamp01(value);
  // Compares with the last accepted value, not the last one asked for, so a slow fade in tiny
  // steps still gets through once the steps add up.
  if (std::abs(alpha - alphaValue_) < 0.0001f) return;
  alphaValue_ = alpha;
  waitApplyAlpha_ = true;
}

void SkyStarsBehaviour::UpdateImmediately() {
  if (target_) {
    const types::Vector3 center = target_->position();
    skyParticleSystem->object().position(::Game::Utils::NoY(center));
  }
  if (std::exchange(waitRegenerateSky_, false)) {
    std::vector<engine::EmitParams> stars(std::max(starsCount, 0));
    engine::RunJob(GenerateStarsPointsJob{starsSizeCurve.keys, radius, stars}, starsCount);
    for (const engine::EmitParams& star : stars) skyParticleSystem->Emit(star);
    skyParticleSystem->Play();
  }
  // The exchange comes first, so the request is used up even when there is no material to write
  // to.
  if (std::exchange(waitApplyAlpha_, false) && skyStarsMaterial_)
    skyStarsMaterial_->SetFloat(AlphaProperty, alphaValue_);
}

}  // namespace Game::Sky::Stars
