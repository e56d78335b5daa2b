/*
 * Builds the two messages that fill a client's bags and hands them over through Say. Whole sends a
 * bag with its size and slots, Update sends slots alone; Slot in Items.h makes fitting ones.
 */
#pragma once
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"

// Tells the client of the player's bags, as the server does.
class BagFixture : public FeatureFixture {
protected:
    using BagTag = Msg::BagTag;
    using Slots = std::vector<std::shared_ptr<Msg::Slot>>;

    static void Whole(BagTag tag, int size, const Slots& slots, bool isAppend = false) {
        Say<VurHotfixRunTime::C2L_RspBagCommand>([&](auto& reply) {
            reply.BagTag = tag;
            reply.IsAppend = isAppend;
            reply.Bag = std::make_shared<Msg::Bag>();
            reply.Bag->CurSize = size;
            reply.Bag->Info = slots;
        });
    }
    // The slots are sent whatever retCode is, so a test can pair a failure code with contents.
    static void Update(const Slots& slots, BagTag tag = BagTag::Box, int retCode = 0) {
        Say<VurHotfixRunTime::C2L_RspBagUpdateCommand>([&](auto& push) {
            push.RetCode = retCode;
            push.BagTag = tag;
            push.Info = slots;
        });
    }
};
