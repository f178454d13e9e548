/*
 * Takes URLs apart by searching for their separators, and converts nested lists and objects to
 * flat text and back. The server name and the port are both cut from the text between "//" and the
 * next "/". For objects, encode() calls itself for each nested container and puts the path to it
 * before the names. stringToObject() follows these paths with a Place, creates the containers on
 * the way, and lets guessValue() restore the types.
 */
#include "common/utils/URLUtil.h"

#include "platform/data/Uri.h"

// Returns the position of the colon before the port in "host:80" or "[::1]:80", or -1 if there is no port.
static int portColon(const Text& server) { return server.indexOf(":", std::max(server.indexOf("]"), 0)); }

Text URLUtil::getServerNameWithPort(Text url)
{
    int start = url.indexOf("/") + 2;
    int end = url.indexOf("/", start);
    return end < 0 ? url.substring(start) : url.substring(start, end);
}

Text URLUtil::getServerName(Text url)
{
    Text server = getServerNameWithPort(url);
    int colon = portColon(server);
    return colon > 0 ? server.substring(0, colon) : server;
}

int URLUtil::getPort(Text url)
{
    Text server = getServerNameWithPort(url);
    int colon = portColon(server);
    return colon < 0 ? 0 : toInt32(wholeNumber(server.substring(colon + 1).view()));
}

Text URLUtil::getProtocol(Text url)
{
    int slash = url.indexOf("/");
    // The mark must come before the first "/", so a "::" later in the path isn't taken for the end
    // of a protocol. A text without any "/" gives "".
    for (auto mark : {":/", "::"})
        if (int at = url.indexOf(mark); at >= 0 && at < slash)
            return url.substring(0, at);
    return "";
}

Text URLUtil::replaceProtocol(Text uri, Text newProtocol) { return uri.replace(getProtocol(uri), newProtocol); }

Text URLUtil::replacePort(Text uri, int newPort)
{
    int server = std::max(uri.indexOf("]"), uri.indexOf(":"));
    int port = uri.indexOf(":", server + 1);
    int path = uri.indexOf("/", port >= 0 ? port : server + 1);
    // Without a port, the search can stop at the "//" after the protocol. The path then starts at
    // the next "/" after the server.
    if (port < 0 && path >= 0 && uri.charAt(path + 1) == "/")
        path = uri.indexOf("/", path + 2);
    if (path < 0)
        path = uri.length();
    return uri.substring(0, port >= 0 ? port : path) + ":" + newPort + uri.substring(path);
}

Text URLUtil::getFullURL(Text rootURL, Text url)
{
    constexpr int lengthOfHttps = 8;
    if (url.isNull() || isHttpURL(url))
        return url;
    if (url.startsWith("./"))
        url = url.substring(2);
    if (!isHttpURL(rootURL))
        return url;
    if (url.startsWith("/")) {
        int path = rootURL.indexOf("/", lengthOfHttps);
        return (path < 0 ? rootURL : rootURL.substring(0, path)) + url;
    }
    int folder = rootURL.lastIndexOf("/");
    return (folder < lengthOfHttps ? rootURL + "/" : rootURL.substring(0, folder + 1)) + url;
}

bool URLUtil::urisEqual(Text uri1, Text uri2)
{
    if (uri1.isNull() || uri2.isNull())
        return uri1.isNull() && uri2.isNull();
    auto plain = [](const Text& uri) {
        Text lower = uri.trim().toLower();
        return lower.endsWith("/") ? lower : lower + "/";
    };
    return plain(uri1) == plain(uri2);
}

// ---- Converting objects to names and values ----

static Text encode(const Value& object, const Text& prefix, const Text& separator, bool encodeURL)
{
    auto written = [&](const Text& text) { return encodeURL ? encodeUriComponent(text) : text; };
    Text result = "";
    auto write = [&](const Text& name, const Value& value, bool isFirst) {
        if (!isFirst)
            result += separator;
        if (value.kind() == Value::Kind::Boolean)
            result += name + "=" + value.toText();
        else if (value.isText() || value.isNumber())
            result += name + "=" + written(value.toText());
        else
            result += encode(value, name + ".", separator, encodeURL);
    };
    if (auto list = object.as<ListBase>()) {
        for (int i = 0; i < list->size(); ++i)
            write(prefix + i, list->valueAt(i), i == 0);
    } else if (auto map = object.as<MapBase>()) {
        bool isFirst = true;
        for (auto key : map->keyValues()) {
            write(written(prefix + key.toText()), map->valueOf(key), isFirst);
            isFirst = false;
        }
    }
    return result;
}

Text URLUtil::objectToString(Value object, Text separator, bool encodeURL)
{
    return encode(object, "", separator, encodeURL);
}

static Value guessValue(const Text& text)
{
    if (text == "true" || text == "false")
        return text == "true";
    double number = wholeNumber(text.view());
    // A guess counts only if it is written exactly like the text, so "007" stays a text. The
    // second guess is for whole numbers that don't fit into an int.
    for (auto guess : {Value(toInt32(number)), Value(number)})
        if (guess.toText() == text)
            return guess;
    return text;
}

static int positionIn(const Text& name)
{
    bool isPosition = name && name.view().find_first_not_of("0123456789") == std::string_view::npos;
    return isPosition ? toInt32(wholeNumber(name.view())) : -1;
}

// The list or object that a name such as "items.2.name" leads to.
struct Place {
    // Either an Array, whose names are positions, or a Record.
    Value container;
    // Limits the length of lists to the length of the text that they are read from.
    int limit;

    Value get(const Text& name) const
    {
        if (auto list = container.as<Array>())
            return list->valueAt(positionIn(name));
        return container.to<Ref<Record>>()->get(name);
    }
    void set(const Text& name, const Value& value) const
    {
        auto list = container.as<Array>();
        if (!list) {
            container.to<Ref<Record>>()->set(name, value);
            return;
        }
        int position = positionIn(name);
        // Without the limit, a short text such as "a.999999999=1" would make resize() create a
        // huge list. Names that aren't positions arrive here as -1.
        if (position < 0 || position >= limit)
            throw RangeError("Invalid position in a list: " + name);
        // Positions may come in any order, so the list must never shrink: after "a.2=x", "a.0=y"
        // keeps the length 3.
        list->resize(std::max(list->size(), position + 1));
        list->setValueAt(position, value);
    }
};

Ref<Record> URLUtil::stringToObject(Text string, Text separator, bool decodeURL)
{
    auto result = make<Record>();
    for (auto& piece : string.split(separator)) {
        // An empty list or object inside another one is written as nothing, which leaves an empty
        // piece next to a separator.
        if (piece.isEmpty())
            continue;
        auto sides = piece.split("=");
        auto read = [&](size_t side) {
            // A name without "=" gets an empty text as its value.
            Text text = side < sides.size() ? sides[side] : "";
            return decodeURL ? decodeUriComponent(text) : text;
        };
        auto path = read(0).split(".");
        Place place{result, string.length()};
        for (size_t i = 0; i + 1 < path.size(); ++i) {
            Value next = place.get(path[i]);
            if (next.isNull()) {
                // The following name decides the type of the new container: "a.0=x" creates a list
                // for "a", "a.b=x" an object. Later pieces that begin with "a" find the same
                // container.
                next = positionIn(path[i + 1]) >= 0 ? Value(make<Array>()) : Value(make<Record>());
                place.set(path[i], next);
            }
            place.container = next;
        }
        place.set(path.back(), guessValue(read(1)));
    }
    return result;
}
