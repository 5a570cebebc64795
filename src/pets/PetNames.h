#pragma once
#include <string>

class Kennel1;

// Each is "" for a number that names nothing. The first two know the food too.
std::string GetQuanlityColor(int pet); // its name in the colour of its star
std::string GetStar(int pet);          // "3星", in that colour
std::string GetPetLevel(const Kennel1& kennel, int pet);
