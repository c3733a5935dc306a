import { SubStageBase } from '#app/stages/SubStageBase';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import type { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Handle } from '#core/tasks/Handle';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { XBlastCloseGameEvent } from '../barMessages';

export class SlotBoardGameStageParams {
  constructor(
    readonly gameId: number,
    readonly screenController: new (parameters: SlotBoardGameStageParams) => UiController,
    /** What the game's own panel and services hear when the board has closed, besides `XBlastCloseGameEvent`. */
    readonly closedMessage?: new () => object,
    /** A full bar has opened the board, and not the player. */
    readonly isUnasked = false,
  ) {}
}

/** Runs the screen of a board game over the machine, and tells the panels when it has closed. */
export class SlotBoardGameStage extends SubStageBase<SlotBoardGameStageParams, boolean> {
  private readonly controllers = inject(IControllerFactory);
  private readonly events = inject(IEventAggregator);

  protected override async onStartAsync() {
    const { parameters } = this;
    using _ = new Handle(() => this.tellOfEnd());
    await this.controllers
      .createEx(parameters.screenController, parameters)
      .withContext(this.viewContext)
      .runAsync(this.cancellationToken);
    return true;
  }

  private tellOfEnd() {
    const { closedMessage } = this.parameters;
    this.events.sendMessage(new XBlastCloseGameEvent());
    if (closedMessage) this.events.sendMessage(new closedMessage());
  }
}

/** Queues a board, and resolves when it has closed. While one waits, no second one is queued. */
export async function openBoardGameAsync(
  popups: IPopupQueue,
  parameters: SlotBoardGameStageParams,
  source: BlockingActionSource,
  token: CancellationToken,
) {
  await popups.openSubStageAsync(
    { type: BlockingActionCommandType.SlotBoardGame_Open, source, token },
    SlotBoardGameStage,
    parameters,
  );
}
