#pragma once

namespace Engine {

/// Hands back to the machine what has been freed. For moments when much has gone at once: it takes some milliseconds.
void ReturnFreeMemory();

}  // namespace Engine
