#include "engine/Fonts.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include <gmock/gmock.h>

namespace {

std::vector<std::uint32_t> Written(Fonts::Face face) {
    return Fonts::Alone(U'剑', 40, face).all;
}

// A system that has the fonts of this one, but for the files that the patterns name.
class FewerFonts : public testing::Test {
protected:
    void TakeAway(const std::string& globs) {
        auto file = folder.path / "fonts.conf";
        Files::Replace(file, "<fontconfig><include>/etc/fonts/fonts.conf</include><selectfont><rejectfont>" + globs +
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
    TakeAway("<glob>*-Bold.*</glob><glob>*-Medium.*</glob>");
    EXPECT_EQ(Written(Fonts::Bold), Written(Fonts::Plain));
    EXPECT_THAT(Log::TakeErrors(), testing::IsEmpty());
}

TEST_F(FewerFonts, AMissingTypefaceIsNamedAndTheFallbackWrites) {
    TakeAway("<glob>*WenKai*</glob>");
    EXPECT_FALSE(Written(Fonts::Plain).empty());
    EXPECT_THAT(Log::TakeErrors(), testing::ElementsAre("a font is missing: LXGW WenKai"));
}
