import { Random } from '#core/Random';
import type { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { SEED_COUNT } from './Segment';

const seedKey = 'DynamicConfigSeed';

/** The seed by which this device belongs to segments of players. It is drawn at the first start and then kept. */
export function seedOf(storage: IConsistentKeyValueStorage): number {
  const text = storage.get(seedKey);
  const kept = text ? Number(text) : -1;
  if (Number.isInteger(kept) && kept >= 0 && kept < SEED_COUNT) return kept;
  const seed = new Random().next(SEED_COUNT);
  storage.set(seedKey, String(seed));
  return seed;
}
