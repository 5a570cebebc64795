#pragma once
#include <string>

class Kennel1;

// Each returns "" for a number that names nothing. The first two also know the food, PetFood.
std::string GetQuanlityColor(int pet); // its name in the colour of its star
std::string GetStar(int pet);          // its star in the same colour, such as "3星"
std::string GetPetLevel(const Kennel1& kennel, int pet);
