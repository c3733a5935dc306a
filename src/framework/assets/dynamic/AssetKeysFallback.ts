import { InvalidOperationException } from '#core/errors';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { run } from '#core/tasks/tasks';

export class AssetKeysFallback {
  /** The result for the first key whose fetch does not fail; nothing after a cancellation. */
  static async tryForAssetKeysAsync<T, K extends string | number>(
    fetch: (key: K) => Promise<T>,
    keys: readonly K[],
    token?: CancellationToken,
  ): Promise<T | undefined> {
    for (const key of keys) {
      try {
        return await run(() => fetch(key), token);
      } catch (error) {
        if (isCanceled(error)) return undefined;
        if (key === keys.at(-1)) throw error;
      }
    }
    throw new InvalidOperationException(`Unable to get asset for keys: ${keys.join(',')}`);
  }
}
