import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { CellPositions, IconsModifier } from './chipServices';
import { FooterWinController } from './footerWin';
import { EmptyPositionLightsController } from './lastPosition';
import { StickyChipsControl } from './StickyChipsControl';
import { StickyChipsController } from './StickyChipsController';

const { RESPINS, RESPINS_RECOVERY } = kit.GameStateMachineStates;

/** Lays the chips over the reels when these have stopped, and takes them away before the spin after the re-spins. */
export class StickyChipsComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly chips = inject(StickyChipsController);
  private readonly control = inject(StickyChipsControl);
  private readonly cells = inject(CellPositions);
  private readonly icons = inject(IconsModifier);
  private readonly lights = inject(EmptyPositionLightsController);

  override initialize() {
    const { makeRequest, stop } = this.gameStateMachine;
    this.cells.engine.reelStoped.add((reel) => this.chips.reelEnginesOnReelStopped(this, reel), this);
    this.gameStateMachine.getState(RESPINS_RECOVERY).entering.add(this.restore, this);
    this.gameStateMachine.getState(RESPINS).entered.add(() => this.lights.showLights(), this);
    stop.entered.add(() => this.lights.hideLights(), this);
    makeRequest.entering.add(() => {
      this.icons.restoreIcons();
      if (this.currentResponse.reSpinCount) return;
      // The icons below these still show their first price.
      for (const position of this.chips.multipliedPositions) this.icons.clearIcon(position);
      this.chips.clear();
    }, this);
  }

  override initializeAsync(token: CancellationToken) {
    return this.control.initializeAsync(token);
  }

  async run() {
    const { currentResponse: current, previousResponse: previous } = this;
    const isRunning = !!previous?.reSpinCount;
    if (isRunning || current.reSpinCount) this.chips.setStickyIconsAnimated(current, isRunning ? previous : undefined);
  }

  private restore() {
    const response = this.currentResponse;
    this.chips.setStickyIcons(response, this.chips.chipPositions(response));
    for (const reel of response.viewReels.keys()) this.chips.reelEnginesOnReelStopped(this, reel);
  }
}

/** Counts the chips into the footer before the popup tells their sum. */
export class Slot269ReSpinsController extends kit.ReSpinsControllerBase {
  private readonly chips = inject(StickyChipsController);
  private readonly footerWin = inject(FooterWinController);

  override async endAsync(token: CancellationToken) {
    await this.playAsync(this.chips.getCollectAction(this.footerWin.getCurrentWinAmount()), token);
    this.footerWin.updateWin();
    await super.endAsync(token);
  }
}
