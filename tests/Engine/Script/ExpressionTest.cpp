/*
 * Gives expressions, texts with placeholders and whole packs to the interpreter and compares the
 * strings or errors that result. outcome() evaluates one expression and turns exceptions into
 * words, so that one table can hold results and mistakes alike. Tables run through expectAll() get
 * a new interpreter for each row, and no row can depend on another. Where globals or macros have
 * to last, a test keeps an interpreter of its own and passes it to outcome().
 */
#include "Script/Interpreter.h"

#include <gtest/gtest.h>

using namespace vorlane::NativeLang;

namespace {

using Strings = std::vector<std::string>;

// What the expression gives, or the error that it ends with.
std::string outcome(Interpreter& interpreter, const std::string& expression, const Strings& arguments = {"Ann"}) {
    // The arguments become $1, $2 and so on. By default $1 is "Ann", and higher numbers stand for
    // an argument that isn't there.
    Interpreter::Frame frame;
    for (const std::string& argument : arguments) frame.push_back(makeString(argument));
    // The standard exceptions get fixed words, because their own texts differ between libraries.
    // They derive from std::exception and so have to be caught before it. Errors of the language
    // itself keep their message.
    try {
        return interpreter.evaluate(expression, frame);
    } catch (const std::invalid_argument&) {
        return "no number";
    } catch (const std::out_of_range&) {
        return "too large";
    } catch (const std::range_error&) {
        return "no UTF-8";
    } catch (const std::length_error&) {
        return "too long";
    } catch (const std::exception& error) {
        return error.what();
    }
}

std::string outcome(const std::string& expression, const Strings& arguments = {"Ann"}) {
    Interpreter interpreter;
    return outcome(interpreter, expression, arguments);
}

// An empty result means that the pack was loaded. Exceptions of another type aren't caught and
// fail the test.
std::string packError(const std::string& pack) {
    Interpreter interpreter;
    try {
        interpreter.loadPack(pack);
    } catch (const ParseException& error) {
        return error.what();
    }
    return "";
}

std::string repeated(const std::string& text, int times) {
    std::string all;
    for (int i = 0; i < times; i++) all += text;
    return all;
}

struct Case {
    std::string expression, result;
};

void expectAll(const std::vector<Case>& cases) {
    for (const Case& c : cases) EXPECT_EQ(outcome(c.expression), c.result) << c.expression;
}

}  // namespace

TEST(Expression, ReplacesPlaceholdersAndKeepsTheRestOfTheText) {
    // A placeholder that can't be evaluated gives nothing, and the text goes on after it. A
    // missing $1 empties the whole of it, the 'a' included. It ends at the first "}}", even inside
    // quotes: "{{concat('}}')}}" is cut after "concat('", which is no expression, and "')}}" is
    // left as text. An opening "{{" without an end swallows the rest, as does a single "{" in the
    // last place.
    const struct {
        std::string text;
        Strings arguments;
        std::string result;
    } cases[] = {
        {"Hello {{$1}}!", {"Ann"}, "Hello Ann!"},
        {"{{$1}}, {{ $2 }}{{$3}}.", {"a", "b"}, "a, b."},
        {"[{{concat('a', $1)}}]", {}, "[]"},
        {"[{{unknown()}}] {{$1}}", {"on"}, "[] on"},
        {"a { b } c {}{/}{0} }}", {}, "a { b } c {}{/}{0} }}"},
        {"lost {", {}, "lost "},
        {"x {{concat('a'", {}, "x "},
        {"{{{concat('a')}}}", {}, "}"},
        {"{{concat('}a}')}}", {}, "}a}"},
        {"{{concat('}}')}}", {}, "')}}"},
    };
    Interpreter interpreter;
    for (const auto& c : cases) EXPECT_EQ(interpreter.evaluateText(c.text, c.arguments), c.result) << c.text;
}

TEST(Expression, ReadsValuesAsOneAnother) {
    // Numbers in strings may have a blank or a sign in front and letters behind: ' 42abc' and '+7'
    // give 49. They wrap at 32 bits, so '-1' is 4294967295 and '4294967296' is 0, but twenty nines
    // are too large to be read at all. The string '0' is true, being not empty, while the number 0
    // is false. True is written as "1" and false as an empty string. A missing argument equals 0,
    // '' and another missing one.
    expectAll({
        {"add(' 42abc', '+7')", "49"},
        {"add(-1, 0)", "Parse error at line 1: unexpected character doesn't match any expected language construct"},
        {"add('-1', 0)", "4294967295"},
        {"add('4294967296', 0)", "0"},
        {"add('', 0)", "no number"},
        {"add('abc', 0)", "no number"},
        {"add('99999999999999999999', 0)", "too large"},
        {"add(not(''), $9)", "1"},
        {"if('0', 'yes', 'no')", "yes"},
        {"if('', 'yes', 'no')", "no"},
        {"if(0, 'yes', 'no')", "no"},
        {"if($2, 'yes', 'no')", "no"},
        {"equal(7, '7')", "1"},
        {"equal(7, '07')", ""},
        {"equal(not(0), 5)", "1"},
        {"equal(not(0), 'true')", ""},
        {"equal('a', 'A')", ""},
        {"equal($2, '')", "1"},
        {"equal($2, 0)", "1"},
        {"equal($2, $3)", "1"},
        {"equal(5, 6)", ""},
    });
}

