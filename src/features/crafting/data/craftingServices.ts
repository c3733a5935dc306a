import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { type CraftingScreenSources, CraftingScreenSourcesTools } from '#framework/enums/CraftingScreenSources';
import { ApiServiceBase } from '#framework/services/ApiServiceBase';
import { ICraftingChallengeApi, ICraftingJokerApi } from './CraftingApi';

export class CraftingChallengeService extends ApiServiceBase {
  private readonly craftingChallengeApi = inject(ICraftingChallengeApi);

  getCraftingChallengeStateAsync() {
    return this.sendRequest(() => this.craftingChallengeApi.getCraftingChallengeStateAsync());
  }

  createCraftingChallengeStateAsync() {
    return this.sendRequest(() => this.craftingChallengeApi.createCraftingChallengeStateAsync());
  }
}
export { CraftingChallengeService as ICraftingChallengeService };

/** The joker: it lets the player take ingredients of their choice from the pantry. */
export class CraftingJokerService extends ApiServiceBase {
  private readonly craftingJokerApi = inject(ICraftingJokerApi);

  getCraftingJokerInfo(albumId: number) {
    return this.craftingJokerApi.getCraftingJokerInfo(albumId);
  }

  postCraftingJokerPick(resourceId: number) {
    const id = newGuid();
    return this.sendRequest(() => this.craftingJokerApi.postCraftingJokerPick(resourceId, id));
  }
}
export { CraftingJokerService as ICraftingJokerService };

/** Keeps what the crafting screen was opened from. */
export class CraftingScreenSourceHolder {
  private source: string | undefined;

  getCraftingSubStageRequestor() {
    return this.source;
  }

  setCraftingSubStageRequestor(source: CraftingScreenSources) {
    this.source = CraftingScreenSourcesTools.toString(source);
  }

  dispose() {
    this.source = undefined;
  }
}
export { CraftingScreenSourceHolder as ICraftingScreenSourceHolder };

/** Keeps the key of the dish that the widget shows first. */
export class CraftingWidgetTopItemHolder {
  private key = 0;

  getCraftingTopItemSetOnWidget() {
    return this.key;
  }

  setCraftingTopItemSetOnWidget(key: number) {
    this.key = key;
  }
}
export {
  CraftingWidgetTopItemHolder as ICraftingTopItemSetOnWidgetService,
  CraftingWidgetTopItemHolder as ICraftingWidgetTopItemHolder,
};
