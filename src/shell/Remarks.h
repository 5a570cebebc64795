#pragma once
#include <string>

// The village head's speeches are older than the screens. Where the one of this level would send a player astray, a
// remark below it says how things stand; it is empty for the others.
std::string RemarkOnSpeech(float level);
