#include "shell/TextEntry.h"
#include "engine/Controls.h"
#include "shell/UIManager.h"

namespace {
constexpr auto Window = "TopPanel/BGClick";

Object& Panel() {
    return UIManager::instance->tran->At(Window);
}

InputField& Field() {
    return *Panel().At("InputField").Get<InputField>();
}
}

void TextEntry::Open(Question question) {
    Object& panel = Panel();
    panel.At("Title").SetText(question.title);
    panel.At("Sure").SetText(question.sure);
    Field().placeholder = question.placeholder;
    Field().Set(question.propose ? question.propose() : question.text);
    panel.At("Rand").Get<Button>()->onClick.Set([propose = question.propose] { Field().Set(propose()); });
    panel.At("Rand").Show(question.propose != nullptr);
    panel.At("Sure").Get<Button>()->onClick.Set([answer = std::move(question.answer)] { answer(Field().Get()); });
    panel.Show();
}

void TextEntry::Close() {
    Panel().Hide();
}

std::string TextEntry::Typed() {
    return Field().Get();
}
