import { ui } from '#app/ui/controls/ui';
import { DefaultPopupIds } from '../DefaultPopupIds';
import { UntypedPopupLayout } from '../popups/FeaturePopupLayout';
import { endRespinsScene, reSpinsEndScene, reSpinsStartScene } from '../popups/Features.scene';

export abstract class ReSpinsStartPopupViewBase extends UntypedPopupLayout {
  init(count: number, maxCount = count) {
    this.setCount(count);
    this.setNumber('maxCountTxt', maxCount);
  }
}

export abstract class EndRespinsPopup extends UntypedPopupLayout {
  override get toldWin() {
    return this.shownWin;
  }

  init(winAmount: number) {
    this.setWin(winAmount);
    if (winAmount > 0) this.showWinState();
    else this.showLoseState();
  }
}

export class ReSpinsStartPopupView extends ui(ReSpinsStartPopupViewBase, reSpinsStartScene) {}
export class ReSpinsEndPopupView extends ui(EndRespinsPopup, reSpinsEndScene) {}

export class EndRespinsStatePopup extends ui(EndRespinsPopup, endRespinsScene) {
  setState(isBigWin: boolean) {
    this.showCustomState(isBigWin ? 'big_win' : DefaultPopupIds.WIN);
  }
}
