import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { CELL_SIZE } from '../engine/ReelsConfig';
import type { SuperSymbol } from '../enumerators/SuperSymbol';
import type { IconNamePattern } from './IconNamePattern';
import { IconWrapper } from './IconWrapper';
import type { IIconModel } from './IIconModel';

/** Takes the icons from a machine's icons scene. The scene is never shown itself: the reels draw its nodes. */
export class SymbolIconModel implements IIconModel {
  /** By icon id. An id that was looked for in vain has an entry without a node. */
  private readonly staticIcons = new Map<number, ControlNode | undefined>();
  private readonly animatedIcons = new Map<number, ControlNode | undefined>();

  /** "repeated" loops the first of `animationNames`. */
  constructor(
    protected readonly icons: ContainerNode,
    protected readonly soundScene: ContainerNode | undefined,
    protected readonly nameConvention: IconNamePattern,
    protected readonly superSymbols: readonly SuperSymbol[],
    protected readonly animationNames: readonly string[],
  ) {}

  iconCount(iconId: number) {
    return this.icon(iconId, false) ? 1 : 0;
  }

  icon(iconId: number, animated: boolean, _variant = 0): ControlNode | undefined {
    const known = animated ? this.animatedIcons : this.staticIcons;
    const icon = known.get(iconId);
    if (icon || known.has(iconId)) return icon;
    return known.set(iconId, this.createIcon(iconId, animated)).get(iconId);
  }

  getIconSound(iconId: number) {
    const name = this.nameConvention.getSoundName(this.findSuperSymbol(iconId)?.index ?? iconId);
    return this.soundScene?.findById(name)?.extractSound();
  }

  protected createAnimatedSymbolWrap(icon: AbstractNode): ControlNode {
    const wrap = IconWrapper.wrapIcon(icon);
    for (const name of this.animationNames.toReversed()) IconWrapper.collectActions(wrap, name);
    return wrap;
  }

  private createIcon(iconId: number, animated: boolean) {
    const symbol = this.findSuperSymbol(iconId);
    const node = this.icons.findById(this.nameConvention.getName(iconId, animated));
    if (!node) return symbol && this.icon(symbol.index, animated);
    const wrap = animated ? this.createAnimatedSymbolWrap(node) : IconWrapper.wrapIcon(node);
    // A super symbol is drawn from its lowest cell.
    if (symbol) wrap.transformModel.setOrigin(0, (symbol.height - 1) * CELL_SIZE.y);
    return wrap;
  }

  private findSuperSymbol(complexIndex: number) {
    return this.superSymbols.find((symbol) => symbol.complexIndex === complexIndex);
  }
}
