/*
 * Packs lists and roles again and again with the same saved object and checks that the result is
 * that of a fresh packing. Keeping one packer through all changes is the point: anything it reused
 * wrongly from an earlier call would show up as a difference. Other tests feed Unpack with texts
 * that are no proper lists.
 */
#include "persistence/PackedList.h"
#include "model/Equipment.h"
#include "model/Equipment2.h"
#include "model/Item.h"
#include "model/Item2.h"
#include "persistence/PackedRole.h"
#include <gtest/gtest.h>

TEST(PackedList, NoChangeOfTheListOrOfAnEntryIsMissed) {
    using List = PackedList<Equipment>::List;
    // The changes build on each other, so their order matters: the two additions must come before
    // the entries 0 and 1 are touched. The first one packs an empty list.
    void (*const changes[])(List&) = {
        [](List&) {},
        [](List& list) { list.push_back(std::make_shared<Equipment>()); },
        [](List& list) { list.push_back(std::make_shared<Equipment>()); },
        [](List& list) { list[1]->lockItem = true; },
        [](List& list) { list[0]->intensifyLV++; },
        [](List& list) { list[0]->madein = "#1"; },
        [](List& list) { std::swap(list[0], list[1]); },
        [](List& list) { list.pop_back(); },
        [](List& list) { list.clear(); },
    };
    PackedList<Equipment> saved;
    List list;
    for (auto change : changes) {
        change(list);
        List read = PackedList<Equipment>::Unpack(saved.Pack(list));
        ASSERT_EQ(read.size(), list.size());
        for (std::size_t i = 0; i < list.size(); i++)
            EXPECT_EQ(ToJson(*read[i]), ToJson(*list[i]));
    }
}

TEST(PackedList, WhatIsNoRecordIsLeftOut) {
    // Cut at each "#", this gives two records, a broken one, a bare 7 and an empty piece. The two
    // records are kept in their order.
    auto read = PackedList<Equipment>::Unpack(EncryptionCode::CompressString(R"({"id":"a"}#{"id#7##{"id":"b"}#)"));
    ASSERT_EQ(read.size(), 2U);
    EXPECT_EQ(read[1]->id, "b");
    EXPECT_TRUE(PackedList<Equipment>::Unpack("not packed").empty());
}

TEST(PackedList, MillionsOfEmptyRecordsAreNotRead) {
    std::string text;
    // Three million bytes of valid but empty records: the whole list is refused, not just
    // shortened.
    for (int i = 0; i < 1'000'000; i++)
        text += "{}#";
    EXPECT_TRUE(PackedList<Equipment>::Unpack(EncryptionCode::CompressString(text)).empty());
    // A list may have any number of entries that are longer than 100 bytes, as all real ones are.
    for (const std::string& shortest : {ToJson(Equipment()), ToJson(Item()), ToJson(Equipment2()), ToJson(Item2())})
        EXPECT_GT(shortest.size(), 100) << shortest;
}

TEST(PackedList, ALongListIsWholeWhereverItChanges) {
    using List = PackedList<Equipment>::List;
    // Covers an end that grows and shrinks, a change in the middle, a removal that moves all later
    // entries, and a cut to half of the first length.
    void (*const changes[])(List&) = {
        [](List&) {},
        [](List& list) { list.push_back(std::make_shared<Equipment>()); },
        [](List& list) { list[300]->lockItem = true; },
        [](List& list) { list.pop_back(); },
        [](List& list) { list.erase(list.begin()); },
        [](List& list) { list.resize(256); },
    };
    PackedList<Equipment> saved;
    List list;
    for (int i = 0; i < 512; i++)
        list.emplace_back(std::make_shared<Equipment>())->id = std::to_string(i);
    for (auto change : changes) {
        change(list);
        std::string whole;
        for (const auto& entry : list)
            whole += ToJson(*entry) + "#";
        // Compared outside the macro, so that a failure doesn't print both long texts.
        EXPECT_TRUE(EncryptionCode::Decrypt(saved.Pack(list)) == whole);
    }
}

TEST(PackedRole, IsWholeWhetherThePartnersPiecesChangeOrNot) {
    PackedRole saved;
    // Changes the text around equally long pieces, even its length, then one letter of the pieces,
    // and at last empties and drops them.
    for (std::string json : {R"({"a":1,"equipmentLoad":"xyz","b":2})", R"({"a":11,"equipmentLoad":"xyz","b":3})",
                             R"({"a":11,"equipmentLoad":"xyw","b":3})", R"({"equipmentLoad":""})", R"({"a":1})"})
        EXPECT_EQ(EncryptionCode::Decrypt(saved.Pack(json)), json);
}
