#pragma once
#include "engine/Record.h"
#include "model/Kennel1.h"
#include "model/LianTi.h"
#include "model/PetInfo.h"
#include "model/Skill.h"

// Counters, limits and the pets' state.
class MMOrpg {
    RECORD(MMOrpg)

    FIELD(int, ajms);             // Number of "攻击秘术" items used; read by GetP
    FIELD(int, setLQ);            // spirit stones spent in the shop, a negative sum
    FIELD(int, allLS);            // spirit stones ever swept
    FIELD(std::string, nickList); // each name that replaced an earlier one, followed by '^'
    FIELD(int, buffd);            // only kept for older saves
    FIELD(int, soarState);        // Immortal-realm state: 0 outside the realm, 1 inside
    // Totals of single items ever added to a stack in the bag; Knapsack.cpp says which item each counts.
    FIELD(int, xxs);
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
    FIELD(int, fBLV); // follows `artifact2`
    // Totals of further items ever added to a stack in the bag.
    FIELD(int, baBSJH);
    FIELD(int, xuBSJH);
    FIELD(int, chaoTuoBSJH);
    FIELD(int, tianLingDan);
    FIELD(float, maxExp, 1); // Experience-cap factor; raised by an item
    FIELD(PetInfo, petinfo);
    FIELD(std::vector<LianTi>, LT, LianTi::All());
    FIELD(Kennel1, kenl);
    FIELD(int, nVa); // only kept for older saves
    FIELD(int, nbv); // the last repair of the partner's log that was made
    FIELD(int, nC);  // only kept for older saves
    FIELD(int, nD);  // only kept for older saves
    FIELD(int, nE);  // only kept for older saves
    FIELD(int, nF);  // only kept for older saves
    // Cleared stages of the immortal realm; the size of normalLV is saved as endlessScore
    FIELD(std::vector<int>, normalLV);
    FIELD(std::vector<int>, copy1);
    FIELD(std::vector<int>, copy2);
    FIELD(std::vector<int>, copy3);
    FIELD(std::vector<int>, copy4);
    FIELD(std::vector<int>, copy5);
    FIELD(std::vector<int>, copy6);
    FIELD(std::vector<int>, Fam); // only kept for older saves
    FIELD(std::vector<int>, boss);
    FIELD(bool, clear, true); // the immortal realm's daily sweep is still open
    FIELD(int, jinmai);       // Tiers of meridians completed
    FIELD(int, vipscore);     // only kept for older saves
    FIELD(int, oldID);        // only kept for older saves
    FIELD(int, oldVV);        // only kept for older saves
    FIELD(int, vvN);          // only kept for older saves
    // Herbs that Xiangyang still sells, by kind.
    FIELD(int, lv1, 21);
    FIELD(int, lv2, 21);
    FIELD(int, lv3, 21);
    FIELD(int, lv4, 21);
    FIELD(int, lv5, 21);
    // Herbs that the shop still sells, by kind.
    FIELD(int, lvv6, 1029);
    FIELD(int, lvv7, 1029);
    FIELD(int, lvv8, 1029);
    FIELD(int, lvv9, 1029);
    FIELD(int, lvv10, 1029);                                  // only kept for older saves
    FIELD(int, gj98, 5);                                      // 攻击秘术 that the shop still sells
    FIELD(bool, cly);                                         // reset daily; nothing reads it
    FIELD(int, HJcount, 70);                                  // sweeps of dream realms left today
    FIELD(std::vector<std::string>, hotNick);                 // Favourite items of the bag
    FIELD(int, uHH);                                          // only kept for older saves
    FIELD(std::vector<int>, uhhL);                            // the luck of the next dusk packs, drawn beforehand
    FIELD(std::vector<std::shared_ptr<Skill>>, skillList);    // Immortal skills owned
    FIELD(std::vector<std::shared_ptr<Skill>>, alreadySkill); // Immortal skills in use
    FIELD(int, vTip, 3); // times that the divine beast's page still tells patrons its news
    // How many more 本源 of each essence the role may eat; breakthroughs let them go below 0.
    FIELD(int, lb1, 20);
    FIELD(int, lb2, 20);
    FIELD(int, lb3, 20);
    FIELD(int, lb4, 20);
    FIELD(std::vector<int>, vvn); // steps of the extra VIP reward not yet claimed, in millions of score
    FIELD(int, vvl);              // extra rewards taken for a very high VIP score
    FIELD(int, soarCount, 30);    // The last round of a fight in the immortal realm, from 0
    FIELD(int, HJRound, 30);      // Most rounds of a fight in the dream realms
    FIELD(int, HJBC);             // 玄灵丹 bought; each makes the next dearer
    FIELD(int, strgem);           // only kept for older saves
    FIELD(int, hsCount);          // only kept for older saves
    FIELD(int, GWL1);             // 威力值 of today
    FIELD(int, AGWL1);            // 威力值 of this month
    // This month's purchases of the newcomers' packs (MX) and the advanced ones (JJ), and its claims for ingots spent
    // (YB) and for yuan paid (LJ). LJALL counts the latter. Nothing reads JJ6 and LJ0.
    FIELD(int, MX1);
    FIELD(int, JJ1);
    FIELD(int, YB1);
    FIELD(int, MX2);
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
    FIELD(int, LJALL);
    FIELD(int, Crmb); // yuan paid this month
    FIELD(int, Armb); // yuan ever paid
    FIELD(int, GDay); // 1 once today's reward for 威力值 is taken
    // Keepsakes of the tiger year (HN) and the rabbit year (TN), by grade. The highest grade held counts.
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
    FIELD(int, LJ0CC);  // only kept for older saves
    FIELD(int, LJ6CC);  // only kept for older saves
    FIELD(int, LJ8CC);  // only kept for older saves
    FIELD(int, LJDAY);  // sign-in reset cards used
    FIELD(int, LJDAY2); // days for which signing in is barred for their misuse
    // How far the gains of misused sign-in cards have been taken back. During TakingBack the bag gives what it has when
    // it is asked for more.
    static constexpr int TakingBack = 1, TakenBack = 2;
    FIELD(int, LJDAY3);
    FIELD(std::string, GActive); // marks of the month's rewards for 威力值 that were taken
    FIELD(int, reward, 100);     // only kept for older saves
};
