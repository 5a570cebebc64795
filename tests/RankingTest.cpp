/*
 * Drives the ranking panel as a player does: a list of places is handed to Receive(), the page
 * buttons are pressed, and the visible rows are read back. The panel has to be shown, and a frame
 * has to pass, before its buttons are used.
 */
#include "screens/Ranking.h"
#include "engine/Numbers.h"
#include "tests/MainScene.h"

TEST_F(MainScene, TheRankingsShowTwelvePlacesAPage) {
    NameRole("李白");
    std::vector<GetRank> places(30);
    for (std::size_t i = 0; i < places.size(); i++) {
        places[i].nickName = numbers::Text(static_cast<int>(i + 1));
        places[i].value = i == 3 ? 0 : 1000;
    }
    // Joins the names of the visible rows. Each row stands for a fixed place, so the fourth, which
    // has no value, leaves a gap and page two still begins with 13.
    auto shown = [&] {
        std::string names;
        for (int slot = 1; slot <= 12; slot++) {
            Object& row = At("TopPanel/RankingPanel/Ranklist/RankItem" + numbers::Text(slot));
            if (row.IsShown())
                names += row.At("Name").Text() + " ";
        }
        return names;
    };
    At("TopPanel/RankingPanel").Show();
    Ranking::instance->Receive(TypeRank::level, places);
    Frames(1);
    EXPECT_EQ(shown(), "1 2 3 5 6 7 8 9 10 11 12 ") << "who has no value isn't ranked";
    struct Turn {
        const char *button, *names;
    };
    // Up stays on the first page. Last leads beyond the 30 places received, where all rows are
    // hidden, and Down keeps it there.
    for (auto [button, names] :
         {Turn{"Up", "1 2 3 5 6 7 8 9 10 11 12 "}, Turn{"Last", ""}, Turn{"Down", ""},
          Turn{"First", "1 2 3 5 6 7 8 9 10 11 12 "}, Turn{"Down", "13 14 15 16 17 18 19 20 21 22 23 24 "},
          Turn{"Down", "25 26 27 28 29 30 "}}) {
        Press("TopPanel/RankingPanel/" + std::string(button));
        EXPECT_EQ(shown(), names) << button;
    }
    // An answer for a tab that the player has already left doesn't replace what is shown.
    Ranking::instance->Receive(TypeRank::ce, {});
    EXPECT_EQ(shown(), "25 26 27 28 29 30 ");
}

TEST_F(MainScene, ADeveloperCopiesTheNumberOfARankedRole) {
    Application::Set("development", "true");
    At("TopPanel/RankingPanel").Show();
    Frames(1);
    // Switched off again before the press, so the panel must have taken up the setting while it
    // opened.
    Application::Set("development", "");
    std::vector<GetRank> places(2);
    places[1].roleId = 100002;
    places[1].value = 1;
    places[1].nickName = "<size=99>官方\n公告";
    Ranking::instance->Receive(TypeRank::level, places);
    Press("TopPanel/RankingPanel/Ranklist/RankItem2");
    EXPECT_EQ(Application::Clipboard(), "100002");
    EXPECT_EQ(At("TopPanel/RankingPanel/Ranklist/RankItem2/Name").Text(), "官方公告");
}
