import type { Scenes } from '#test/machines/scenes';
import { towerDescriptions } from './Slot159Constants';

/** All towers lack their highest floor, and this icon lands. */
const top = (icon: number) => ({
  state: { towers: { floors: [4, 4, 4, 4, 4] } },
  until: ({ results }: { results: readonly { viewReels: number[][] }[] }) => results[0]?.viewReels[0]?.[0] === icon,
});

export default {
  topFloors: [{}, ...towerDescriptions.map(({ icon }) => top(icon))],
} satisfies Scenes;
