import { expect, test } from 'vitest';
import { intoMachine } from '#standin/features';
import { featureClient } from '#test/features/featureClient';
import { slotOf } from '#test/playMachine';
import { JackpotMiniGameModule } from '../JackpotMiniGameModule';
import { JackpotEligibilityPopup } from './JackpotEligibilityPopupController';

test('a button names the bet that the machine makes', async () => {
  const { walk, see, scope } = await featureClient('Jackpots', { modules: [new JackpotMiniGameModule()] });
  await walk(intoMachine);
  const { text } = (await see(JackpotEligibilityPopup)).nodes.betTexts[1]!;
  await walk(['JackpotEligibilityPopup.betBtns[1]', { see: 'JackpotTopBar' }]);
  expect(text).toContain(slotOf(scope).betManager.totalFeatureValue.toLocaleString('en'));
});
