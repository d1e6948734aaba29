#pragma once

namespace Engine {

/// From now on, what the pool's workers would do is done at once by whoever asks. So a replay gets the same
/// results in the same frames, however fast these pass.
void WorkAtOnce(bool atOnce = true);
bool WorksAtOnce();

}  // namespace Engine
