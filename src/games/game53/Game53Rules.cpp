/*
 * Reads a round's row, tells whether it can be played, and turns it into streams of falling
 * things; the rest is the geometry of a fall. Kinds are written from 1 to 4 in the row but count
 * from 0 in Kind, so one is taken off or added wherever the two meet. MakeStreams relies on what
 * Fault checks: known kinds, one pace per stream and two speeds per kind.
 */
#include "games/game53/Game53Rules.h"

#include <algorithm>
#include <limits>

namespace game53 {

EXPOSE(Game53RoundConfig, Meteorite1Speed, Meteorite2Speed, Meteorite3Speed, Meteorite4Speed,
       MeteoriteType, MeteoriteRefresh, Meteorite1HP, ClickSpecialRightScore)

void Game53RoundConfig::Read(Columns& row) {
  row("Meteorite1Speed", Meteorite1Speed)("Meteorite2Speed", Meteorite2Speed);
  row("Meteorite3Speed", Meteorite3Speed)("Meteorite4Speed", Meteorite4Speed);
  row("MeteoriteType", MeteoriteType)("MeteoriteRefresh", MeteoriteRefresh);
  row("Meteorite1HP", Meteorite1HP)("ClickSpecialRightScore", ClickSpecialRightScore);
}

bool Game53RoundConfig::Brings(Kind kind) const {
  return std::ranges::find(MeteoriteType, static_cast<int>(kind) + 1) != MeteoriteType.end();
}

const std::vector<float>& Game53RoundConfig::SpeedOf(Kind kind) const {
  switch (kind) {
    case Kind::Rock:
      return Meteorite1Speed;
    case Kind::Ice:
      return Meteorite2Speed;
    case Kind::Gold:
      return Meteorite3Speed;
    case Kind::Capsule:
      break;
  }
  return Meteorite4Speed;
}

// An empty text means that the row can be played. The kinds are checked first, as the loop over
// the speeds turns each into a Kind.
std::string Game53RoundConfig::Fault() const {
  if (MeteoriteType.empty()) return "nothing falls";
  if (MeteoriteRefresh.size() != MeteoriteType.size()) return "each stream has one pace";
  bool hasTargets = false;
  for (const int type : MeteoriteType) {
    if (type < 1 || type > 4) return "there are four kinds";
    hasTargets |= type < 4;
  }
  if (!hasTargets) return "only capsules fall";
  for (const float pace : MeteoriteRefresh)
    if (pace < 0.3f) return "nobody can follow this pace";
  // The size is compared before front() and back(), which must not be called on an empty list.
  for (const int type : MeteoriteType)
    if (const std::vector<float>& speed = SpeedOf(static_cast<Kind>(type - 1));
        speed.size() != 2 || speed.front() < 0.8f || speed.front() > speed.back())
      return "a fall takes from the least to the greatest seconds, 0.8 at least";
  if (Brings(Kind::Rock) && (Meteorite1HP < 1 || Meteorite1HP > kMostHits))
    return "a rock takes one to three touches";
  return {};
}

std::vector<Stream> MakeStreams(const Game53RoundConfig& round, engine::Random& chance) {
  std::vector<Stream> streams;
  for (size_t i = 0; i < round.MeteoriteType.size(); ++i) {
    const int type = round.MeteoriteType[i];
    const Kind kind = static_cast<Kind>(type - 1);
    const std::vector<float>& speed = round.SpeedOf(kind);
    // The delay keeps kinds from starting together: kind 1 begins at once, kind 3 after 1 second.
    // The length of a fall is drawn once, so whatever follows in a stream falls equally fast.
    streams.push_back({kind, static_cast<float>(type - 1) * 0.5f, round.MeteoriteRefresh[i],
                       chance.Range(speed.at(0), speed.at(1))});
  }
  return streams;
}

// Not limited to the fall: a time before begins or after its end gives a place beyond from or to.
engine::Vec2 Way::At(double time) const {
  return from + (to - from) * (static_cast<float>(time - begins) / seconds);
}

float Nearest(const Way& one, const Way& other) {
  const double first = std::max(one.begins, other.begins);
  const double last = std::min(one.begins + one.seconds, other.begins + other.seconds);
  if (first >= last) return std::numeric_limits<float>::infinity();
  // Seen from the other, the one moves in a straight line, so the least distance is that of a line
  // from the origin. With apart (3, -2) and drift (0, 4), part is 8 / 16 = 0.5 and the distance 3.
  const engine::Vec2 apart = one.At(first) - other.At(first);
  const engine::Vec2 drift = one.At(last) - other.At(last) - apart;
  const float square = drift.x * drift.x + drift.y * drift.y;
  // Without drift the distance stays the same, and dividing by square would fail.
  const float part = square > 0 ? -(apart.x * drift.x + apart.y * drift.y) / square : 0;
  return (apart + drift * std::clamp(part, 0.f, 1.f)).Length();
}

int HitsOf(Kind kind, const Game53RoundConfig& round) {
  return kind == Kind::Rock ? round.Meteorite1HP : kind == Kind::Gold ? kMostHits : 1;
}

float AngleOf(engine::Vec2 from, engine::Vec2 to) {
  const engine::Vec2 way = to - from;
  // The quarter turn makes (0, -1) into (1, 0), so that a fall straight down counts as not turned.
  return engine::AngleOf({-way.y, way.x});
}

}  // namespace game53
