/*
 * Makes ids by hashing a text with SHA-1 and writing part of the checksum in hexadecimal. The text
 * joins the time, the device's capabilities, a random number and a counter. As the counter goes up
 * at each call, the text changes even if the other three parts stay the same.
 */
#include "common/utils/GUID.h"

#include "platform/application/Application.h"
#include "platform/clock/Clock.h"

// Returns the SHA-1 checksum, as defined in FIPS 180-4.
static std::array<uint32_t, 5> sha1(std::string message)
{
    std::array<uint32_t, 5> hash{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476, 0xC3D2E1F0};
    // Taken before the padding, because the message must end with its original length.
    uint64_t bits = message.size() * 8;
    message += '\x80';
    // Fills up with zeros until 8 bytes are left in a block for the length. A message of 3 bytes
    // has 4 with the mark and gets 52 zeros, which makes 56. One of 60 bytes has 61, gets 59 and
    // runs into a second block.
    message.append((120 - message.size() % 64) % 64, '\0');
    for (int shift = 56; shift >= 0; shift -= 8)
        message += char(bits >> shift);

    for (size_t block = 0; block < message.size(); block += 64) {
        uint32_t words[80];
        for (size_t i = 0; i < 16; ++i) {
            words[i] = 0;
            // Puts the first byte highest, whatever the byte order of the device. Without the cast
            // to uint8_t, a negative char would set all higher bits of the word.
            for (size_t k = 0; k < 4; ++k)
                words[i] = words[i] << 8 | uint8_t(message[block + i * 4 + k]);
        }
        for (size_t i = 16; i < 80; ++i)
            words[i] = std::rotl(words[i - 3] ^ words[i - 8] ^ words[i - 14] ^ words[i - 16], 1);
        auto [a, b, c, d, e] = hash;
        for (size_t i = 0; i < 80; ++i) {
            uint32_t mixed = i < 20 ? ((b & c) | (~b & d)) + 0x5A827999
                : i < 40            ? (b ^ c ^ d) + 0x6ED9EBA1
                : i < 60            ? ((b & c) | (b & d) | (c & d)) + 0x8F1BBCDC
                                    : (b ^ c ^ d) + 0xCA62C1D6;
            uint32_t next = std::rotl(a, 5) + mixed + e + words[i];
            e = d;
            d = c;
            c = std::rotl(b, 30);
            b = a;
            a = next;
        }
        uint32_t round[] = {a, b, c, d, e};
        for (size_t i = 0; i < 5; ++i)
            hash[i] += round[i];
    }
    return hash;
}

Text GUID::create()
{
    double random = Clock::the().random() * std::numeric_limits<double>::max();
    Text source = Text::of(Clock::the().now()) + Application::the().capabilities() + random + counter++;
    auto hash = sha1(source.str());
    char digits[37];
    // Uses four of the five hash words and splits the middle two into halves: 0x12345678 is
    // written as 1234-5678. The 32 digits, 4 dashes and the final zero fill the 37 bytes exactly.
    std::snprintf(digits, sizeof digits, "%08X-%04X-%04X-%04X-%04X%08X", hash[0], hash[1] >> 16, hash[1] & 0xFFFF,
        hash[2] >> 16, hash[2] & 0xFFFF, hash[3]);
    return digits;
}
