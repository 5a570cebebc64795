/*
 * Raises a counter in a text file by one, and does nothing when the setting is empty or the file
 * can't be read.
 */
#include "shell/Writer.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

void Writer::AddOne(const std::string& setting, const std::string& before, const std::string& after) {
    std::string file = Application::Setting(setting);
    auto text = file.empty() ? std::nullopt : Files::Read(file);
    if (!text)
        return;
    std::string number = *text;
    // "共开机7次" with a line break is cut down to "7"; "共开机8次" is then written without the break.
    for (const std::string& around : {before, after, std::string("\r"), std::string("\n")})
        if (!around.empty())
            number = Replace(number, around, "");
    Files::Replace(file, before + numbers::Text(numbers::ParseInt(number) + 1) + after);
}

void Writer::WR() {
    AddOne("startCounter", "共开机", "次");
}
