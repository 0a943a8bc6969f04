#include "server/Clubs/ClubRecord.h"

#include "Script/Records/GameConfig.h"
#include "Script/Records/Teams.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Server::Member)
DESCRIBE(Server::CardRequest)
DESCRIBE(Server::StoredGift)
DESCRIBE(Server::ComputerPlans)
DESCRIBE(Server::ClubRecord)

namespace Server {

std::vector<int64_t> ClubRecord::People() const {
    std::vector<int64_t> people;
    for (const Member& member : members)
        if (!member.isComputer) people.push_back(member.idx);
    return people;
}

std::vector<int64_t> ClubRecord::Computers() const {
    std::vector<int64_t> computers;
    for (const Member& member : members)
        if (member.isComputer) computers.push_back(member.idx);
    return computers;
}

bool ClubRecord::IsFull() const { return std::ssize(members) >= GameConfig::ClubMemberMaxCount(); }

pd_Club ClubRecord::Listed() const {
    pd_Club listed;
    static_cast<pd_ClubInfoBase&>(listed) = info;
    listed.member_count = static_cast<int32_t>(members.size());
    return listed;
}

}  // namespace Server
