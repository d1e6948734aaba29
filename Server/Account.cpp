#include "Server/Account.h"

#include "Engine/Types.h"

namespace Server {

void Describe(Engine::TypeBuilder<Score>& type) {
    type.Field("at", &Score::at).Field("value", &Score::value).Field("metadata", &Score::metadata);
}
void Describe(Engine::TypeBuilder<Membership>& type) {
    type.Field("id", &Membership::id).Field("start", &Membership::start).Field("end", &Membership::end);
}
void Describe(Engine::TypeBuilder<Account>& type) {
    type.Field("since", &Account::since)
        .Field("refreshTokens", &Account::refreshTokens)
        .Field("identityTokens", &Account::identityTokens)
        .Field("links", &Account::links)
        .Field("profile", &Account::profile)
        .Field("profileVersion", &Account::profileVersion)
        .Field("profileUpdated", &Account::profileUpdated)
        .Field("toldIds", &Account::toldIds)
        .Field("friendIds", &Account::friendIds)
        .Field("metrics", &Account::metrics)
        .Field("records", &Account::records)
        .Field("scores", &Account::scores)
        .Field("memberships", &Account::memberships)
        .Field("readMails", &Account::readMails)
        .Field("usedCodes", &Account::usedCodes);
}
void Describe(Engine::TypeBuilder<Accounts>& type) {
    type.Field("byUser", &Accounts::byUser).Field("lastNumber", &Accounts::lastNumber);
}
static const Engine::Described<Score> score;
static const Engine::Described<Membership> membership;
static const Engine::Described<Account> account;
static const Engine::Described<Accounts> accounts;

}  // namespace Server
