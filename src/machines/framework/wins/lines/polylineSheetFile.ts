import { ArgumentException } from '#core/errors';
import { ColorTools } from '#engine/graphics/math/ColorTools';
import { PolylinePoint, PolylinePoints, PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import { Vector2D } from '#engine/graphics/math/Vector2D';

interface StoredPoint {
  readonly point: { readonly x: number; readonly y: number };
  readonly color?: { readonly r: number; readonly g: number; readonly b: number; readonly a: number };
}
export interface PolylineSheetFile {
  readonly header: { readonly type: string };
  readonly resource: { readonly lines: readonly { readonly points: readonly StoredPoint[] }[] };
}

const sheetType = 'PolylineSheet';

/** Takes the parsed JSON of a sheet file. Throws when it is none, or when a line has no two proper points. */
export function readPolylineSheet(json: unknown): PolylineSheet {
  const file = json as Partial<PolylineSheetFile> | undefined;
  if (file?.header?.type !== sheetType || !Array.isArray(file.resource?.lines)) {
    throw new ArgumentException('The file is no polyline sheet');
  }
  return new PolylineSheet(
    file.resource.lines.map((line: { points?: StoredPoint[] } | undefined, index) => {
      const points = line?.points;
      if (!Array.isArray(points) || points.length < 2 || !points.every(isPoint)) {
        throw new ArgumentException(`Line ${index} of the polyline sheet is damaged`);
      }
      return new PolylinePoints(points.map(readPoint));
    }),
  );
}

export function writePolylineSheet({ lines }: PolylineSheet): PolylineSheetFile {
  const stored = lines.map(({ points }) => ({ points: points.map(writePoint) }));
  return { header: { type: sheetType }, resource: { lines: stored } };
}

const isPoint = (stored: Partial<StoredPoint> | undefined) =>
  Number.isFinite(stored?.point?.x) && Number.isFinite(stored?.point?.y);

const readPoint = ({ point, color }: StoredPoint) =>
  new PolylinePoint(new Vector2D(point.x, point.y), color && ColorTools.new(color.r, color.g, color.b, color.a));

const writePoint = ({ point: { x, y }, color }: PolylinePoint): StoredPoint => ({
  point: { x, y },
  color: {
    r: ColorTools.red(color),
    g: ColorTools.green(color),
    b: ColorTools.blue(color),
    a: ColorTools.alpha(color),
  },
});
