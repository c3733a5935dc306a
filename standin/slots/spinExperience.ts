import type { StandInPart } from '../answers';
import type { Table } from './Table';

/** The first levels, and how many times the usual points a spin brings in them. */
const quick = { levels: 3, factor: 5 } as const;
/** The least number of spins to a level. People get to know what one level has opened before the next one opens more. */
const leastSpins = { inFirstLevels: 12, later: 20, inTests: 2 } as const;
const welcoming = new WeakSet<object>();

/** For people: `server.add(quickFirstLevels)` brings the first levels within minutes, also at the lowest bet. */
export const quickFirstLevels: StandInPart = (server) => welcoming.add(server);

/** What a paid spin brings. No level passes unseen, also at the highest bet. */
export function spinExperience({ player, seat }: Table): number {
  const { prevLevelExperience, nextLevelExperience } = player.userLevel;
  const isOfPerson = welcoming.has(player.world);
  const isQuick = isOfPerson && player.level <= quick.levels;
  const factor = isQuick ? quick.factor : 1;
  const ofPeople = isQuick ? leastSpins.inFirstLevels : leastSpins.later;
  const spins = isOfPerson ? ofPeople : leastSpins.inTests;
  return Math.min(seat.lineBet * factor, Math.ceil((nextLevelExperience - prevLevelExperience) / spins));
}
