import { SubStageBase } from '#app/stages/SubStageBase';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { IPassBlockingActionStage } from '#app/ui/popups/PassBaqHelper';
import { stopAndDispose } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { IArcadeBackgroundSoundController } from '../arcade/ArcadeBackgroundSoundController';
import type { GameRoomStageParams } from '../data/gameRoomRecords';
import { GameRoomMainController } from './GameRoomMainController';
import { GameRoomScreenUiControl } from './GameRoomScreenUiControl';
import { GameRoomTopPanelController } from './GameRoomTopPanelController';

/** The room fills the screen and holds the queue of popups, so those of other features open over it. */
export class GameRoomSubStage extends SubStageBase<GameRoomStageParams, void> implements IPassBlockingActionStage {
  readonly passesBlockingActions = true;
  declare screen: GameRoomScreenUiControl | undefined;
  private readonly controls = inject(IUiControlFactory);
  private readonly controllers = inject(IControllerFactory);
  private readonly topPanel = inject(GameRoomTopPanelController);
  private readonly music = inject(IArcadeBackgroundSoundController);
  private room: GameRoomMainController | undefined;

  protected override async createScreenAsync() {
    this.backgroundSound = this.music;
    return this.controls.createAndInitializeAsync(GameRoomScreenUiControl, { token: this.cancellationToken });
  }

  protected override async initializeInternal() {
    const { topPanel, cancellationToken: token } = this;
    const screen = this.screen!;
    topPanel.setCanvas(screen.nodes.topPanelHolder);
    await topPanel.initializeAsync();
    topPanel.start();
    screen.backRequested.add(() => topPanel.goBack(), this);
    this.room = await this.controllers
      .createEx(GameRoomMainController, this.parameters)
      .withCanvas(screen.nodes.roomHolder)
      .withContext(screen)
      .buildAsync(token);
    this.owns({ dispose: () => stopAndDispose(this.room!) });
  }

  protected override async onStartAsync() {
    const { room, screen } = this;
    room!.start();
    await room!.result;
    screen!.dismiss();
  }
}
