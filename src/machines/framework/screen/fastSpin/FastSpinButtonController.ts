import { IRemoteLazyAssetsCommander } from '#app/services/downloads/RemoteLazyAssetsCommander';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { Controller } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync } from '#core/tasks/tasks';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IGameSession } from '#framework/services/session/IGameSession';
import { GameFeatureManager } from '../bets/GameFeatureManager';
import { FreeSpinsFooterController } from '../footer/FreeSpinsFooterController';
import { showOutOfCoinsAsync } from '../spin/showOutOfCoins';
import {
  AutoSpinEventsEnd,
  FastSpinEventsSpinButtonClicked,
  FastSpinEventsStopButtonClicked,
} from '../spin/spinMessages';
import { fastSpinButtons } from './FastSpin.scene';
import { FastSpinConfirmationController } from './FastSpinConfirmationController';

export class FastSpinButtonControl extends ui(SceneUiControlBase, fastSpinButtons) {}

/** Drives the pair of buttons that starts and stops fast spin. */
export class FastSpinButtonController extends Controller {
  readonly handle = handles(this, on(AutoSpinEventsEnd, this.showSpinButton));
  /** There is none when the feature's art is missing. */
  buttonScene: FastSpinButtonControl | undefined;
  isFastSpinButtonDisplays = false;

  private readonly gameSession = inject(IGameSession);
  private readonly featureManager = inject(GameFeatureManager);
  private readonly confirmationController = inject(FastSpinConfirmationController);
  private readonly controlFactory = inject(IUiControlFactory);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly lazyAssetsCommander = inject(IRemoteLazyAssetsCommander);
  private readonly footer = inject(FreeSpinsFooterController).footer;
  private readonly spinHandlerLock = this.owns(new LockWithCancellation());

  protected override async onInitializeAsync() {
    await guardAsync(this, 'Could not create the fast spin buttons', async () => {
      if (!(await this.lazyAssetsCommander.isAvailableResource(FastSpinButtonControl, RemoteAssetsType.FastSpin))) {
        return this.log.error('Fast Spin assets is not downloaded');
      }
      const place = { parent: this.footer.slotFooter?.nodes.fastSpinHolder, token: this.disposeToken };
      this.configure(this.owns(await this.controlFactory.createAndInitializeAsync(FastSpinButtonControl, place)));
    });
  }

  async fastSpinButtonClicked() {
    using _ = this.spinHandlerLock.firstOnly();
    if (this.gameSession.serverBalance.balance < this.featureManager.minFeatureValue) {
      return await this.raiseOutOfCoinsAsync();
    }
    if (!(await this.confirmationController.confirmAsync(this.disposeToken))) return;
    this.upSpinButton();
    this.showStopButton();
    this.eventAggregator.sendMessage(new FastSpinEventsSpinButtonClicked());
  }

  async stopSpinButtonClicked() {
    using _ = this.spinHandlerLock.firstOnly();
    this.upStopButton();
    this.showSpinButton();
    this.eventAggregator.sendMessage(new FastSpinEventsStopButtonClicked());
  }

  raiseOutOfCoinsAsync() {
    return showOutOfCoinsAsync(this.eventAggregator);
  }

  upSpinButton() {
    this.buttonScene?.fastSpinBtn_Up();
  }

  showSpinButton() {
    this.buttonScene?.faces_Spin();
  }

  upStopButton() {
    this.buttonScene?.stopBtn_Up();
  }

  showStopButton() {
    this.buttonScene?.faces_Stop();
  }

  highlightStopButton() {
    this.buttonScene?.stopBtn_Highlight();
  }

  private configure(scene: FastSpinButtonControl) {
    this.buttonScene = scene;
    this.isFastSpinButtonDisplays = true;
    scene.nodes.fastSpinBtn.clicked.add(this.fastSpinButtonClicked, this, 'Could not start fast spin');
    scene.nodes.stopBtn.clicked.add(this.stopSpinButtonClicked, this, 'Could not stop fast spin');
    this.owns(this.eventAggregator.addListener(this));
    // The footer's controls are enabled exactly while the machine is idle and no popup or auto spin holds it.
    this.owns(
      this.footer.controlsEnabled.add(
        (isEnabled) => (isEnabled ? this.addStartButtonHandlers() : this.removeStartButtonHandlers()),
        this,
      ),
    );
    this.removeStartButtonHandlers();
  }

  private addStartButtonHandlers() {
    this.upSpinButton();
  }

  private removeStartButtonHandlers() {
    this.buttonScene?.fastSpinBtn_Dis();
  }
}
