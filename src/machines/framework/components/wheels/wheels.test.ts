import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { headlessGame } from '#test/headlessGame';
import { Wheel } from './Wheel';
import { WheelSpinConfig, WheelSpinPhaseBuilder } from './wheelPhases';
import { WheelDirection, WheelUtils } from './wheelRecords';

function wheelOf(changes: Partial<WheelSpinConfig>) {
  const client = headlessGame();
  const phases = new WheelSpinPhaseBuilder().build(Object.assign(new WheelSpinConfig(), changes));
  return {
    ...client,
    wheel: new Wheel(new ContainerNode(client.game), WheelUtils.createSectors('abcdefgh'.split('')), phases),
  };
}

test.each([WheelDirection.Right, WheelDirection.Left])(
  'each spin in direction %i ends in the middle of its sector',
  async (direction) => {
    const { wheel, until } = wheelOf({ direction });
    for (const sector of [3, 3, 7, 1]) {
      await until(wheel.spinAsync(sector));
      expect(wheel.currentAngle).toBeCloseTo(45 * sector);
    }
  },
);

test('the wheel turns on until a late answer names its sector', async () => {
  const { wheel, play, until } = wheelOf({});
  let answer!: (sector: number) => void;
  const spinning = wheel.spinAsync(new Promise((resolve) => (answer = resolve)));
  play(9000);
  answer(5);
  await until(spinning);
  expect(wheel.currentAngle).toBeCloseTo(225);
});

test.each([
  [{ stopDistance: 0 }, '_stopDistance'],
  [{ decelerateDuration: 0 }, '_decelerateDuration'],
])('a spin with %o is refused', async (changes, field) => {
  await expect(wheelOf(changes).wheel.spinAsync(0)).rejects.toThrow(field);
});
