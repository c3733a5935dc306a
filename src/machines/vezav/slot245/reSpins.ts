import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import * as kit from '../../kit';
import { iterationsOf, Slot245IconsProvider } from './answers';
import { FallenIconsIterationsRunner, Slot245FallenIcon } from './falls';
import { Slot245Config } from './Slot245Config';

/** Writes icons into cells. The later one of two for the same cell holds. */
export class UpdateListReelsModifier implements kit.IReelsModifier {
  constructor(private readonly updateList: readonly kit.IconIndex[]) {}

  modify(reels: number[][]) {
    for (const { reel, line, drawableIndex } of this.updateList) reels[reel]![line] = drawableIndex;
  }
}

/** Lays the coins of the re-spins over the reels, and lets them fall when these stand. */
export class Slot245FallenIconsComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly config = inject(Slot245Config);
  private readonly icons = inject(Slot245IconsProvider);
  private readonly movement = inject(kit.IIconMovementController);
  private readonly runner = inject(FallenIconsIterationsRunner);
  private readonly prices = inject(kit.CashIconsValueComponent);

  async run(token: CancellationToken) {
    const iterations = iterationsOf(this.currentResponse);
    if (!iterations.length || !this.previousResponse?.reSpinCount) return;
    const { footer, game } = this.machineEnvironment;
    footer.toBusyStop();
    await this.layCoinsAsync(token);
    for (const { asPoint } of this.icons.getIcons(this.config.cashIconIds)) {
      (this.movement.getIcon(asPoint) as Slot245FallenIcon | undefined)?.leaveCell();
    }
    await GameTimer.wait(this.config.fallenIconsStartAnimationDelay, game.framePulse, token);
    await this.runner.processAsync({ iterations }, token);
    this.removeCoins();
    footer.toIdleStop();
  }

  /** The cells below them are empty from then on. */
  async layCoinsAsync(token: CancellationToken) {
    const { slotUiControlFactory: controls, betManager } = this.machineEnvironment;
    for (const icon of this.icons.getIcons(this.config.cashIconIds)) {
      if (this.movement.getIcon(icon.asPoint)) continue;
      const { drawableIndex: id } = icon;
      const coin = await controls.createAndInitializeAsync(Slot245FallenIcon, { token });
      coin.show(
        this.config.fallenIconsStateIds.get(id)!,
        this.config.fallenIconsPrizeTypes.get(id)!,
        Math.round(this.prices.getIconPrice(id) * betManager.totalFeatureValue),
      );
      this.movement.addIcon(icon.asPoint, coin);
    }
    this.emptyCells((icon) => this.config.cashIconIds.includes(icon));
  }

  emptyCells(isEmptied: (icon: number) => boolean = () => true) {
    const { viewReels } = this.currentResponse;
    const emptied = viewReels.flatMap((icons, reel) =>
      icons.flatMap((icon, line) => (isEmptied(icon) ? [new kit.IconIndex(reel, line, this.config.emptyIconId)] : [])),
    );
    const reels = kit.ReelsMatrixTools.applyModifier(
      viewReels.map((icons) => [...icons]),
      new UpdateListReelsModifier(emptied),
    );
    const [engineIndex] = this.config.getModeEngineIndexes(this.config.respinSlotMode);
    this.machineEnvironment.reelEngines[engineIndex!]!.setIcons(reels);
  }

  /** A fall that has failed leaves coins on their way. */
  private removeCoins() {
    for (const [reel, icons] of this.currentResponse.viewReels.entries()) {
      for (const line of icons.keys()) {
        const { asPoint } = new kit.IconIndex(reel, line);
        if (this.movement.getIcon(asPoint)) this.movement.removeIcon(asPoint);
      }
    }
  }
}

/** The re-spins have reels of their own, on which only coins land. The footer counts what has fallen into it. */
export class Slot245ReSpinsController extends kit.EngineReSpinsController {
  private readonly fall = inject(Slot245FallenIconsComponent);
  private readonly environment = inject(kit.MachineEnvironment);

  override async preProcessAsync(token: CancellationToken) {
    await super.preProcessAsync(token);
    await this.prepareAsync(token);
  }

  override async recoveryAsync(token: CancellationToken) {
    await super.preProcessAsync(token);
    await super.recoveryAsync(token);
    await this.prepareAsync(token);
  }

  override async endAsync(token: CancellationToken) {
    await super.endAsync(token);
    this.footer.setCollapsingWinAmount(this.environment.slotState.isFreespins);
  }

  private get footer() {
    return this.environment.footer as Slot245Footer;
  }

  /** The coins that have started the series wait for the first re-spin. Those of a later answer have fallen already. */
  private async prepareAsync(token: CancellationToken) {
    const { current } = this.responseProvider;
    this.footer.setCollapsingWinAmount(true);
    if (!iterationsOf(current).length) await this.fall.layCoinsAsync(token);
    this.fall.emptyCells();
  }
}

export class Slot245Footer extends kit.SlotFooterController {
  /** While re-spins run, a new spin does not take the win off the footer. */
  setCollapsingWinAmount(flag: boolean) {
    this.isFreeSpins = flag;
  }
}
export class Slot245FooterComponent extends kit.FooterComponent {
  constructor() {
    super(Slot245Footer);
  }
}
