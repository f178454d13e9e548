/*
 * Works on URLs as plain text, without parsing them fully. Queries are cut at the first "?" and
 * read by URLUtil. Checksums and versions are found by the marks around them, and file names by
 * the last "/". The checks for a protocol here ignore letter case, except in removeHttpProtocol(),
 * which uses URLUtil's check.
 */
#include "common/utils/UrlUtils.h"

#include "OrvixEnvironment.h"
#include "common/utils/URLUtil.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"

static constinit Log logger(UrlUtils::record);

Text joinUrls(Text path1, Text path2)
{
    if (path1.endsWith("/") && path2.startsWith("/"))
        return path1 + path2.substring(1);
    // At most one of the two has a "/" at the joint here, so it is added only if both lack it.
    return path1.endsWith("/") || path2.startsWith("/") ? path1 + path2 : path1 + "/" + path2;
}

Text UrlUtils::removeGetParams(Text url)
{
    int query = url.indexOf("?");
    return query < 0 ? url : url.substring(0, query);
}

Text UrlUtils::removeHttpProtocol(Text url)
{
    return URLUtil::isHttpURL(url) ? url.substring(url.indexOf("//") + 2) : url;
}

Ref<Record> UrlUtils::getUrlGetParams(Text url)
{
    int query = url.indexOf("?");
    // Gives an empty record rather than null, so getUrlParam() can look up a name without a check.
    return query < 0 ? make<Record>() : URLUtil::stringToObject(url.substring(query + 1));
}

Text UrlUtils::getUrlParam(Text url, Text paramName) { return getUrlGetParams(url)->get(paramName).to<Text>(); }

static bool beginsWith(const Text& url, std::string_view protocol)
{
    return Text(url.orEmpty().substr(0, protocol.size())).toLower() == protocol;
}

Text UrlUtils::convertHttpToHttps(Text url, bool onlyProductionOrStaging)
{
    if (!beginsWith(url, "http://") || (onlyProductionOrStaging && !OrvixEnvironment::current->isProdOrStaging()))
        return url;
    Text secure = "https://" + url.substring(7);
    logger.info("Return Url is: {0}", secure);
    return secure;
}

bool UrlUtils::isTrusted(Text url) { return beginsWith(url, "https://") || OrvixEnvironment::current->isLabMode(); }

Text UrlUtils::joinUrlAndVersion(Text urlWithoutVersion, Text version, Text crcRetry)
{
    if (version.isNull())
        return urlWithoutVersion;
    Text url = urlWithoutVersion + "?v=" + version;
    // Version "42" and retry "1" give "?v=42_1".
    return crcRetry.isNull() ? url : url + "_" + crcRetry;
}

Text UrlUtils::guessCrcFromURL_underscore_crc(Text url)
{
    const Text marker = "_crc_";
    int first = url.indexOf(marker);
    int from = first + marker.length();
    // In "a_crc_9F_crc_.png" the marks are at 1 and 8, and the checksum is from 6 to 8. The second
    // mark may overlap the first, as in "_crc_crc_"; the comparison below then returns null, as it
    // does for an empty checksum.
    int second = first < 0 ? -1 : url.indexOf(marker, first + 1);
    return second > from ? url.substring(from, second) : nullptr;
}

Text UrlUtils::guessCrcFromURL_cloud_asset(Text url)
{
    if (!url.contains("/cloud-assets/"))
        return nullptr;
    Text name = getFileName(url);
    Text afterStem = name.substring(name.lastIndexOf("_") + 1);
    int extension = afterStem.indexOf(".");
    return extension < 0 ? afterStem : afterStem.substring(0, extension);
}

Text UrlUtils::getFileName(Text url) { return url.substring(url.lastIndexOf("/") + 1); }

Text UrlUtils::convertToCloudFileName(Text url, Text targetAssetVersion)
{
    Text name = getFileName(url);
    // Only the last dot counts: "a.b.png" becomes "a.b_42.png".
    int extension = name.lastIndexOf(".");
    if (extension < 0)
        return name + "_" + targetAssetVersion;
    return name.substring(0, extension) + "_" + targetAssetVersion + name.substring(extension);
}

void UrlUtils::closeSafely(Ref<HttpLoad> urlLoader)
{
    try {
        urlLoader->close();
    } catch (const std::exception&) {
        // The request is no longer wanted, so its errors don't matter.
    }
}