TEST(Expression, ComputesAndDecides) {
    // unknown() stands behind the argument that decides, and must make no difference. Sums stop at
    // the largest value, 4294967295, and differences at 0, unlike numbers read from strings, which
    // wrap. mod('x', 0) complains of the zero before it reads 'x'. coalesce() passes over null but
    // takes an empty string. between() includes both bounds, and bounds in the wrong order hold
    // nothing.
    expectAll({
        {"and(1, 'a')", "1"},
        {"and(1, 0, unknown())", ""},
        {"or(0, 'a', unknown())", "1"},
        {"or(0, '')", ""},
        {"if(1, 2, unknown())", "2"},
        {"not(1)", ""},
        {"in($1, 'Bob', 'Ann', unknown())", "1"},
        {"in($1, 'Bob')", ""},
        {"mod(10, 4)", "2"},
        {"mod('x', 0)", "Runtime error: Division by zero"},
        {"add(4294967295, 1)", "4294967295"},
        {"add(2, 3)", "5"},
        {"sub(5, 3)", "2"},
        {"sub(3, 5)", "0"},
        {"lt(1, 2)", "1"},
        {"lt(2, 2)", ""},
        {"gt(3, 2)", "1"},
        {"gt(2, 2)", ""},
        {"between(5, 5, 5)", "1"},
        {"between(5, 6, 4)", ""},
        {"between(5, 1, 4)", ""},
        {"coalesce($3, '', 'none')", ""},
        {"coalesce($3, $1)", "Ann"},
        {"coalesce()", ""},
        {"global('Player')", "Runtime error: malformed global name ['Player'] in global() call"},
        {"global('')", "Runtime error: malformed global name [''] in global() call"},
        {"global('nobody')", ""},
    });
}

TEST(Expression, BuildsAndCutsStrings) {
    // substr() counts bytes, so position 1 of 'é' is its second byte. left(), right(), length()
    // and the searches count characters: the last 'a' of 'éa…a' is at 3, though six bytes come
    // before it. A search without a match gives null. coalesce() skips that, but equal() with 0
    // can't tell it from a match at the very start. replace() doesn't look again at what it has
    // put in, or 'aaa' would grow without end.
    expectAll({
        {"concat('a', 1, not(1), '')", "a1"},
        {"replace('aaa', 'a', 'aa')", "aaaaaa"},
        {"replace('a-b-', '-', '')", "ab"},
        {"replace('', '', 'x')", "x"},
        {"replace('abc', '', 'x')", "abc"},
        {"title('ann lee')", "Ann lee"},
        {"title('élan')", "élan"},
        {"title('')", ""},
        {"substr('abcdef', 2)", "cdef"},
        {"substr('abcdef', 2, 3)", "cde"},
        {"substr('abc', 3, unknown())", ""},
        {"substr('abc', 1, $9)", "bc"},
        {"substr('é', 1)", "\xA9"},
        {"left('héllo', 2)", "hé"},
        {"left('hé', 9)", "hé"},
        {"left('\xFF', 0)", "no UTF-8"},
        {"right('héllo', 4)", "éllo"},
        {"right('héllo', 10)", "héllo"},
        {"right('\xFF', 0)", ""},
        {"length('héllo')", "5"},
        {"length('')", "0"},
        {"length('\xED\xA0\x80')", "no UTF-8"},
        {"codepoint('é')", "233"},
        {"codepoint('\xF0\x9F\x90\xB1!')", "128049"},
        {"codepoint('')", "0"},
        {"strpos('éa…a', 'a')", "1"},
        {"strrpos('éa…a', 'a')", "3"},
        {"equal(strpos('abc', 'z'), 0)", "1"},
        {"coalesce(strpos('', 'a'), 'null')", "null"},
    });
}

