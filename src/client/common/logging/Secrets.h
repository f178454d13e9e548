#pragma once

#include "runtime/Text.h"

// A log is mailed and streamed. So every line of it passes here, which masks the values of access tokens, device ids,
// signed requests, service keys, store receipts, e-mail addresses and the ids of other accounts: in JSON, also inside a
// quoted text, in a query, and after "name = ".
Text withoutSecrets(const Text& line);
// For a line that has name and value apart.
bool namesSecret(std::string_view name);
