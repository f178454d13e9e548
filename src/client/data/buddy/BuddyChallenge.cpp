/*
 * Finds the enemy to fight now by spending the goal's total damage on the waves in order.
 */
#include "data/buddy/BuddyChallenge.h"

#include "common/utils/ListSearch.h"

std::pair<int, double> EnemyBuddyGoal::currentWaveState() const
{
    int defeated = 0;
    double health = 0;
    for (auto wave : presentIn(waves)) {
        health += wave->health;
        // With waves of 100 and 50 health, a progress of 120 gives one defeated and 30 left;
        // exactly 100 already defeats the first.
        if (health > progress)
            return {defeated, health - progress};
        ++defeated;
    }
    return {defeated, 0};
}

Ref<BuddyEnemyWave> EnemyBuddyGoal::currentWave() const
{
    auto all = presentIn(waves);
    auto index = size_t(wavesDefeated());
    return index < all.size() ? all[index] : nullptr;
}

Ref<EnemyBuddyGoal> BuddyChallenge::getEnemyGoal() const
{
    auto enemies = listOf<EnemyBuddyGoal>(goals);
    return enemies->isEmpty() ? nullptr : enemies->first();
}
