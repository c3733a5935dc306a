type Matrix<T> = readonly (readonly T[])[];

export class ReelMatrixUtils {
  /** Row i holds the i-th element of every entry of the matrix. An empty matrix gives nothing. */
  static toReelLine<T>(matrix: Matrix<T> | undefined, count: number): T[][] | undefined {
    if (!matrix?.length) return undefined;
    return Array.from({ length: count }, (_, index) => matrix.map((entry) => entry[index]!));
  }

  static toLineReel<T>(matrix: Matrix<T> | undefined): T[][] | undefined {
    return ReelMatrixUtils.toReelLine(matrix, matrix?.[0]?.length ?? 0);
  }

  static hasIntersection<T>(one: readonly T[] | undefined, other: readonly T[] | undefined): boolean {
    return one?.some((element) => other?.includes(element)) ?? false;
  }
}
