#pragma once

class Object;

// Writes a place of a ranking into a text with the style "medal": the first three are gold, silver and bronze.
void ShowMedal(Object& text, int place);
