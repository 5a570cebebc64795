#pragma once
#include "engine/Record.h"
#include "model/Kennel1.h"
#include "model/LianTi.h"
#include "model/PetInfo.h"
#include "model/Skill.h"

// Counters, limits and the pets' state.
class MMOrpg {
    RECORD(MMOrpg)

    FIELD(int, ajms); // Number of "攻击秘术" items used; read by GetP
    FIELD(int, setLQ);
    FIELD(int, allLS);
    FIELD(std::string, nickList);
    FIELD(int, buffd);
    FIELD(int, soarState); // Immortal-realm state: 0 outside the realm, 1 inside
    FIELD(int, xxs);       // items of a kind ever received
    FIELD(int, jbsd);
    FIELD(int, longWenHJ);
    FIELD(int, zhuQueBZ);
    FIELD(int, shenQiSP);
    FIELD(int, shenJiBsjh);
    FIELD(int, fuBenKa);
    FIELD(int, miJingKa);
    FIELD(int, bOSSKa);
    FIELD(int, xinFaZhiSheng);
    FIELD(int, yiWanYB);
    FIELD(int, qingJiao);
    FIELD(int, yuXiang);
    FIELD(int, chaoFan);
    FIELD(int, gaLi);
    FIELD(int, shenHaoLB);
    FIELD(int, fBLV);
    FIELD(int, baBSJH); // items of a kind ever received
    FIELD(int, xuBSJH);
    FIELD(int, chaoTuoBSJH);
    FIELD(int, tianLingDan);
    FIELD(float, maxExp, 1); // Experience-cap factor; raised by an item
    FIELD(PetInfo, petinfo);
    FIELD(std::vector<LianTi>, LT, LianTi::All());
    FIELD(Kennel1, kenl);
    FIELD(int, nVa);
    FIELD(int, nbv);
    FIELD(int, nC);
    FIELD(int, nD);
    FIELD(int, nE);
    FIELD(int, nF);
    // Cleared stages of the immortal realm; the size of normalLV is saved as endlessScore
    FIELD(std::vector<int>, normalLV);
    FIELD(std::vector<int>, copy1);
    FIELD(std::vector<int>, copy2);
    FIELD(std::vector<int>, copy3);
    FIELD(std::vector<int>, copy4);
    FIELD(std::vector<int>, copy5);
    FIELD(std::vector<int>, copy6);
    FIELD(std::vector<int>, Fam);
    FIELD(std::vector<int>, boss);
    FIELD(bool, clear, true);
    FIELD(int, jinmai); // Meridian level
    FIELD(int, vipscore);
    FIELD(int, oldID);
    FIELD(int, oldVV);
    FIELD(int, vvN);
    FIELD(int, lv1, 21);
    FIELD(int, lv2, 21);
    FIELD(int, lv3, 21);
    FIELD(int, lv4, 21);
    FIELD(int, lv5, 21);
    FIELD(int, lvv6, 1029); // Shop stock limits
    FIELD(int, lvv7, 1029);
    FIELD(int, lvv8, 1029);
    FIELD(int, lvv9, 1029);
    FIELD(int, lvv10, 1029);
    FIELD(int, gj98, 5);
    FIELD(bool, cly);
    FIELD(int, HJcount, 70);                  // Dream-realm counter; the daily reset restores it
    FIELD(std::vector<std::string>, hotNick); // Favourite items of the bag
    FIELD(int, uHH);
    FIELD(std::vector<int>, uhhL);                            // Dusk packs opened
    FIELD(std::vector<std::shared_ptr<Skill>>, skillList);    // Immortal skills owned
    FIELD(std::vector<std::shared_ptr<Skill>>, alreadySkill); // Immortal skills in use
    FIELD(int, vTip, 3);
    FIELD(int, lb1, 20); // Item-use limits
    FIELD(int, lb2, 20);
    FIELD(int, lb3, 20);
    FIELD(int, lb4, 20);
    FIELD(std::vector<int>, vvn);
    FIELD(int, vvl);
    FIELD(int, soarCount, 30); // Immortal-realm rounds
    FIELD(int, HJRound, 30);   // Dream-realm rounds
    FIELD(int, HJBC);
    FIELD(int, strgem);
    FIELD(int, hsCount);
    FIELD(int, GWL1);  // Daily guild activity counter
    FIELD(int, AGWL1); // Activity milestones, reset with the activity cycle
    FIELD(int, MX1);
    FIELD(int, JJ1);
    FIELD(int, YB1);
    FIELD(int, MX2); // Activity milestones
    FIELD(int, MX3);
    FIELD(int, MX4);
    FIELD(int, JJ2);
    FIELD(int, JJ3);
    FIELD(int, JJ4);
    FIELD(int, JJ5);
    FIELD(int, JJ6);
    FIELD(int, YB2);
    FIELD(int, YB3);
    FIELD(int, YB4);
    FIELD(int, YB5);
    FIELD(int, YB6);
    FIELD(int, LJ0);
    FIELD(int, LJ1);
    FIELD(int, LJ2);
    FIELD(int, LJ3);
    FIELD(int, LJ4);
    FIELD(int, LJ5);
    FIELD(int, LJ6);
    FIELD(int, LJ7);
    FIELD(int, LJ8);
    FIELD(int, LJALL); // Recharge milestone
    FIELD(int, Crmb);  // Recharge total of the current cycle
    FIELD(int, Armb);  // Recharge total
    FIELD(int, GDay);  // Guild activity day counter
    // Keepsakes of the tiger and the rabbit year, by grade. The highest grade held counts.
    FIELD(int, HN1);
    FIELD(int, HN2);
    FIELD(int, HN3);
    FIELD(int, TN1);
    FIELD(int, TN2);
    FIELD(int, TN3);
    FIELD(int, TN4);
    FIELD(int, TN5);
    FIELD(int, TN6);
    FIELD(int, TN7);
    FIELD(int, LJ0CC);
    FIELD(int, LJ6CC);
    FIELD(int, LJ8CC);
    FIELD(int, LJDAY); // Sign-in day counters; LJDAY2 also holds the sign-in ban in days
    FIELD(int, LJDAY2);
    // Where taking back the gains of misused sign-in cards stands. Meanwhile the bag gives what it has when it is asked
    // for more.
    static constexpr int TakingBack = 1, TakenBack = 2;
    FIELD(int, LJDAY3);
    FIELD(std::string, GActive);
    FIELD(int, reward, 100);
};
