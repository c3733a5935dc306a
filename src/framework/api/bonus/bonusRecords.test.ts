import { expect, test } from 'vitest';
import { mapper } from '#core/records/mapper';
import { SuperBonusOuterWedge } from './superBonusModels';
import { SuperBonusOuterWheelResponse } from './superBonusRecords';
import { BonusMultiplierName, IntervalMultiplier } from './timeBonusRecords';
import { UserBonusMessage } from './userBonusRecords';

test.each([
  ['recentpayer', BonusMultiplierName.RecentPayer],
  ['3', BonusMultiplierName.CombinedExpressBonus],
  ['Recent Payer', BonusMultiplierName.Unknown],
  [undefined, BonusMultiplierName.Unknown],
])('the multiplier called %s', (name, expected) => {
  expect(mapper.read(IntervalMultiplier, { name }).multiplierName).toBe(expected);
});

test.each([
  ['WHITE', true, false],
  ['Gold', false, true],
  ['Purple', false, false],
])('a wedge of type %s', (type, isWhiteSegment, isGoldenSegment) => {
  const wedge = new SuperBonusOuterWedge(mapper.read(SuperBonusOuterWheelResponse, { type }));
  expect(wedge).toMatchObject({ isWhiteSegment, isGoldenSegment });
});

test('a pushed bonus keeps a SKU that is not known, and ends now', () => {
  const before = Date.now();
  const bonus = mapper.read(UserBonusMessage, { bonusId: 5, skuUnits: [{ skuId: 999 }] }).toBonus();
  expect(bonus).toMatchObject({ id: 5, skuUnits: [{ skuId: 999 }] });
  expect(bonus.activeTo.getTime()).toBeGreaterThanOrEqual(before);
});
