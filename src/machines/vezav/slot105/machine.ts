import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import * as kit from '../../kit';

export class VavidIriIconEnumerator extends kit.SymbolEnumerator {}

export class Slot105SlotParams extends kit.LowIconsSlotConfig {
  override superSymbols = [new kit.SuperSymbol(2, 2, 1)];
  override wildIcons = [
    new kit.IconDescr(2, 2),
    ...[11, 12, 13, 14, 15, 16, 17, 18, 19].map((id) => new kit.IconDescr(id)),
  ];
  override lowIcons = [3, 4, 5, 6, 7, 8, 9];
  override wildEnumerator = new kit.BaseWildEnumerator(2);
  override footerType = kit.FooterType.BigButtons;

  override createIconEnumerator() {
    return new VavidIriIconEnumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

/** The wilds that win flash before the lines are drawn. */
export class VavidIriActionPlanBuilder extends kit.BaseActionPlanBuilder {
  protected override buildWildAnimations(
    viewReels: kit.ReelIcons,
    winLines: readonly kit.WinLine[],
    _data: kit.AnimationLinesData,
    before: AbstractAction[],
  ) {
    const icons = kit.winningPositions(winLines).map((position) => kit.iconAtPosition(viewReels, position));
    const wilds = icons.filter(({ drawableIndex }) => this.wildIcons.includes(drawableIndex));
    before.push(kit.StickyWildEntityManager.getIconsAnimation(this.engine, wilds, 'transition'));
  }
}

export class VavidIriActionPlanComponent extends kit.TypedActionPlanComponent(VavidIriActionPlanBuilder) {}

export class Slot105Module extends kit.SlotModuleBase {
  protected override readonly slotParams = Slot105SlotParams;
}

export class Slot105Bootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .replaceComponent(kit.ActionPlanComponent, VavidIriActionPlanComponent)
      .addComponents(kit.SoundButtonComponent, kit.RandomWinSoundComponent)
      .removeComponent(kit.WildActivatorComponent);
  }
}

export const machine: kit.Machine = { module: Slot105Module, bootstrapper: Slot105Bootstrapper };
