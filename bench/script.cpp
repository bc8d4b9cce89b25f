/*
 * Times how long the interpreter takes to fill a text with three placeholders, one of them calling
 * a function of a loaded pack; exits with 1 above 10 microseconds.
 */
#include "Script/Interpreter.h"
#include "measure.h"

int main() {
    vorlane::NativeLang::Interpreter interpreter;
    interpreter.loadPack("coins: concat(number_format($1), if(equal($1, 1), ' coin', ' coins'))");
    interpreter.setGlobalString("player_name", "Ann");
    const std::string text = "Well done, {{global('player_name')}}! You found {{$1}} objects and earn {{coins($2)}}.";
    const bool fast = measure("text with three placeholders", 10, [&] { interpreter.evaluateText(text, {"12", "1500"}); });
    return fast ? 0 : 1;
}
