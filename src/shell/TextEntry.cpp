/*
 * Drives one window of the scene, which every function here looks up again instead of keeping a
 * pointer. Open fills in the texts and replaces the buttons' actions, so each question overwrites
 * the one before.
 */
#include "shell/TextEntry.h"
#include "engine/Controls.h"
#include "shell/Panel.h"

namespace {
constexpr auto Window = "TopPanel/BGClick";

Object& Dialog() {
    return OnCanvas(Window);
}

InputField& Field() {
    return *Dialog().At("InputField").Get<InputField>();
}
}

void TextEntry::Open(Question question) {
    Object& panel = Dialog();
    panel.At("Title").SetText(question.title);
    panel.At("Sure").SetText(question.sure);
    Field().placeholder = question.placeholder;
    Field().selectsOnPress = question.selectsOnPress;
    Field().Set(question.propose ? question.propose() : question.text);
    // Copies propose, because the next line still tests it; a lone question without proposals
    // hides the button.
    panel.At("Rand").SetOnClick([propose = question.propose] { Field().Set(propose()); });
    panel.At("Rand").Show(question.propose != nullptr);
    panel.At("Sure").SetOnClick([answer = std::move(question.answer)] { answer(Field().Get()); });
    panel.Show();
}

void TextEntry::Close() {
    Dialog().Hide();
}

bool TextEntry::IsOpen() {
    return Dialog().IsShown();
}

std::string TextEntry::Typed() {
    return Field().Get();
}
