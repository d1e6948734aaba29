/*
 * Simulates players of different habits over eight weeks against the back end's rivals and checks
 * how often they win. Play joins the week's group, draws days and runs at random, reports through
 * Tell after each run, and returns the place along with two measures of how good the best run was.
 * The test leaves out the first week and sorts the others by those measures. Clock, back end and
 * random numbers belong to one player each.
 */
#include "Engine/Json/Json.h"
#include "Engine/Json/JsonMake.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

namespace Server {
namespace {

using Engine::DateTime;
using Engine::MakeDict;

struct Habits {
    const char* name;
    double daily;     // the chance that he plays on a day
    double runsADay;  // then
    double learns;    // by how much he gets better in his first week; later less and less
    int runsBefore;   // of which this back end never heard
    int multiplier;
    double usual;   // a run of his, before it is multiplied
    // With 0.6 and 7500 as the usual score, two runs in three fall between about 4100 and 13700.
    double spread;  // two runs out of three lie within e to this power of it
};
constexpr Habits eachKind[] = {{"a keen newcomer", 0.95, 12, 0.25, 0, 2, 3750, 0.6},
                               {"plays in the evening", 0.85, 5, 0.12, 0, 2, 3750, 0.6},
                               {"plays now and then", 0.45, 3, 0.05, 0, 2, 3750, 0.6},
                               {"is soon caught", 0.6, 5, 0.1, 0, 1, 500, 0.6},
                               {"runs for seconds or a quarter of an hour", 0.9, 7, 0.05, 0, 2, 3750, 1.5},
                               {"has played for years", 0.85, 6, 0.0, 1500, 30, 6750, 0.6}};

/// Plays week after week against the back end's rivals, who hear of him what the game tells.
class Player {
public:
    // Earlier runs set his record without a word to the back end, which first hears of it after
    // his next run. The habits are kept by reference and must outlive the player.
    Player(const Habits& habits, unsigned seed) : _habits(habits), _chance(seed) {
        for (int run = 0; run < _runs; ++run)
            _record = std::max(_record, Score(_multiplier * _usual));
        _token = *Ask("POST", "/v1.0/auth/register")->GetString("idToken");
    }

