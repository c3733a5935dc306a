import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import { petMainPage } from './PetMainPage.scene';

/**
 * The scene of the pet's page. Its holders are `gamePassIndicatorHolder`, `prizeNookHolder`, `petShopHolder`,
 * `washMeIndicatorHolder`, `challenges2Holder`, `happinessMeterHolder`, `progressPanelHolder`, `bubbleChatHolder` …;
 * `PetMainPage.scene.ts` tells how large each is.
 */
export class PetMainPageUiControl extends ui(PopupV3Layout<void>, petMainPage, {
  closeClicked: 'closeBtn',
  dragonValleyClicked: 'dragonValleyBtn',
}) {
  readonly onTouchAnywhereClickedEvent = new Signal();
}
