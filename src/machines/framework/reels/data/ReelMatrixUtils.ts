export class ReelMatrixUtils {
  static hasIntersection<T>(one: readonly T[] | undefined, other: readonly T[] | undefined): boolean {
    return one?.some((element) => other?.includes(element)) ?? false;
  }
}
