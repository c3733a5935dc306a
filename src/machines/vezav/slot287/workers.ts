import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { jackpotWonScene } from '../../framework/components/popups/Features.scene';
import * as kit from '../../kit';
import { Slot287GiantIconView, Slot287RespinsAnimator, Slot287StickyIconsProcessor } from './emeralds';
import { slot287Scene } from './Slot287.scene';
import { IRespinConfig, Slot287JackpotAnimationConfig, Slot287JackpotIconsConfig } from './Slot287Config';

/** Stands for a switcher that is set later. It must have one before it is used. */
export class SlotSwitcherProxy implements kit.ISlotSwitcher {
  private switcher!: kit.ISlotSwitcher;

  get currentMode() {
    return this.switcher.currentMode;
  }

  setSwitcher(switcher: kit.ISlotSwitcher) {
    this.switcher = switcher;
  }

  initialize() {
    this.switcher.initialize();
  }

  switch(mode: number) {
    this.switcher.switch(mode);
  }

  switchAsync(mode: number, token?: CancellationToken) {
    return this.switcher.switchAsync(mode, token);
  }

  getSwitchAction(mode: number) {
    return this.switcher.getSwitchAction(mode);
  }
}

export class Slot287SwitchToRespinsWorker extends kit.ActionWorkerBase {
  private readonly switcher = inject(kit.ISlotSwitchActionBuilder);
  private readonly config = inject(kit.ISlotModeSwitchConfig);

  protected getAction() {
    return this.switcher.getSwitchAction(this.config.respinSlotMode);
  }
}
export class Slot287BeginRespinsWorker extends kit.workerOn(Slot287RespinsAnimator, (animator, token) =>
  animator.beginRespins(token),
) {}
export class Slot287RecoverRespinsWorker extends kit.workerOn(Slot287RespinsAnimator, (animator, token) =>
  animator.showIconsAsync(token),
) {}
export class Slot287StickIconsWorker extends kit.workerOn(Slot287StickyIconsProcessor, (processor, token) =>
  processor.stickIconsAsync(token),
) {}

export class Slot287RespinCounterShowWorker extends kit.ActionWorkerBase {
  private readonly counterPanel = inject(kit.IRespinCounterPanel);
  private readonly responses = inject(kit.IResponseProvider);

  protected getAction() {
    return this.counterPanel.getShowAction(this.responses.current.reSpinCount);
  }
}
export class Slot287RespinCounterCompleteWorker extends kit.ActionWorkerBase {
  private readonly counterPanel = inject(kit.IRespinCounterPanel);

  protected getAction() {
    return this.counterPanel.getCompleteAction();
  }
}
export class Slot287ResetRespinCounterWorker extends kit.workerOn(kit.IRespinCounterPanel, async (panel) =>
  panel.manualUpdate(0),
) {}
export class Slot287RespinEndSoundWorker extends kit.workerOn(kit.IRespinSoundsProvider, async (sounds) =>
  sounds.playRespinEndSound(),
) {}

export class Slot287GiantEmeraldWorker implements kit.IWorker {
  private readonly giantIcon = inject(Slot287GiantIconView);
  private readonly spinResponse = inject(kit.IResponseProvider);
  private readonly respinConfig = inject(IRespinConfig);

  async doWorkAsync() {
    const icon = this.spinResponse.current.viewReels[1]?.[0] ?? 0;
    const { giantGreenEmeraldIcons, giantBlackEmeraldIcons } = this.respinConfig;
    if (giantGreenEmeraldIcons[0].some((id) => id === icon)) this.giantIcon.showAnim(false);
    if (giantBlackEmeraldIcons[0].some((id) => id === icon)) this.giantIcon.showAnim(true);
  }
}

export class Slot287RespinsWinWorker extends kit.ActionWorkerBase {
  private readonly processor = inject(Slot287StickyIconsProcessor);
  private readonly respinConfig = inject(IRespinConfig);

  protected getAction() {
    return new SequenceInterval([
      this.processor.getWinAnimation(),
      new DelayAction(this.respinConfig.delayBeforeRespinsEnd),
    ]);
  }
}

