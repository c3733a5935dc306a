import { createHash } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import { DurationFormat } from './DurationFormat';
import { FormatUtil } from './FormatUtil';
import { newGuid } from './guid';
import { getPersistentHash, md5 } from './hashes';
import { NumberPatternFormatter } from './NumberPatternFormatter';
import { Random } from './Random';
import { SecureBytes } from './SecureBytes';

test.each([
  [FormatUtil.formatCached('{1:D2}:{0:00} {2}', [5, 7]), '07:05 {2}'],
  [FormatUtil.formatCached('{0:x} {1:F1} {2:N0}', [255, 1.26, -1234567]), 'ff 1.3 -1,234,567'],
  [FormatUtil.formatSingle('item_{0}_{1}', '$&'), 'item_$&_$&'],
  [DurationFormat.format(90_061_000, '%dd:%hh:%mm:%ss %YY'), '01:01:01:01 %YY'],
  [DurationFormat.format(8_640_000_000, '%dd %hh'), '100 00'],
  [new NumberPatternFormatter('N2').applyFormat('1,999.999'), '2,000.00'],
  [new NumberPatternFormatter('N0').applyFormat(1234.9), '1,234'],
  [new NumberPatternFormatter('N2').applyFormat('a,b'), 'ab'],
])('%s is written as %s', (written, expected) => expect(written).toBe(expected));

test('hashes are the standard ones, since they are stored and sent', () => {
  for (const text of ['', 'grüße', 'a'.repeat(55), 'a'.repeat(56), 'a'.repeat(200)]) {
    expect(md5(text)).toBe(createHash('md5').update(text).digest('hex'));
  }
  expect(getPersistentHash('a') >>> 0).toBe(0xe40c292c);
  expect(newGuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
});

test('where the platform has no secure source, a GUID tells nothing of the numbers that it was made of', () => {
  vi.stubGlobal('crypto', undefined);
  using _draws = vi.spyOn(Math, 'random').mockReturnValue(0);
  const guids = Array.from({ length: 100 }, newGuid);
  vi.unstubAllGlobals();
  expect(new Set(guids.map((guid) => guid.slice(0, 8))).size).toBe(100);
});

test('a seed gives the same numbers again, and they fill their range', () => {
  const draw = (random: Random) => Array.from({ length: 100 }, () => random.nextInRange(3, 7));
  expect(draw(new Random(0))).toEqual(draw(new Random(0)));
  expect(new Set(draw(new Random(0)))).toEqual(new Set([3, 4, 5, 6]));
});

test('secret bytes are compared, mixed and wiped', () => {
  const secret = [1, 2, 3];
  expect(
    [
      [1, 2],
      [1, 2, 4],
      [1, 2, 3],
    ].map((other) => SecureBytes.equals(secret, other)),
  ).toEqual([false, false, true]);
  expect([...SecureBytes.xorByteArray(secret, 1, [2, 1], 0, 2)]).toEqual([0, 2]);
  SecureBytes.secureDisposeByteArray(secret);
  expect(secret).toEqual([]);
});
