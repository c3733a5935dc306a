import { expect, test } from 'vitest';
import { mapper } from '#core/records/mapper';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { SpinResponseFeatureExtensions as Features } from './SpinResponseFeatureExtensions';
import { SpinResponseTools } from './SpinResponseTools';

const spinOf = (data: object) => mapper.read(SpinResponse, data);

test('jackpot messages share one feature, and each external bonus game has its own', () => {
  const spin = spinOf({ bonusNumber: 7, bonusRoom: 42 });
  for (const id of [1, 2]) {
    Features.addJackpotMessage(spin, id, -1, 100 * id);
    Features.addExternalBonusGame(spin, () => ExternalBonusGameType.VazavuPickBonus);
  }
  const kinds = spin.features.map(
    ({ triggerType, triggerId, values }) => `${triggerType} ${triggerId} ${values.length}`,
  );
  expect(kinds).toEqual(['JACKPOT_ON_GAME_FIELD 0 2', 'EXTERNAL_BONUS_GAME 7 1', 'EXTERNAL_BONUS_GAME 7 1']);
  expect(Features.getJackpotOnGameFieldFeatures(spin)[1]).toEqual({ id: 2, position: -1, reward: 200 });
  expect(Features.getExternalBonusGames(spin)[0]).toEqual({ gameType: 'VazavuPickBonus', gameUids: ['42'] });
});

test('falls come in their order, reel first, with their movements', () => {
  const move = { sourcePosition: 0, destinationPosition: 2 };
  const values = [
    {
      viewReels: [
        [1, 2],
        [3, 4],
      ],
      removedIconIds: [9],
      movedPositions: [move],
    },
    { viewReels: [[5, 6]] },
  ];
  expect(Features.getFallenIconsFeature(spinOf({ features: [{ triggerType: 'FALLEN_ICONS', values }] }))).toEqual([
    {
      viewReels: [
        [1, 3],
        [2, 4],
      ],
      removedIconIds: [9],
      movements: [move],
    },
    { viewReels: [[5], [6]], removedIconIds: [], movements: [] },
  ]);
});

test('cells are counted row by row', () => {
  const features = [{ triggerType: 'DYNAMIC_ICON', values: [{ id: 8, position: 4 }] }];
  const spin = spinOf({
    viewReels: [
      [1, 2],
      [3, 4],
      [5, 6],
    ],
    stickyIndexes: [2],
    features,
  });
  expect([...Features.getDynamicIconIndexes(spin), ...SpinResponseTools.fromStickyIndexes(spin)]).toMatchObject([
    { reel: 1, line: 1, drawableIndex: 8 },
    { reel: 2, line: 0, drawableIndex: 5 },
  ]);
});
