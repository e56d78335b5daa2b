#include "startup/basics/Formula.h"

#include <gtest/gtest.h>

using namespace Formula;

namespace {

std::string Value(std::string_view formula) {
    RPN rpn;
    if (!rpn.Parse(formula)) return "unbalanced";
    try {
        const auto value = rpn.Evaluate();
        if (!value) return "none";
        if (const auto* text = std::get_if<std::string>(&*value)) return *text;
        return std::to_string(std::get<double>(*value));
    } catch (const std::runtime_error& error) {
        return error.what();
    }
}

}  // namespace

TEST(Formula, ComputesByRank) {
    const std::map<std::string, double> cases{
        {"1+2*3", 7},   {"(1+2)*3", 9},       {"10-4-3", 3},    {"7%3", 1},           {"tan 45", 1},
        {"tan(45)", 1}, {"atan 1", 0.785398}, {"2*(3+4)/7", 2}, {"1 + 2 * 3 - 4", 3}, {"2*tan 45+1", 3},
    };
    for (const auto& [formula, value] : cases) EXPECT_EQ(Value(formula), std::to_string(value)) << formula;
    EXPECT_EQ(Value("1/0"), "inf");
}

TEST(Formula, SaysWhatItCannotCompute) {
    const std::map<std::string, std::string> cases{
        {"(1+2", "unbalanced"},
        {"1+2)", "unbalanced"},
        {"  ", "unbalanced"},
        {")(", "unbalanced"},
        {"'1", "unbalanced"},
        {"1<2", "none"},
        {"'1+2'", "'1+2'"},
        {"12", "12"},
        {"-7%3", "an operator lacks its operand"},
        {"'a'+1", "加运算的两个操作数必须均为数字"},
        {"tan 'a'", "正切运算的1个操作数必须均为角度数字"},
    };
    for (const auto& [formula, value] : cases) EXPECT_EQ(Value(formula), value) << formula;
}

TEST(Formula, ShowsOperandsBeforeTheirOperators) {
    RPN rpn;
    EXPECT_TRUE(rpn.Parse("1+2"));
    EXPECT_EQ(rpn.RPNExpression(), "1,2,+,");
    EXPECT_TRUE(rpn.Parse("1<=3&4<>5"));
    EXPECT_EQ(rpn.RPNExpression(), "1,3,<=,4,5,<>,&,");
}

TEST(Formula, TellsOperandsApart) {
    EXPECT_EQ(Operand::ConvertOperand("1.5e3"), OperandType::NUMBER);
    EXPECT_EQ(Operand::ConvertOperand("2024-02-30"), OperandType::STRING);
    EXPECT_EQ(Operand::ConvertOperand("2024-03-05 9:04"), OperandType::DATE);
    EXPECT_EQ(Operand::ConvertOperand("f(x)"), OperandType::FUNC);
}
