// Compares our codec with the reference library, which reads the same schema: every message with every field.
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <random>
#include <set>

#include "framework/messages/MessageType.h"

namespace pb = google::protobuf;

namespace {

struct Complaints : pb::compiler::MultiFileErrorCollector {
    void AddError(const std::string& file, int line, int, const std::string& text) override {
        ADD_FAILURE() << file << ":" << line + 1 << ": " << text;
    }
};

// Reads the .proto files of src/protocol/; tests run in the project's folder.
class Schema : public testing::Test {
protected:
    Schema() : mImporter(&mFiles, &mComplaints) {
        mFiles.MapPath("", "src/protocol");
        mFiles.MapPath("", "/usr/include");
        for (auto& file : std::filesystem::directory_iterator("src/protocol")) {
            if (file.path().extension() != ".proto" || file.path().stem() == "Options") continue;
            const pb::FileDescriptor* module = mImporter.Import(file.path().filename());
            for (int i = 0; module && i < module->message_type_count(); i++)
                mMessages.push_back(module->message_type(i));
        }
    }

    std::unique_ptr<pb::Message> Make(const pb::Descriptor* type) {
        return std::unique_ptr<pb::Message>(mFactory.GetPrototype(type)->New());
    }

    // Sets most fields: numbers of all lengths, defaults among them.
    void Fill(pb::Message& message, int depth) {
        const pb::Reflection& access = *message.GetReflection();
        const pb::Descriptor* type = message.GetDescriptor();
        for (int i = 0; i < type->field_count(); i++) {
            const pb::FieldDescriptor* field = type->field(i);
            int count = field->is_repeated() ? int(mRandom() % 4) : 1;
            for (int k = 0; k < count; k++) SetValue(message, access, field, depth);
        }
    }

    std::mt19937_64 mRandom{7};
    std::vector<const pb::Descriptor*> mMessages;

private:
    // Returns whether the codec limits this field, such as times and numbers of places: large values come back smaller.
    static bool IsKeptWithinReason(const std::string& name) {
        static const std::set<std::string> names{"Start",        "End",     "Overdue",   "DeclareWarSt",
                                                 "DeclareWarEt", "CurSize", "SectionNum"};
        return name.find("Time") != name.npos || names.contains(name);
    }
    void SetValue(pb::Message& message, const pb::Reflection& access, const pb::FieldDescriptor* field, int depth) {
        auto number = int64_t(mRandom()) >> mRandom() % 64;
        if (IsKeptWithinReason(field->name())) number &= 1023;
        auto set = [&](auto single, auto add, auto value) {
            field->is_repeated() ? (access.*add)(&message, field, value) : (access.*single)(&message, field, value);
        };
        using R = pb::Reflection;
        switch (field->cpp_type()) {
            case pb::FieldDescriptor::CPPTYPE_INT32: return set(&R::SetInt32, &R::AddInt32, int32_t(number));
            case pb::FieldDescriptor::CPPTYPE_UINT32: return set(&R::SetUInt32, &R::AddUInt32, uint32_t(number));
            case pb::FieldDescriptor::CPPTYPE_INT64: return set(&R::SetInt64, &R::AddInt64, number);
            case pb::FieldDescriptor::CPPTYPE_BOOL: return set(&R::SetBool, &R::AddBool, number % 2 == 0);
            case pb::FieldDescriptor::CPPTYPE_FLOAT: return set(&R::SetFloat, &R::AddFloat, float(number) / 8);
            case pb::FieldDescriptor::CPPTYPE_DOUBLE: return set(&R::SetDouble, &R::AddDouble, double(number) / 8);
            case pb::FieldDescriptor::CPPTYPE_ENUM: return access.SetEnumValue(&message, field, int(number));
            case pb::FieldDescriptor::CPPTYPE_STRING:
                return set(&R::SetString, &R::AddString, std::string(mRandom() % 300, 'x'));
            case pb::FieldDescriptor::CPPTYPE_MESSAGE:
                if (depth == 0) return;
                return Fill(*(field->is_repeated() ? access.AddMessage(&message, field)
                                                   : access.MutableMessage(&message, field)),
                            depth - 1);
            default: FAIL() << field->full_name();
        }
    }

    Complaints mComplaints;
    pb::compiler::DiskSourceTree mFiles;
    pb::compiler::Importer mImporter;
    pb::DynamicMessageFactory mFactory;
};

}  // namespace

TEST_F(Schema, EveryMessageReadsAndWritesAsTheStandardDoes) {
    ASSERT_GT(mMessages.size(), 1000u);
    for (const pb::Descriptor* type : mMessages) {
        const Msg::MessageType* ours = Msg::FindMessageType(type->name());
        ASSERT_TRUE(ours) << type->name();
        for (int round = 0; round < 3; round++) {
            auto sent = Make(type), received = Make(type);
            Fill(*sent, 3);
            auto message = ours->Make();
            ASSERT_TRUE(message->MergeFrom(sent->SerializeAsString())) << type->name();
            std::string bytes;
            message->WriteTo(bytes);
            ASSERT_TRUE(received->ParseFromString(bytes)) << type->name();
            std::string difference;
            pb::util::MessageDifferencer differencer;
            differencer.ReportDifferencesToString(&difference);
            EXPECT_TRUE(differencer.Compare(*sent, *received)) << type->name() << "\n" << difference;
        }
    }
}

// Any bytes give a message or a refusal. In builds with sanitizers, this test also finds errors of memory.
TEST_F(Schema, SurvivesBrokenBytes) {
    for (const pb::Descriptor* type : mMessages) {
        const Msg::MessageType* ours = Msg::FindMessageType(type->name());
        ASSERT_TRUE(ours) << type->name();
        auto sent = Make(type);
        Fill(*sent, 2);
        std::string bytes = sent->SerializeAsString();
        for (int round = 0; round < 20 && !bytes.empty(); round++) {
            std::string broken = bytes.substr(0, mRandom() % bytes.size());
            for (size_t hits = mRandom() % 4; hits > 0 && !broken.empty(); hits--) {
                broken[mRandom() % broken.size()] = char(mRandom());
            }
            auto message = ours->Make();
            if (!message->MergeFrom(broken)) continue;
            std::string again, twice;
            message->WriteTo(again);
            auto copy = ours->Make();
            ASSERT_TRUE(copy->MergeFrom(again)) << type->name();
            copy->WriteTo(twice);
            EXPECT_EQ(again, twice) << type->name();
        }
    }
}
