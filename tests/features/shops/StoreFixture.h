#pragma once
#include "features/Bags.h"
#include "features/shops/StoreController.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/StoreCommands.h"

// Gives the player 100000 pieces of gold, 500 of copper and an empty bag, and lets the test answer in the stores'
// place.
class StoreFixture : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(20, [](auto& character) {
            character.GameMoney = std::make_shared<Msg::GameMoney>();
            character.GameMoney->GoldVal = 100'000;
            character.GameMoney->CopperVal = 500;
        });
        Whole(BagTag::Box, 60, {});
        Connect();
    }
    static VurHotfixRunTime::StoreController& Mine() {
        return VurHotfixRunTime::Game::Get<VurHotfixRunTime::StoreController>();
    }
    static std::shared_ptr<Msg::RandomStoreGrid> Grid(int index, bool canBuy = true) {
        auto grid = std::make_shared<Msg::RandomStoreGrid>();
        grid->Index = index;
        grid->CanBuy = canBuy;
        return grid;
    }
    static void Bought(int index, int retCode = 0, int count = 1) {
        Say<VurHotfixRunTime::L2C_StoreBuyCommand>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Index = index;
            reply.BuyCount = count;
        });
    }
};
