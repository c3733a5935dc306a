import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';

const FACELESS_ICON = 13;
/** The id of each is that of its single icon plus `doubleOffset`. */
const DUBLE_ICONS = [14, 15, 16, 17, 18, 19, 20, 21];
const doubleOffset = 11;
const greatestIcon = 21;

/** Spins one icon in the place of the faceless one, drawn anew whenever the machine opens. */
export class Slot87IconEnumerator extends kit.DefaultIconEnumerator {
  readonly newFacelessIconIndex: number;

  constructor(reelCount: number, lineCount: number, wildIcons: readonly number[]) {
    super(reelCount, lineCount);
    const hasFace = (icon: number) => icon !== FACELESS_ICON && !wildIcons.includes(icon);
    this.newFacelessIconIndex = kit.RandomIconHelper.getRandomIcon(3, greatestIcon + 1, hasFace);
  }

  override setInitialReels(reels: kit.ReelIcons) {
    super.setInitialReels(kit.asReels(reels.map((icons) => this.giveFaces(icons))));
  }

  override setSpinedReels(rows: kit.RowIcons) {
    super.setSpinedReels(kit.asRows(rows.map((icons) => this.giveFaces(icons))));
  }

  private giveFaces(icons: readonly number[]) {
    return icons.map((icon) => (icon === FACELESS_ICON ? this.newFacelessIconIndex : icon));
  }
}

export class Slot87SlotConfig extends kit.StandardSlotParams {
  override lineCount = 4;
  override wildIcons = [new kit.IconDescr(2), new kit.IconDescr(12)];

  override createIconEnumerator() {
    return new Slot87IconEnumerator(this.reelCount, this.lineCount, kit.iconIdsOf(this.wildIcons));
  }
}

/** A double icon looks like its single one. */
export class Slot87IconModel extends kit.SymbolIconModel {
  override icon(iconId: number, animated: boolean) {
    return super.icon(DUBLE_ICONS.includes(iconId) ? iconId - doubleOffset : iconId, animated);
  }
}

export class Slot87IconModelFactory extends kit.SceneIconModelFactory {
  protected override iconModel(names: kit.IconNamePattern) {
    const { superSymbols, resourceConvention } = this.slotParams;
    const animations = [resourceConvention.animationName];
    return new Slot87IconModel(this.icons, this.sceneProvider.soundScene, names, superSymbols, animations);
  }
}

/** The pictures of big icons count from 1, and a double icon has that of its single one. */
export class Slot87BigIconIdCorrector implements kit.IBigIconCalculator {
  constructor(private readonly calculator: kit.IBigIconCalculator) {}

  getIcons() {
    return this.calculator
      .getIcons()
      .map(({ id, position, size, type }) => new kit.BigIcon(this.getCorrectedIconIndex(id), position, size, type));
  }

  isBigIcons() {
    return this.calculator.isBigIcons();
  }

  getCorrectedIconIndex(id: number) {
    return (DUBLE_ICONS.includes(id) ? id - doubleOffset : id) + 1;
  }
}

/** Says what the masks of the current answer hide. */
export class Slot87FacesHolder implements kit.ISubstituteIconsHolder {
  readonly activatedIcons = [FACELESS_ICON];
  private readonly responses = inject(kit.IResponseProvider);

  getSubstituteIconId(iconId: number) {
    const [face] = kit.SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responses.current);
    return face?.drawableIndex ?? iconId;
  }
}

export class Slot87MasksComponent extends kit.ExplodingIconsComponent {
  protected readonly changes = [{ finder: new kit.ViewReelsIconsFinder(), holder: new Slot87FacesHolder() }];
}

export class Slot87Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot87SlotConfig;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot87IconModelFactory).as(kit.IconModelComponent);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(Slot87MasksComponent).as(kit.ISlotComponent);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    kit.registerBigIcons(builder, []);
    builder.register(kit.IBigIconCalculator, (scope) =>
      scope.create(Slot87BigIconIdCorrector, scope.create(kit.SquareBigIconCalculator, [3, 4, 5, 6])),
    );
  }
}

export class Slot87Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(kit.WildActivatorComponent).addComponent(kit.SoundButtonComponent);
  }
}

export const machine: kit.Machine = { module: Slot87Module, bootstrapper: Slot87Bootstrapper };
