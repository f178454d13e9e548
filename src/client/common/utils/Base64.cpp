/*
 * Encodes three bytes at a time as four characters, and decodes through a bit buffer that gives
 * out a byte whenever it holds eight bits.
 */
#include "common/utils/Base64.h"

constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr auto kValues = [] {
    std::array<int8_t, 256> values{};
    values.fill(-1);
    for (size_t i = 0; i < kAlphabet.size(); ++i)
        values[uint8_t(kAlphabet[i])] = int8_t(i);
    return values;
}();

Text Base64::encode(Ref<Bytes> buffer)
{
    auto& bytes = buffer->data;
    // For the single byte 0x41 this is (1 + 2) / 3 * 4 = 4 characters, all '=' at first. The loop
    // then overwrites count + 1 = 2 of them, which gives "QQ==".
    std::string out((bytes.size() + 2) / 3 * 4, '=');
    auto to = out.begin();
    for (size_t i = 0; i < bytes.size(); i += 3) {
        size_t count = std::min(bytes.size() - i, size_t(3));
        uint32_t group = 0;
        for (size_t k = 0; k < 3; ++k)
            group = group << 8 | (k < count ? bytes[i + k] : 0);
        for (size_t k = 0; k < 4; ++k, ++to)
            if (k <= count)
                *to = kAlphabet[group >> (18 - 6 * k) & 63];
    }
    return out;
}

Text Base64::decode(Text text)
{
    std::string out;
    uint32_t bits = 0;
    int count = 0;
    for (char c : text.view()) {
        int value = kValues[uint8_t(c)];
        // The padding character '=' isn't in the alphabet, so it ends the decoding too.
        if (value < 0)
            break;
        bits = bits << 6 | uint32_t(value);
        count += 6;
        if (count >= 8)
            out += char(bits >> (count -= 8));
    }
    // Leftover bits are dropped: "QQ" carries 12 bits, of which 8 make the byte.
    return out;
}

Ref<List<int>> Base64::InitEncoreChar()
{
    return make<List<int>>(std::vector<int>(kAlphabet.begin(), kAlphabet.end()));
}
Ref<List<int>> Base64::InitDecodeChar() { return make<List<int>>(std::vector<int>(kValues.begin(), kValues.end())); }
