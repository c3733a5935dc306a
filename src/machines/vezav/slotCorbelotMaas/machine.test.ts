import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import * as kit from '../../kit';

testMachine(930, {
  without: [
    // A bonus without a room opens the first one, whose free spins would follow the tape.
    'bonus',
    'bonus on the last free spin',
    // The machine has no route for them.
    're-spins',
    're-spins on the last free spin',
    'free spins with re-spins',
  ],
});

test('the button for the highest bet follows its condition, and boxes cost what the server says', async () => {
  const client = await machineClient(930);
  await client.open();
  const { scope, betManager, gameEnvironment } = client.slot();
  const { maxBetButton } = gameEnvironment.footer.slotFooter!.nodes;
  const chooseBet = (value: number) => {
    betManager.setFeatureValue(value);
    client.scope.resolve(IEventAggregator).sendMessage(betManager.describeBet());
    return maxBetButton.isInState('up_tougle_max_bet');
  };
  expect([chooseBet(betManager.maxFeatureValue), chooseBet(betManager.minFeatureValue)]).toEqual([true, false]);
  const boxes = scope.resolve(kit.ITypedCashIconsController).icons.map((box) => box.getTotalPrice(200));
  expect(boxes).toEqual([40, 60, 120, 300]);
});
