#pragma once

/// How often this thread has taken memory since its start. In a steady frame of the game that number stands
/// still.
long AllocationCount();