TEST(Expression, FormatsNumbers) {
    // After the number come the separator, the size of the last group, the size of the others, the
    // decimals, the decimal point and the least number of digits. So 123456789 with 3 and 2 is
    // 12,34,56,789, and 123456 with two decimals is 1.234,56. A size of 0 turns grouping off, and
    // an empty decimal point drops the decimals. Digits are handled as text, which is why a minus
    // counts as one of them. Of a separator just the first character is used.
    expectAll({
        {"number_format(1234567)", "1,234,567"},
        {"number_format(123)", "123"},
        {"number_format('-123456')", "-,123,456"},
        {"number_format(1234567, '\u202F*')", "1\u202F234\u202F567"},
        {"number_format(1234, '', unknown())", "1234"},
        {"number_format(123456789, ',', 3, 2)", "12,34,56,789"},
        {"number_format(1234, ',', 0, unknown())", "1234"},
        {"number_format(1234, ',', 3, 0)", "1234"},
        {"number_format(123456, '.', 3, 3, 2, ',')", "1.234,56"},
        {"number_format(45, ',', 3, 3, 2)", "0.45"},
        {"number_format(5, ',', 3, 3, 2, unknown())", "5"},
        {"number_format(12345, ',', 3, 3, 2, '')", "123"},
        {"number_format(7, ',', 3, 3, 0, '.', 4)", "0,007"},
        {"number_format(7, ',', 3, 3, 0, '.', 2147483648)", "too long"},
    });
}

TEST(Expression, RefusesAWrongNumberOfArguments) {
    // These are runtime errors: the parser accepts any of the calls, and the function counts its
    // arguments when it's called.
    expectAll({
        {"and()", "Runtime error: and() function expects at least one argument"},
        {"or()", "Runtime error: or() function expects at least one argument"},
        {"if(1, 2)", "Runtime error: if() function expects 3 arguments"},
        {"not(1, 2)", "Runtime error: not() function expects 1 argument"},
        {"in(1)", "Runtime error: in() function expects at least 2 arguments"},
        {"concat()", "Runtime error: concat() function expects at least 1 argument"},
        {"substr('a')", "Runtime error: substr() function expects 2 or 3 arguments"},
        {"number_format(1, 2, 3, 4, 5, 6, 7, 8)", "Runtime error: number_format() function expects between 1 and 7 arguments"},
    });
}

TEST(Expression, NamesTheMistakeInASource) {
    const std::string line = "Parse error at line 1: ";
    // The errors name the token found and those that could have stood there. A global may be an
    // argument but not a whole expression. Quotes are escaped with a backslash and not by
    // doubling. A bare number has to fit into 32 bits, so 4294967296 is refused here although it
    // wraps as a string. Arguments go from $1 to $999 without leading zeros. Besides blanks, \xA0,
    // \f, \n, \t and \r separate tokens.
    expectAll({
        {"@player_name", line + "unexpected token [TT_VAR_GLOBAL], expected one of: [TT_VAR_ARGUMENT, TT_MACRO_NAME]"},
        {"$1 $2", line + "unexpected token [TT_VAR_ARGUMENT], expected one of: [TT_END_OF_STREAM]"},
        {"f(1,)", line + "unexpected token [TT_MACRO_CALL_END], expected one of: [TT_VAR_GLOBAL, TT_VAR_ARGUMENT, TT_MACRO_NAME, TT_LITERAL]"},
        {"f('it''s')", line + "unexpected token [TT_LITERAL], expected one of: [TT_MACRO_CALL_END, TT_MACRO_CALL_ARG_SEP]"},
        {"f(g ,1)", line + "unexpected token [TT_MACRO_CALL_ARG_SEP], expected one of: [TT_MACRO_CALL_START]"},
        {"f(x)", line + "invalid character while parsing [TT_MACRO_NAME]"},
        {"f(12abc)", line + "invalid character while parsing [TT_LITERAL]"},
        {"f(4294967296)", line + "invalid [TT_LITERAL]: [$4294967296]"},
        {"$", line + "invalid [TT_VAR_ARGUMENT]: [$]"},
        {"$01", line + "invalid [TT_VAR_ARGUMENT]: [$01]"},
        {"$1000", line + "invalid [TT_VAR_ARGUMENT]: [$1000]"},
        {"$999", ""},
        {"f(@Name)", line + "invalid character while parsing [TT_VAR_GLOBAL]"},
        {"f(@1x)", line + "invalid [TT_VAR_GLOBAL]: [$1x]"},
        {"f('a\n')", line + "unexpected newline while parsing [TT_LITERAL]"},
        {"f('a\\", line + "unexpected end of stream while parsing [TT_LITERAL]"},
        {"concat('it\\'s \\\\', \"'\")", "it's \\'"},
        {"\xA0\f\n\tconcat\n(\r4294967295 )", "4294967295"},
    });
}

