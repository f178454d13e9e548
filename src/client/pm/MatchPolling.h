#pragma once

class DataPollingSchedulerId;

// Returns how often to poll the player's matches or invitations: every 3 seconds until `windowLength` milliseconds
// after `windowStart`, and then every minute. Sets `windowStart` to -1 when this time is over.
Ref<DataPollingSchedulerId> scheduleForMatches(int& windowStart, int windowLength);
