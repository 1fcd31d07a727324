#include "engine/core/calm.h"

#include "engine/core/time.h"

namespace engine {
namespace {

double since = 0;

}  // namespace

void Calm::End() { since = Time::SinceStart(); }
double Calm::Seconds() { return Time::SinceStart() - since; }

}  // namespace engine
