#pragma once

#include "Engine/Platform/DateTime.h"
#include "Server/Account.h"

// How good somebody is, as far as a back end can tell: it hears only of his records.

namespace Server {

void KeepRecord(Account& account);

/// What he can do in a very good run, in points; 0 in his first week. It stays the same from Monday to Sunday: so
/// whoever outdoes himself in a week leads it, and stays ahead.
double FormOn(const Account& account, Engine::DateTime day);

}  // namespace Server
