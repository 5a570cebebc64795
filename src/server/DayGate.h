#pragma once

class Player;

// What a role lacks to be old enough for the late game. The age of its account is the server's to tell, and begins
// anew on each server.
struct DaysLacking {
    int signIns = 0, accountAge = 0;
};
DaysLacking GetDay(const Player& role, int accountAge);
