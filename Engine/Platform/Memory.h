#pragma once

namespace Engine {

/// Takes memory from the machine in large steps and pages from now on. For the first line of a program that soon fills
/// much of it: small pages, each handed out by itself, took a quarter of the game's start.
void TakeLargePages();

/// Hands back to the machine what has been freed. For moments when much has gone at once: it takes some milliseconds.
void ReturnFreeMemory();

}  // namespace Engine
