import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { IPalaceService } from '../data/PalaceService';
import { palaceMenu, palacePrizesPopup } from './PalaceParts.scene';
import { palacePart } from './PalaceScreenPart';

export class PalaceMenuUiControl extends ui(SceneUiControlBase, palaceMenu, { menuClicked: 'menuBtn' }) {}
export class PalacePrizesPopupUiControl extends ui(PopupV3Layout, palacePrizesPopup, { closeClicked: 'closeBtn' }) {}

/** Tells what the palace is about, and what its chapters pay. */
export class PalacePrizesPopupController extends popup({
  view: PalacePrizesPopupUiControl,
  errors: PalaceExceptionHandler,
}) {
  private readonly palaceService = inject(IPalaceService);

  protected override async onInitializeAsync() {
    const { currentSeason } = await this.palaceService.getConfigurationWithCacheAsync(this.disposeToken);
    const { currentChapterReward, allAvailableChaptersSumReward } = await this.palaceService.getChaptersCoinRewards();
    const whole = await this.palaceService.getHalvern(
      currentSeason.sortedChaptersList,
      allAvailableChaptersSumReward || currentChapterReward,
    );
    const { chapterPrizeText, allPrizesText } = this.view.nodes;
    chapterPrizeText.text = TypeExtensions.toCommaSeparatedString(currentChapterReward);
    allPrizesText.text = TypeExtensions.toCommaSeparatedString(whole.getCoinsAmountExt());
    this.view.closeClicked.add(this.view.dismiss, this.view);
  }
}

export class PalaceMenuController extends palacePart({ view: PalaceMenuUiControl }) {
  private readonly controllers = inject(IControllerFactory);

  protected override async onInitializeAsync() {
    this.servePresses(this.view.menuClicked, this.showPrizesAsync, 'Could not show the prizes of the palace');
  }

  private async showPrizesAsync() {
    if (this.isBlocked) return;
    await this.controllers.createEx(PalacePrizesPopupController).withContext(this.screen).runAsync(this.disposeToken);
  }
}
