import { expect, test } from 'vitest';
import { readGameConfig } from './configFiles';

test.each([
  ['the static strips', {}, {}, [[1]], [[1]]],
  ['the static strips beside regular ones', { reels: [[2]] }, {}, [[2]], [[1]]],
  ['their own strips', {}, { reels: [[3]] }, [[1]], [[3]]],
])('free spins use %s', (_name, regularSpin, freeSpin, regular, free) => {
  const config = readGameConfig({ staticConfig: { reels: [[1]] }, regularSpin, freeSpin });
  expect([config.regularSpinConfig.spinedReels, config.freeSpinConfig.spinedReels]).toEqual([regular, free]);
});

test('the keys of the file reach their fields, and unknown static ones are kept', () => {
  const config = readGameConfig({
    staticConfig: { reels: [[1], [2]], spinFramerate: 25 },
    regularSpin: { directions: [-1], spinDuration: { spinStopDelay: 7 }, wins: { blinkTime: 8, linesBlink: 9 } },
    anticipationParameters: { anticipationMinIconsForWin: [3] },
  });
  expect(config).toMatchObject({
    staticConfig: { spinFramerate: 25 },
    regularSpinConfig: { directions: [-1, 1], spinStopDelay: 7, blinkDuration: 8, blinkIterations: 9 },
    anticipationConfig: { minIconsForWin: [3] },
  });
});

test.each([
  [{}, 'a reel has no strip'],
  [{ staticConfig: { reels: [[1], []] } }, 'a reel has no strip'],
  [{ staticConfig: { reels: 'none' } }, 'StaticSection.reels'],
  [{ regularSpin: { reels: [[1]], spinSpeed: 0 } }, 'the reels have no speed'],
])('%j is refused', (file, text) => {
  expect(() => readGameConfig(file)).toThrow(text);
});
