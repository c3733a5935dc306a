import { list, rows } from '#core/records/fields';
import {
  CraftingBoxInfo,
  CraftingUserStateResponse,
  CraftResult,
  TimedMissionInfo,
  TipJarUserState,
} from '#framework/api/crafting/craftingRecords';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class CraftingApi extends restApi('Crafting', {
  getUserStateAsync: get('state', CraftingUserStateResponse),
  getPackagesInfoAsync: get('packages-info', rows.of(CraftingBoxInfo), (packageIds: readonly number[]) => ({
    packageIds,
  })),
  /** With the joker, the pantry gives what is missing. */
  tryCraftItemAsync: post(
    'try-craft-item',
    CraftResult,
    (craftId: number, usesJoker: boolean, requestGUID: string) => ({ craftId, usesJoker, requestGUID }),
  ),
  createTipJarUserStateAsync: post('create-tip-jar-user-state', TipJarUserState),
  /** The amounts stand in the order of their resources. */
  buyCartItems: post(
    'buy-cart-items',
    nothing,
    (resourceIds: readonly number[], amounts: readonly number[], requestGUID: string) => ({
      resourceIds,
      amounts,
      requestGUID,
    }),
  ),
}) {}
export { CraftingApi as ICraftingService };

/** The timed mission. */
export class CraftingChallengeApi extends restApi('CraftingChallenge', {
  getCraftingChallengeStateAsync: get('crafting-challenge-state', TimedMissionInfo),
  createCraftingChallengeStateAsync: post('create-crafting-challenge-state', TimedMissionInfo),
}) {}
export { CraftingChallengeApi as ICraftingChallengeApi };

export class CraftingJokerResource {
  resourceId = 0;
}
/** What the joker offers. */
export class CraftingJokerInfo {
  resources = list(CraftingJokerResource, []);
  /** How many ingredients the player may still take. */
  quantity = 0;
}
export class CraftingJokerApi extends restApi('CraftingJoker', {
  getCraftingJokerInfo: get('crafting-joker-info', CraftingJokerInfo, (albumId: number) => ({ albumId })),
  /** Takes one ingredient, and tells what the joker offers then. */
  postCraftingJokerPick: post('crafting-joker-pick', CraftingJokerInfo, (resourceId: number, requestGUID: string) => ({
    resourceId,
    requestGUID,
  })),
}) {}
export { CraftingJokerApi as ICraftingJokerApi };
