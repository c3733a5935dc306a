import { ui } from '#app/ui/controls/ui';
import { Popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { ISnapsDynamicAssetsProvider } from '../data/SnapsDynamicAssetsProvider';
import { SnapsExceptionHandler, SnapsServiceException } from '../data/snapsExceptions';
import { SnapsPopUpScreenResult } from '../data/snapsResults';
import { ISnapsService } from '../data/SnapsService';
import { SnapsTrailRestarted } from '../events/snapsMessages';
import { snapsReComplete } from './SnapsPopups.scene';
import type { SnapsReCompleteStageParams } from './snapsRequests';

export class SnapsReCompletePopup extends ui(PopupV3Layout<SnapsPopUpScreenResult>, snapsReComplete, {
  enterButtonClicked: 'enterBtn',
  closeButtonClicked: 'closeBtn',
}) {
  override defaultResult = SnapsPopUpScreenResult.success;

  closeReCompletPopupWithOutroAsync(token: CancellationToken) {
    return this.reCompleteStates_Outro_Async(token);
  }
}

/** Offers to start a complete album again. */
export class SnapsReCompletePopupController extends Popup<SnapsReCompletePopup> {
  private readonly service = inject(ISnapsService);
  private readonly assets = this.owns(inject(ISnapsDynamicAssetsProvider));
  private readonly errorsEventStream = inject(IFeaturesErrorsEventStream);

  constructor(_parameters: SnapsReCompleteStageParams) {
    super({ view: SnapsReCompletePopup, errors: SnapsExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    await this.initializeReCompletePopUpAsync();
    view.enterButtonClicked.addOnce(this.onEnterAsync, this, 'Could not start the album again');
    view.closeButtonClicked.addOnce(() => this.closePopUpAsync(SnapsPopUpScreenResult.success), this);
  }

  async initializeReCompletePopUpAsync() {
    const { view, assets, disposeToken: token } = this;
    if (!(await this.service.getAlbumInfoAsync(token))) {
      throw new SnapsServiceException('Server returned null Album info. User state may not yet be initialized.');
    }
    const [texts, { reComplete }] = await whenAll([
      assets.getReCompletePopupTextsAsync(token),
      assets.getDynamicRewardPopupsModelAsync(token),
    ]);
    const { line1Text, line2Text, enterText, pictureHolder } = view.nodes;
    line1Text.text = texts.reCompletePopupLine1;
    line2Text.text = texts.reCompletePopupLine2;
    enterText.text = texts.reCompletePopupButton;
    await assets.loadImageAsync(reComplete, pictureHolder, token);
    view.reCompleteStates_Intro();
  }

  private async onEnterAsync() {
    this.view.enterBtn_Dis();
    try {
      await this.service.restartAsync();
    } catch (error) {
      return this.closePopUpAsync(SnapsPopUpScreenResult.failed(error));
    }
    await this.closePopUpAsync(SnapsPopUpScreenResult.success);
    this.events.sendMessage(new SnapsTrailRestarted());
  }

  async closePopUpAsync(result: SnapsPopUpScreenResult) {
    try {
      await this.view.closeReCompletPopupWithOutroAsync(this.disposeToken);
    } catch (error) {
      if (!isCanceled(error)) {
        this.errorsEventStream.logFeatureError(
          GameErrorsEventType.Raraz,
          'An error occurred when closing the ReComplete PopUp.',
          error,
        );
      }
    } finally {
      this.view.close(result);
    }
  }
}
