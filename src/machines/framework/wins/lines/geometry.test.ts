import { expect, test } from 'vitest';
import type { PolylinePoints } from '#engine/graphics/math/PolylineSheet';
import { LineExcluder } from './LineExcluder';
import { ShortThirdReelLineModelFactory } from './LineModelFactory';
import { readPolylineSheet, writePolylineSheet } from './polylineSheetFile';
import { WinLineSheetsBuilder } from './WinLineSheetsBuilder';

const symbolSize = { x: 150.75, y: 130 };
const config = { reelCount: 5, lineCount: 3, symbolSize, symbolOffset: { x: 0, y: 7 }, reelOffset: [] };
const rows = ['01210', '11111', '11000', '00000'];
const build = (height = 130, reelOffset: number[] = []) =>
  new WinLineSheetsBuilder({ ...config, reelOffset }).build(
    rows.map((row) => ({ cells: Array.from(row, Number) })),
    { width: 145, height },
  );
const words = ({ points }: PolylinePoints) => points.map(({ point }) => `${point.x},${point.y}`).join(' ');

test('cells and reels are outlined in the order of their positions', () => {
  expect(words(build().symbolsData.lines[6]!)).toBe('150.75,137 150.75,267 295.75,267 295.75,137 150.75,137');
  expect(words(build(120, [0, 0, 0, 0, 0.5]).reelsData.lines[4]!)).toBe('603,72 603,452 748,452 748,72 603,72');
});

test('lines keep their order, straight ones keep the middle, and one that would cover them moves aside', () => {
  const [vee, middle, falling, top] = build().linesData.lines.map(words);
  expect({ middle, top }).toEqual({ middle: '0,202 753.75,202', top: '0,72 753.75,72' });
  expect(falling).toBe('0,192.25 226.125,192.25 376.875,62.25 753.75,62.25');
  expect(vee).toBe('0,81.75 75.375,81.75 376.875,341.75 678.375,81.75 753.75,81.75');
});

test('a sheet survives its file', () => {
  const { linesData } = build();
  expect(readPolylineSheet(JSON.parse(JSON.stringify(writePolylineSheet(linesData))))).toEqual(linesData);
});

test.each([
  [undefined, 'no polyline sheet'],
  [{ header: { type: 'PolylineSheet' }, resource: { lines: [{ points: [{ point: { x: 1 } }, {}] }] } }, 'Line 0'],
])('a damaged sheet is refused: %j', (file, text) => expect(() => readPolylineSheet(file)).toThrow(text));

test('the third reel is shortened once, however many models share the sheet', () => {
  const { linesData, symbolsData, reelsData } = build();
  const create = () => new ShortThirdReelLineModelFactory(symbolSize).createModel(linesData, symbolsData, reelsData, 8);
  create();
  expect(words(create().getReelBoundLineData(2))).toBe('301.5,267 301.5,397 446.5,397 446.5,267 301.5,267');
  expect(() => create().getLine(4)).toThrow('no pay line 5');
});

test('cells are cut out of a line', () => {
  const { linesData, symbolsData } = build();
  const excluder = new LineExcluder();
  const pieces = [5, 7, 0].reduce(
    (left, cell) => excluder.exclude(left, symbolsData.lines[cell]!),
    [linesData.lines[1]!],
  );
  expect(pieces.map(({ points }) => points.map(({ point }) => Math.round(point.x)))).toEqual([
    [145, 302],
    [447, 754],
  ]);
});
