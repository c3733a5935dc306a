import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { craftingBoosterActivated } from './CraftingPoints.scene';

class CraftingBoosterActivatedUiControl extends ui(MessagePopup, craftingBoosterActivated) {}

/** Tells that dishes give twice their points from now on. */
export class CraftingBoosterActivatedController extends messagePopup({
  view: CraftingBoosterActivatedUiControl,
  errors: CraftingExceptionHandler,
}) {
  constructor(end: Date | undefined) {
    const left = shortTime(Math.max(0, (end?.getTime() ?? 0) - Date.now()));
    super({ lines: ['Every dish gives twice its cooking points', `for ${left}!`] });
  }
}
