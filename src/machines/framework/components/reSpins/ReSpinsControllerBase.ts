import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import {
  ReSpinsRecoveryData,
  RespinEventsEnd,
  RespinEventsStart,
  RespinEventsUpdate,
} from '../../core/messages/slotMessages';
import { IRespinCounterPanel } from '../counters/counterPanels';
import type { IReSpinsController } from './IReSpinsController';
import { IRespinSoundsProvider } from './RespinSoundsComponent';
import { IEndReSpinPopupController, IStartReSpinPopupController } from './reSpinsPopups';

/** Shows a series with its popups, its counter and its sounds, and tells the footer. A machine extends the steps. */
export class ReSpinsControllerBase implements IReSpinsController {
  protected readonly responseProvider = inject(IResponseProvider);
  protected readonly eventAggregator = inject(IEventAggregator);
  protected readonly counterPanel = inject(IRespinCounterPanel);
  protected readonly sounds = inject(IRespinSoundsProvider);
  private readonly pulse = inject(IFramePulse);
  private readonly startPopup = inject.optional(IStartReSpinPopupController);
  private readonly endPopup = inject.optional(IEndReSpinPopupController);

  async preProcessAsync(_token: CancellationToken) {}

  async beginAsync(token: CancellationToken) {
    const { winAmount, reSpinCount } = this.responseProvider.current;
    this.eventAggregator.sendMessage(new RespinEventsStart(winAmount));
    await this.startPopup?.showPopupAsync(token);
    this.sounds.playRespinEnterSound();
    await this.playAsync(this.counterPanel.getShowAction(reSpinCount), token);
  }

  async processAsync(_token: CancellationToken) {
    this.eventAggregator.sendMessage(new RespinEventsUpdate(this.responseProvider.current.winAmount));
  }

  async retriggerAsync(token: CancellationToken) {
    await this.playAsync(this.counterPanel.getManualUpdateAction(this.responseProvider.current.reSpinCount), token);
  }

  async endAsync(token: CancellationToken) {
    try {
      await this.playAsync(this.counterPanel.getCompleteAction(), token);
      this.sounds.playRespinEndSound();
      await this.endPopup?.showPopupAsync(token);
    } finally {
      this.eventAggregator.sendMessage(new RespinEventsEnd(this.responseProvider.current.winAmount));
    }
  }

  async recoveryAsync(_token: CancellationToken) {
    const { winAmount, reSpinCount, totalReSpins } = this.responseProvider.current;
    this.eventAggregator.sendMessage(new ReSpinsRecoveryData(Math.max(totalReSpins, reSpinCount), reSpinCount));
    this.eventAggregator.sendMessage(new RespinEventsStart(winAmount));
  }

  protected async playAsync(action: AbstractAction, token: CancellationToken) {
    await ActionExtensions.startActionAsync(this.pulse, action, token);
  }
}
