import { expect, test } from 'vitest';
import { ColorTools } from './ColorTools';
import { PolylinePoint, PolylinePoints, PolylineSheet } from './PolylineSheet';
import { Vector2D } from './Vector2D';

test.each<[string, (line: PolylinePoints) => unknown]>([
  ['a place', (line) => (line.points[0]!.point.x = 9)],
  ['a colour', (line) => (line.points[0]!.color = ColorTools.YELLOW)],
  ['the number of points', (line) => (line.points = [...line.points, new PolylinePoint()])],
])('the clone of a sheet is equal to it until %s changes in one of them', (_what, change) => {
  const sheet = new PolylineSheet([new PolylinePoints([new PolylinePoint(new Vector2D(1, 2))])]);
  const clone = sheet.clone();
  expect(sheet.equalsUntyped(clone)).toBe(true);
  change(clone.lines[0]!);
  expect(sheet.equalsUntyped(clone)).toBe(false);
});
