#pragma once

#include "runtime/Runtime.h"

class HttpLoad;

// Joins two parts of a URL with exactly one "/" between them.
Text joinUrls(Text path1, Text path2);

// Functions for URLs of assets and servers: their query, their protocol, and the version or checksum (CRC) of a file.
class UrlUtils : public Object {
    CLASS()
public:
    static Text removeGetParams(Text url);
    static Text removeHttpProtocol(Text url);
    static Text removeHttpProtocolAndGetParams(Text url) { return removeHttpProtocol(removeGetParams(url)); }

    // Returns the parameters in the query. They are separated by ";"; an "&" is a part of a value.
    static Ref<Record> getUrlGetParams(Text url);
    // Returns the value of this parameter in the URL's query, or null if there is none.
    static Text getUrlParam(Text url, Text paramName);

    // Replaces "http" with "https", because players' connections must be encrypted. By default, the URL isn't changed
    // in a developers' lab, whose server may have no certificate.
    static Text convertHttpToHttps(Text url, bool onlyProductionOrStaging = true);
    // Returns true if something may be loaded from this URL. For players it must be HTTPS; in a developers' lab, every
    // URL is accepted.
    static bool isTrusted(Text url);

    // Appends "?v=" and the version. `crcRetry` is also appended, to make the URL of a repeated download different.
    static Text joinUrlAndVersion(Text urlWithoutVersion, Text version, Text crcRetry = nullptr);
    // Returns the checksum of the file, which is between two "_crc_" in the URL, or null if there is none.
    static Text guessCrcFromURL(Text url) { return guessCrcFromURL_underscore_crc(url); }
    static Text guessCrcFromURL_underscore_crc(Text url);
    // Returns the version that the file name of an asset contains, such as "42" for "banner_42.png". Returns null if
    // the file isn't below "/cloud-assets/".
    static Text guessCrcFromURL_cloud_asset(Text url);

    static Text getFileName(Text url);
    // Returns the file's name with the version added: "banner_42.png" for "images/banner.png" and "42".
    static Text convertToCloudFileName(Text url, Text targetAssetVersion);

    static void closeSafely(Ref<HttpLoad> urlLoader);
};
