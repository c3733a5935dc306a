import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

const plants = [3, 4, 5, 6];
const twinOf = (icon: number) => icon + 10;

/** Where three of a plant fill a reel, they show as one tall plant, which pays as they do. */
const tallPlants: Rule = {
  name: 'tallPlants',
  says: 'Three of a plant on a reel grow into a tall one, which pays on every line',
  shows: twinOf(plants[0]!),
  every: 12,
  comesInFreeSpins: true,
  land(spin, isDue) {
    const { random, game, result } = spin;
    if (isDue) {
      const icon = random.pick(plants);
      const reels = [0, 1, 2, 3, 4].slice(0, random.nextInRange(2, 5));
      for (const cell of reels.flatMap((reel) => spin.cellsOn(reel))) spin.setIcon(cell, icon);
    }
    for (let reel = 0; reel < game.reelCount; reel++) {
      const icon = result.viewReels[0]![reel]!;
      if (!plants.includes(icon) || result.viewReels.some((icons) => icons[reel] !== icon)) continue;
      for (const cell of spin.cellsOn(reel)) {
        spin.setIcon(cell, twinOf(icon));
        spin.changeAfterStop(cell, icon);
      }
    }
  },
};

export default slotGame({
  id: 82,
  name: 'Treetop Climb',
  theme: theme('gold', 'orangutan, sunrise over mountains, palm tree, cactus, sunflower, ear of corn', {
    13: 'palm tree',
    14: 'cactus',
    15: 'sunflower',
    16: 'ear of corn',
  }),
  icons: [...plants, 7, 8, 9],
  wild: 2,
  heights: Object.fromEntries(plants.map((icon) => [icon, 3])),
  rules: [freeSpins(1, { count: 8 }), tallPlants],
});
