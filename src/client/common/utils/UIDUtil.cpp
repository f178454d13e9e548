/*
 * Builds, checks and converts identifiers. Creating, checking and writing from bytes share one
 * test for the dash positions, so that they agree on the layout. Reading bytes relies on the check
 * first.
 */
#include "common/utils/UIDUtil.h"

#include "platform/clock/Clock.h"

constexpr size_t kBytes = 16, kCharacters = 36;
constexpr std::string_view kDigits = "0123456789ABCDEF";

static bool isSeparator(size_t position) { return position == 8 || position == 13 || position == 18 || position == 23; }

Text UIDUtil::createUID()
{
    char time[9];
    std::snprintf(time, sizeof time, "%08X", toUint32(Clock::the().now()));
    std::string uid;
    while (uid.size() < kCharacters) {
        // The last group begins here: eight digits of the time, padded with zeros, and then four
        // random ones, which bring the length to 36.
        if (uid.size() == 24)
            uid += time;
        uid += isSeparator(uid.size()) ? '-' : kDigits[toUint32(Clock::the().random() * 16)];
    }
    return uid;
}

bool UIDUtil::isUID(Text text)
{
    std::string_view chars = text.orEmpty();
    if (chars.size() != kCharacters)
        return false;
    // Digits in lower case are rejected too.
    for (size_t i = 0; i < kCharacters; ++i)
        if (isSeparator(i) ? chars[i] != '-' : kDigits.find(chars[i]) == kDigits.npos)
            return false;
    return true;
}

Text UIDUtil::fromByteArray(Ref<Bytes> bytes)
{
    if (!bytes || bytes->data.size() < kBytes)
        return nullptr;
    std::string uid;
    for (size_t i = 0; i < kBytes; ++i) {
        if (isSeparator(uid.size()))
            uid += '-';
        uid += kDigits[bytes->data[i] >> 4];
        uid += kDigits[bytes->data[i] & 15];
    }
    return uid;
}

Ref<Bytes> UIDUtil::toByteArray(Text text)
{
    // From here on there are exactly 32 capital digits, so the pairs below come out even and
    // find() succeeds.
    if (!isUID(text))
        return nullptr;
    std::string digits = text.replaceAll("-", "").str();
    auto bytes = make<Bytes>();
    // "A7" becomes 10 << 4 | 7 = 167.
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes->data.push_back(uint8_t(kDigits.find(digits[i]) << 4 | kDigits.find(digits[i + 1])));
    return bytes;
}
