import { MINUTE } from '#core/dates';

interface Kept {
  readonly payload: string;
  readonly expiresAt: number;
}

const lifetime = 5 * MINUTE;
const maxOfOneKey = 50;
const maxKeys = 200;

/** Pushes that came before anybody subscribed to their key. */
export class UnhandledMessages {
  /** The key that was heard of longest ago comes first. */
  private readonly byKey = new Map<string, Kept[]>();

  get count(): number {
    return [...this.byKey.values()].flat().filter(isFresh).length;
  }

  add(payload: string, key: string) {
    const kept = this.byKey.get(key) ?? [];
    if (kept.push({ payload, expiresAt: Date.now() + lifetime }) > maxOfOneKey) kept.shift();
    this.byKey.delete(key);
    this.byKey.set(key, kept);
    for (const [oldestKey, messages] of this.byKey) {
      if (this.byKey.size <= maxKeys && isFresh(messages.at(-1)!)) break;
      this.byKey.delete(oldestKey);
    }
  }

  /** Removes the payloads of a key; the oldest first. */
  take(key: string): string[] {
    const kept = this.byKey.get(key) ?? [];
    this.byKey.delete(key);
    return kept.filter(isFresh).map(({ payload }) => payload);
  }

  clear() {
    this.byKey.clear();
  }
}

const isFresh = ({ expiresAt }: Kept) => Date.now() < expiresAt;
