#include "startup/basics/Formula.h"

#include <fast_float/fast_float.h>

#include <numbers>

#include "engine/Format.h"
#include "startup/basics/Utility.h"

namespace Formula {

namespace {

struct OperatorText {
    std::string_view text;
    OperatorType type;
};
// Longer operators come first, so that "<=" is not read as "<".
constexpr std::array<OperatorText, 19> kOperators{{
    {"atan", OperatorType::ATAN}, {"tan", OperatorType::TAN}, {"<=", OperatorType::LE}, {"<>", OperatorType::UT},
    {">=", OperatorType::GE},     {"<", OperatorType::LT},    {">", OperatorType::GT},  {"=", OperatorType::ET},
    {"!", OperatorType::NOT},     {"+", OperatorType::ADD},   {"-", OperatorType::SUB}, {"*", OperatorType::MUL},
    {"/", OperatorType::DIV},     {"%", OperatorType::MOD},   {"&", OperatorType::AND}, {"|", OperatorType::OR},
    {",", OperatorType::CA},      {"(", OperatorType::LB},    {")", OperatorType::RB},
}};

constexpr std::string_view kOperatorLetters = "()!*/%+-<>=&|,tan";

bool IsQuote(char letter) { return letter == '"' || letter == '\'' || letter == '#'; }

// Tracks which quotes are open: of each quotation mark, the first opens and the next closes.
class Quotes {
public:
    bool Pass(char letter) {  // returns true outside quotes
        if (IsQuote(letter)) {
            const size_t open = mOpen.find(letter);
            open == std::string::npos ? mOpen.push_back(letter) : void(mOpen.erase(open, 1));
        }
        return mOpen.empty();
    }
    bool AnyOpen() const { return !mOpen.empty(); }

private:
    std::string mOpen;
};

// Returns where the next operator stands. The letters of "tan" count as an operator even inside a longer word.
size_t FindOperator(std::string_view formula) {
    Quotes quotes;
    for (size_t i = 0; i < formula.size(); ++i)
        if (quotes.Pass(formula[i]) && kOperatorLetters.find(formula[i]) != std::string_view::npos) return i;
    return formula.size();
}

Operator ReadOperator(std::string_view formula) {
    for (const auto& [text, type] : kOperators)
        if (formula.starts_with(text)) return {type, std::string(text)};
    return {OperatorType::ERR, std::string(formula.substr(0, 1))};
}

std::optional<double> ToNumber(std::string_view text) {
    text = Utility::Text::Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    double number = 0;
    const auto [end, error] = fast_float::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

// Accepts "2024-03-05", "2024/3/5 9:04" and "9:04:06".
bool IsDate(const std::string& text) {
    int read = 0, a = 0, b = 0, c = 0;
    const char* rest = text.c_str();
    if (std::sscanf(rest, "%4d%*1[-/]%2d%*1[-/]%2d%n", &a, &b, &c, &read) == 3) {
        if (!std::chrono::year_month_day(std::chrono::year(a) / b / c).ok()) return false;
        rest += read;
        if (!*rest) return true;
    }
    read = 0;
    c = 0;
    if (std::sscanf(rest, "%2d:%2d%n:%2d%n", &a, &b, &read, &c, &read) < 2) return false;
    return !rest[read] && a >= 0 && a < 24 && b >= 0 && b < 60 && c >= 0 && c < 60;
}

class Calculator {
public:
    void Take(const Operand& operand) { mOperands.push_back(operand); }

    void Take(const Operator& operation) {
        constexpr double degree = std::numbers::pi / 180;
        switch (operation.Type) {
            case OperatorType::TAN:
                return Unary("正切运算的1个操作数必须均为角度数字", [](double x) { return std::tan(x * degree); });
            case OperatorType::ATAN:
                return Unary("反正切运算的1个操作数必须均为数字", [](double x) { return std::atan(x); });
            case OperatorType::MUL: return Binary("乘", [](double a, double b) { return a * b; });
            case OperatorType::DIV: return Binary("除", [](double a, double b) { return a / b; });
            case OperatorType::MOD: return Binary("余", [](double a, double b) { return std::fmod(a, b); });
            case OperatorType::ADD: return Binary("加", [](double a, double b) { return a + b; });
            case OperatorType::SUB: return Binary("减", [](double a, double b) { return a - b; });
            default: return;
        }
    }

    std::optional<Operand::Data> Result() const {
        if (mOperands.size() != 1) return std::nullopt;
        return mOperands.front().Value;
    }

private:
    template <class F>
    void Unary(const char* otherwise, F compute) {
        const auto x = Pop();
        if (!x) throw std::runtime_error(otherwise);
        mOperands.emplace_back(compute(*x));
    }
    template <class F>
    void Binary(const char* name, F compute) {
        const auto right = Pop(), left = Pop();
        if (!left || !right) throw std::runtime_error(std::string(name) + "运算的两个操作数必须均为数字");
        mOperands.emplace_back(compute(*left, *right));
    }
    std::optional<double> Pop() {
        if (mOperands.empty()) throw std::runtime_error("an operator lacks its operand");
        const Operand::Data value = std::move(mOperands.back().Value);
        mOperands.pop_back();
        if (const double* number = std::get_if<double>(&value)) return *number;
        return ToNumber(std::get<std::string>(value));
    }

    std::vector<Operand> mOperands;
};

}  // namespace

Operand::Operand(std::string text) : Type(ConvertOperand(text)), Value(std::move(text)) {}

OperandType Operand::ConvertOperand(std::string_view text) {
    if (text.find('(') != std::string_view::npos) return OperandType::FUNC;
    if (ToNumber(text)) return OperandType::NUMBER;
    return IsDate(std::string(text)) ? OperandType::DATE : OperandType::STRING;
}

OperatorType Operator::ConvertOperator(std::string_view text) {
    const auto found = std::ranges::find(kOperators, text, &OperatorText::text);
    return found == kOperators.end() ? OperatorType::ERR : found->type;
}

int Operator::ComparePriority(OperatorType a, OperatorType b) {
    const auto rank = [](OperatorType type) {
        switch (type) {
            case OperatorType::TAN:
            case OperatorType::ATAN: return static_cast<int>(OperatorType::TAN);
            case OperatorType::LB:
            case OperatorType::RB:
            case OperatorType::NOT:
            case OperatorType::PS:
            case OperatorType::NS:
            case OperatorType::AND:
            case OperatorType::OR: return static_cast<int>(type);
            default: return static_cast<int>(type) / 10 * 10;
        }
    };
    return rank(a) == rank(b) ? 0 : rank(a) < rank(b) ? 1 : -1;
}

bool RPN::IsMatching(std::string_view formula) {
    Quotes quotes;
    int open = 0;
    for (const char letter : formula) {
        quotes.Pass(letter);
        if (letter == '(') ++open;
        if (letter == ')' && --open < 0) return false;
    }
    return open == 0 && !quotes.AnyOpen();
}

bool RPN::Parse(std::string_view formula) {
    m_tokens.clear();
    formula = Utility::Text::Trim(formula);
    if (formula.empty() || !IsMatching(formula)) return false;

    std::vector<Operator> waiting;
    const auto flush = [&](auto&& stays) {
        while (!waiting.empty() && waiting.back().Type != OperatorType::LB && !stays(waiting.back())) {
            m_tokens.emplace_back(std::move(waiting.back()));
            waiting.pop_back();
        }
    };
    while (true) {
        const size_t at = FindOperator(formula);
        if (const auto operand = Utility::Text::Trim(formula.substr(0, at)); !operand.empty())
            m_tokens.emplace_back(Operand(std::string(operand)));
        if (at == formula.size()) break;
        Operator next = ReadOperator(formula.substr(at));
        formula = Utility::Text::Trim(formula.substr(at + next.Value.size()));
        if (next.Type == OperatorType::RB) {
            flush([](const Operator&) { return false; });
            if (!waiting.empty()) waiting.pop_back();
            continue;
        }
        if (next.Type != OperatorType::LB)
            flush([&](const Operator& top) { return Operator::ComparePriority(next.Type, top.Type) > 0; });
        waiting.push_back(std::move(next));
    }
    for (; !waiting.empty(); waiting.pop_back()) m_tokens.emplace_back(std::move(waiting.back()));
    return true;
}

std::optional<Operand::Data> RPN::Evaluate() const {
    Calculator calculator;
    for (const Token& token : m_tokens) std::visit([&](const auto& one) { calculator.Take(one); }, token);
    return calculator.Result();
}

std::string RPN::RPNExpression() const {
    std::string text;
    for (const Token& token : m_tokens) {
        if (const auto* operation = std::get_if<Operator>(&token))
            text += operation->Value;
        else
            std::visit([&](const auto& value) { text += engine::FormatValue(value).Text(); },
                       std::get<Operand>(token).Value);
        text += ",";
    }
    return text;
}

}  // namespace Formula
