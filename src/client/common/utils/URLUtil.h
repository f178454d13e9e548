#pragma once

#include "runtime/Runtime.h"

// Reads and replaces the parts of a URL, and writes objects as texts of names and values.
class URLUtil : public Object {
    CLASS()
public:
    static constexpr const char* SERVER_NAME_TOKEN = "{server.name}";
    static constexpr const char* SERVER_PORT_TOKEN = "{server.port}";

    static bool isHttpURL(Text url) { return isHttpsURL(url) || (!url.isNull() && url.startsWith("http://")); }
    static bool isHttpsURL(Text url) { return !url.isNull() && url.startsWith("https://"); }
    static Text getServerNameWithPort(Text url);
    static Text getServerName(Text url);
    // Returns the port in the URL, or 0 if it has none.
    static int getPort(Text url);
    static Text getProtocol(Text url);
    static Text replaceProtocol(Text uri, Text newProtocol);
    static Text replacePort(Text uri, int newPort);
    // Returns the full form of a URL that may be relative to the page `rootURL`.
    static Text getFullURL(Text rootURL, Text url);
    // Returns true if both URLs are the same. Ignores letter case, white space at both ends, and a final "/".
    static bool urisEqual(Text uri1, Text uri2);

    // Converts {a: ["x", "y"], b: {c: 2}} to "a.0=x;a.1=y;b.c=2".
    static Text objectToString(Value object, Text separator = ";", bool encodeURL = true);
    // Converts a text that objectToString() has returned back to an object. Values that are written like a boolean or a
    // number become one.
    static Ref<Record> stringToObject(Text string, Text separator = ";", bool decodeURL = true);
};
