#pragma once

#include "runtime/Runtime.h"

// The pieces of any URL, and objects written as a list of names and values.
class URLUtil : public Object {
    CLASS()
public:
    static constexpr const char* SERVER_NAME_TOKEN = "{server.name}";
    static constexpr const char* SERVER_PORT_TOKEN = "{server.port}";

    static bool isHttpURL(Text url) { return isHttpsURL(url) || (!url.isNull() && url.startsWith("http://")); }
    static bool isHttpsURL(Text url) { return !url.isNull() && url.startsWith("https://"); }
    static Text getServerNameWithPort(Text url);
    static Text getServerName(Text url);
    // 0 when the URL names none.
    static int getPort(Text url);
    static Text getProtocol(Text url);
    static Text replaceProtocol(Text uri, Text newProtocol);
    static Text replacePort(Text uri, int newPort);
    // The URL as seen from the page at the root URL.
    static Text getFullURL(Text rootURL, Text url);
    // Without regard to letter case, white space around them and a last "/".
    static bool urisEqual(Text uri1, Text uri2);

    // {a: ["x", "y"], b: {c: 2}} and "a.0=x;a.1=y;b.c=2".
    static Text objectToString(Value object, Text separator = ";", bool encodeURL = true);
    // Values that are exactly a boolean or a number become one.
    static Ref<Record> stringToObject(Text string, Text separator = ";", bool decodeURL = true);
};
