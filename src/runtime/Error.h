#pragma once

#include "runtime/Text.h"

#include <exception>
#include <memory>

// Thrown when something is wrong with the program's own code, or with content that it has loaded.
class Error : public std::exception {
public:
    explicit Error(Text message, int id = 0);
    // An error that was caused by another one, whose message can still be read.
    Error(Text message, const Error& cause);
    ~Error() override;
    // Converts any exception to an Error.
    static Error from(const std::exception& exception);

    const Text& message() const { return _message; }
    int id() const { return _id; }
    const Error* cause() const { return _cause.get(); }
    // The function calls that have led to the error, one per line. The innermost is first.
    Text stackText() const;
    // Returns true if setStackText() was called. This is the case for errors of scripts.
    bool hasToldStack() const { return !_stackText.isNull(); }

    const char* what() const noexcept override { return _message.isNull() ? "" : _message.chars(); }

protected:
    // Sets the text that stackText() returns instead of the program's own function calls.
    void setStackText(Text text) { _stackText = std::move(text); }

private:
    Text _message;
    int _id;
    std::shared_ptr<const Error> _cause;
    std::shared_ptr<const std::vector<void*>> _calls;
    Text _stackText;
};

// Thrown when a null reference is used as if there were an object.
class NullError : public Error {
public:
    explicit NullError(const char* wanted);
};

// Thrown when a value doesn't have the required type.
class TypeError : public Error {
    using Error::Error;
};

// Thrown when a position is outside a list or buffer.
class RangeError : public Error {
    using Error::Error;
};

// Returns the current function calls, one per line. The innermost is first.
Text currentStackText();
