import type { StandInPart } from '../answers';
import type { Table } from './Table';

/** What a spin brings people at the least, so that the first levels come within minutes also at the lowest bet. */
const leastPoints = 150;
const welcoming = new WeakSet<object>();

/** For people: `server.add(quickFirstLevels)` brings the first levels within minutes, also at the lowest bet. */
export const quickFirstLevels: StandInPart = (server) => welcoming.add(server);

/**
 * The least number of spins to a level. People get to know what one level has opened before the next one opens more. It
 * grows slower than the levels do, so that the same bet never brings less at the next one.
 */
const leastSpinsOf = (level: number) => Math.min(20, 9 + 3 * level);

/** What a paid spin brings. No level passes unseen, also at the highest bet. */
export function spinExperience({ player, seat }: Table): number {
  const { prevLevelExperience, nextLevelExperience } = player.userLevel;
  const isOfPerson = welcoming.has(player.world);
  const points = isOfPerson ? Math.max(seat.lineBet, leastPoints) : seat.lineBet;
  const spins = isOfPerson ? leastSpinsOf(player.level) : 2;
  return Math.min(points, Math.ceil((nextLevelExperience - prevLevelExperience) / spins));
}
