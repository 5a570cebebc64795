/*
 * Shows what the role gains from his post and from the guild's buildings, and which ranks lead to
 * which post. It changes nothing; each Fill computes all of it anew from the guild and the hall's
 * `posts`.
 */
#include "engine/Numbers.h"
#include "guild/Buildings.h"
#include "guild/GangJoin.h"
#include "guild/GangPage.h"
#include "shell/Facts.h"

namespace {
// The page 修炼: what the role's post and the buildings give it now.
class GangPractice : public GangPage {
public:
    void Fill(const Gang& gang) override {
        ShowPost(gang);
        Facts columns[2];
        int count = 0;
        // Buildings without a level or a bonus are left out, as are the guild itself and the
        // treasury. `count` rises only for those that are kept, so they alternate left and right
        // without gaps.
        for (const Building& building : Buildings())
            if (int level = building.LevelIn(gang); building.bonus && !building.IsTheGuild() && !building.IsTreasury())
                columns[count++ % 2].push_back({std::string(building.name) + " Lv." + numbers::Text(level),
                                                building.bonus(level).append(building.unit)});
        ShowFacts(At("Left"), columns[0]);
        ShowFacts(At("Right"), columns[1]);
    }

private:
    void ShowPost(const Gang& gang) {
        const Posts& posts = GangJoin::Instance->posts;
        const Post* own = posts.Of(Player::current->id);
        SetText("Post", posts.Label(gang, Player::current->id));
        // Being master takes precedence over any post the role holds as well.
        SetText("Bonus", GangJoin::IsMaster() ? "全属性+10%" : own ? own->Bonus() : "还没有职务加成");

        Facts ladder;
        std::int64_t last = 0;
        // Each post begins where the one before it ends, so the order of Posts::All decides the
        // ranks. Places of 1, 2 and 5 would give the ranks 1 to 1, 2 to 3 and 4 to 8.
        for (const Post& post : Posts::All) {
            std::int64_t first = last + 1;
            last += static_cast<std::int64_t>(post.places);
            ladder.push_back(
                {post.Label() + "　输出第" + numbers::Text(first) + "至" + numbers::Text(last) + "名", post.Bonus()});
        }
        ShowFacts(At("Posts"), ladder);
    }
};

const Registered<GangPractice> registered{"GangPractice"};
}
