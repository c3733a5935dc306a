import { type AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { ReelIcons } from '../../framework/core/answers/iconMatrices';
import { type WinLine } from '../../framework/core/answers/SpinResponse';
import { FooterType, IconDescr } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { LowIconsSlotConfig } from '../../framework/reels/components/LowIconsSlotConfig';
import { SuperSymbol } from '../../framework/reels/enumerators/SuperSymbol';
import { SymbolEnumerator } from '../../framework/reels/enumerators/SymbolEnumerator';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { ActionPlanComponent, TypedActionPlanComponent } from '../../framework/wins/plans/ActionPlanComponent';
import { BaseActionPlanBuilder } from '../../framework/wins/plans/BaseActionPlanBuilder';
import { type AnimationLinesData } from '../../framework/wins/presentation/animationData';
import { iconAtPosition, winningPositions } from '../../framework/wins/presentation/winCells';
import { SoundButtonComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { BaseWildEnumerator } from '../../framework/wins/wilds/wildEnumerators';
import { SlotBootstrapperBase } from '../common/assembly/SlotBootstrapperBase';
import { SlotModuleBase } from '../common/assembly/SlotModuleBase';

export class VavidIriIconEnumerator extends SymbolEnumerator {}

export class Slot105SlotParams extends LowIconsSlotConfig {
  override superSymbols = [new SuperSymbol(2, 2, 1)];
  override wildIcons = [new IconDescr(2, 2), ...[11, 12, 13, 14, 15, 16, 17, 18, 19].map((id) => new IconDescr(id))];
  override lowIcons = [3, 4, 5, 6, 7, 8, 9];
  override wildEnumerator = new BaseWildEnumerator(2);
  override footerType = FooterType.BigButtons;

  override createIconEnumerator() {
    return new VavidIriIconEnumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

/** The wilds that win flash before the lines are drawn. */
export class VavidIriActionPlanBuilder extends BaseActionPlanBuilder {
  protected override buildWildAnimations(
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    _data: AnimationLinesData,
    before: AbstractAction[],
  ) {
    const icons = winningPositions(winLines).map((position) => iconAtPosition(viewReels, position));
    const wilds = icons.filter(({ drawableIndex }) => this.wildIcons.includes(drawableIndex));
    before.push(StickyWildEntityManager.getIconsAnimation(this.engine, wilds, 'transition'));
  }
}

export class VavidIriActionPlanComponent extends TypedActionPlanComponent(VavidIriActionPlanBuilder) {}

export class Slot105Module extends SlotModuleBase {
  protected override readonly slotParams = Slot105SlotParams;
}

export class Slot105Bootstrapper extends SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .replaceComponent(ActionPlanComponent, VavidIriActionPlanComponent)
      .addComponents(SoundButtonComponent, RandomWinSoundComponent)
      .removeComponent(WildActivatorComponent);
  }
}

export const machine: Machine = { module: Slot105Module, bootstrapper: Slot105Bootstrapper };
