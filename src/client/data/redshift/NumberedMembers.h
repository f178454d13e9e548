#pragma once

// Sets the member "string3" of a record for the kind "string" and the place 3. Ignores places beyond the last one.
void setNumberedMember(Object& record, const char* kind, int place, const Value& value);
