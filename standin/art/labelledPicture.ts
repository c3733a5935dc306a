import { ColorTools } from '../../src/engine/graphics/math/ColorTools';
import { colorOf, palette } from '../../src/engine/scene/palette';
import { Bitmap, clamp, mix, type Rgba, rgba } from './Bitmap';
import { titleOf } from './words';

/** Each letter as strokes through points "xy" of a grid that is 4 wide and 6 high. */
// prettier-ignore
const letters: Readonly<Record<string, string>> = {
  A: '062046 1434', B: '00063645443303 003041423323', C: '4130100105163645', D: '00063645413000', E: '40000646 0333',
  F: '400006 0333', G: '41301001051636454323', H: '0006 4046 0343', I: '2026 1030 1636', J: '4045361605',
  K: '0006 401303 1346', L: '000646', M: '0600234046', N: '06004640', O: '100105163645413010', P: '06003041423303',
  Q: '100105163645413010 2446', R: '06003041423303 2346', S: '413010010213334445361605', T: '0040 2026',
  U: '000516364540', V: '002640', W: '0016223640', X: '0046 4006', Y: '002340 2326', Z: '00400646',
  0: '100105163645413010', 1: '112026 1636', 2: '01103041420646', 3: '0110304142334445361605 2333', 4: '36300444',
  5: '400003334445361605', 6: '30100105163645443303', 7: '004016', 8: '13020110304142331304051636454433',
  9: '16364541301001021343',
};
const size = 256;
const captionTop = 204;

type Stroke = readonly [fromX: number, fromY: number, toX: number, toY: number];

/** Stands in for a picture that is asked for by its address: a card in the colour of its name, which it shows. */
export function labelledPicture(path: string): Uint8Array<ArrayBuffer> {
  const name = titleOf(path);
  const packed = colorOf({ of: name });
  const tint: Rgba = [ColorTools.red(packed), ColorTools.green(packed), ColorTools.blue(packed), 1];
  const caption = name.slice(0, 22);
  const initialAt = lettering(name.charAt(0), 104, 16);
  const captionAt = lettering(caption, (captionTop + size) / 2, Math.min(3, 38 / caption.length));
  const [ink, shade] = [rgba(palette.text), rgba(palette.night)];

  return new Bitmap(size, size)
    .paint(0, 0, size, size, (x, y) => {
      const ground = mix(tint, shade, (0.4 * y) / size);
      if (y >= captionTop) return mix(mix(ground, shade, 0.45), ink, captionAt(x, y));
      return mix(mix(ground, shade, 0.25 * initialAt(x, y - 6)), ink, initialAt(x, y));
    })
    .toPng();
}

/** How much of a pixel a centred line of text covers; `unit` is a step of the letters' grid. */
function lettering(text: string, middleY: number, unit: number) {
  const [left, top] = [(size - (6 * text.length - 2) * unit) / 2, middleY - 3 * unit];
  const strokes = text.toUpperCase().split('').map(strokesOf);
  return (pixelX: number, pixelY: number) => {
    const [x, y] = [(pixelX - left) / unit, (pixelY - top) / unit];
    const place = Math.floor((x + 1) / 6);
    if (y < -1 || y > 7 || !strokes[place]) return 0;
    const distance = Math.min(...strokes[place].map((stroke) => distanceTo(stroke, x - 6 * place, y)));
    return clamp(0.5 + (0.6 - distance) * unit);
  };
}

function strokesOf(letter: string): Stroke[] {
  return (letters[letter] ?? '').split(' ').flatMap((line) => {
    const digits = line.split('').map(Number);
    return Array.from({ length: digits.length / 2 - 1 }, (_, at) => digits.slice(2 * at, 2 * at + 4) as [...Stroke]);
  });
}

function distanceTo([fromX, fromY, toX, toY]: Stroke, x: number, y: number): number {
  const [alongX, alongY] = [toX - fromX, toY - fromY];
  const share = clamp(((x - fromX) * alongX + (y - fromY) * alongY) / (alongX ** 2 + alongY ** 2));
  return Math.hypot(x - fromX - share * alongX, y - fromY - share * alongY);
}
