import { expect, test } from 'vitest';
import { Bonus310PrizeType, Bonus310WheelPrize, Bonus310WheelSector, Bonus310WheelSectorsModifier } from './records310';

const { Coins, Jackpot } = Bonus310PrizeType;

test('each prize takes the first free sector that fits it, and the sectors come in the order of the wheel', () => {
  const wheelSectors = [
    ...[5, 1, 3].map((index) => new Bonus310WheelSector(index, Coins)),
    new Bonus310WheelSector(0, Jackpot, 1),
    new Bonus310WheelSector(2, Jackpot, 2),
  ];
  const prizes = [{ id: 7 }, { id: 8 }, { id: 9, prizeType: Jackpot, additionalValue: 2 }].map((fields) =>
    Object.assign(new Bonus310WheelPrize(), fields),
  );
  const sectors = new Bonus310WheelSectorsModifier().modify(prizes, { wheelSectors });
  expect(sectors.map(({ sectorIndex, itemId }) => `${sectorIndex}: ${itemId}`)).toEqual(['1: 8', '2: 9', '5: 7']);
  expect(wheelSectors.filter(({ itemId }) => itemId)).toEqual([]);
});
