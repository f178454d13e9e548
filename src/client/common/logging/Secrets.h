#pragma once

#include "runtime/Text.h"

// Returns the line with secret values masked: access tokens, device ids, signed requests, service keys, store receipts,
// e-mail addresses and the ids of other accounts. Finds them in JSON, also inside a quoted text, in a query, and after
// "name = ". Every line of the log passes here, because logs are mailed and streamed.
Text withoutSecrets(const Text& line);
// Returns true if values with this name are secret. Used where the name and the value are in different places of a
// line.
bool namesSecret(std::string_view name);
