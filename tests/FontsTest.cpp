/*
 * Finds out which typeface writes by comparing the pixels of one large character. The tests with
 * fewer fonts point fontconfig to a file of their own, which must happen before the first
 * character is drawn, because a process reads its fonts once.
 */
#include "engine/painting/Fonts.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include <gmock/gmock.h>

namespace {

std::vector<std::uint32_t> Written(Fonts::Face face) {
    return Fonts::DrawLarge(U'剑', 40, face).all;
}

std::string With(const std::string& property, const std::string& value) {
    return "<pattern><patelt name='" + property + "'>" + value + "</patelt></pattern>";
}

// A system with the fonts of this one, except those that the test takes away.
class FewerFonts : public testing::Test {
protected:
    void SetUp() override {
        if (testing::UnitTest::GetInstance()->test_to_run_count() > 1)
            GTEST_SKIP() << "the fonts are read once: this test needs a process of its own, which ./test gives it";
    }

    void TakeAway(const std::string& patterns) {
        auto file = folder.path / "fonts.conf";
        // The system's own configuration is included first, and fonts that match one of the
        // patterns are then rejected.
        Files::Replace(file, "<fontconfig><include>/etc/fonts/fonts.conf</include><selectfont><rejectfont>" + patterns +
                                 "</rejectfont></selectfont></fontconfig>");
        setenv("FONTCONFIG_FILE", file.c_str(), true);
    }

    TemporaryFolder folder;
};

}

TEST(Fonts, BoldIsAFaceOfItsOwn) {
    EXPECT_NE(Written(Fonts::Bold), Written(Fonts::Plain));
}

TEST_F(FewerFonts, WithoutAHeavyFaceBoldIsWrittenInThePlainOne) {
    // Medium has to go together with bold, or it could still serve as the heavy face. Its absence
    // is no error, so the log stays empty.
    TakeAway(With("weight", "<const>bold</const>") + With("weight", "<const>medium</const>"));
    EXPECT_EQ(Written(Fonts::Bold), Written(Fonts::Plain));
    EXPECT_THAT(Log::TakeErrors(), testing::IsEmpty());
}

TEST_F(FewerFonts, AMissingTypefaceIsNamedAndTheFallbackWrites) {
    TakeAway(With("family", "<string>LXGW WenKai</string>"));
    EXPECT_FALSE(Written(Fonts::Plain).empty());
    // Exactly one message is expected, although the fallback does the writing.
    EXPECT_THAT(Log::TakeErrors(), testing::ElementsAre("a font is missing: LXGW WenKai"));
}
