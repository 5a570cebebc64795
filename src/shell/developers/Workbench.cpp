#include "engine/Application.h"
#include "engine/Component.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "persistence/EncryptionCode.h"
#include "shell/Writer.h"
#include <filesystem>
#include <fstream>

// What developers try the engine with, in the scene "Workbench". None of it touches the game.

namespace {

class PlayButtonCounter : public Component {
    void Start() override { Writer::AddOne("runCounter"); }
};

// Tries to write a file next to the game's own ones.
class Download : public Component {
    void Start() override {
        path = Application::HomeFolder() + "/assets/";
        node.OnClick([this] { CreateFile("BBB.text", "sdf"); });
    }
    void CreateFile(const std::string& name, const std::string& info) const {
        Log::Info(path);
        std::error_code error;
        std::filesystem::create_directories(path, error);
        std::ofstream(path + name, std::ios::app) << info << '\n';
    }
    std::string path;
};

// Numbers kept in four ways, to try which of them a search of the memory finds.
class Test : public Component {
    void Start() override {
        OnClick("Add", [this] { Add(); });
    }
    void Add() {
        constexpr int Shift = 666;
        number = EncryptionCode::CompressString(numbers::Text(Number() + 1));
        count++;
        str = numbers::Text(numbers::ParseInt(str) + 1);
        cc++;
        SetText("Text", "string1:" + numbers::Text(Number()) + "\nint1:" + numbers::Text(count) + "\nstring2:" + str +
                            "\nint2:" + numbers::Text(cc + Shift));
    }
    int Number() const { return numbers::ParseInt(EncryptionCode::DecompressString(number)); }

    std::string number = EncryptionCode::CompressString("0"), str = "30086";
    int count = 10086, cc = 39420;
};

const Registered<PlayButtonCounter> counted{"PlayButtonCounter"};
const Registered<Download> download{"Download"};
const Registered<Test> test{"Test"};

}
