#pragma once

class Player;

// How many days a role lacks to be old enough for the outer city. Only the server knows the age of its account, which
// begins anew on each server.
struct DaysLacking {
    int signIns = 0, accountAge = 0;
};
DaysLacking GetDay(const Player& role, int accountAge);
