#pragma once

#include "runtime/Text.h"

#include <exception>
#include <memory>

// What is thrown when the program's own code, or content that came to it, is at fault.
class Error : public std::exception {
public:
    explicit Error(Text message, int id = 0);
    // What the cause says stays readable in the new error.
    Error(Text message, const Error& cause);
    // Any exception as an error of ours.
    static Error from(const std::exception& exception);

    const Text& message() const { return _message; }
    int id() const { return _id; }
    const Error* cause() const { return _cause.get(); }
    // The calls that led here, one a line, innermost first.
    Text stackText() const;
    // Whether that text was made for it, and no longer is that of its own calls.
    bool hasToldStack() const { return !_stackText.isNull(); }

    const char* what() const noexcept override { return _message.isNull() ? "" : _message.chars(); }

protected:
    // Told in place of the calls.
    void setStackText(Text text) { _stackText = std::move(text); }

private:
    Text _message;
    int _id;
    std::shared_ptr<const Error> _cause;
    std::shared_ptr<const std::vector<void*>> _calls;
    Text _stackText;
};

// Something was asked of nothing.
class NullError : public Error {
public:
    explicit NullError(const char* wanted);
};

// A value is not of the kind that its receiver needs.
class TypeError : public Error {
    using Error::Error;
};

// A position outside a list or buffer.
class RangeError : public Error {
    using Error::Error;
};

// The present calls, one a line, innermost first.
Text currentStackText();
