/*
 * Turns a Value into JSON text by walking it recursively and appending to a single string.
 * encode() stores that string after the whole walk has succeeded, so an error for deep nesting
 * leaves the previous result of getString() in place.
 */
#include "rpc/serialization/JSONEncoder.h"

#include "rpc/serialization/JSONObject.h"

static void writeText(std::string& out, std::string_view text)
{
    out += '"';
    for (char c : text) {
        // The two lists correspond by position: a line feed is found at 4 in meant, so it is
        // written as a backslash and marks[4], which is n.
        constexpr std::string_view meant = "\"\\\b\f\n\r\t", marks = "\"\\bfnrt";
        size_t which = uint8_t(c) >= 0x20 && c != '"' && c != '\\' ? std::string_view::npos : meant.find(c);
        if (which != std::string_view::npos) {
            out += '\\';
            out += marks[which];
        } else if (uint8_t(c) < 0x20) {
            // The code is below 0x20 here, so its first hex digit is 0 or 1: 0x1f ends in 1f.
            out += "\\u00";
            out += c < 0x10 ? '0' : '1';
            out += "0123456789abcdef"[c & 15];
        } else {
            out += c;
        }
    }
    out += '"';
}

// This is more than the decoder accepts, and the stack can take more.
constexpr int kDeepest = 2000;

static void write(std::string& out, const Value& value, int depth = 0)
{
    if (depth > kDeepest)
        throw Error("the JSON is nested too deeply, or contains itself");
    if (value.kind() == Value::Kind::Boolean) {
        out += value.toBoolean() ? "true" : "false";
    } else if (value.isNumber() && std::isfinite(value.toNumber())) {
        out += numberToText(value.toNumber());
    } else if (value.isText()) {
        writeText(out, value.toText().view());
    } else if (auto array = value.as<JSONArray>()) {
        out += '[';
        for (int i = 0; i < array->getLength(); ++i) {
            if (i)
                out += ',';
            write(out, array->itemAt(i), depth + 1);
        }
        out += ']';
    } else if (auto object = value.as<JSONObject>()) {
        out += '{';
        for (auto* node = object->head(); node; node = node->next) {
            if (node != object->head())
                out += ',';
            writeText(out, node->key.view());
            out += ':';
            write(out, node->value, depth + 1);
        }
        out += '}';
    } else {
        // NaN and infinite numbers also end here, because JSON can't express them.
        out += "null";
    }
}

void JSONEncoder::encode(const Value& value)
{
    std::string out;
    write(out, value);
    _string = out;
}
