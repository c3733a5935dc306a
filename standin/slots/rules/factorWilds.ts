import type { Rule } from '../Rule';
import type { Spin } from '../Table';
import { drawPlainCells } from './movingIcons';

/** By wild, how often it pays a line. The dearest on a line counts. */
export type WildFactors = Readonly<Record<number, number>>;

export function multiplyLines({ result }: Spin, factors: WildFactors) {
  const icons = result.viewReels.flat();
  for (const line of result.winLines) {
    const factor = Math.max(...line.iconsIndexes.map((cell) => factors[icons[cell]!] ?? 1));
    result.winAmount += line.winAmount * (factor - 1);
    line.winAmount *= factor;
  }
}

export interface FactorWildsOptions {
  readonly every?: number;
  /** Further spins in which they land. */
  readonly comesIn?: (spin: Spin) => boolean;
}

/** One to three wilds land that pay the lines that they complete several times. */
export function factorWilds(
  factors: WildFactors,
  { every = 12, comesIn = () => false }: FactorWildsOptions = {},
): Rule {
  const icons = Object.keys(factors).map(Number);
  return {
    name: 'factorWilds',
    says: 'It pays the lines that it completes several times',
    shows: icons[0],
    every,
    land(spin, isDue) {
      if (!isDue && !comesIn(spin)) return;
      for (const cell of drawPlainCells(spin, spin.random.nextInRange(1, 4))) {
        spin.setIcon(cell, spin.random.pick(icons));
      }
    },
    settle: (spin) => multiplyLines(spin, factors),
  };
}
