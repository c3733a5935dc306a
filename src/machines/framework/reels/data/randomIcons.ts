import { RandomUtils } from '#engine/RandomUtils';

export class RandomIconHelper {
  /** Draws from `min` up to, not including, `max`. The filter must accept at least one of these ids. */
  static getRandomIcon(min: number, max: number, filter?: (iconId: number) => boolean): number {
    for (;;) {
      const iconId = RandomUtils.next(min, max);
      if (!filter || filter(iconId)) return iconId;
    }
  }

  static getRandomIconByAmount(start: number, amount: number, filter?: (iconId: number) => boolean): number {
    return RandomIconHelper.getRandomIcon(start, start + amount, filter);
  }
}

export class DistinctRandomIconsGenerator {
  constructor(
    private readonly startIconId: number,
    private readonly iconsCount: number,
  ) {}

  /** Returns an empty list when the range has fewer than `count` ids. */
  getRandomIcons(count: number): number[] {
    if (count > this.iconsCount) return [];
    const icons = new Set<number>();
    while (icons.size < count) icons.add(RandomIconHelper.getRandomIconByAmount(this.startIconId, this.iconsCount));
    return [...icons];
  }
}
