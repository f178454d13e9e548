#pragma once

// Spares a journey at whose pictures nobody looks most of its time: those of packages are read as small white ones.
// All places and sizes on the stage stay. With TEST_PICTURES the pictures are there.
struct BlindPlayer {
    BlindPlayer();
    ~BlindPlayer();
};
