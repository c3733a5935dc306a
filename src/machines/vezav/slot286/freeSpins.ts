import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import * as kit from '../../kit';
import { IS_MODE_EXTRA_SPINS } from './conditions';
import { Slot286ExtraConfig, Slot286FreeSpinsDelayConfig } from './Slot286Config';
import { Slot286SlotSwitcher } from './switchers';

export class Slot286FreeSpinsCounterObjectProvider implements kit.IFreeSpinsCounterObjectProvider {
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);

  getCounterObject() {
    return kit.requiredNode(this.slotSceneProvider.slotScene, ControlNode, 'fs_count');
  }
}

/** Shows by how much the free spins multiply the wins of their lines. */
export class Slot286MultiplierController {
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly responses = inject(kit.IResponseProvider);

  showBadge() {
    const multiplier = this.responses.current.increasingFreeSpinMultiplier;
    if (multiplier <= 1) return;
    kit.requiredNode(this.badge, TextRendererNode, 'multiplier_txt').text = `x${multiplier}`;
    this.badge.postStateMachineEvent('show');
  }

  hideBadge() {
    this.badge.postStateMachineEvent('hide');
  }

  private get badge() {
    return kit.requiredNode(this.scenes.slotScene, ControlNode, 'multiplier_badge');
  }
}

/** Moves the machine to the reels of its free spins, and back. */
export class Slot286FreeSpinsController {
  private readonly slotSwitcher = inject(Slot286SlotSwitcher);
  private readonly switcherConfig = inject(kit.Slot286SwitcherConfig);
  private readonly sceneSwitcher = inject(kit.ISceneSwitcher);
  private readonly counter = inject(kit.IFreeSpinsCounterController);
  private readonly multiplier = inject(Slot286MultiplierController);
  private readonly delays = inject(Slot286FreeSpinsDelayConfig);
  private readonly pulse = inject(IFramePulse);

  async beginFreeSpinsAsync(token: CancellationToken) {
    this.slotSwitcher.switch(this.switcherConfig.freeSpinSlotMode);
    this.sceneSwitcher.switchToFreeSpins();
    this.counter.setStartFreeSpins();
    this.counter.setShowState();
    this.multiplier.showBadge();
    await GameTimer.wait(this.delays.freeSpinDelay, this.pulse, token);
  }

  async endFreeSpinsAsync(token: CancellationToken) {
    this.slotSwitcher.switch(this.switcherConfig.regularSlotMode);
    this.sceneSwitcher.switchToRegular();
    this.counter.setDefaultState();
    await GameTimer.wait(this.delays.regularDelay, this.pulse, token);
  }
}

/** Tells how many spins the running free spins have won. */
export class Slot286ExtraFreeSpinsController {
  private readonly config = inject(Slot286ExtraConfig);
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly calculator = inject(kit.IFreeSpinsCalculator);

  async showExtraSpinsAsync(token: CancellationToken) {
    const banner = kit.requiredNode(this.scenes.slotScene, ControlNode, this.config.bannerId);
    const count = Math.max(1, this.calculator.getFreeSpinsQuantity());
    kit.requiredNode(banner, TextRendererNode, this.config.counterId).text = `+${count}`;
    await banner.postStateMachineEventAsync('show', token);
    banner.postStateMachineEvent('default');
  }
}

const unlessExtraSpins = (worker: kit.WorkerReference) =>
  kit.onCondition(IS_MODE_EXTRA_SPINS, kit.inSequence(), worker);

export class Slot286FreeSpinsStartPopupWorker extends unlessExtraSpins(kit.FreeSpinsStartPopupWorker) {}
export class Slot286BeginFreeSpinsWorker extends unlessExtraSpins(
  kit.workerOn(Slot286FreeSpinsController, (freeSpins, token) => freeSpins.beginFreeSpinsAsync(token)),
) {}
export class Slot286ExtraFreeSpinsWorker extends kit.onCondition(
  IS_MODE_EXTRA_SPINS,
  kit.workerOn(Slot286ExtraFreeSpinsController, (extra, token) => extra.showExtraSpinsAsync(token)),
) {}
export class Slot286EndFreeSpinsWorker extends kit.workerOn(Slot286FreeSpinsController, (freeSpins, token) =>
  freeSpins.endFreeSpinsAsync(token),
) {}
export class Slot286UpdateFreeSpinsCounterWorker extends kit.workerOn(
  kit.Slot286FreeSpinsCounterController,
  (counter) => counter.updateCurrentFreeSpins(),
) {}
export class Slot286HideMultiplierBadgeWorker extends kit.workerOn(Slot286MultiplierController, (multiplier) =>
  multiplier.hideBadge(),
) {}
