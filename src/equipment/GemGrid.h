#pragma once
#include <functional>

class Item;
class Object;

// Fills a gem-grid.xml with every kind of gem of a level, each with how many the bag holds.
void ShowGemGrid(Object& grid, int level, const std::function<void(const Item& gem)>& press);
