import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import type { TutorialProceedResponse } from '#framework/services/tutorials/TutorialProceedResponse';
import { WalkthroughConstants } from '../ftueConstants';
import { FtuePathArt } from '../FtuePathArt';

/** Fetches the next step of the intro tutorial and the pictures of its two popups. */
export class FtueAssetsPreloader {
  nextTutorialStep: TutorialProceedResponse | undefined;
  firstPopupUrlImage = '';
  secondPopupUrlImage = '';
  firstPopupBackgroundCached = false;
  secondPopupBackgroundCached = false;
  private readonly tutorialController = inject(ITutorialController);
  private readonly art = inject.factory(FtuePathArt)();
  private readonly images = inject.factory(ILoadImageHelper)();

  get isTutorialAvailable() {
    return this.tutorialController.isTutorialAvailable(WalkthroughConstants.INTRO_TUTORIAL);
  }

  async preloadAsync() {
    await this.tutorialController.updateInProgressTask;
    if (!this.isTutorialAvailable) return;
    this.nextTutorialStep = await this.tutorialController.nextTutorialStepAsync(WalkthroughConstants.INTRO_TUTORIAL);
    const addresses = await this.art.getPathImagesAsync();
    this.firstPopupUrlImage = addresses.get('introFirst') ?? '';
    this.secondPopupUrlImage = addresses.get('introSecond') ?? '';
    const cacheAsync = async (url: string) => !!url && (await this.images.tryToCacheImageAsync(url));
    [this.firstPopupBackgroundCached, this.secondPopupBackgroundCached] = await whenAll([
      cacheAsync(this.firstPopupUrlImage),
      cacheAsync(this.secondPopupUrlImage),
    ]);
  }

  dispose() {
    this.art.dispose();
    this.images.dispose();
  }
}
