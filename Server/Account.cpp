/*
 * Names the fields of the account records for the engine's reflection, through which the back end
 * writes all accounts as JSON and reads them back. The records nest, from Accounts through Account
 * to Score and Membership, so each has a description of its own.
 */
#include "Server/Account.h"

#include "Engine/Types.h"

namespace Server {

void Describe(Engine::TypeBuilder<Score>& type) {
    type.Field<&Score::at>().Field<&Score::value>().Field<&Score::metadata>();
}
void Describe(Engine::TypeBuilder<Membership>& type) {
    type.Field<&Membership::id>().Field<&Membership::start>().Field<&Membership::end>();
}
// A new field of Account must be listed here too, or it is back at its default after the accounts
// are reloaded.
void Describe(Engine::TypeBuilder<Account>& type) {
    type.Field<&Account::since>()
        .Field<&Account::refreshTokens>()
        .Field<&Account::identityTokens>()
        .Field<&Account::links>()
        .Field<&Account::profile>()
        .Field<&Account::profileVersion>()
        .Field<&Account::profileUpdated>()
        .Field<&Account::toldIds>()
        .Field<&Account::friendIds>()
        .Field<&Account::metrics>()
        .Field<&Account::records>()
        .Field<&Account::scores>()
        .Field<&Account::memberships>()
        .Field<&Account::readMails>()
        .Field<&Account::usedCodes>();
}
void Describe(Engine::TypeBuilder<Accounts>& type) { type.Field<&Accounts::byUser>().Field<&Accounts::lastNumber>(); }
static const Engine::Described<Score> score;
static const Engine::Described<Membership> membership;
static const Engine::Described<Account> account;
static const Engine::Described<Accounts> accounts;

}  // namespace Server
