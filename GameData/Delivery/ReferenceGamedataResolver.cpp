/*
 * Turns a readable name of a set into its key by asking the service, and remembers the answer.
 * FindKey serves both ends: it recognises a set that already has a key, and it cuts the key out of
 * the service's answer.
 */
#include "GameData/Delivery/ReferenceGamedataResolver.h"

#include "GameData/Delivery/Errors.h"

#include <algorithm>

namespace QARVO::Tolvar {

std::string_view FindKey(std::string_view text) {
    const auto isOfWord = [](char c) {
        return c == '_' || (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    };
    const auto isDigit = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); };
    for (auto word = text.begin(); word != text.end();) {
        const auto end = std::find_if_not(word, text.end(), isOfWord);
        // The word must be exactly 40 long, the length of a SHA-1 in hexadecimal. A run of 41
        // digits or one with a capital letter is passed over whole, not cut to fit.
        if (end - word == 40 && std::all_of(word, end, isDigit))
            return {word, end};
        word = std::find_if(end, text.end(), isOfWord);
    }
    return {};
}

GamedataIdentifier ReferenceGamedataResolver::Resolve(const GamedataIdentifier& set,
                                                      const Engine::CancellationToken& cancellation) {
    if (!FindKey(set.Key).empty())
        return set;
    if (const auto known = _cache.find(set.Key); known != _cache.end())
        return {set.Game, known->second};

    const std::string answer = _downloader->Download(URL::ForGamedataReference(_hostname, set), cancellation);
    const std::string key(FindKey(answer));  // alone: whatever stands around it would get into addresses
    if (key.empty()) {
        const std::string failure = "Failed resolving gamedata reference: " + set.Key + ", invalid hash: " + answer;
        _logger.Error(failure);
        throw ValidationException(failure);
    }
    // Only a valid key gets here, so a name that failed is asked for again next time.
    _cache[set.Key] = key;
    return {set.Game, key};
}

}  // namespace QARVO::Tolvar
