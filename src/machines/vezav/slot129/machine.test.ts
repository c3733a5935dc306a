import { expect, test } from 'vitest';
import { mapper } from '#core/records/mapper';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { StartGameResponseDto } from '../../framework/net/api/gameRecords';
import { Slot129StartGameResponseConverter } from './machine';

testMachine(129);

test('the machine opens with ordinary icons in place of collected ones, and with all others as they were', () => {
  const reels = [Array<number>(40).fill(12), Array<number>(40).fill(13), [1, 2, 3, 4, 11]];
  const lastSpinResult = { viewReels: [[12, 3, 13]] };
  const source = mapper.read(StartGameResponseDto, { initialReels: reels, spinedReels: reels, lastSpinResult });
  const { initialReels, spinedReels, spinResponse } = new Slot129StartGameResponseConverter().convertObject(source);
  for (const shown of [initialReels!, spinedReels!]) {
    expect(shown[2]).toEqual(reels[2]);
    for (const icon of [...shown[0]!, ...shown[1]!]) expect([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]).toContain(icon);
  }
  expect(spinResponse!.viewReels.flat().filter((icon) => icon > 11)).toEqual([]);
  expect(spinResponse!.viewReels[1]).toEqual([3]);
});

test('a full meter shows its prize until the spin after the bonus, and then begins anew', async () => {
  const client = await machineClient(129);
  await client.open();
  const shown = () =>
    ['progress_txt', 'progress_pool_txt'].map(
      (id) => client.slot().gameEnvironment.gameScene.findByIdAs(TextRendererNode, id)!.text,
    );
  const meter = { id: 0, progressiveSize: 12, nextProgressiveSize: 12 };
  const viewReels = losingRows(client.rules);
  viewReels[0]![0] = 13;
  const checkpoints = [{ winType: 'START_MINI_GAME' }];
  const full = { ...meter, currentProgress: 12, coinsPrizePool: 1500, checkpoints };
  await client.playSpins([{ viewReels, progressiveStates: [full], bonus: true, winAmount: 1500 }]);
  expect(shown()).toEqual(['12 / 12', '1,500']);
  await client.playSpins([{ progressiveStates: [{ ...meter, currentProgress: 0, coinsPrizePool: 0 }] }]);
  expect(shown()).toEqual(['0 / 12', '0']);
  client.expectInOrder();
});
