import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { machineClient } from '#test/playMachine';
import { ReelsMatrixTools } from '../../../framework/net/features/ReelsMatrixTools';

test.each([
  [261, 'freeSpins', 'wild_static'],
  [268, 'reSpins', 'static'],
])(
  'on machine %i the wilds lie over their cells when the reels start, and have walked to the next ones when these stop',
  async (id, rule, standing) => {
    const client = await machineClient(id);
    await client.open();
    const { gameEnvironment, stateMachine } = client.slot();
    const icons = gameEnvironment.slotScene.findByIdAs(ContainerNode, 'wild_holder')!.findAllByPattern('icon_{0}');
    const lying = () => icons.flatMap((icon, cell) => (icon.isInState(standing) ? [cell] : []));
    const wilds = () =>
      ReelsMatrixTools.find(stateMachine.stop.currentResponse.viewReels, [12]).map(({ reel, line }) => line * 5 + reel);
    const steps: [string, number[], number[]][] = [];
    const note = (step: string) => steps.push([step, lying(), wilds().sort((one, other) => one - other)]);
    stateMachine.getState('StickWalkingIcons').exited.add(() => note('start'), steps);
    stateMachine.getState('MoveWalkingIcons').exited.add(() => note('stop'), steps);

    client.player.setNextOutcome('slotRule', rule);
    await client.spin();
    await client.rest();
    expect(steps.length).toBeGreaterThanOrEqual(8);
    // The wilds of a scatter game lie on reels of their own choice before the first free spin.
    for (const [step, shown, due] of steps.slice(1)) expect(shown, step).toEqual(due);
    expect(lying(), 'at rest').toEqual([]);
    client.expectInOrder();
  },
);
