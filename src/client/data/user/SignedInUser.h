#pragma once

// Whether that is the id of the player who plays here.
bool isSignedIn(double userId);
