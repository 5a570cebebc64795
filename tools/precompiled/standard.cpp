/*
 * Compiles the string templates that standard.h declares extern.
 */
#include <string>
#include <vector>

template class std::basic_string<char>;
template class std::vector<std::string>;
