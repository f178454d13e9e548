#include "platform/display/TextLayout.h"

#include <benchmark/benchmark.h>

// Measures how long it takes to find the lines and glyphs of short labels, of a popup's paragraph, and of players'
// names in many scripts.

static constexpr const char* kLabels[] = {"1,250,000", "COLLECT", "LEVEL 17", "00:14:59", "x5", "Jackpot!"};
static constexpr const char* kParagraphs[] = {
    "Congratulations! You have completed all of today's challenges and win 1,250,000 coins. Come back tomorrow for "
    "three new ones, or play on to climb the leaderboard before the tournament ends."};
static constexpr const char* kNames[] = {
    "Ærøskøbing", "Δημήτρης", "محمد علي", "שלום", "山田太郎", "Zoe\xCC\x88 \xF0\x9F\x91\x91", "Пётр 123"};

template <size_t count> static void layOut(benchmark::State& state, const char* const (&texts)[count], double width)
{
    std::vector<Text> all(std::begin(texts), std::end(texts));
    for (auto _ : state)
        for (auto& text : all)
            benchmark::DoNotOptimize(TextLayout(text, {nullptr, 24}, {}, width, 400).glyphs().data());
    state.SetItemsProcessed(int64_t(state.iterations()) * int64_t(count));
}
BENCHMARK_CAPTURE(layOut, labels, kLabels, 1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(layOut, paragraph, kParagraphs, 400)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(layOut, names, kNames, 1000)->Unit(benchmark::kMicrosecond);
