import { ArgumentOutOfRangeException } from '#core/errors';

export const SEED_COUNT = 100;
const LAST_SEED = SEED_COUNT - 1;

/** The players for whom an entry holds: those whose seed lies between both ends. */
export class Segment {
  static readonly DEFAULT = new Segment(0, LAST_SEED, true);

  constructor(
    readonly from: number,
    readonly to: number,
    readonly isDefaultSegment = false,
  ) {}

  /** The narrower is greater, and any is greater than the default one. */
  compareTo(other: Segment) {
    const byKind = Number(other.isDefaultSegment) - Number(this.isDefaultSegment);
    return byKind || other.to - other.from - (this.to - this.from) || this.from - other.from;
  }

  toString() {
    return this.isDefaultSegment ? '' : `%${this.from}-${this.to}`;
  }
}

export interface ISegmentChecker {
  check(segment: Segment): boolean;
}

/** Lets every segment pass. */
export class SegmentCheckerNullSegmentChecker implements ISegmentChecker {
  check() {
    return true;
  }
}

/** Serves a client that has no seed. */
export class SegmentCheckerDefaultOnlySegmentChecker implements ISegmentChecker {
  check(segment: Segment) {
    return segment.isDefaultSegment;
  }
}

export class SegmentChecker implements ISegmentChecker {
  static readonly NULL: ISegmentChecker = new SegmentCheckerNullSegmentChecker();
  static readonly DEFAULT_ONLY: ISegmentChecker = new SegmentCheckerDefaultOnlySegmentChecker();

  constructor(private readonly seed: number) {
    if (!(seed >= 0 && seed <= LAST_SEED)) {
      throw new ArgumentOutOfRangeException('Argument seed must be between 0 and 99');
    }
  }

  check({ isDefaultSegment, from, to }: Segment) {
    return isDefaultSegment || (from <= this.seed && this.seed <= to);
  }
}
