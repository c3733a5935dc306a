import type { Spin } from '../Table';

/** By wild, how often it pays a line. The dearest on a line counts. */
export function multiplyLines({ result }: Spin, factors: Readonly<Record<number, number>>) {
  const icons = result.viewReels.flat();
  for (const line of result.winLines) {
    const factor = Math.max(...line.iconsIndexes.map((cell) => factors[icons[cell]!] ?? 1));
    result.winAmount += line.winAmount * (factor - 1);
    line.winAmount *= factor;
  }
}
