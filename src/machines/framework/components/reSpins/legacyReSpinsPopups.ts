import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { FeaturePopupClass } from '../popups/FeaturePopup';
import { ReSpinsEnd, ReSpinsStart, sendAndWaitAsync } from '../popups/popupMessages';
import type { EndReSpinPopupDto, StartReSpinPopupDto } from './reSpinsData';
import {
  ReSpinsEndPopupController,
  ReSpinsStartPopupController,
  SingleStructureReSpinsEndPopupAutoButtonCloseController,
  SingleStructureReSpinsStartPopupAutoButtonCloseController,
} from './reSpinsPopups';

// Use SingleStructure re spin popups instead for new machines.

export class LegacyStartReSpinPopup extends SingleStructureReSpinsStartPopupAutoButtonCloseController {}
export class LegacyReSpinPopup extends SingleStructureReSpinsEndPopupAutoButtonCloseController {}

export class LegacyStartReSpinPopupController extends ReSpinsStartPopupController {
  constructor(controllerClass: FeaturePopupClass<StartReSpinPopupDto> = LegacyStartReSpinPopup) {
    super(controllerClass);
  }
}

export class LegacyEndReSpinPopupController extends ReSpinsEndPopupController {
  constructor(controllerClass: FeaturePopupClass<EndReSpinPopupDto> = LegacyReSpinPopup) {
    super(controllerClass);
  }
}

export interface IReSpinsPopupController {
  showStartPopupAsync(token: CancellationToken): Promise<void>;
  showEndPopupAsync(token: CancellationToken): Promise<void>;
}
export const IReSpinsPopupController = service<IReSpinsPopupController>('IReSpinsPopupController');

/** Asks the machine's listeners for the popups. */
export class ReSpinsPopupControllerBase implements IReSpinsPopupController {
  protected readonly eventAggregator = inject(IEventAggregator);
  protected readonly responseProvider = inject(IResponseProvider);

  showStartPopupAsync(token: CancellationToken) {
    return sendAndWaitAsync(this.eventAggregator, new ReSpinsStart(this.responseProvider.current.reSpinCount), token);
  }

  showEndPopupAsync(token: CancellationToken) {
    return sendAndWaitAsync(
      this.eventAggregator,
      new ReSpinsEnd(this.getWinAmount(this.responseProvider.current)),
      token,
    );
  }

  protected getWinAmount(response: SpinResponse) {
    return response.winAmount;
  }
}
