import { inject } from '#core/di/inject';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { IInfinityUiControlFactoryResolver } from '../board/InfinityUiControlFactoryResolver';

/** Gives the pages of the tutorial in the look of the game that is on. */
export class InfinityChallengeTutorialPageProvider {
  private readonly factory = inject(IInfinityUiControlFactoryResolver).infinityUiControlFactory;
  private chestIcon: AbstractNode | undefined;

  get pagesCount() {
    return this.factory.tutorialPagesCount;
  }

  /** The wheel game shows it on its first page. */
  setChestInfo(chestIcon: AbstractNode | undefined) {
    this.chestIcon = chestIcon;
  }

  /** Pages count from 1. */
  getPageAsync(page: number) {
    return this.factory.createInfinityChallengeTutorialItemAsync(page, this.chestIcon);
  }
}
