import { expect, test } from 'vitest';
import { Random } from '#core/Random';
import type { Texture2D } from '../textures/Texture2D';
import { DrawRanges } from './DrawRanges';
import { RangeSorter } from './RangeSorter';

const sheets = ['a', 'b', 'c'].map((label) => ({ label }) as Texture2D);
type Square = [sheet: number, x: number, y: number, side: number];

/** One run for each square. Tells for each cell of a grid what is drawn on it, in order, before and after sorting. */
function sort(squares: Square[]) {
  const ranges = new DrawRanges();
  const vertices = new Float32Array(40 * squares.length);
  squares.forEach(([sheet, x, y, side], id) => {
    ranges.add(sheets[sheet], id);
    vertices.set([x, y, id, 0, 0, x + side, y, 0, 0, 0, x + side, y + side, 0, 0, 0, x, y + side], 20 * id);
  });
  ranges.close(squares.length);
  const paint = () => {
    const cells: Record<string, string> = {};
    for (let quad = 0, range = 0; quad < squares.length; quad++) {
      if (quad === ranges.starts[range + 1]) range++;
      const id = vertices[20 * quad + 2]!;
      const [, x, y, side] = squares[id]!;
      for (let cell = 0; cell < side * side; cell++) {
        const place = `${x + (cell % side)},${y + Math.floor(cell / side)}`;
        cells[place] = `${cells[place] ?? ''} ${ranges.textures[range]!.label}${id}`;
      }
    }
    return cells;
  };
  const before = paint();
  new RangeSorter(ranges, vertices).sort(ranges.count);
  return { before, after: paint(), runs: ranges.count };
}

test('a row of cards takes as many runs as one card', () => {
  const card = (x: number): Square[] => [0, 1, 0, 1].map((sheet, depth) => [sheet, x, 0, 5 - depth]);
  const { before, after, runs } = sort([0, 6, 12, 18].flatMap(card));
  expect(runs).toBe(4);
  expect(after).toEqual(before);
});

test('whatever overlaps keeps its order and its texture', () => {
  const random = new Random(3);
  const square = (): Square => [random.next(3), random.next(20), random.next(20), 1 + random.next(6)];
  for (let round = 0; round < 50; round++) {
    const { before, after } = sort(Array.from({ length: 40 }, square));
    expect(after).toEqual(before);
  }
});
