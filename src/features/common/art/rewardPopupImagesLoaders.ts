import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';

/** Makes a loader from the name of the holder for each address. */
const popupImagesLoader = <Address extends string, const Holder extends string>(places: Record<Address, Holder>) =>
  class {
    async tryLoadImagesPopupAsync(
      loader: ILoadImageHelper,
      addresses: Readonly<Record<Address, string>>,
      holders: Readonly<Record<Holder, ContainerNode>>,
      addressesToCache: readonly string[],
      token?: CancellationToken,
    ) {
      await loader.tryCacheImages(addressesToCache, token);
      const names = Object.keys(places) as Address[];
      await whenAll(names.map((name) => loader.loadImageAsync(holders[places[name]], addresses[name], token)));
    }
  };

export class GrandRewardPopupImagesLoader extends popupImagesLoader({
  grandRewardBackground: 'grandRewardBackgroundHolder',
  claimButtonHover: 'grandRewardClaimedButtonHoverHolder',
  claimButtonPressed: 'grandRewardClaimedButtonPressedHolder',
  claimButtonRegular: 'grandRewardClaimedButtonRegularHolder',
}) {}

export class RewardPopupImagesLoader extends popupImagesLoader({
  rewardBackground: 'rewardBackgroundHolder',
  claimButtonHover: 'rewardClaimedButtonHoverHolder',
  claimButtonPressed: 'rewardClaimedButtonPressedHolder',
  claimButtonRegular: 'rewardClaimedButtonRegularHolder',
}) {}
