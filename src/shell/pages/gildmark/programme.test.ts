import { expect, test } from 'vitest';
import { BonusMultiplierModel, Validator, WAF } from './programmeRecords';

const ratesOf = (...bounds: [number, number][]) => {
  const rates = bounds.map(([lowerBound, upperBound], baseRate) => ({ lowerBound, upperBound, baseRate }));
  return new BonusMultiplierModel({ rates, bonusMultiplier: 1 }, new Validator());
};

test.each([
  [4.999, 0],
  [5, 1],
  [12.5, 2],
  [25, 2],
])('the price %d belongs to rate %i', (price, index) => {
  expect(ratesOf([0, 4.99], [5, 9.99], [10, 19.99]).getExchangeRangeForAmount(price)?.baseRate).toBe(index);
});

test('a rate whose bounds are the wrong way round is refused', () => {
  expect(() => ratesOf([5, 1])).toThrow('Lower bounds must equal or lower than upper bounds.');
});

test.each([
  ['{"service":{"error_desc":"MAINTENANCE"}}', true],
  ['{"service":{"error_desc":"other"}}', false],
  ['null', false],
  ['<html>', false],
])('%s is a maintenance answer: %s', (text, expected) => expect(new WAF(text).hasError()).toBe(expected));
