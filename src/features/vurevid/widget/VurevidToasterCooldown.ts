import { MINUTE } from '#core/dates';

const pause = 5 * MINUTE;

/** Keeps the news that may come with every spin from opening the toaster each time. */
export class VurevidToasterCooldown {
  private readonly shownAt = new Map<string, number>();

  isRankUpAvailable() {
    return this.take('rank up');
  }

  isRankDownAvailable() {
    return this.take('rank down');
  }

  isSocialAvailable() {
    return this.take('team mate');
  }

  /** Asking counts as showing. */
  private take(kind: string) {
    if (Date.now() - (this.shownAt.get(kind) ?? -Infinity) < pause) return false;
    this.shownAt.set(kind, Date.now());
    return true;
  }
}
