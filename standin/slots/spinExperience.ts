import type { StandInPart } from '../answers';
import type { Table } from './Table';

/** The first levels, and how many times the usual points a spin brings in them. */
const quick = { levels: 3, factor: 5 } as const;
const welcoming = new WeakSet<object>();

/** For people: `server.add(quickFirstLevels)` brings the first levels within minutes, also at the lowest bet. */
export const quickFirstLevels: StandInPart = (server) => welcoming.add(server);

/** What a paid spin brings. It is half of a level at most, so that none passes unseen at the highest bet. */
export function spinExperience({ player, seat }: Table): number {
  const { prevLevelExperience, nextLevelExperience } = player.userLevel;
  const isQuick = welcoming.has(player.world) && player.level <= quick.levels;
  return Math.min(seat.lineBet * (isQuick ? quick.factor : 1), (nextLevelExperience - prevLevelExperience) / 2);
}
