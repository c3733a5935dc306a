import { PopupFactoryBase } from '#app/ui/popups/PopupFactoryBase';
import type { INewMedalPopupProvider } from '../common/bottomPanel/profile';

export class NewMedalPopupProvider extends PopupFactoryBase implements INewMedalPopupProvider {
  async newMedalPopup(medalUrl: string, coins: number) {
    const { NewMedalPopupUiControl } = await import('./NewMedalPopupUiControl');
    return this.getUiControlWithOverlayAsync(NewMedalPopupUiControl, async () => {
      const popup = await this.controls.createAndInitializeAsync(NewMedalPopupUiControl);
      popup.postInitialize(medalUrl, coins);
      await popup.loadMedalAsync();
      return popup;
    });
  }
}
