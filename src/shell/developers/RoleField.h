#pragma once
#include <optional>
#include <string>

// A saved field of the live role as JSON, by a path such as "mo.skillList[2].nickName"; the whole role for "". None
// when there is no role or no such field.
std::optional<std::string> RoleField(const std::string& path);

// Sets a saved field of the live role, and the digest of a guarded one. If the field can't hold that JSON, changes
// nothing and returns false.
bool SetRoleField(const std::string& path, const std::string& json);
