import { MathHelper } from './MathHelper';

/** How much red, green and blue add to the brightness that the eye sees. */
export const LUMINANCE_WEIGHTS = [0.213, 0.715, 0.072] as const;
/** The grey that a change of contrast leaves as it is. */
export const CONTRAST_MIDDLE = 0.5;

/** Each entry of a colour matrix, column by column, has a constant, the factor of the cosine and that of the sine. */
type ColorSpace = readonly (readonly [number, number, number])[];

// oxfmt-ignore
export const YIQ_SPACE: ColorSpace = [
  [0.299, 0.701, 0.168], [0.299, -0.299, -0.328], [0.299, -0.299, 1.25],
  [0.587, -0.587, 0.33], [0.587, 0.413, 0.035], [0.587, -0.587, -1.05],
  [0.114, -0.114, -0.497], [0.114, -0.114, 0.292], [0.114, 0.886, -0.203],
];
// oxfmt-ignore
export const YPBPR_SPACE: ColorSpace = [
  [0.213, 0.787, 0.181], [0.213, -0.213, -0.147], [0.213, -0.213, 0.928],
  [0.715, -0.715, 0.606], [0.715, 0.285, -0.095], [0.715, -0.715, -0.843],
  [0.072, -0.072, -0.788], [0.072, -0.072, 0.243], [0.072, 0.928, -0.085],
];
export const FLASH_SPACE: ColorSpace = [
  [0.212960007741037, 0.787039992258963, 0.212947657193979],
  [0.213039493400513, -0.213039493400513, -0.14297276916352],
  [0.212855415619671, -0.212855415619671, 0.786920220534281],
  [0.714896520889274, -0.714896520889274, 0.714954112622699],
  [0.715012010040446, 0.284987989959554, -0.139998611749109],
  [0.715179308553242, -0.715179308553242, -0.714881338837406],
  [0.072187466027987, -0.072187466027987, -0.927889511153817],
  [0.0719479421976, -0.0719479421976, 0.282971154844208],
  [0.0719647030178927, 0.928035296982108, -0.0720389248223071],
];

/** Writes the nine entries of the matrix that turns hues by an angle in degrees, column by column. */
export function createHueTransform<T extends Record<number, number>>(
  space: ColorSpace,
  angle: number,
  chroma: number,
  scale: number,
  result: T,
) {
  const radians = -MathHelper.toRadians(angle);
  const cos = Math.cos(radians) * chroma;
  const sin = Math.sin(radians) * chroma;
  const entries: Record<number, number> = result;
  for (let at = 0; at < space.length; at++) {
    const factors = space[at]!;
    entries[at] = (factors[0] + factors[1] * cos + factors[2] * sin) * scale;
  }
  return result;
}

/** Makes a colour matrix change the saturation before it acts. */
export function prependSaturation(matrix: Float32Array, saturation: number) {
  for (let row = 0; row < 3; row++) {
    const grey = (matrix[row]! + matrix[row + 3]! + matrix[row + 6]!) * (1 - saturation);
    for (let column = 0; column < 3; column++) {
      matrix[3 * column + row] = matrix[3 * column + row]! * saturation + grey * LUMINANCE_WEIGHTS[column]!;
    }
  }
}
