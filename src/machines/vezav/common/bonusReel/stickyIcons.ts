import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { ICashIconsController } from '../../../framework/components/cash/CashIconsController';
import { CashIconsValueComponent } from '../../../framework/components/cash/CashIconsValueComponent';
import { JackpotIconsProvider } from '../../../framework/components/reSpins/reSpinsData';
import { IStickyIconsProcessor } from '../../../framework/components/sticky/StickyIconsComponent';
import type { ReelIcons } from '../../../framework/core/answers/iconMatrices';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { IconIndex } from '../../../framework/reels/data/cells';
import { GameFeatureManager } from '../../../framework/screen/bets/GameFeatureManager';
import { iconAtPosition } from '../../../framework/wins/presentation/winCells';
import { Slot290IconHolder } from '../icons/iconHolders';
import { stickyIconScene } from './StickyIcon.scene';

/** A coin that lies over its cell until the re-spins end. */
export class Slot317StickyIconControl extends ui(SceneUiControlBase, stickyIconScene) {}

export interface IStickyMarks {
  exist(cell: IPoint): boolean;
  createIconAsync(cell: IPoint, place: { readonly token: CancellationToken }): Promise<Slot317StickyIconControl>;
  clear(): void;
}

/** Marks each sticky icon by its tag. */
export class Slot317StickyIconsRenderer {
  constructor(
    private readonly stickyIconsByTag: ReadonlyMap<string, readonly number[]>,
    private readonly marks: IStickyMarks = new Slot290IconHolder(Slot317StickyIconControl),
  ) {}

  async renderAsync({ viewReels, stickyIndexes }: SpinResponse, token: CancellationToken) {
    for (const position of stickyIndexes) {
      const { drawableIndex, asPoint } = iconAtPosition(viewReels, position);
      if (!this.isCompatible(asPoint)) continue;
      const cell = this.getCell(asPoint);
      const [tag] = [...this.stickyIconsByTag].find(([, ids]) => ids.includes(drawableIndex)) ?? [];
      if (!tag || this.marks.exist(cell)) continue;
      const mark = await this.marks.createIconAsync(cell, { token });
      mark.rootNode.postStateMachineEvent(tag as 'coins');
    }
  }

  clear() {
    this.marks.clear();
  }

  /** The icons of other cells are marked by another renderer. */
  isCompatible(_point: IPoint) {
    return true;
  }

  /** The marks know the cell by this point. */
  protected getCell(point: IPoint): IPoint {
    return point;
  }
}

/** Finds and prices the icons that pay. */
export class Slot317IconsExtractor {
  private readonly cashIcons = inject(CashIconsValueComponent);
  private readonly bets = inject(GameFeatureManager);
  private readonly jackpotIcons = inject(JackpotIconsProvider).jackpotIcons;

  getWinFromCashIcons(viewReels: ReelIcons) {
    const { cashIcons, bets } = this;
    const priceOf = (icon: number) => Math.round(cashIcons.getIconPrice(icon) * bets.totalFeatureValue);
    return viewReels.flat().reduce((sum, icon) => sum + (cashIcons.cashIconIds.includes(icon) ? priceOf(icon) : 0), 0);
  }

  extractJackpotIcons(viewReels: ReelIcons) {
    return viewReels
      .flatMap((icons, reel) => icons.map((icon, line) => new IconIndex(reel, line, icon)))
      .filter(({ drawableIndex }) => this.jackpotIcons.includes(drawableIndex));
  }
}

/** Plays the sticky icons that have won, and multiplies what they are worth. */
export class Slot317StickyIconsController {
  private readonly processor = inject(IStickyIconsProcessor);
  private readonly cashIcons = inject(ICashIconsController);
  private readonly bets = inject(GameFeatureManager);
  private readonly framePulse = inject(IFramePulse);

  /** It plays on the engines that are active, which are those of the mode. */
  async playWinAnimationAsync(_slotMode: number, token: CancellationToken) {
    await ActionExtensions.startActionAsync(this.framePulse, this.processor.getWinAnimation(), token);
  }

  async applyMultiplierAsync(multiplier: number, token: CancellationToken) {
    this.cashIcons.updateBet(multiplier * this.bets.totalFeatureValue);
    await ActionExtensions.startActionAsync(this.framePulse, this.processor.getWinAnimation(), token);
  }
}