TEST(Expression, LoadsAPackWholeOrNotAtAll) {
    Interpreter interpreter;
    // greet() uses name(), which is defined after it, since names are looked up when they are
    // called. It passes $1 and @city on, which gives "Ann of Old Town". The macro called title
    // doesn't replace the built-in function, so title('a') is "A". rank(1) is empty: 60 is over
    // 50, and the $2 it then takes wasn't passed.
    interpreter.loadPack(
        "@max_rank: 60 @city: 'Old Town'\n  # a remark\n\ngreet: concat('Hello, ',\n  name($1, @city))\n"
        "name: concat($1, ' of ', $2)\nrank: if(gt(@max_rank, 50), concat($2), 0)\ntitle: concat('never')\nloop: loop()");
    EXPECT_EQ(outcome(interpreter, "greet('Ann')"), "Hello, Ann of Old Town");
    EXPECT_EQ(outcome(interpreter, "concat(rank(1), title('a'), global('city'))"), "AOld Town");
    EXPECT_EQ(outcome(interpreter, "loop()"), "Runtime error: function/macro maximum call stack depth (16) exceeded");

    // The mistake is in the last entry, after a good @city and a good greet. Neither of them may
    // be taken over.
    EXPECT_THROW(interpreter.loadPack("@city: 'Port' greet: concat('Hi') x: 5"), ParseException);
    EXPECT_EQ(outcome(interpreter, "greet('Ann')"), "Hello, Ann of Old Town");
    // A later definition wins, both within a pack and over an earlier pack. What the new pack
    // doesn't mention, such as @city, stays.
    interpreter.loadPack("greet: concat('Bye') greet: concat('Hi, ', @city)");
    EXPECT_EQ(outcome(interpreter, "greet()"), "Hi, Old Town");
}

TEST(Expression, TellsTheLineOfAMistakeInAPack) {
    const Case cases[] = {
        {"", ""},
        {"# only\n\n  # remarks", ""},
        {"x: f()", ""},
        {"x: 5", "Parse error at line 1: unexpected token [TT_LITERAL], expected one of: [TT_MACRO_NAME]"},
        {"a: f()\n\n  # remark\nx = f()", "Parse error at line 4: unexpected character doesn't match any expected language construct"},
        {"a: f() # remark", "Parse error at line 1: unexpected character doesn't match any expected language construct"},
        {"@a: f()", "Parse error at line 1: unexpected token [TT_MACRO_NAME], expected one of: [TT_LITERAL]"},
        {"@a 1", "Parse error at line 1: unexpected token [TT_LITERAL], expected one of: [TT_ASSIGNMENT]"},
        {"(", "Parse error at line 1: unexpected token [TT_MACRO_CALL_START], expected one of: [TT_END_OF_STREAM, TT_VAR_GLOBAL, TT_MACRO_NAME]"},
    };
    for (const Case& c : cases) EXPECT_EQ(packError(c.expression), c.result) << c.expression;
}

TEST(Expression, LimitsHowDeepCallsNest) {
    // Fifteen calls inside one another run and sixteen don't. The parser has a limit of its own:
    // it takes 500 levels, which are never run here, and refuses a million with an error before
    // they can exhaust the stack.
    EXPECT_EQ(outcome(repeated("concat(", 15) + "'a'" + repeated(")", 15)), "a");
    EXPECT_EQ(outcome(repeated("concat(", 16) + "'a'" + repeated(")", 16)), "Runtime error: function/macro maximum call stack depth (16) exceeded");
    EXPECT_EQ(packError("x: " + repeated("f(", 500) + repeated(")", 500)), "");
    EXPECT_EQ(packError("x: " + repeated("f(", 1000000)), "Parse error at line 1: calls nested too deeply");
}

TEST(Expression, KeepsGlobals) {
    Interpreter interpreter;
    interpreter.setGlobalUInt32("player_rank", 12);
    interpreter.setGlobalString("_name2", "Ann");
    // Globals set from C++ are read in both ways, by @ and by global().
    EXPECT_EQ(outcome(interpreter, "concat(@_name2, global('player_rank'))"), "Ann12");
    interpreter.setGlobal("_name2", makeNull());
    EXPECT_TRUE(interpreter.getGlobal("_name2")->isNull());
    // A name begins with a small letter or an underscore, so a capital, a digit in front, a dash
    // or an empty name throws.
    for (const char* name : {"", "Player", "2x", "a-b"}) EXPECT_THROW(interpreter.setGlobalUInt32(name, 1), RuntimeException) << name;
}
