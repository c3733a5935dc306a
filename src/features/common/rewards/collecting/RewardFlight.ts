import { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { LivingControls } from '#app/ui/controls/LivingControls';
import { IComponentManager } from '#app/ui/screen/IComponentManager';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { Animator } from '#engine/scene/actions/Animator';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { SkuId } from '#framework/enums/SkuId';
import { Mode } from '#framework/util/Mode';
import { IRewardPlaces } from './RewardPlaces';

const flightTime = 650;
const stagger = 45;

/** Flies nodes over everything else to where a reward is kept. Make it with `new` in a field. */
export class RewardFlight {
  private readonly screen = inject(IComponentManager);
  private readonly places = inject(IRewardPlaces);
  private readonly living = inject(LivingControls);
  private readonly pulse = inject(IFramePulse);

  /** Returns the node where such a reward is kept, if the screen has one. */
  placeOf(skuId: SkuId) {
    return (
      this.places.find(skuId) ??
      (skuId === SkuId.Coins ? this.living.find(TopPanelUiControl)?.nodes.balance : undefined)
    );
  }

  /** Puts `carrier` on top of the screen, flies `nodes`, which stand in it, one after the other, and disposes it. */
  async flyAsync(
    carrier: ContainerNode,
    nodes: readonly AbstractNode[],
    skuId: SkuId,
    from: IPoint,
    token?: CancellationToken,
  ) {
    // A reward that has no place on this screen leaves by its lower edge, where the features' buttons stand.
    const to = this.placeOf(skuId)?.getWorldCenterPosition() ?? { x: from.x, y: 640 };
    const length = flightTime + stagger * (nodes.length - 1);
    const show = (time: number) => {
      for (let index = 0; index < nodes.length; index++) {
        const node = nodes[index]!;
        const part = (time - stagger * index) / flightTime;
        const way = part * part;
        const swing = Math.sin(Math.PI * part) * (1 - part) * 150;
        node.visible = part >= 0 && part < 1;
        node.transformModel.setScale(1.1 - 0.6 * way);
        node.transformModel.setPosition(
          from.x + (to.x - from.x) * way + swing * Math.sin(2.4 * index),
          from.y + (to.y - from.y) * way + swing * Math.cos(2.4 * index) * 0.6,
        );
      }
    };
    for (const { transformModel, boundingRect } of nodes) {
      transformModel.setOrigin(boundingRect.width / 2, boundingRect.height / 2);
    }
    show(0);
    const animator = new Animator(this.pulse);
    this.screen.add(carrier, { mode: Mode.AlwaysTopAbsolute, transparent: true });
    try {
      await withCancellation(animator.linearInterpolationAsync(length, 0, length, show), token);
    } finally {
      animator.dispose();
      if (this.screen.contains(carrier)) this.screen.remove(carrier);
      carrier.dispose();
    }
  }
}
