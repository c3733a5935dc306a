import { RectangleF } from '../../graphics/math/RectangleF';
import type { Game } from '../../scene/Game';
import { PointerType } from '../nodeEnums';
import { TouchableNode } from '../TouchableNode';

/** A plain touch area. */
export class WidgetNode extends TouchableNode {
  /** Larger than any screen, wherever in a scene it stands. */
  static readonly EVERYWHERE: Readonly<RectangleF> = new RectangleF(-8000, -8000, 16_000, 16_000);

  override hoverPointerType = PointerType.Arrow;

  /** Takes every touch from what is drawn beneath it. It has no bounds, so it adds nothing to those of its parent. */
  static createShield(game: Game): WidgetNode {
    const shield = new WidgetNode(game);
    shield.touchableArea = WidgetNode.EVERYWHERE;
    return shield;
  }
}
