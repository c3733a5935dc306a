import { ISlotRequestFacade } from '#app/stages/slot/ISlotRequestFacade';
import { inject } from '#core/di/inject';
import type { RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ApiRequestCheat } from '#framework/enums/ApiRequestCheat';
import { BonusAction } from '../../net/api/bonusRecords';
import { IGameService } from '../../net/api/GameService';

export interface ScatterRequestParams {
  readonly selection: number;
  readonly gameSubTypeId: number;
}

/** Asks the server what a pick in a scatter game has won. A failure goes to the caller. */
export class MiniGameWinRequestMaker<Answer extends object> {
  constructor(
    private readonly answerType: RecordClass<Answer>,
    private readonly gameService: IGameService,
    private readonly requestFacade: ISlotRequestFacade,
  ) {}

  makeRequestAsync({ selection, gameSubTypeId }: ScatterRequestParams, token?: CancellationToken): Promise<Answer> {
    const send = (callToken?: CancellationToken) =>
      this.gameService.bonusAsync(
        this.answerType,
        selection,
        gameSubTypeId,
        BonusAction.MiniGameWin,
        ApiRequestCheat.NoCheat,
        callToken ?? token,
      );
    return this.requestFacade.callAndRepeatWhileFails(send, token);
  }
}

export class ScatterProviderFactory {
  private readonly gameService = inject(IGameService);
  private requestFacade = inject(ISlotRequestFacade);

  /** It holds for the request makers that are created afterwards. */
  setRequestFacade(requestFacade: ISlotRequestFacade) {
    this.requestFacade = requestFacade;
  }

  getScatterProvider<Answer extends object>(answerType: RecordClass<Answer>) {
    return new MiniGameWinRequestMaker(answerType, this.gameService, this.requestFacade);
  }
}
