import { ViewController } from '#app/ui/controllers/ViewController';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { MessagePopup } from '../../common/popups/MessagePopup';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import type { CraftingChallengeState } from '../data/craftingModels';
import { coinsPopup } from './coinsPopup';
import { foodFrenzyComplete, foodFrenzyProgress } from './CraftingPopups.scene';

class FoodFrenzyProgressUiControl extends ui(PopupV3Layout<void>, foodFrenzyProgress) {
  readonly autoCloseTime = 2600;
  readonly isCloseByTouch = true;
}

/** Tells for a moment how far the player has come. The page below it can be pressed meanwhile. */
export class FoodFrenzyProgressPopupController extends ViewController<FoodFrenzyProgressUiControl> {
  constructor(private readonly challenge: CraftingChallengeState) {
    super({ view: FoodFrenzyProgressUiControl, errors: CraftingExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { mission, endDate, coinsAmount } = this.challenge;
    const { progressText, timeText, coinsText } = this.view.nodes;
    progressText.text = `${mission?.progress ?? 0} of ${mission?.target ?? 0} dishes`;
    timeText.text = shortTime(Math.max(0, endDate.getTime() - Date.now()));
    coinsText.text = TypeExtensions.toCommaSeparatedString(coinsAmount);
  }

  protected override async onStartAsync() {
    await this.screen.showPopupV3Async(this.view, this.stopToken);
  }
}

class FoodFrenzyCompleteUiControl extends ui(MessagePopup, foodFrenzyComplete) {}

/** Tells what the finished food frenzy has paid. */
export class FoodFrenzyCompletePopupController extends coinsPopup(FoodFrenzyCompleteUiControl) {
  constructor({ coinsAmount, mission }: CraftingChallengeState) {
    super(coinsAmount, `${mission?.target ?? 0} dishes in time. Well cooked!`);
  }
}
