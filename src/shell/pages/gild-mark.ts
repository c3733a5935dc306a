import { PopupPage } from './PopupPage';

interface GildmarkPopup {
  readonly iframeAspectRatio: number;
  onDataFromPopupCallback?: (message: unknown) => void;
  setAdditionalMarginHeight(pixels: number): void;
  /** Gives the height that results. */
  setWidth(width: number): number;
  open(...values: unknown[]): void;
}

declare const VXQ: { readonly GildmarkPopup: GildmarkPopup };

/** `CLOSE` of the programme's `GildmarkPopupEvent`; it is needed most when that script has not loaded. */
const closeMessage = 'GildmarkPopupEvent.close';
const shareOfWindow = 0.8;

class LoyaltyPage extends PopupPage {
  protected readonly name = 'gild-mark';

  protected run(initText: string) {
    try {
      const popup = VXQ.GildmarkPopup;
      popup.setAdditionalMarginHeight(0);
      popup.onDataFromPopupCallback = (message) => this.post(message);
      fitToWindow(popup);
      const values: unknown = JSON.parse(initText);
      if (!Array.isArray(values)) throw new TypeError('The init data is no list');
      popup.open(...(values as unknown[]));
    } catch (error) {
      console.error(error);
      this.post(closeMessage);
    }
  }
}

function fitToWindow(popup: GildmarkPopup) {
  const maxHeight = shareOfWindow * innerHeight;
  if (popup.setWidth(shareOfWindow * innerWidth) > maxHeight) popup.setWidth(maxHeight * popup.iframeAspectRatio);
}

new LoyaltyPage().start();
