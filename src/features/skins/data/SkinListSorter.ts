import { InvalidOperationException } from '#core/errors';
import { DEFAULT_SKIN_ID, type OwnedSkinModel } from './skinSpinModels';

export class SkinListSorter {
  /** The order of the gallery: the default skin, new ones, the one that is worn, and the others, the latest first. */
  static sort(skins: readonly OwnedSkinModel[], activeSkinId: number): OwnedSkinModel[] {
    const single = (wanted: number) => {
      const found = skins.filter(({ id }) => id === wanted);
      if (found.length !== 1) {
        throw new InvalidOperationException(`There are ${found.length} skins with the id ${wanted}`);
      }
      return found[0]!;
    };
    const latestFirst = skins.toSorted((one, other) => other.rewardedTime.getTime() - one.rewardedTime.getTime());
    return [
      ...new Set([
        single(DEFAULT_SKIN_ID),
        ...skins.filter(({ claimed }) => !claimed),
        single(activeSkinId),
        ...latestFirst,
      ]),
    ];
  }
}
