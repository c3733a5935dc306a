import { IStageManager } from '#app/stages/IStageManager';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { Game } from '#engine/scene/Game';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { artNotice } from '../../common/popups/artWaiter';
import { CraftingPages } from '../data/craftingEnums';
import type { CraftingSubStageParams } from '../data/craftingModels';

/** What every first page shows besides its own pictures. */
const sharedArt = ['Crafting/Screen', 'DailyQuests/BingeBar', 'UnifiedBenefitIcons/CommonIconsSmall'];

/** Opens the crafting screen in its turn, and knows whether it is open. */
export class CraftingPageLauncher {
  private readonly popups = inject(IPopupQueue);
  private readonly tellArtIsLateAsync = artNotice();
  private readonly stages = inject.lazy(IStageManager);
  private readonly game = inject(Game);

  get isCraftingOpen() {
    const { currentSubStage } = this.stages().currentStage;
    return !!currentSubStage && 'isCrafting' in currentSubStage;
  }

  /** It resolves when the player has left the screen. */
  async showCraftingSubStageAsync(parameters: CraftingSubStageParams, source: BlockingActionSource): Promise<void> {
    const { CraftingSubStage } = await this.fetchAsync(parameters.page);
    const order = { type: BlockingActionCommandType.Crafting_SubStage, source, overlay: true, mutes: true };
    await this.popups.openSubStageAsync(order, CraftingSubStage, parameters);
  }

  /** The pictures are still being loaded: it tells the player, and loads them first. */
  askToWaitAsync(): Promise<void> {
    runAndForget(this.fetchAsync(CraftingPages.Main), this, 'Could not fetch the kitchen');
    return this.tellArtIsLateAsync();
  }

  /** What the first page needs comes side by side. */
  private fetchAsync(page: CraftingPages) {
    this.game.contentManagerResolver.fetchAhead([...artOf(page), ...sharedArt]);
    return import('./CraftingSubStage');
  }
}
export { CraftingPageLauncher as ICraftingPageLauncher };

function artOf(page: CraftingPages) {
  switch (page) {
    case CraftingPages.Craft:
      return ['Crafting/MainPage', 'Crafting/CraftPage'];
    case CraftingPages.Walkthrough:
      return ['Crafting/WalkThrough', 'Crafting/CraftPage'];
    default:
      return ['Crafting/MainPage'];
  }
}
