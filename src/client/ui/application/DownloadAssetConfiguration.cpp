/*
 * Turns the server's comma-separated limits into lists of numbers, and falls back to the built-in
 * limits when a list yields none.
 */
#include "ui/application/DownloadAssetConfiguration.h"

Ref<DownloadAssetConfiguration> DownloadAssetConfiguration::instance()
{
    static auto& instance = *new Ref(make<DownloadAssetConfiguration>());
    return instance;
}

// Skips parts that don't start with a number, so "5000,x,10000" gives two entries and 10000 moves
// to the second attempt.
static Ref<List<int>> numbersIn(const Text& text)
{
    auto numbers = make<List<int>>();
    for (auto& part : text.isNull() ? std::vector<Text>() : text.split(","))
        if (double number = leadingInteger(part.trim().view()); !std::isnan(number))
            numbers->push(toInt32(number));
    return numbers;
}

void DownloadAssetConfiguration::init(Text staleTimeouts, Text minKBPSs)
{
    auto defaults = make<DownloadAssetConfiguration>();
    _staleTimeouts = numbersIn(staleTimeouts);
    if (_staleTimeouts->isEmpty())
        _staleTimeouts = defaults->_staleTimeouts;
    _minKBPSs = numbersIn(minKBPSs);
    if (_minKBPSs->isEmpty())
        _minKBPSs = defaults->_minKBPSs;
}