    struct Week {
        int place;
        double quality;  // of his best run; 1 is what such a week usually brings
        double outdoes;  // his record until then, so many times
    };
    Week Play() {
        _clock.Set(_morning);
        const double record = _record;
        Ask("POST", "/v2.0/tournament/group", MakeDict({{"tournamentId", "cz"}}));
        std::vector<double> usual;  // score of each run
        double best = 0.0;
        for (int day = 0; day < 7; ++day, _clock.Set(_morning = _morning.AddDays(1))) {
            // The last day is played in any case if the week has no run yet; without one, the
            // quality returned would be 0 divided by 0.
            if (Draw() > _habits.daily && (day < 6 || !usual.empty()))
                continue;
            const int runs = std::max(1, std::poisson_distribution<int>(_habits.runsADay)(_chance));
            for (int run = 0; run < runs; ++run) {
                _clock.Advance(Engine::TimeSpan::Minutes(3));
                // Noted before Tell, which may raise the multiplier, so that BestOfMost later
                // replays the run under the conditions it had.
                usual.push_back(_multiplier * _usual);
                best = std::max(best, Score(usual.back()));
                Tell(best);
            }
        }
        // At 3750 and 0.25 the usual score grows to 4687.5 after the first week and, with 0.1875
        // left, to about 5566 after the second.
        _usual *= 1.0 + _learns;
        _learns *= 0.75;
        // This is one second before midnight on Sunday, since _morning is already the next Monday
        // and PlaceOf must still ask within the finished week.
        _clock.Set(_morning.AddSeconds(-1));
        return {PlaceOf(best), best / BestOfMost(usual), best / record};
    }

private:
    double Draw() { return std::uniform_real_distribution<double>()(_chance); }
    double Score(double usual) {
        return usual * std::exp(_habits.spread * std::normal_distribution<double>()(_chance));
    }
    // Tells what the same runs would usually have brought: it draws the whole week 41 times and
    // takes the median of the bests. It shares its random numbers with the runs, so another count
    // changes the later weeks of that seed.
    double BestOfMost(const std::vector<double>& usual) {
        std::vector<double> bests(41);
        for (double& best : bests)
            for (const double each : usual)
                best = std::max(best, Score(each));
        std::ranges::nth_element(bests, bests.begin() + 20);
        return bests[20];
    }
    void Tell(double best) {
        _record = std::max(_record, best);
        ++_runs;
        // At multiplier 1 a run adds 1/26.6, so the 27th raises it; at 29 it takes 66 runs. What
        // goes beyond 1 is dropped.
        _progress += 1.0 / (28.0 * (0.9 + 0.05 * _multiplier));  // mission sets get longer
        if (_progress > 1.0 && _multiplier < 30) {
            ++_multiplier;
            _progress = 0.0;
        }
        Ask("POST", "/v1.0/metrics",
            MakeDict({{"metrics", MakeDict({{"0", MakeDict({{"id", 0}, {"value", static_cast<std::int64_t>(_record)}})},
                                            {"1", MakeDict({{"id", 1}, {"value", _runs}})}})}}));
    }
    int PlaceOf(double best) {
        int place = 1;
        const auto group = Ask("GET", "/v2.0/tournament/group")->GetDict("group");
        // Three entries above his best give place 4; a tie counts in his favour.
        for (const Engine::Value& each : *group->GetList("players"))
            place += static_cast<double>(each.Dict()->GetDict("scores")->GetInt64("current")) > best;
        return place;
    }
    std::shared_ptr<Engine::JsonDict> Ask(const char* method, const char* path,
                                          const std::shared_ptr<Engine::JsonDict>& body = nullptr) {
        const auto answer = _backEnd.Answer({method,
                                             std::string(BackEndOfATest::Address) + path,
                                             {{"Authorization", "Bearer " + _token}},
                                             body ? *Engine::WriteJson(*body) : ""});
        EXPECT_EQ(answer.status, 200) << path;
        return Engine::ReadJson(answer.body).value.Dict();
    }

    const Habits& _habits;
    std::mt19937 _chance;
    int _multiplier = _habits.multiplier;
    double _progress = 0.0;  // towards the next one
    int _runs = _habits.runsBefore;
    double _usual = _habits.usual;
    double _learns = _habits.learns;
    double _record = 0.0;
    DateTime _morning = *DateTime::From(2026, 6, 1, 0, 0, 0, Engine::DateTimeKind::Utc);
    Engine::ChosenClock _clock{_morning};
    // 1e8 seconds are over three years, so the one token from the registration lasts through the
    // eight weeks.
    BackEnd _backEnd{BackEndOfATest::Content(), "", {.secondsOfIdentityTokens = 1e8}};
    std::string _token;
};

TEST(Tournament, IsWonByAVeryGoodRunAndNotByAnyRun) {
    for (const Habits& habits : eachKind) {
        double ordinary = 0, won = 0, among = 0, veryGood = 0, wonByIt = 0;
        for (unsigned seed = 1; seed <= 40; ++seed) {
            Player player(habits, seed);
            player.Play();  // against rivals who don't know him yet
            for (int number = 2; number <= 8; ++number) {
                const auto [place, quality, outdoes] = player.Play();
                // There are 280 weeks for each kind, 40 players times 7; those with a quality from
                // 1.25 up to 1.5 go into neither count.
                if (quality < 1.25) {
                    ++ordinary;
                    won += place == 1;
                    among += place >= 2 && place <= 6;
                } else if (quality >= 1.5) {
                    ++veryGood;
                    wonByIt += place == 1;
                }
                if (outdoes >= 1.7)
                    EXPECT_EQ(place, 1) << habits.name << ", week " << number;
            }
        }
        // With 200 ordinary weeks he must win fewer than 70 and come second to sixth in more than
        // 120.
        EXPECT_LT(won / ordinary, 0.35) << habits.name;
        EXPECT_GT(among / ordinary, 0.6) << habits.name;
        EXPECT_GT(wonByIt / veryGood, 0.6) << habits.name;
    }
}

}  // namespace
}  // namespace Server
