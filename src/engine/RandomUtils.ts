import { Random } from '#core/Random';

let shared: Random | undefined;

/** Draws from the engine's one random source. */
export class RandomUtils {
  static get RANDOM(): Random {
    shared ??= new Random();
    return shared;
  }

  /** Serves tests, which want a seeded one. */
  static set RANDOM(random: Random | undefined) {
    shared = random;
  }

  /** Any whole number, one below a bound, or one from the first bound on and below the second. */
  static next(first?: number, second?: number): number {
    const { RANDOM } = RandomUtils;
    return first === undefined || second === undefined ? RANDOM.next(first) : RANDOM.nextInRange(first, second);
  }

  static nextDouble(): number {
    return RandomUtils.RANDOM.nextDouble();
  }

  static randomIndex(list: readonly unknown[]): number {
    return RandomUtils.next(0, list.length);
  }

  static randomElement<T>(list: readonly T[]): T | undefined {
    return list[RandomUtils.randomIndex(list)];
  }

  /** A shuffled copy. */
  static randomize<T>(list: Iterable<T>): T[] {
    return Array.from(list, (element) => ({ element, key: RandomUtils.next() }))
      .sort((one, other) => one.key - other.key)
      .map(({ element }) => element);
  }
}
