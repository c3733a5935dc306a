import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IStage } from '../stages/IStage';
import type { IScreenFactory } from '../ui/popups/system/ScreenFactory';

/** Serves a button that buys, in a client that has no store. */
export async function showStoreClosedPopupAsync(screens: IScreenFactory, stage: IStage, token: CancellationToken) {
  using popup = await screens
    .getGenericPopup(token)
    .withTitle('Store closed')
    .withText(['The store is not open yet.', 'Spin the machines to win more coins.'])
    .withButtons(['OK']);
  await stage.screen?.showModalPopupV3Async(popup, token);
}
