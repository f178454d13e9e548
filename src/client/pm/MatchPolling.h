#pragma once

class DataPollingSchedulerId;

// Returns how often to poll: every 3 seconds within the window, which starts at windowStart, else every minute.
// Sets the start to -1 when the window is over.
Ref<DataPollingSchedulerId> scheduleForMatches(int& windowStart, int windowLength);
