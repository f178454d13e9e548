#pragma once

#include "runtime/Runtime.h"

class HttpLoad;

// Two pieces of a URL with exactly one "/" between them.
Text joinUrls(Text path1, Text path2);

// The addresses of assets and servers: their query, their protocol, and the version or check value (CRC)
// that a file's address carries.
class UrlUtils : public Object {
    CLASS()
public:
    static Text removeGetParams(Text url);
    static Text removeHttpProtocol(Text url);
    static Text removeHttpProtocolAndGetParams(Text url) { return removeHttpProtocol(removeGetParams(url)); }

    // The query. Its parts are separated by ";": an "&" belongs to a value.
    static Ref<Record> getUrlGetParams(Text url);
    // As it was written; null when the query has no such name.
    static Text getUrlParam(Text url, Text paramName);

    // Players' connections are encrypted; a lab's server may have no certificate.
    static Text convertHttpToHttps(Text url, bool onlyProductionOrStaging = true);
    // Whether something may be loaded from there: for players only over HTTPS, for a lab from anywhere.
    static bool isTrusted(Text url);

    // The URL with "?v=", the version, and the tag that tells a repeated download apart.
    static Text joinUrlAndVersion(Text urlWithoutVersion, Text version, Text crcRetry = nullptr);
    // What stands between two "_crc_"; null when nothing does.
    static Text guessCrcFromURL(Text url) { return guessCrcFromURL_underscore_crc(url); }
    static Text guessCrcFromURL_underscore_crc(Text url);
    // Of a file named by convertToCloudFileName() below "/cloud-assets/", else null.
    static Text guessCrcFromURL_cloud_asset(Text url);

    static Text getFileName(Text url);
    // images/banner.png and 42 give banner_42.png.
    static Text convertToCloudFileName(Text url, Text targetAssetVersion);

    static void closeSafely(Ref<HttpLoad> urlLoader);
};