export class Slot287JackpotPopup extends ui(kit.UntypedPopupLayout, jackpotWonScene) {}
export class Slot287JackpotPopupController extends kit.Slot242JackpotPopupController {
  showJackpotAsync(win: number, state: number) {
    return this.showAsync(Slot287JackpotPopup, (popup) => {
      popup.setWin(win);
      popup.showCustomState(`win_${state}`);
    });
  }
}

/** What the re-spins have won is paid only after the components have had their turn. Until then the pots stay. */
export class Slot287JackpotPanelComponent extends kit.PooledJackpotPanelComponent {
  override run() {
    if (!this.wonJackpots.getWonJackpots(this.currentResponse).length) super.run();
  }
}

/** Shows each pot that the held icons have won. */
export class Slot287JackpotWorker implements kit.IWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly wonJackpots = inject(kit.WonJackpotsProvider);
  private readonly popups = inject(Slot287JackpotPopupController);
  private readonly panel = inject(Slot287JackpotPanelComponent);
  private readonly icons = inject(IRespinConfig).jackpotIcons;
  private readonly states = inject(Slot287JackpotIconsConfig).jackpotIconStates;
  private readonly times = inject(Slot287JackpotAnimationConfig);

  async doWorkAsync(token: CancellationToken) {
    const { slotScene, game } = this.environment;
    const won = this.wonJackpots.getWonJackpots(this.responses.current);
    for (const { jackpotId, winAmount } of won) {
      const pot = kit.requiredNode(slotScene, ControlNode, `jackpot_${jackpotId}`);
      pot.postStateMachineEvent('win');
      const { superAnimDuration, progressiveAnimDuration } = this.times;
      await GameTimer.wait(jackpotId ? progressiveAnimDuration : superAnimDuration, game.framePulse, token);
      await this.popups.showJackpotAsync(winAmount, this.states.get(this.icons[jackpotId]!) ?? 0);
      pot.postStateMachineEvent('default');
    }
    if (won.length) this.panel.startJackpotsAnimations(true);
  }
}

/** Puts the regular reels back. */
export class Slot287EndRespinsWorker implements kit.IWorker {
  private readonly switcher = inject(kit.ISlotSwitcher);
  private readonly config = inject(kit.ISlotModeSwitchConfig);
  private readonly animator = inject(Slot287RespinsAnimator);

  async doWorkAsync() {
    this.switcher.switch(this.config.regularSlotMode);
    this.animator.endRespins();
  }
}

/** What a series has won. */
export class IReSpinWinDataProvider {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly wonJackpots = inject(kit.WonJackpotsProvider);

  getRespinWin() {
    return this.responses.current.winAmount - this.getJackpotWin();
  }

  getJackpotWin() {
    return this.wonJackpots.getWonJackpots(this.responses.current).reduce((sum, { winAmount }) => sum + winAmount, 0);
  }

  getTotalReSpinCount() {
    return this.responses.current.totalReSpins;
  }
}
export class Slot287EndReSpinPopupDataProvider implements kit.IEndReSpinPopupDataProvider {
  private readonly dataProvider = inject(IReSpinWinDataProvider);

  getPopupData() {
    const { dataProvider: data } = this;
    return new kit.EndReSpinPopupDto(data.getRespinWin() + data.getJackpotWin(), data.getTotalReSpinCount());
  }
}

export class Slot287ReelsFrameSwitcher {
  private readonly nodes = kit.slotNodes(slot287Scene);

  setRegularMode() {
    this.post('state_0');
  }

  setFreeSpinMode() {
    this.post('state_1');
  }

  private post(state: 'state_0' | 'state_1') {
    for (const node of [this.nodes.SeparatorsReelsComponent, this.nodes.ReelsBackgroundComponent]) {
      node.postStateMachineEvent(state);
    }
  }
}
export class Slot287FrameComponent extends kit.SlotComponentBase {
  private readonly frame = inject(Slot287ReelsFrameSwitcher);

  override subscribe() {
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(() => this.frame.setFreeSpinMode(), this);
    stopFreeSpins.add(() => this.frame.setRegularMode(), this);
  }
}
