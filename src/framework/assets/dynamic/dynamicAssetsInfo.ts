import { service } from '#core/di/service';
import { fromResult } from '#core/tasks/tasks';
import { DynamicAssetKey, DynamicAssetKeyTools } from '../../enums/DynamicAssetKey';
import type { DynamicAssetStructureType } from '../../enums/DynamicAssetStructureType';
import type { DynamicAssetType } from '../../enums/DynamicAssetType';

/** Tells the loaders which packs a feature needs. */
export interface IDynamicAssetsInfoProvider {
  readonly type: DynamicAssetType;
  /** The texts of the keys that need not be asked for. */
  readonly knownKeys: readonly string[];
  /** By the text of each key, what its pack holds. */
  getDynamicAssetsInfo(): Promise<Map<string, readonly DynamicAssetStructureType[]>>;
}
export const IDynamicAssetsInfoProvider = service<IDynamicAssetsInfoProvider>('IDynamicAssetsInfoProvider');

type KeyName = keyof typeof DynamicAssetKey;
const textOf = (name: string) => DynamicAssetKeyTools.toText(DynamicAssetKey[name as KeyName]);

/** A feature whose key has to be asked for overrides `getDynamicAssetsInfo`. */
export function dynamicAssetsInfo(
  type: DynamicAssetType,
  packs: { readonly [Name in KeyName]?: readonly DynamicAssetStructureType[] } = {},
): new () => IDynamicAssetsInfoProvider {
  return class {
    readonly type = type;

    get knownKeys() {
      return Object.keys(packs).map(textOf);
    }

    getDynamicAssetsInfo() {
      return fromResult(new Map(Object.entries(packs).map(([name, structures]) => [textOf(name), structures])));
    }
  };
}
