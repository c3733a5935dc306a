import { expect, test } from 'vitest';
import { formatComposite, formatNumber } from './numericPattern';
import { TypeExtensions, TypeExtensionsRoundingMode as Mode } from './TypeExtensions';

test.each([
  [0.5, '1'],
  [9_999, '9,999'],
  [10_000, '10K'],
  [12_399, '12.3K'],
  [999_000, '999K'],
  [999_001, '1M'],
  [1_234_567, '1.2M'],
  [1_990_000_000, '1.9B'],
  [2_500_000_000_000, '2,500B'],
  [-5_000_000, '-5,000,000'],
])('%d is shortened to %s', (value, text) => {
  expect(TypeExtensions.toShortenedStringFloat(value)).toBe(text);
});

test('threshold, pattern and rounding of a shortened number can be chosen', () => {
  expect(TypeExtensions.toShortenedStringFloat(123_456, 6)).toBe('123,456');
  expect(TypeExtensions.toShortenedString(1_934_567)).toBe('1M');
  expect(TypeExtensions.toShortenedString(1_234_567, 4, 1, '#.#')).toBe('1.2M');
  expect(TypeExtensions.toShortenedString(1_234_567, 4, 2, '0.###', Mode.Up)).toBe('1.24M');
});

test.each([
  [1.29, 1, Mode.Down, 1.2],
  [0.29, 2, Mode.Down, 0.29],
  [1.29, 0, Mode.None, 1],
  [1.29, 1, Mode.None, 1.29],
  [1.21, 1, Mode.Up, 1.3],
  [1.1, 2, Mode.Up, 1.1],
  [1.9, 0, Mode.Up, 1],
])('%d with %d decimals in mode %d is %d', (value, decimals, mode, rounded) => {
  expect(TypeExtensions.roundingFunction(value, decimals, mode)).toBe(rounded);
});

test.each([
  [0, '#.#', '0'],
  [0.29 * 100, '#,0', '29'],
  [1234.5678, '#,0.###', '1,234.567'],
  [1.5, '0.00', '1.50'],
  [-0.04, '#.#', '0'],
  [1e-7, '0.###', '0'],
  [1e21, '#,0', '1,000,000,000,000,000,000,000'],
  [9_007_199_254_740_991, '#,0', '9,007,199,254,740,991'],
])('%d by the pattern %s is %s', (value, pattern, text) => {
  expect(formatNumber(value, pattern)).toBe(text);
});

test('texts of formats, times and sizes', () => {
  expect(formatComposite('{1} won {0:#,0} {2}', 12345, 'Ann')).toBe('Ann won 12,345 {2}');
  expect(TypeExtensions.toTimeWithTotalHoursString(183_845_999)).toBe('51:04:05');
  expect(TypeExtensions.toTimeString(183_845_999)).toBe('2d 03:04:05');
  expect(TypeExtensions.toTimeString(-5000)).toBe('00:00:00');
  expect(TypeExtensions.toShortenedBytesString(1.5 * 1024 * 1024)).toBe('1.5 MB');
});
