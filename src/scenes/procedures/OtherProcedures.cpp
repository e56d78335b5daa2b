// Procedures without a scene of their own.
#include "scenes/procedures/ProcedureBase.h"

namespace VurHotfixRunTime {

namespace {

struct ProcedureMain final : ProcedureBase {
    ProcedureMain() : ProcedureBase(EProcedureType::Main) {}
};
struct ProcedureBattle final : ProcedureBase {
    ProcedureBattle() : ProcedureBase(EProcedureType::Battle) {}
};
const RegisterProcedure<ProcedureMain> sMain{EProcedureType::Main};
const RegisterProcedure<ProcedureBattle> sBattle{EProcedureType::Battle};

}  // namespace

}  // namespace VurHotfixRunTime
