import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import * as scenes from './ExtraWinPopups.scene';

/** `countDuration` tells for how many milliseconds the amount counts up. */
const extraWinPopup = (scene: typeof scenes.bigWin, countDuration: number) =>
  class extends ui(PopupV3Layout<void>, scene, { collectClicked: 'collectBtn' }) {
    readonly countDuration = countDuration;
  };
export type ExtraWinPopupClass = ReturnType<typeof extraWinPopup>;
export type ExtraWinPopup = InstanceType<ExtraWinPopupClass>;

export class BigWinPopup extends extraWinPopup(scenes.bigWin, 1200) {}
export class MegaWinPopup extends extraWinPopup(scenes.megaWin, 1200) {}
export class BigWinWithCounterPopup extends extraWinPopup(scenes.bigWinWithCounter, 2000) {}
export class MegaWinWithCounterPopup extends extraWinPopup(scenes.megaWinWithCounter, 3000) {}
export class SuperWinPopup extends extraWinPopup(scenes.superWin, 4000) {}

export class CustomBigWinPopup extends extraWinPopup(scenes.customBigWin, 2000) {}
export class CustomMegaWinPopup extends extraWinPopup(scenes.customMegaWin, 3000) {}
export class CustomSuperWinPopup extends extraWinPopup(scenes.customSuperWin, 4000) {}
