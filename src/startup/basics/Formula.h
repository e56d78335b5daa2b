#pragma once
#include "standard.h"

// Arithmetic formulas written as text: "(1 + 2) * tan 45". The game uses none at present.
namespace Formula {

enum class OperandType { FUNC = 1, DATE = 2, NUMBER = 3, BOOLEAN = 4, STRING = 5 };

// The tens of an operator's value are its rank: a smaller rank binds more tightly.
enum class OperatorType {
    LB = 10,
    RB = 11,
    NOT = 20,
    PS = 21,
    NS = 22,
    TAN = 23,
    ATAN = 24,
    MUL = 30,
    DIV = 31,
    MOD = 32,
    ADD = 40,
    SUB = 41,
    LT = 50,
    LE = 51,
    GT = 52,
    GE = 53,
    ET = 60,
    UT = 61,
    AND = 70,
    OR = 71,
    CA = 80,
    END = 255,
    ERR = 256,
};

struct Operand {
    using Data = std::variant<std::string, double>;

    explicit Operand(std::string text);
    explicit Operand(double number) : Type(OperandType::NUMBER), Value(number) {}
    static OperandType ConvertOperand(std::string_view text);

    OperandType Type;
    Data Value;
};

struct Operator {
    OperatorType Type;
    std::string Value;

    static OperatorType ConvertOperator(std::string_view text);
    // Returns more than 0 when a binds more tightly than b, 0 when they are of one rank.
    static int ComparePriority(OperatorType a, OperatorType b);
};

// Turns a formula into operands followed by their operators, and computes it: + - * / %, tan of degrees and atan.
// Logic and comparisons are read, and passed over when computing.
class RPN {
public:
    using Token = std::variant<Operand, Operator>;

    // Reads a formula; returns false for a blank one and for parentheses or quotes that do not match.
    bool Parse(std::string_view formula);
    // Computes the formula. Returns none when there is nothing to compute or more than one value is left. Throws
    // std::runtime_error when an operator lacks its operands or they are no numbers.
    std::optional<Operand::Data> Evaluate() const;
    const std::vector<Token>& Tokens() const { return m_tokens; }
    std::string RPNExpression() const;  // returns "1,2,+," for "1+2"

    static bool IsMatching(std::string_view formula);

private:
    std::vector<Token> m_tokens;
};

}  // namespace Formula
