/*
 * Simulates contests against invented rivals without storing them: their scores are calculated
 * again from a seed and the part of the time that has passed. A contest gets that part from
 * partPassed() and passes it to rankAmongRivals(). The other functions take the finished ranking
 * or its ranks to find the player, shorten the list, and give names and prizes. They rely on
 * exactly one entrant being the player.
 */
#include "sample/server/handlers/Rivals.h"

#include "sample/server/handlers/Friends.h"

namespace sample {

std::vector<Entrant> rankAmongRivals(Game& game, double playerScore, int rivals, double best, double part, int seed)
{
    std::vector<Entrant> ranking{{game.player["user"]["id"], playerScore, true}};
    // A new generator for each call repeats the same draws, so a rival keeps its pace. The
    // unsigned product wraps around for large seeds.
    std::minstd_rand chance(unsigned(seed) * 7919 + 1);
    for (int i = 0; i < rivals; ++i) {
        // Strength falls evenly from 1 to just above 0.1; lateness is from 0.5 to 1.79. With best
        // 1000 and part 0.25, the first rival has 500 points at lateness 0.5, but 125 at 1.5.
        double strength = 1 - 0.9 * i / rivals, lateness = 0.5 + chance() % 130 / 100.;
        ranking.push_back({double(kFirstPerson + seed % 17 + i),
            5 * std::floor(best * strength * std::pow(part, lateness) / 5), false});
    }
    // A rival with the same score is ahead of the player.
    std::ranges::stable_sort(ranking, {}, [](auto& each) { return std::pair(-each.score, each.isPlayer); });
    // Equal scores still get different ranks, counted from 1.
    for (int rank = 0; auto& entrant : ranking)
        entrant.rank = ++rank;
    return ranking;
}

const Entrant& playerIn(const std::vector<Entrant>& ranking)
{
    // The ranking must contain the player, and must outlive the returned reference.
    return *std::ranges::find(ranking, true, &Entrant::isPlayer);
}

std::vector<Entrant> leadersAndAround(const std::vector<Entrant>& ranking, int leaders, int around)
{
    std::vector<Entrant> chosen;
    std::ranges::copy_if(ranking, std::back_inserter(chosen), [&, own = playerIn(ranking).rank](auto& each) {
        // With 3 leaders, 1 around and the player at rank 10, this keeps 1, 2, 3, 9, 10 and 11.
        // Overlaps aren't repeated.
        return each.rank <= leaders || std::abs(each.rank - own) <= around;
    });
    return chosen;
}

Json namesOf(Game& game, const Entrant& entrant)
{
    Json person = entrant.isPlayer ? game.player["user"] : personOf(game, int(entrant.id));
    std::string first = person.value("firstName", ""), last = person.value("lastName", "");
    return {{"firstName", first}, {"lastName", last}, {"fullName", last.empty() ? first : first + " " + last[0] + "."},
        {"profileImageUrl", person.value("imageUrl", Json())}};
}

double prizeOf(const std::vector<PrizeShare>& shares, int rank, double pool)
{
    // The first matching range counts. Ranks outside all ranges get 0.
    for (auto& each : shares)
        if (rank >= each.minRank && rank <= each.maxRank)
            return std::round(pool * each.share);
    return 0;
}

double partPassed(const Game& game, double start, double end)
{
    // `end` must be after `start`, as their difference is the divisor.
    return std::clamp((game.now() - start) / (end - start), 0., 1.);
}

} // namespace sample
