import { IconsDrawOrderComponent } from '../../reels/components/IconsDrawOrderComponent';
import { Slot137StickyIconsComparer } from '../../reels/icons/Slot137StickyIconsComparer';

export class StickyIconsComparer extends Slot137StickyIconsComparer {}

/** Draws the listed icons above the others, and the sticky ones above those. */
export class StickyIconsOrderingComponent extends IconsDrawOrderComponent {
  private readonly stickyIndexes: readonly number[];

  constructor(symbols: readonly number[], stickyIndexes: readonly number[] = []) {
    super(symbols);
    this.stickyIndexes = [...stickyIndexes];
  }

  protected override createStaticIconsComparer() {
    const comparer = new StickyIconsComparer(this.upperStaticIcons, this.stickyIndexes);
    this.machineEnvironment.iconRenderObject.iconDrawOrderComparer = comparer;
  }
}
