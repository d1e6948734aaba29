#pragma once

#include "Engine/Platform/DateTime.h"
#include "Server/Account.h"

// How good somebody is just now, as far as a back end can tell: it hears only of his records, and of his multiplier.

namespace Server {

void KeepRecord(Account& account);
void KeepMultiplier(Account& account, std::int32_t multiplier);

/// What the best run of a usual week brings him, in points; 0 for who is unknown.
double FormOn(const Account& account, Engine::DateTime day);

}  // namespace Server
